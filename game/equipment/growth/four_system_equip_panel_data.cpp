/*
 * Runs the frame around the three tabs: opening, switching tabs, and passing item changes on to
 * the tab that is open. Init stores the system's id, worn positions and level, then opens the
 * first tab through ClickTag, and mLastTagGo is from then on the single record of which tab is
 * open. Rows don't call the panel but send it named messages, which onCreate binds to methods.
 * After a tab is filled or a piece changes, CheckAddBtnState has to run, because filling a slot
 * switches its add mark off.
 */
#include "equipment/growth/four_system_equip_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_face.h"
#include "items/moving_items.h"
#include "messages/player_sys_eqp.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "ui/color_format_helper.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"
#include "ui/tips/small_tips.h"

void FourSystemEquipPanelData::onCreate()
{
    using View = FourSystemEquipPanelData;
    constexpr int32_t window = 2015;
    listen("FourSystemEquipPanelData_StrongTag", &View::GotoShowStrongTag);
    listen("FourSystemEquipPanelData_SuitTag", &View::GotoShowShowSuitTag);
    listen("FourSystemEquipPanelData_SelectStrongItem", &View::SelectStrongItem);
    listen("FourSystemEquipPanelData_SelectBagItem", &View::SelectBagItem);
    listen("FourSystemEquipPanelData_SelectSuitItem", &View::SelectSuitItem);
    listen("FourSystemEquipPanelData_ClickAddBtn", &View::ClickAddBtn);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &View::Process_Item_Change);
    listen(LocalMsgType::FRESH_RED_POINT, &View::FRESH_RED_POINT);
    listen(window, 1, &View::OnStrengthenResult);
    listen(window, 2, &View::OnSuitForgeResult);

    // A tap carries no worn position, so it passes 0, just as a message without a position does.
    for (const Ref<Node>& tab : tags_tf->children())
        tab->events().click = [this](const Ref<Node>& tapped) { ClickTag(tapped, 0); };
    for (const Ref<Node>& option : qualityOptions_tf->children())
        option->events().click = {this, &View::SelectQuality};
}

void FourSystemEquipPanelData::onStart()
{
    thumbGlow.show("slider_thumb_effect", thumb_spr);
}

void FourSystemEquipPanelData::onDisable()
{
    if (Global::mInterClient)  // there is none after the player has logged out
        MsgDispatch::SendMsg("FourSystemEquip_Refresh", {}, true);
}

void FourSystemEquipPanelData::Init(const Value& param)
{
    if (!param)
        return;
    const auto options = param.to<ValueMap>();
    // A key that is absent reads as 0, so a missing "systemId" ends in the unknown system below.
    const auto number = [&](const char* key) {
        return options.has(key) ? options.get(key).to<int32_t>() : 0;
    };
    const growthEquipment::System& system = growthEquipment::system(number("systemId"));
    // The unknown system has null positions, which are dereferenced just below, so the panel has
    // to close before that.
    if (system.id == 0)
        return Close();
    mSystemID = system.id;
    mCurPos = *system.positions;
    mLevel = growthEquipment::levelOf(mSystemID);

    MsgDispatch::SendMsg(
        LocalMsgType::SHOW_PUBBGBLUEPRINT,
        PubBgBlueprintData::BuildPubBgBlueprintParam(Global::GetTip(system.titleKey), bgParent_tf,
                                                     {this, &FourSystemEquipPanelData::Close},
                                                     PubBgBlueprintType::BgType0, 1070, 620),
        true);
    // The power displays have to exist before ClickTag, since opening the bag tab already sets a
    // power on one of them.
    mEquipPowerData = InterfaceRoot::current()->AddPubPower(bagPower_tf, 0);
    mStrongPowerData = InterfaceRoot::current()->AddPubPower(strongPower_tf, 0);
    mSuitPowerData = InterfaceRoot::current()->AddPubPower(suitPower_tf, 0);
    ShowModel(number("modelId"));
    // The tab is found by its node's name here, whereas the messages find it by child index.
    // Without a "tag" the name is "0".
    ClickTag(tags_tf->find(std::to_string(number("tag"))), number("clickpos"));
    FRESH_RED_POINT();
}

void FourSystemEquipPanelData::ClickTag(const Ref<Node>& go, int32_t click_pos)
{
    // Tapping the open tab again changes nothing, and a position passed along with it is ignored
    // too.
    if (!go || go == mLastTagGo)
        return;
    if (mLastTagGo)
        markTab(mLastTagGo->component<Sprite>(), false);
    markTab(go->component<Sprite>(), true);
    // openTab works from mLastTagGo, so this has to be set before the tab is asked for below.
    mLastTagGo = go;
    // Leaving a tab ends a level display that is still counting. With mLastLevel back at -1,
    // bagItemChanged calls CheckStrongAddExp again.
    mSliderCor.stop();
    mLastLevel = -1;

    const Tab tab = openTab();
    bag_go->setActive(tab == BagTab);
    strong_go->setActive(tab == StrongTab);
    suit_go->setActive(tab == SuitTab);
    switch (tab) {
    case BagTab: ShowBagTag(); break;
    case StrongTab: ShowStrongTag(click_pos); break;
    case SuitTab: ShowSuitTag(click_pos); break;
    }
    // This comes after the tab is filled, because GrowthSlotView::hold hides the add mark.
    CheckAddBtnState();
}

