/*
 * Keeps name plates and speech bubbles in two maps, both keyed by the instance id of the object's
 * node, and fills them from two pools. Init subscribes to the messages that update, show and
 * destroy these widgets, and creates the node whose HeadWidgetMover places them in the late part
 * of a frame. An update message gives or refreshes the plate and then, for an NPC or a monster
 * whose table row lets it speak, the bubble. A destroy message closes both and returns them to
 * their pools.
 */
#include "actors/head_ui/scene_ui_manager.h"

#include "actors/actor/player3d.h"
#include "actors/events/event_fields.h"
#include "actors/head_ui/scene_head_name_item_data.h"
#include "actors/head_ui/scene_head_talk_item_data.h"
#include "assets/pools/pool_manager.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/guard.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/ghost.h"
#include "tables/mondefDB.h"
#include "tables/npcdefDB.h"
#include "world/map/map_object.h"

#include <fmt/format.h>

using InterMsg::InterGhost;

Map<int32_t, Ref<SceneHeadNameItemData>> SceneUIManager::sceneObjHeadNames;
Map<int32_t, Ref<SceneHeadTalkItemData>> SceneUIManager::sceneNpcHeadsTalk;

namespace {

constexpr char platePool[] = "SceneHeadNameItemPool", bubblePool[] = "SceneHeadTalkItemPool";

// Returns the object's plate or bubble. If it has none yet, it gets one from the pool; the result
// is none if the pool has none.
template<class Widget>
Ref<Widget> headWidget(const Map<int32_t, Ref<Widget>>& given, int32_t key, const char* pool,
                       const Ref<Node>& layer)
{
    // A key that already has a widget keeps it, so repeated updates of one object take nothing
    // more from the pool.
    if (!given.get(key))
        if (const Ref<Node> fresh = PoolManager::Instance()->Spawn(pool, layer)) {
            fresh->setPosition(HeadFollower::farPos);
            given.set(key, fresh->component<Widget>());
        }
    return given.get(key);
}

template<class Widget>
void takeBack(const Map<int32_t, Ref<Widget>>& given, int32_t key, const char* pool)
{
    if (const Ref<Widget> widget = given.get(key)) {
        // Closes before recycling: a bubble's routine and its planned Reset have to end before the
        // pool can give the node to another object.
        widget->OnClose();
        PoolManager::Instance()->Recycle(pool, widget->node());
    }
    given.remove(key);
}

}

void SceneUIManager::Init()
{
    MsgDispatch::AddListener(LocalMsgType::UPDATE_SCENE_PLAYER_HEAD_INFO,
                             &UpdateScenePlayerHeadInfo);
    MsgDispatch::AddListener(LocalMsgType::DESTROY_SCENE_PLAYER_HEAD_INFO,
                             &DestroySceneObjectHeadInfo);
    MsgDispatch::AddListener(LocalMsgType::SHOW_SCENE_PLAYER_HEAD_INFO, &ShowScenePlayerHeadInfo);
    // The mover is what updates plates and bubbles. A second Init would create a second one, and
    // plates would then be updated twice a frame.
    Node::create("HeadWidgets")->add<HeadWidgetMover>();
}

void SceneUIManager::UpdateScenePlayerHeadInfo(const ValueMap& param)
{
    const uint32_t id = EventFields(param).id("userTempID");
    const int32_t type = EventFields(param).number("objectType");
    const auto modelTf = param.get("modelTf").to<Ref<Node>>();
    const Ref<DisplayPixesObject> object = world::object(id);
    if (!object)
        return LoggerHelper::Debug("SceneUIManager.UpdateScenePlayerHeadInfo,dpObj==null");
    if (!modelTf)
        return;

    // The key belongs to the model's node and not to the user id. If the same object comes with a
    // new model, it gets new widgets, and those under the old key stay until a destroy message
    // names that key.
    const int32_t key = modelTf->instanceId();
    if (const auto plate =
            headWidget(sceneObjHeadNames, key, platePool, Global::uiMsgReceive->sceneUIPanel)) {
        plate->registryKey = key;
        // A message without "show" counts as false.
        plate->SetInfoShow(param.get("show", false).to<bool>());
        plate->SetObjectData(id, modelTf, type);
        plate->node()->setName(object->mName);
    }
    // Stands outside the plate's condition, so the object can still get a bubble when the pool had
    // no plate.
    giveBubble(id, modelTf, type);
}

void SceneUIManager::giveBubble(uint32_t id, const Ref<Node>& modelTf, int32_t type)
{
    constexpr int32_t aboveNpc = 200;
    // Generic because NPC and monster rows are different types that share these columns. The
    // height is the row's plus `higher`: 50 in an NPC's row becomes 250. The gap is raised to at
    // least 1, so that a fractional one which passes `speaks` can't let the lines follow without a
    // pause.
    const auto give = [&](const auto& kind, const Text& name, int32_t higher, const Text& gap) {
        if (speaks(gap, kind._t_headtext))
            InitSceneNpcTalk(id, modelTf, name, kind._t_headtext,
                             BQUtil::ParseInt(kind._ht_high) + higher,
                             std::max(BQUtil::ParseInt(gap), 1));
    };
    const Ref<InterGhost> record = world::record(id);
    if (record && type == InterGhost::GHOST_TYPE_NPC) {
        if (const Ref<npcdefDB> npc = JsonDB::npcdefDBDict.get(record->mNpcDefId))
            give(*npc, npc->_t_name, aboveNpc, npc->_t_gap);
        else
            LoggerHelper::Debug(fmt::format("npc配置表不包含:{}", record->mNpcDefId));
    } else if (record && type == InterGhost::GHOST_TYPE_MONSTER) {
        if (const Ref<mondefDB> monster = JsonDB::mondefDBDict.get(record->mMonsterTypeID)) {
            // A monster with words also speaks if its row doesn't say how often.
            const bool needsGap =
                !monster->_t_headtext.empty() && BQUtil::ParseFloat(monster->_t_gap) <= 0;
            give(*monster, monster->_name, 0, needsGap ? "10" : monster->_t_gap);
        } else
            LoggerHelper::Debug(fmt::format("monster配置表不包含:{}", record->mMonsterTypeID));
    }
}

