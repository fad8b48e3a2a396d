#include "equipment/polish/polish_panel.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "equipment/goals/attr_bute_tip_data.h"
#include "equipment/polish/gem_position_rows.h"
#include "equipment/polish/polish_hole_row.h"
#include "items/cells/item_cells.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/StoneInlay.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/StoneBurnishDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using LogicLibrary::EquipGemLogic;

namespace {

void markRow(const Ref<Node>& marker, const Ref<Node>& row, Vec3 offset)
{
    marker->setParent(row);
    marker->setLocalPosition(offset);
    marker->setActive(true);
}

// Gives what it has written: nothing for a missing row, or one whose only attribute is of type 0.
Map<int32_t, int32_t> listPolish(const Ref<StoneBurnishDB>& row, Label& names, Label& values)
{
    Map<int32_t, int32_t> listed;
    Text nameLines, valueLines;
    for (const DBVector2& attribute : row ? row->_attrib : List<DBVector2>()) {
        if (attribute._key == 0)
            continue;
        listed.set(attribute._key, attribute._value);
        nameLines += Global::GetAttributeNameWithSpace(attribute._key) + '\n';
        valueLines += Global::GetAttributeNum(attribute._key, float(attribute._value)) + '\n';
    }
    names.setText(listed.empty() ? "" : ColorFormatHelper::GetAttrTypeColorHex() + nameLines);
    values.setText(listed.empty() ? "" : ColorFormatHelper::GetAttrValueColorHex() + valueLines);
    return listed;
}

}

void EquipGemPolishPanelData::onCreate()
{
    using Self = EquipGemPolishPanelData;
    mLogic = ModelManager::Get<EquipGemLogic>();
    mPowerData = Global::AddWidget<PubPowerData>(powerPaent_tf, power_pref);
    deltaStartLocalPos = deltaAttr_lbl->node()->localPosition();
    tips_lbl->setText(Global::GetTip("TIP_EQUIPGEMPOLISHPANEL_TIPS"));
    autoBuy_lbl->setText(Global::GetTip(
        "AutoBuyTips" + Global::GetGlobalConfig("AUTO_BUY_GOODS_STONE_BURNISH_FLAG")));

    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
    listen(LocalMsgType::FRESH_RED_POINT, &Self::OnRefreshRedPoint);
    listen(EquipGemLogic::Main_Info, &Self::UpdateMainInfo);
    listen(EquipGemLogic::Stone_Burnish_Or_EnchantResult, &Self::UpdatePolishResult);
    listen("EquipGemPolishPosItemData_BgClick", &Self::OnClickPosItem);
    listen("EquipGemPolishHoleItemData_HoleClick", &Self::OnClickHoleItem);
    showRows(equipsPosParent_grid, posItem_pref,
             List<int32_t>(std::span<const int32_t>(gems::positions)),
             [this](EquipGemPolishPosItemData& row, int32_t position) {
                 row.SetPos(position);
                 cachedPosItems.set(position, &row);
             });
}

void EquipGemPolishPanelData::onStart()
{
    OnRefreshRedPoint();
    recount();
    forgeGlow.show("duanzao_effect", effectSpr);
    mLogic->SendPanelMsg();
}

void EquipGemPolishPanelData::UpdateMainInfo(const Ref<gems::Record>& record)
{
    mPowerData->SetPower(record->nBurnishCE, false);
    for (const Ref<gems::Piece>& piece : record->posList)
        if (const auto row = cachedPosItems.get(piece->nPos))
            row->SetInfo(piece);
        else
            LoggerHelper::Error(fmt::format("未找到该位置的装备item ---> pos = {}", piece->nPos));

    const auto row = cachedPosItems.get(record->nPos);
    if (!row)
        LoggerHelper::Error(
            fmt::format("未找到当前选中位置的装备item ---> pos = {}", record->nPos));
    else if (row == curPosItem)
        showHoles();
    else
        row->BgClick();
}

void EquipGemPolishPanelData::OnClickPosItem(const Ref<EquipGemPolishPosItemData>& row)
{
    if (!row || row == curPosItem)
        return;
    curPosItem = row;
    curPos = row->GetPos();
    markRow(selectPosEffect_tf, row->node(), {});
    curEquipPos_spr->setSpriteName(Global::GetEquipPosDefaultSpriteName(curPos));
    curEquipPosName_lbl->setText(Global::GetEquipPosDefaultLabelName(curPos) +
                                 Global::GetTip("E_G_E_P_D_11316"));
    lastClickInlayHoleIndex = -1;
    curHoleItem = nullptr;
    showHoles();
}

