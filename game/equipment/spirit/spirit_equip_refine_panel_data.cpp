/*
 * Runs the purifying half of the page: the list of places, the chosen piece beside its preview,
 * and the attempts. Choosing a row leads through an event to showPlace, which redraws the middle
 * from that row. An attempt goes from a button through DoRefine to the server, and RefineResult
 * plays the effect and, in automatic mode, schedules the next one. The new purify level arrives
 * separately, in ItemPurifyChange.
 */
#include "equipment/spirit/spirit_equip_refine_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "equipment/common/equip_pos.h"
#include "equipment/spirit/spirit_equip_item_data.h"
#include "equipment/spirit/spirit_equip_left_item_data.h"
#include "items/cells/item_cells.h"
#include "messages/SpiritEquip.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/spirit_equip_purifyDB.h"
#include "tables/spirit_equip_purify_consumeDB.h"
#include "ui/color_format_helper.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/kit/finished.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

using LogicLibrary::SpiritEquipPanelLogic;
using SpiritEquipItemType = SpiritEquipPanelLogic::SpiritEquipItemType;

void SpiritEquipRefinePanelData::onCreate()
{
    using Self = SpiritEquipRefinePanelData;
    using Id = InterMsg::InterProtocol;
    logic = spiritEquipment();
    putInTip_lbl->setText(Global::GetTip("TIP_SPIRITEQUIPREFINEPANEL_TIPS"));
    powerData = Global::AddWidget<PubPowerData>(powerTrans_tf, pubPower_pref);
    selectItemData =
        Global::AddWidget<SpiritEquipItemData>(selectItemTrans_tf, spiritEquipItem_pref->node());
    nextLevelItemData =
        Global::AddWidget<SpiritEquipItemData>(previewTrans_tf, spiritEquipItem_pref->node());
    showRows(leftEquipGrid_grid, spiritEquipLeftItem_pref, logic->spiritEquipPos,
             [this](SpiritEquipLeftItemData& row, int32_t place) {
                 row.InitSelectTrans(selected_tf);
                 row.InitPos(place);
             });
    // The rows stand in the order of spiritEquipPos, so a number from CheckSpiritEquipPos can be
    // used as an index into this list.
    leftItemDataList = shownRows<SpiritEquipLeftItemData>(leftEquipGrid_grid);

    listen(SpiritEquipPanelLogic::SpiritEquipPanelRefineData_LeftItemClick, &Self::LeftItemClick);
    listen(Id::cNotifyItemChange, &Self::ItemChange);
    listen(Id::cNotifyLevelChange, &Self::SortBag);
    listen(SpiritEquipPanelLogic::placesTold, &Self::SortBag);
    listen(Id::S_C_Item_Spirit_Equip_Purify_Change_Ntfy, &Self::ItemPurifyChange);
    listen(SpiritEquipPanelLogic::SpiritEquipRefinePanelData_RefineResult, &Self::RefineResult);
}

void SpiritEquipRefinePanelData::onStart()
{
    const auto frame = PubBgBlueprintData::BuildPubBgBlueprintParam(
        Global::GetTip("S_E_R_P_4"), node(), {this, &SpiritEquipRefinePanelData::Close},
        PubBgBlueprintType::BgType0, 1080, 640);
    frame->LocalPostion = {0, -15};
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT, frame);
    // Begins with place 0 chosen, by the same method as a click. The listener that fills the
    // middle was registered in onCreate.
    leftItemDataList[0]->LeftItemClick();
    InitBag();
}

void SpiritEquipRefinePanelData::LeftItemClick()
{
    // DoRefine works on whichever piece is shown, so a running series would otherwise go on with
    // the newly chosen piece.
    if (isAuto)
        setAutomatic(false);
    showPlace();
}

void SpiritEquipRefinePanelData::showPlace()
{
    // Each row updates its marker, but only the selected one fills the middle and sets the
    // buttons.
    for (const auto& row : leftItemDataList) {
        row->showChosen();
        if (!row->IsSelected())
            continue;
        // For an empty place this is the least piece that belongs there, so the middle has
        // something to show. hasEquip tells the two cases apart.
        RefreshMiddle(row->GetInterItem());
        attr_go->setActive(row->hasEquip);
        goBoss_btn->setActive(!row->hasEquip);
        for (const Ref<Node>& button : {refineOnce_btn, refineAuto_btn})
            Global::SetGreyRecursively(button, !row->hasEquip);
        refineEff.show("shengzhuangqianghua_effect", canRefineEff_spr, row->canRefine);
    }
    if (goBoss_btn->active() && !noEquipTipsGo)
        noEquipTipsGo = InterfaceRoot::current()->AddNotEnoughTips(
            Global::GetTip("TIP_SPIRITEQUIP_GOCROSSBOSS"), goBoss_btn);
}

