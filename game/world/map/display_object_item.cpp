/*
 * Shows an item that lies on the ground, with its model, its glow and a shadow from a pool.
 * Display_ObjectItem() takes the cells and the definition from the server's record, asks for the
 * models and goes on to EndStage(). That puts the item on its final cell and starts two delayed
 * steps: the glow, and the pick-up on maps that collect by themselves. Models and glows arrive
 * through callbacks, which attach them to this object.
 */
#include "world/map/display_object_item.h"

#include "actors/skill_effects/skill_effect3d_loader.h"
#include "assets/net_load_data.h"
#include "assets/pools/pool_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "net/inter_client.h"
#include "protocol/records/ghost.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"
#include "world/map/current_map.h"
#include "world/math_cast_helper.h"

static constexpr char shadowPool[] = "ShadowPool";

void DisplayObjectItem::onCreate()
{
    mNeedUpdate = mNeedPostRender = true;
}

void DisplayObjectItem::onStart()
{
    InitShadow();
}

void DisplayObjectItem::Display_ObjectItem(const Ref<InterMsg::InterGhost>& interGhost)
{
    sceneTempID = interGhost->mID;
    // If the dropper has no record, the starting cell keeps its earlier value.
    if (const auto dropper = world::record(uint32_t(interGhost->mFromSrcid))) {
        fromX = dropper->mX;
        fromY = dropper->mY;
    }
    endX = interGhost->mX;
    endY = interGhost->mY;
    // In the record of a dropped item, mCloth is the item's id. Without a definition the item gets
    // no model, no glow and no automatic pick-up.
    itemDef = InterClient::mItemDesp2.get(interGhost->mCloth);
    if (!itemDef)
        return LoggerHelper::Debug(
            "DisplayObjectItem.Display_ObjectItem，物品表配置找不到，itemID:" +
            std::to_string(interGhost->mCloth));
    const bool isMoney = interGhost->mCloth == InterMsg::InterItemDef::ITEM_GOLD_ID;
    LoadModel(isMoney ? "scene_drop_money" : "scene_drop_item", 1);
    // Qualities 4 and 5 get this second model at a scale of 0.8 in addition to the basic one.
    if (const int32_t quality = itemDef->DB->_quality; quality == 4 || quality == 5)
        LoadModel(quality == 5 ? "scene_drop_item_gold" : "scene_drop_item_orange", 0.8f);
    EndStage();
}

void DisplayObjectItem::DropAnimStage()
{
    SetPositionLogic(fromX, fromY, true);
    // The jump ends in EndStage(), which sets the exact cell again and starts the delayed steps.
    Tweens::jump(node(), MathCastHelper::ParsePixelPositionToLogic(endX, endY),
                 float(Random::between(50, 79)), 1, 0.7f)
        ->onComplete({this, &DisplayObjectItem::EndStage});
}

void DisplayObjectItem::EndStage()
{
    SetPositionLogic(endX, endY, true);
    // EndStage() can run more than once for an item. Dropping the pending call and routine first
    // leaves one glow and one pick-up, both timed from the last run.
    cancelCalls("ShowEffect");
    callLater("ShowEffect", 0.5f);
    stopRoutine(mCheckAutoPickUpCor);
    mCheckAutoPickUpCor = startRoutine(CheckIfAutoPickUp(sceneTempID, endX, endY));
}

void DisplayObjectItem::onDestroy()
{
    // The shadow belongs to the pool, so it goes back there.
    if (ShadowFlat)
        PoolManager::Instance()->Recycle(shadowPool, ShadowFlat);
    MsgDispatch::SendMsg(LocalMsgType::DESTROY_SCENE_PLAYER_HEAD_INFO, node()->instanceId());
}

void DisplayObjectItem::LoadModel(const Text& idStr, float mSacle)
{
    Global::netload->LoadGameAsset(idStr, {this, &DisplayObjectItem::OnLoadModelDone}, mSacle,
                                   "model3dpre");
}

void DisplayObjectItem::OnLoadModelDone(const Value& retVal, const Value& param)
{
    if (!retVal)
        return;
    const Ref<Node> model = instantiate(retVal.to<Ref<Node>>(), node());
    model->setLayerBelow(node()->layer());
    // The scale that LoadModel() was given comes back as `param`, so 0.8 sets all three axes to
    // 0.8.
    if (param)
        model->setLocalScale(Vec3{1, 1, 1} * param.to<float>());
}

Routine DisplayObjectItem::CheckIfAutoPickUp(uint32_t sceneTempID, int32_t x, int32_t y)
{
    co_await realSeconds(1);
    // The map is looked up after the wait, so the one that is current by then decides. A row also
    // implies that the client exists, since mapRow() gives none without it.
    const Ref<mapinfoDB> row = world::mapRow();
    if (row && row->_special.find("autopickup") != Text::npos)
        Global::mInterClient->PickUp(sceneTempID, x, y);
}

// The bundles' names are the other way round here: "gold" is the glow of quality 4, but the model
// of quality 5.
void DisplayObjectItem::ShowEffect()
{
    const int32_t quality = itemDef ? itemDef->DB->_quality : 0;
    // Turns the holder on each time but loads a glow only if none is there yet. The quality
    // travels with the request and tells the callback which holder to fill.
    const auto show = [&](const Ref<Node>& holder, const Ref<Node>& glow, const Text& bundle) {
        holder->setActive(true);
        if (!glow)
            SkillEffect3DLoader::Instance()->LoadEffect(
                bundle, {this, &DisplayObjectItem::OnLoadCollectItemEffectDone}, quality);
    };
    // Quality 3 needs only its holder turned on; nothing is loaded for it here.
    if (quality == 3)
        objEffect3->setActive(true);
    else if (quality == 4)
        show(objEffect4, objEff4, "scene_drop_item_gold");
    else if (quality == 5)
        show(objEffect5, objEff5, "scene_drop_item_orange");
}

void DisplayObjectItem::OnLoadCollectItemEffectDone(const Value& retValue, const Value& param)
{
    if (!retValue || !param)
        return;
    const auto glow = retValue.to<Ref<Node>>();
    switch (param.to<int32_t>()) {
    case 3: objEff3 = instantiate(glow, objEffect3); break;
    case 4: objEff4 = instantiate(glow, objEffect4); break;
    case 5: objEff5 = instantiate(glow, objEffect5); break;
    }
    // The sound waits for the glow, so a failed load stays silent.
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "dropitem", true);
}

void DisplayObjectItem::InitShadow()
{
    if (!ShadowFlat)
        ShadowFlat = PoolManager::Instance()->Spawn(shadowPool);
    // If the pool has none to give, the item simply goes without a shadow.
    if (!ShadowFlat)
        return;
    // A shadow from the pool may still have the scale and rotation of its last use.
    ShadowFlat->setLocalScale({1, 1, 1});
    ShadowFlat->setLocalRotation({});
    ShadowFlat->setActive(false);
    UpdateShadow();
}

void DisplayObjectItem::UpdateShadow()
{
    // Needs a shadow, which InitShadow() has checked. An item at (480, 960) gets its shadow at
    // (500, 932).
    ShadowFlat->setLocalPosition({GetRealX() + 20, GetTransformY() - 28, 0.03f});
}