void EquipGemPolishPanelData::showHoles()
{
    const Ref<gems::Piece> piece = curPosItem->GetInfo();
    const int32_t count = piece ? std::min(piece->stoneList.size(), holeAnchors->childCount()) : 0;
    while (cachedHoleItems.size() < count)
        cachedHoleItems.add(
            Global::AddWidget<HoleRow>(holeAnchors->child(cachedHoleItems.size()), holeItem_pref));
    for (int32_t i = 0; i < cachedHoleItems.size(); ++i) {
        cachedHoleItems[i]->node()->setActive(i < count);
        if (i < count)
            cachedHoleItems[i]->SetInfo(piece, piece->stoneList[i], curPos);
    }

    if (lastClickInlayHoleIndex >= 1 && lastClickInlayHoleIndex <= count)
        selectHole(cachedHoleItems[lastClickInlayHoleIndex - 1]);
    else
        selectHole(curHoleItem && curHoleItem->node()->active() ? curHoleItem : likeliestHole());
}

// One that can be polished, else one with a gem, else one that is open and is offered none.
Ref<EquipGemPolishHoleItemData> EquipGemPolishPanelData::likeliestHole() const
{
    using Test = bool (*)(const HoleRow&);
    constexpr Test tests[] = {
        [](const HoleRow& row) { return row.IsCanPolish(); },
        [](const HoleRow& row) { return row.IsInlayGem(); },
        [](const HoleRow& row) { return !row.IsLockHole() && !row.IsCanInlay(); }};
    for (const Test passes : tests)
        for (const Ref<HoleRow>& row : cachedHoleItems)
            if (row->node()->active() && passes(*row))
                return row;
    return nullptr;
}

void EquipGemPolishPanelData::OnClickHoleItem(const Ref<HoleRow>& row)
{
    if (!row)
        return;
    if (!row->IsCanInlay())
        return selectHole(row);
    row->InlayGem();
    lastClickInlayHoleIndex = row->GetInfo()->nStonePos;
}

void EquipGemPolishPanelData::selectHole(const Ref<HoleRow>& row)
{
    lastClickInlayHoleIndex = -1;
    curHoleItem = row;
    for (const Ref<HoleRow>& each : cachedHoleItems)
        each->SetSelect(each == row);
    if (row)
        markRow(selectHoleEffectParent_tf, row->node(), {0, 6, 0});
    else
        selectHoleEffectParent_tf->setActive(false);
    showPolishing();
}

void EquipGemPolishPanelData::showPolishing()
{
    const bool hasGem = curHoleItem && curHoleItem->IsInlayGem();
    attrMsg_go->setActive(hasGem);
    polishOperate_go->setActive(hasGem);
    unableOperateTip_go->setActive(!hasGem);
    if (!hasGem)
        return showNoGem();

    const gems::Hole& hole = *curHoleItem->GetInfo();
    const int32_t stoneType = curHoleItem->GetEquipInfo()->nStoneType, level = hole.nBurnishLevel;
    curHoleIsMaxLevel = mLogic->IsMaxPolishLevel(level);
    curHoleCanPolishNum = gems::phaseOf(hole.nItemID) * mLogic->levelMaxCoef - level;
    showAttributes(stoneType, level);

    const auto cost = mLogic->polishCost(stoneType, level);
    if (cost)
        itemData = showCost(materialItemParent_tf, cost->_key, cost->_value);
    else
        hideItem(materialItemParent_tf);
    btnRedPoint_go->setActive(curHoleItem->IsCanPolish());
    maxLevelTip_go->setActive(curHoleIsMaxLevel);
    Global::SetGreyRecursively(operate_btn, curHoleIsMaxLevel || !cost);

    const Text left = fmt::format("[{}]{}[-]", curHoleCanPolishNum < 1 ? "ff4b4b" : "23f323",
                                  curHoleCanPolishNum);
    canPolishNum_lbl->setText(curHoleIsMaxLevel
                                  ? Global::GetTip("TIP_EQUIPGEMPOLISH_MAXTIPS")
                                  : Global::GetTip("TIP_EQUIPGEMPOLISHCANPOLISHNUM_TIPS", left));
}

void EquipGemPolishPanelData::showNoGem()
{
    curHoleIsMaxLevel = false;
    cachedAttrDic.clear();
    if (!noTipsGo)
        noTipsGo = Global::uiMsgReceive->AddNotEnoughTips(
            Global::GetTip("TIP_EQUIPGEMPOLISHINLAY_TIPS"), unableOperateTip_go);
}

