/*
 * Forwards what happens to the map picture as events, which the logic object takes up, and keeps
 * the timing that needs a live component. The pairing in onCreate comes first, since the logic
 * sets the interval that onFrame counts against. Waiting for the hero's way runs as a routine on
 * this component.
 */
#include "main_screen/area_map/display_object_npc_map.h"

#include "actors/hero/player3d_main.h"
#include "assets/net_load_data.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "world/map/display_map.h"

static void tellMapLogic(EventId id, Value param = {})
{
    MsgDispatch::SendMsg(id, std::move(param), true);
}

void DisplayObjectNpcMap::onCreate()
{
    pairWith("DisplayObjectNpcMapLogic", "DisplayObjectNpcMapLogic_Awake");
}

void DisplayObjectNpcMap::onStart()
{
    tellMapLogic("DisplayObjectNpcMapLogic_Start");
}

void DisplayObjectNpcMap::onFrame()
{
    tellMapLogic("DisplayObjectNpcMapLogic_Update");
    // Time adds up in milliseconds. With the 1200 that the logic sets, frames of 20 ms send the
    // event below on every 60th frame, while the update above goes out on each one.
    mUpdateTime += toInt(Clock::frameTime() * 1000);
    if (mUpdateTime < mUpdateTimeInterval)
        return;
    mUpdateTime = 0;
    tellMapLogic("DisplayObjectNpcMapLogic_UpdataPlayerPoint");
}

void DisplayObjectNpcMap::onDestroy()
{
    tellLogic("DisplayObjectNpcMapLogic_OnDestroy");
}

void DisplayObjectNpcMap::ShowMap(const ValueMap& request)
{
    tellMapLogic("DisplayObjectNpcMapLogic_ShowMap", request);
}

void DisplayObjectNpcMap::ShowNPCPointType(int32_t type)
{
    tellMapLogic("DisplayObjectNpcMapLogic_ShowNPCPointType", type);
}

void DisplayObjectNpcMap::ClickNpcMap()
{
    tellMapLogic("DisplayObjectNpcMapLogic_ClickNpcMap");
}

void DisplayObjectNpcMap::ClickNPCItem(const ValueMap& row)
{
    tellMapLogic("DisplayObjectNpcMapLogic_ClickNPCItem", row);
}

void DisplayObjectNpcMap::ShowLine()
{
    for (const Ref<Node>& dot : LineTransform->children())
        destroy(dot);
    // Ends a wait left from an earlier call, so that two quick clicks do not both draw a way.
    stopRoutines();
    startRoutine(DelayShowLine());
}

Routine DisplayObjectNpcMap::DelayShowLine()
{
    // Eleven looks, 0.2 seconds apart, wait about 2.2 seconds for a way; if none is found by then,
    // the routine ends without drawing.
    constexpr int32_t looks = 11;
    for (int32_t look = 0; look < looks; ++look) {
        co_await seconds(0.2);
        // The hero is tested at each look, because he may go away between two of them.
        if (DisplayMap::mTarget && !DisplayMap::mTarget->mAStarArray.empty()) {
            tellMapLogic("DisplayObjectNpcMapLogic_ShowLine");
            co_return;
        }
    }
}

Routine DisplayObjectNpcMap::DelayFlyToWorldMap()
{
    co_await seconds(0.2);
    tellLogic("DisplayObjectNpcMapLogic_FlyToWorldMap");
}

void DisplayObjectNpcMap::LoadMapVdm(const Text& url)
{
    const auto tell = [] {
        LoggerHelper::Debug("LoadLocalVmdComplete------------>>>>>>>>");
        tellMapLogic("DisplayObjectNpcMapLogic_GetVDMData");
    };
    Global::netload->LoadMapVdm(url, {Ref<Object>(this), tell});
}