void FourSystemEquipPanelData::Close()
{
    UIManager::Close("foursystemequippanel");
}

void FourSystemEquipPanelData::ShowModel(int32_t modelId)
{
    constexpr int32_t wing = 100, firstThatStandsStill = 407;
    const Ref<Node> stand = model_spr->node();
    ui3DModel = UI3DModelMgr::instance()->Pool(stand);
    ui3DModel->SetRotateStatus(true);
    if (mSystemID == wing)
        stand->setLocalPosition({stand->localPosition().x, 100, 0});
    // Systems 407 to 411 lose the stand's collider, while 100 to 401 keep it.
    if (const auto grip = stand->component<BoxCollider>();
        grip && mSystemID >= firstThatStandsStill)
        grip->setEnabled(false);
    // Without a model id the stand is still prepared, but nothing is loaded onto it.
    if (modelId == 0)
        return;
    ui3DModel->LoadOtherModel(modelOn(model_spr, UI3DModelMgr::FourSystemEquipPanel, modelId));
}

void FourSystemEquipPanelData::GotoShowStrongTag(const Value& position)
{
    ClickTag(tags_tf->child(StrongTab), position ? position.to<int32_t>() : 0);
}

void FourSystemEquipPanelData::GotoShowShowSuitTag(const Value& position)
{
    ClickTag(tags_tf->child(SuitTab), position ? position.to<int32_t>() : 0);
}

void FourSystemEquipPanelData::FRESH_RED_POINT()
{
    // Red points are numbered in tab order. For system 100 the first is 1244, so the tabs ask for
    // 1244, 1245 and 1246. Systems whose first is 0 show none.
    const int32_t first = growthEquipment::system(mSystemID).firstRedPoint;
    for (const Ref<Node>& tab : tags_tf->children())
        tab->find("red")->setActive(first != 0 &&
                                    RedPointTipsData::HasRedPoint(first + tab->index()));
}

void FourSystemEquipPanelData::Process_Item_Change(const ChangedItem& change)
{
    // A changed position is either worn, in this system's bag or elsewhere. Only the first two can
    // alter the add marks here, so the last case returns before CheckAddBtnState.
    if (mCurPos.contains(change.position)) {
        switch (openTab()) {
        case BagTab:
            showWorn();
            MsgDispatch::SendMsg("pubItemInit_RefreshTag", {}, true);
            break;
        case StrongTab: strongItemChanged(change.position); break;
        case SuitTab: suitItemChanged(change.position); break;
        }
    } else if (growthEquipment::system(mSystemID).isInBag(change.position)) {
        bagItemChanged(change.position);
    } else {
        return forgingMaterialsChanged();
    }
    CheckAddBtnState();
}

void FourSystemEquipPanelData::CheckAddBtnState()
{
    // The grids stand in the order of the Tab values, which index this array.
    const Ref<Grid> grids[] = {worn_grid, strong_grid, suit_grid};
    for (const Ref<GrowthSlotView>& slot : shownRows<GrowthSlotView>(grids[openTab()])) {
        // The node's name carries the slot's index in mCurPos to ClickAddBtn. The slot of the
        // third position is named "2".
        slot->node()->setName(std::to_string(mCurPos.indexOf(slot->mPos)));
        slot->ShowAdd(!slot->mIt && growthEquipment::bestFor(slot->mPos, mLevel));
    }
}

void FourSystemEquipPanelData::ClickAddBtn(const Ref<Node>& mark)
{
    // The mark's parent has to be the slot node that CheckAddBtnState named. A missing parent
    // gives -1 and is rejected by the range check, as is a name that isn't a number.
    const int32_t slot =
        mark && mark->parent() ? StringExpand::BQToInt(mark->parent()->name(), -1) : -1;
    if (slot < 0 || slot >= mCurPos.size())
        return;
    // The piece is looked up again at the tap, with the system's current level instead of mLevel
    // from the opening, so it can differ from the one that made the mark appear.
    const Item best = growthEquipment::bestFor(mCurPos[slot], growthEquipment::levelOf(mSystemID));
    if (best && MovingItems::ask(best->mPosition))
        Global::mInterClient->BagUseItem(best->mPosition, best->mTypeID, 1, mSystemID, 0);
}

// Shows a notice at the anchor. An empty text hides it.
void FourSystemEquipPanelData::showNotice(Ref<NotEnoughTipsData>& notice, const Ref<Node>& anchor,
                                          const Text& text)
{
    // The notice is created at the first text that isn't empty and kept in the caller's field, so
    // later calls only change its text.
    anchor->setActive(!text.empty());
    if (notice)
        notice->SetTips(text);
    else if (!text.empty())
        notice = InterfaceRoot::current()
                     ->AddNotEnoughTips(text, anchor)
                     ->component<NotEnoughTipsData>();
}

FourSystemEquipPanelData::Tab FourSystemEquipPanelData::openTab() const
{
    // Before a first tab is chosen this gives BagTab. The clamp keeps a further child of the tab
    // bar from yielding a value outside the enum, which is used as an array index.
    return mLastTagGo ? Tab(std::clamp<int32_t>(mLastTagGo->index(), BagTab, SuitTab)) : BagTab;
}