void EquipGemPolishPanelData::showAttributes(int32_t stoneType, int32_t level)
{
    const Text next =
        curHoleIsMaxLevel ? Global::GetTip("TIP_GODSKILL_MAXLEVEL") : std::to_string(level + 1);
    curLevel_lbl->setText(Global::GetTip("TIP_EQUIPGEMPOLISH_CURLEVELTEXT", level));
    nextLevel_lbl->setText(Global::GetTip("TIP_EQUIPGEMPOLISH_NEXTLEVELTEXT", next));
    cachedAttrDic = listPolish(mLogic->polishRow(stoneType, level), *curAttr_lbl, *curAttrNum_lbl);
    listPolish(curHoleIsMaxLevel ? nullptr : mLogic->polishRow(stoneType, level + 1), *nextAttr_lbl,
               *nextAttrNum_lbl);
}

void EquipGemPolishPanelData::OperateClick()
{
    if (!curPosItem || curHoleIsMaxLevel)
        return;
    if (!curHoleItem || !curHoleItem->IsInlayGem())
        Global::Alert(Global::GetTip("TIP_EQUIPGEMPOLISH_CANNOTCLICKTIPS"), false);
    else if (curHoleCanPolishNum > 0)
        polish(*curHoleItem->GetEquipInfo(), *curHoleItem->GetInfo());
    else
        ask(Global::GetTip("TIP_EQUIPGEMPOLISH_TIPSPANELTEXT"),
            {this, &EquipGemPolishPanelData::OpenInlayPanel});
}

// The server decides; the page only tells where to get what is lacking.
void EquipGemPolishPanelData::polish(const gems::Piece& piece, const gems::Hole& hole)
{
    const bool buysMaterial = selectAuto_go->active();
    mLogic->Send_Msg_C2S_StoneBurnish(piece.nPos, hole.nStonePos, buysMaterial);
    if (const auto cost = mLogic->polishCost(piece.nStoneType, hole.nBurnishLevel);
        cost && !buysMaterial)
        CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(cost->_key, cost->_value, true, true);
}

// The new level comes with the next record.
void EquipGemPolishPanelData::UpdatePolishResult(const Ref<EquipGemLogic::Result>& result)
{
    constexpr int32_t polishing = 1;
    if (result->nOperType != polishing)
        return;
    if (result->nResult == 1) {
        if (const auto reached = mLogic->polishRow(result->nStoneType, result->nCurLevel))
            showGains(*reached);
        if (curHoleItem && curHoleItem->GetEquipInfo()->nStoneType == result->nStoneType)
            curHoleItem->ShowLvUpEffect();
    }
    if (itemData && !EffectName.empty())
        itemData->PlayEffect(EffectName);
}

void EquipGemPolishPanelData::showGains(const StoneBurnishDB& reached)
{
    constexpr float deltaPosY = 20, deltaAnimDuration = 0.6f;
    const List<int32_t> types = cachedAttrDic.keys();
    Text lines;
    for (int32_t i = 0; i < std::min(types.size(), reached._attrib.size()); ++i) {
        const int32_t gain = reached._attrib[i]._value - cachedAttrDic.at(types[i]);
        if (reached._attrib[i]._key == types[i] && gain > 0)
            lines += '+' + Global::GetAttributeNum(types[i], float(gain));
        lines += '\n';
    }
    const Ref<Node> rising = deltaAttr_lbl->node();
    deltaAttr_lbl->setText(lines);
    Tweens::kill(rising);
    rising->setLocalPosition(deltaStartLocalPos);
    Tweens::moveLocalY(rising, deltaStartLocalPos.y + deltaPosY, deltaAnimDuration)
        ->onComplete([label = deltaAttr_lbl] { label->setText(""); });
}

void EquipGemPolishPanelData::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    recount();
    for (const auto& [position, row, _] : cachedPosItems)
        row->FreshUI();
    for (const Ref<HoleRow>& row : cachedHoleItems)
        row->FreshUI();
    if (curHoleItem)
        showPolishing();
}

void EquipGemPolishPanelData::OnRefreshRedPoint()
{
    targetRedPoint->setActive(RedPointTipsData::HasRedPoint(gems::targetRedPoint));
}

void EquipGemPolishPanelData::AutoClick()
{
    selectAuto_go->setActive(!selectAuto_go->active());
}

void EquipGemPolishPanelData::GemTargetClick()
{
    AttrButeTipData::open(tipData, node(), target_pref, AttrButeTipData::Gems, gems::dialogDepth);
}

void EquipGemPolishPanelData::HelpClick()
{
    constexpr int32_t help = 168;
    Global::ShowHelp(help);
}

void EquipGemPolishPanelData::OpenInlayPanel()
{
    SystemOpenUtil::OpenPanel(gems::inlayFunction, curPos);
}

void EquipGemPolishPanelData::PlaySound()
{
    Global::OpenCloseSound();
}
