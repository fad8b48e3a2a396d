/*
 * Turns the server's flower messages into events for whichever pages are listening, and keeps the
 * recent receivers and the state of the effect. The three panel messages are passed on as they
 * come, even when null, so their listeners have to cope with that. UpdateGivenMemData only changes
 * the list and sends no event.
 */
#include "social/gifts/flower_system_logic.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "messages/CommonSpace.h"
#include "messages/FlowerSystem.h"
#include "settings/setting3d_static.h"

namespace LogicLibrary {

int64_t FlowerMember::role() const
{
    return BQUtil::ParseInt64(facade->strRoleID);
}

void FlowerSystemLogic::UpdateGivenRecord(const Ref<FlowerSystem::S_C_SendFlowerPanel>& events)
{
    MsgDispatch::SendMsg(UPDATE_GIVEN_EVENT, events);
}

void FlowerSystemLogic::UpdateFloralMoney(const Ref<FlowerSystem::S_C_FlowerLanguagePanel>& state)
{
    MsgDispatch::SendMsg(UPDATE_FLORAL_MONEY, state);
}

void FlowerSystemLogic::UpdateAcceptRecord(const Ref<FlowerSystem::S_C_ReceiveFlowerPanel>& gifts)
{
    MsgDispatch::SendMsg(UPDATE_ACCEPT_RECORD, gifts);
}

void FlowerSystemLogic::UpdateGivenMemData(const Ref<FlowerSystem::S_C_GivePlayerInfo>& receiver)
{
    if (!receiver || !receiver->facadeInfo)
        return;
    const auto member = make<FlowerMember>();
    member->facade = receiver->facadeInfo;
    AddRecentMember(member);
}

void FlowerSystemLogic::OnReceiveFlowerValue(const Ref<FlowerSystem::S_C_Send_Flower_Val>& value)
{
    if (value)
        MsgDispatch::SendMsg(UPDATE_FLOWER_VALUE, value->nFlowerVal);
}

// Somebody who gets flowers again moves to the front.
void FlowerSystemLogic::AddRecentMember(const Ref<FlowerMember>& member)
{
    constexpr int32_t kept = 10;
    // Compares roles, because each notice makes a new object for the same player. Removing comes
    // before the insertion: with ten kept, a known player leaves nine and makes ten again, while a
    // new one makes eleven and pushes out the oldest, at index 10.
    givenMemData.removeIf([&](const auto& known) { return known->role() == member->role(); });
    givenMemData.insert(0, member);
    if (givenMemData.size() > kept)
        givenMemData.removeAt(kept);
}

// Only one effect plays at a time. Those that come meanwhile are left out.
void FlowerSystemLogic::OnFlowerResult(const Text& effect)
{
    constexpr int32_t usualDuration = 20;
    if (Setting3DStatic::hideFlowerEffect || isPlayFlowerEffect)
        return;
    // A configured duration of 0 or less gives way to 20.
    const int32_t duration = BQUtil::ParseInt(Global::GetGlobalConfig("FLOWER_EFFECT_DURATION"));
    // Set before the panel is shown, so that a callback coming at once would still clear it. In
    // the other order the flag could stay set and block later effects.
    isPlayFlowerEffect = true;
    Global::ShowUIEffectPanel(effect, float(duration > 0 ? duration : usualDuration), 0, 0, false,
                              {this, [this] { isPlayFlowerEffect = false; }});
}

}