// An empty list passes if the gap is above 0; the bubble is then given, but SetObjectData starts
// no talk. A list whose first entry is empty is turned down even if later entries hold text.
bool SceneUIManager::speaks(const Text& gap, const List<Text>& words)
{
    return BQUtil::ParseFloat(gap) > 0 && (words.empty() || !words[0].empty());
}

void SceneUIManager::InitSceneNpcTalk(uint32_t userTempID, const Ref<Node>& modelTf,
                                      const Text& npcName, const List<Text>& words,
                                      int32_t wordHeight, int32_t gap)
{
    // `modelTf` must not be null here. A repeated call for the same node reuses its bubble but
    // starts the talk over, with a new random delay.
    if (const auto bubble = headWidget(sceneNpcHeadsTalk, modelTf->instanceId(), bubblePool,
                                       Global::uiMsgReceive->sceneTalkUIPanel)) {
        bubble->SetObjectData(userTempID, modelTf, words, wordHeight, gap);
        bubble->node()->setName(npcName);
    }
}

void SceneUIManager::ShowScenePlayerHeadInfo(const ValueMap& param)
{
    if (!param.has("instanceID") || !param.has("show"))
        return;
    // Concerns the plate alone: a bubble of the same object goes on speaking while its plate is
    // hidden.
    if (const auto plate = sceneObjHeadNames.get(param.at("instanceID").to<int32_t>()))
        plate->SetInfoShow(param.at("show").to<bool>());
}

void SceneUIManager::DestroySceneObjectHeadInfo(int32_t instanceID)
{
    takeBack(sceneObjHeadNames, instanceID, platePool);
    DisposeSceneNpcTalk(instanceID);
}

void SceneUIManager::DisposeSceneNpcTalk(int32_t instanceID)
{
    takeBack(sceneNpcHeadsTalk, instanceID, bubblePool);
}

// Boxes that merely touch don't overlap. The loop in spreadPlates relies on this: a plate put
// exactly on top of another must count as clear of it, or the loop wouldn't end.
static bool overlap(const Rect& one, const Rect& other)
{
    return one.x < other.x + other.width && other.x < one.x + one.width &&
           one.y < other.y + other.height && other.y < one.y + one.height;
}

// Stacks plates that would cover each other, the nearest lowest. The hero's own plate stays where
// it is.
static void spreadPlates()
{
    constexpr size_t crowd = 40;  // more plates than this can't be read anyway
    std::vector<std::pair<Rect, SceneHeadNameItemData*>> plates;
    // A plate whose box has no width is neither moved nor in the way of others.
    for (const auto& plate : SceneUIManager::sceneObjHeadNames)
        if (const Rect box = plate.value ? plate.value->box() : Rect(); box.width > 0)
            plates.emplace_back(box, plate.value.get());
    const bool canBeRead = plates.size() <= crowd;
    // `false` sorts before `true`, so the hero's plate comes first and the others follow from the
    // lowest y up. As a plate gives way only to those before it, the first one stays put.
    std::ranges::sort(plates, {}, [](const auto& plate) {
        const Ref<Player3D>& figure = plate.second->player;
        return std::pair(!figure || !figure->mIsMain, plate.first.y);
    });
    for (auto plate = plates.begin(); plate != plates.end(); ++plate) {
        Rect& box = plate->first;
        const float start = box.y;
        const auto findObstacle = [&] {
            return std::find_if(plates.begin(), plate,
                                [&](const auto& lower) { return overlap(box, lower.first); });
        };
        // Looks again after each move, since the new place may be taken too. Take three plates 20
        // high in one column at y 0, 5 and 30: the second moves to 20, the third then meets it and
        // moves to 40, so the lifts are 0, 15 and 10.
        for (auto lower = findObstacle(); canBeRead && lower != plate; lower = findObstacle())
            box.y = lower->first.y + lower->first.height;
        // Also called with 0, when nothing was in the way or the crowd is too large to stack.
        plate->second->lift(box.y - start);
    }
}

void HeadWidgetMover::onLateFrame()
{
    const std::optional<HeadView> view = HeadView::now();
    const HeadView* const seen = view ? &*view : nullptr;
    // The plates are updated before spreadPlates compares their boxes. Bubbles take no part in the
    // stacking.
    for (const auto& plate : SceneUIManager::sceneObjHeadNames)
        if (plate.value)
            guard("a name plate", [&] { plate.value->Update(seen); });
    guard("name plates", spreadPlates);
    for (const auto& bubble : SceneUIManager::sceneNpcHeadsTalk)
        if (bubble.value)
            guard("a speech bubble", [&] { bubble.value->UpdateSceneHeadPos(); });
}