void SpiritEquipRefinePanelData::RefreshMiddle(const Item& it)
{
    const bool isHighest = logic->IsHighest(it);
    selectItemData->Init(it, SpiritEquipItemType::Refine);
    // wornPiece reads the item back from selectItemData, so Init has to come first.
    selectItemData->SetRefineLock(!wornPiece());
    // Raising the level on a clone leaves the piece itself unchanged.
    const Item preview = it->Clone();
    // The bool counts as 1 or 0: a piece at level 3 is previewed at 4, and one at its highest
    // level keeps its level.
    preview->mPurifyLevel += !isHighest;
    nextLevelItemData->Init(preview, SpiritEquipItemType::Preview);
    previewLabel_lbl->setText(Global::GetTip(isHighest ? "R_P_D_11683" : "S_E_R_P_2"));

    const auto cost = logic->purifyCost(it);
    // The table holds hundredths of a percent, so 2550 stands for 25.5 percent.
    rate_lbl->setText(cost ? BQUtil::ToString(float(cost->_upgrade_rate) / 100) + "%" : "");
    const bool hasPrice = cost && cost->_consume._key > 0;
    successRate_go->setActive(hasPrice);
    if (hasPrice)
        showCost(materialTrans_tf, cost->_consume._key, cost->_consume._value);
    else
        hideItem(materialTrans_tf);
    RefreshAttr(it);
}

void SpiritEquipRefinePanelData::RefreshAttr(const Item& it)
{
    const Ref<Label> lines[] = {selectAttrFirLabel_lbl, selectAttrSecLabel_lbl,
                                selectAttrThiLabel_lbl, selectAttrPecLabel_lbl};
    const Ref<Label> nextValues[] = {firAddAttr_lbl, secAddAttr_lbl, thiAddAttr_lbl,
                                     pecAddAttr_lbl};
    // Returns an empty list if the table has no row for the level. That is how RefreshAttr notices
    // that there is no next level.
    const auto attributesAt = [&](int32_t level) {
        const auto row = JsonDB::Get_spirit_equip_purifyDB(
            logic->GetRefineId(it->DB->_sub_type, it->DB->_phase, it->DB->_quality, level));
        return row ? row->_fixed_attrib : List<DBVectorL2>();
    };
    const List<DBVectorL2> now = attributesAt(it->mPurifyLevel),
                           next = attributesAt(it->mPurifyLevel + 1);
    Map<int32_t, int64_t> shown;
    // Both lists are matched by index and not by attribute, so the rows of neighbouring levels
    // have to name their attributes in the same order. With three attributes now and none next,
    // three lines appear without next values, the fourth is hidden and fullLv_go is shown.
    for (int32_t i = 0; i < int32_t(std::size(lines)); ++i) {
        lines[i]->node()->setActive(i < now.size());
        nextValues[i]->node()->setActive(i < now.size() && i < next.size());
        if (i >= now.size())
            continue;
        // Only attributes that have a line are gathered here, so the power below covers what the
        // player sees.
        shown.set(now[i]._key, now[i]._value);
        lines[i]->setText(ColorFormatHelper::GetAttrTypeColorHex() +
                          Global::GetAttributeNameWithSpace(now[i]._key) + "[-]" +
                          ColorFormatHelper::GetAttrValueColorHex() + " " +
                          std::to_string(now[i]._value) + "[-]");
        if (i < next.size())
            nextValues[i]->setText("[078707]" + std::to_string(next[i]._value));
    }
    showFinished(fullLv_go, now.empty() || next.empty());
    powerTrans_tf->setActive(!now.empty());
    powerData->SetPower(Global::ComputeFightByAttri(shown), false);
}

void SpiritEquipRefinePanelData::ItemChange(const ChangedItem& change)
{
    const int32_t place = logic->CheckSpiritEquipPos(change.position);
    // A change at a worn place redraws its row, and the middle too if that row is chosen. A change
    // in the bag matters only if it concerns a spirit piece or a position already listed, since a
    // listed piece may have left or been replaced.
    if (place >= 0) {
        leftItemDataList[place]->InitPos(change.position);
        if (leftItemDataList[place]->IsSelected())
            showPlace();
    } else if (!InterMsg::InterItemDef::IsPosInBag(change.position) ||
               (!InterMsg::InterItemDef::IsSpiritEquip(change.typeId) &&
                !isListed(change.position)))
        return;
    // The mark belonged to the piece as the player saw it, so it is dropped when the position
    // changes.
    needDecompose.remove(change.position);
    sorting.request();
}

void SpiritEquipRefinePanelData::ItemPurifyChange(const ValueMap& change)
{
    const auto position = change.get("position").to<int32_t>();
    const int32_t place = logic->CheckSpiritEquipPos(position);
    // A position that isn't one of the eight places is taken as one in the bag: its mark is
    // dropped and the bag is sorted again.
    if (place < 0) {
        needDecompose.remove(position);
        return sorting.request();
    }
    const auto& row = leftItemDataList[place];
    // The row has to take the new level first, because RefreshMiddle draws from the row's item.
    row->ChangePurifyLevel(change.get("purifyLevel").to<int32_t>());
    if (row->IsSelected())
        RefreshMiddle(row->GetInterItem());
}

SpiritEquipRefinePanelData::Item SpiritEquipRefinePanelData::wornPiece() const
{
    const Item shown = selectItemData->GetInterItem();
    // The piece shown for an empty place has the position EquipPos::none, which is how it is told
    // from a worn one.
    return shown && shown->mPosition != EquipPos::none ? shown : nullptr;
}

void SpiritEquipRefinePanelData::RefineOnceClick()
{
    if (!wornPiece())
        return Global::Alert(Global::GetTip("ALERT_NO_SPIRITEQUIP"), false);
    if (CheckIsAutoRefine())
        return;
    refineEff.hide();
    DoRefine();
}

void SpiritEquipRefinePanelData::RefineAutoClick()
{
    // The same button stops a running series, and this comes before the check for a worn piece so
    // that stopping is possible in either case.
    if (isAuto)
        return setAutomatic(false);
    if (!wornPiece())
        return Global::Alert(Global::GetTip("ALERT_NO_SPIRITEQUIP"), false);
    refineEff.hide();
    // Must be set before DoRefine, which may switch it off again when it refuses the attempt or
    // the piece is at its highest level.
    setAutomatic(true);
    DoRefine();
}

void SpiritEquipRefinePanelData::setAutomatic(bool isOn)
{
    isAuto = isOn;
    // Drops an attempt that is still scheduled, so that it doesn't run after a stop or in addition
    // to a new series.
    nextAttempt.stop();
    autoLabel_lbl->setText(Global::GetTip(isOn ? "C_cancel2" : "S_E_R_P_D_11711"));
}

bool SpiritEquipRefinePanelData::CheckIsAutoRefine() const
{
    if (isAuto)
        Global::Alert(Global::GetTip("ALERT_SPIRITEQUIP_AUTO_REFINING"), false);
    return isAuto;
}

void SpiritEquipRefinePanelData::DoRefine()
{
    constexpr int32_t purify = 200;
    const Item piece = wornPiece();
    const auto cost = logic->purifyCost(piece);
    // purifyCost also returns null when there is no worn piece, so from here on piece is set.
    if (!cost)
        return setAutomatic(false);
    if (!logic->CheckRefineLevelByLevel_Add(cost->_need_level))
        return refuse(Global::GetTip("ALERT_SPIRITEQUIP_REFINE_LEVEL_NOT_ENOUGH",
                                     Global::GetTotalLevelString(cost->_need_level, true)));
    if (InterMsg::InterItemDef::GetItemNumInBag(cost->_consume._key) < cost->_consume._value)
        return refuse(Global::GetTip("ALERT_SPIRITEQUIP_MATERIAL_NOT_ENOUGH"));
    // Asked last, after the checks that can refuse, so that a refused attempt doesn't leave an
    // answer outstanding. RefineResult ends the wait with answered.
    if (!refining.ask())
        return;
    const auto request = make<SpiritEquip::C_S_ReqPurify>();
    request->position = piece->mPosition;
    Global::SendLuaMsg("SpiritEquip", purify, request);
    // For a piece at its highest level the server only sends a notice, and no result that would
    // start the next attempt.
    if (isAuto && logic->IsHighest(piece))
        setAutomatic(false);
}

void SpiritEquipRefinePanelData::refuse(const Text& reason)
{
    // Ends a series as well, and puts the button's text back, so a lack of level or material stops
    // the repetition with a single alert.
    setAutomatic(false);
    Global::Alert(reason, false);
}

void SpiritEquipRefinePanelData::RefineResult(const Ref<SpiritEquip::S_C_PurifySuccessInfo>& result)
{
    // The value 0 means success here, and any other value means failure.
    const bool isSuccess = result->isSuccess == 0;
    // Has to come before the next attempt, which calls ask again.
    refining.answered();
    if (isSuccess) {
        refineFailEff.hide();
        refineSuccessEff.play("shengzhuang_equipup_success_effect", refineEff_spr);
    } else {
        refineSuccessEff.hide();
        refineFailEff.play("shengzhuang_equipup_fail_effect", refineEff_spr);
    }
    // DoRefine checks the level and the material afresh each time, so the series ends by itself
    // when one of them runs out.
    if (isAuto)
        nextAttempt.after(1, {this, &SpiritEquipRefinePanelData::DoRefine});
}

void SpiritEquipRefinePanelData::GoBossClick()
{
    // Closing comes first, since afterwards it would also close the page that is opened here.
    UIManager::CloseAll();
    SystemOpenUtil::OpenPanel(FunctionId::worldBosses);
}

void SpiritEquipRefinePanelData::Close()
{
    SystemOpenUtil::ClosePanel(FunctionId::spiritRefining);
}
