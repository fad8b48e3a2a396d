/*
 * Runs a page where the player picks a worn position, then one of its holes, and raises the gem in
 * it by the rules in craft, which must be set before onCreate. The server's record drives the
 * display: UpdateMainInfo gives each piece to its row, then showHoles, selectHole and showGem work
 * down from the position to the gem. Row clicks come back as events. Deeds only send requests, and
 * a separate result tells how they went. Derived pages supply the price, the request and the
 * outcome.
 */
#include "equipment/gems/gem_craft_page.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "equipment/gems/gem_hole_row.h"
#include "equipment/gems/gem_position_row.h"
#include "equipment/goals/equipment_goals.h"
#include "messages/StoneInlay.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using LogicLibrary::EquipGemLogic;

// Writes the attributes into the two labels, and returns them by type. Type 0 is no attribute.
static Map<int32_t, int32_t> listAttributes(const List<DBVector2>& attributes, Label& names,
                                            Label& values)
{
    Map<int32_t, int32_t> listed;
    Text nameLines, valueLines;
    for (const DBVector2& attribute : attributes) {
        if (attribute._key == 0)
            continue;
        listed.set(attribute._key, attribute._value);
        nameLines += Global::GetAttributeNameWithSpace(attribute._key) + '\n';
        valueLines += Global::GetAttributeNum(attribute._key, float(attribute._value)) + '\n';
    }
    // Without attributes the label is left blank instead of holding a lone colour code.
    names.setText(listed.empty() ? "" : ColorFormatHelper::GetAttrTypeColorHex() + nameLines);
    values.setText(listed.empty() ? "" : ColorFormatHelper::GetAttrValueColorHex() + valueLines);
    return listed;
}

void GemCraftPage::onCreate()
{
    using Self = GemCraftPage;
    mLogic = ModelManager::Get<EquipGemLogic>();
    mPowerData = Global::AddWidget<PubPowerData>(powerPaent_tf, power_pref);
    // Keeps the place where the label was laid out, since showGains moves it and has to start each
    // rise from the same point.
    deltaStartLocalPos = deltaAttr_lbl->node()->localPosition();
    tips_lbl->setText(Global::GetTip(craft->hint));

    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
    // Holes are locked by VIP level, so a change of that level calls for a fresh record.
    listen(InterMsg::InterProtocol::cNotifyVipChange, &Self::askForGems);
    listen(LocalMsgType::FRESH_RED_POINT, &Self::OnRefreshRedPoint);
    listen(EquipGemLogic::Main_Info, &Self::UpdateMainInfo);
    listen(EquipGemLogic::Stone_Burnish_Or_EnchantResult, &Self::UpdateResult);
    // Each craft has its own click events, so a click on a polishing row doesn't reach the
    // enchanting page.
    listen(craft->positionClick, &Self::OnClickPosItem);
    listen(craft->holeClick, &Self::OnClickHoleItem);
    showRows(equipsPosParent_grid, posItem_pref, List<int32_t>(craft->positions),
             [this](GemPositionRow& row, int32_t position) {
                 row.SetPos(position);
                 cachedPosItems.set(position, &row);
             });
}

void GemCraftPage::onStart()
{
    OnRefreshRedPoint();
    recount();
    forgeGlow.show("duanzao_effect", effectSpr);
    askForGems();
}

void GemCraftPage::askForGems()
{
    mLogic->SendPanelMsg();
}

void GemCraftPage::UpdateMainInfo(const Ref<gems::Record>& record)
{
    // The record is the answer that a deed waits for. Until it comes, OnClickHoleItem sends no
    // other inlay.
    working.answered();
    mPowerData->SetPower((*record).*craft->power, false);
    // A piece without a row is normal if its position takes gems, such as jewelry on the
    // enchanting page. Only a position that takes none is logged.
    for (const Ref<gems::Piece>& piece : record->posList)
        if (const auto row = cachedPosItems.get(piece->nPos))
            row->SetInfo(piece);
        else if (!gems::takesGems(piece->nPos))
            LoggerHelper::Error(fmt::format("未找到该位置的装备item ---> pos = {}", piece->nPos));

    // The player's choice outlasts a new record; the position that the record names counts only
    // while nothing is chosen. The current row is redrawn directly, because OnClickPosItem ignores
    // a click on it.
    const Ref<GemPositionRow> row = curPosItem ? curPosItem : rowToShow(record->nPos);
    if (!row)
        LoggerHelper::Error(
            fmt::format("未找到当前选中位置的装备item ---> pos = {}", record->nPos));
    else if (row == curPosItem)
        showHoles();
    else
        row->BgClick();
}

// Returns the row that is selected when the page opens. All gem pages get the same record, so it
// may name a position that this page doesn't list.
Ref<GemPositionRow> GemCraftPage::rowToShow(int32_t position) const
{
    const Ref<GemPositionRow> row = cachedPosItems.get(position);
    if (row || !gems::takesGems(position))
        return row;
    // For jewelry on the enchanting page this opens the first position of the craft. A position
    // that takes no gems gives no row instead, and the caller logs it.
    return cachedPosItems.get(craft->positions.front());
}

void GemCraftPage::OnClickPosItem(const Ref<GemPositionRow>& row)
{
    if (!row || row == curPosItem)
        return;
    curPosItem = row;
    curPos = row->GetPos();
    markRow(selectPosEffect_tf, row->node());
    curEquipPos_spr->setSpriteName(Global::GetEquipPosDefaultSpriteName(curPos));
    curEquipPosName_lbl->setText(Global::GetEquipPosDefaultLabelName(curPos) +
                                 Global::GetTip("E_G_E_P_D_11316"));
    // Both are reset before showHoles, because the hole rows are reused. Otherwise the choice made
    // for the old piece would select the hole with the same number in the new one.
    lastClickInlayHoleIndex = -1;
    curHoleItem = nullptr;
    showHoles();
}

void GemCraftPage::markRow(const Ref<Node>& marker, const Ref<Node>& row, Vec3 offset)
{
    // A single marker moves from row to row. The parent is set first, since the offset is relative
    // to it.
    marker->setParent(row);
    marker->setLocalPosition(offset);
    marker->setActive(true);
}

void GemCraftPage::showHoles()
{
    const Ref<gems::Piece> piece = curPosItem->GetInfo();
    // A row needs an anchor to hang on, so a piece with 5 holes and 4 anchors shows 4. No piece
    // gives 0, which hides all rows.
    const int32_t count = piece ? std::min(piece->stoneList.size(), holeAnchors->childCount()) : 0;
    while (cachedHoleItems.size() < count)
        cachedHoleItems.add(Global::AddWidget<GemHoleRow>(
            holeAnchors->child(cachedHoleItems.size()), holeItem_pref));
    // Rows beyond the count are hidden, not removed, so code that looks for a hole has to check
    // that its row is active.
    for (int32_t i = 0; i < cachedHoleItems.size(); ++i) {
        cachedHoleItems[i]->node()->setActive(i < count);
        if (i < count)
            cachedHoleItems[i]->SetInfo(piece, piece->stoneList[i], curPos);
    }

    // Holes are numbered from 1, so number 3 selects row 2 of the list. This is how a gem just
    // inlaid gets selected when its record arrives. Otherwise the current hole stays if it is
    // still shown, and the likeliest one is the last resort.
    if (lastClickInlayHoleIndex >= 1 && lastClickInlayHoleIndex <= count)
        selectHole(cachedHoleItems[lastClickInlayHoleIndex - 1]);
    else
        selectHole(curHoleItem && curHoleItem->node()->active() ? curHoleItem : likeliestHole());
}

// Returns the hole to select: one whose gem can be raised, else one with a gem, else an open one
// for which the bag has no gem.
Ref<GemHoleRow> GemCraftPage::likeliestHole() const
{
    using Test = bool (*)(const GemHoleRow&);
    constexpr Test tests[] = {
        [](const GemHoleRow& row) { return row.canRaise(); },
        [](const GemHoleRow& row) { return row.IsInlayGem(); },
        [](const GemHoleRow& row) { return !row.IsLockHole() && !row.IsCanInlay(); }};
    // Each test goes through all rows before the next one starts, so a raisable gem in the last
    // hole wins over a plain gem in the first. If nothing passes, selectHole gets null and hides
    // the marker.
    for (const Test passes : tests)
        for (const Ref<GemHoleRow>& row : cachedHoleItems)
            if (row->node()->active() && passes(*row))
                return row;
    return nullptr;
}

void GemCraftPage::OnClickHoleItem(const Ref<GemHoleRow>& row)
{
    if (!row)
        return;
    // A hole for which the bag has a gem isn't selected by a click; the click puts the gem in.
    if (!row->IsCanInlay())
        return selectHole(row);
    // Refuses while an earlier deed still waits for its record, so a double click sends one
    // request.
    if (!working.ask())
        return;
    row->InlayGem();
    lastClickInlayHoleIndex = row->GetInfo()->nStonePos;
}

void GemCraftPage::selectHole(const Ref<GemHoleRow>& row)
{
    // Any selection cancels the pending one, so a hole chosen after an inlay isn't left again when
    // the record arrives.
    lastClickInlayHoleIndex = -1;
    curHoleItem = row;
    for (const Ref<GemHoleRow>& each : cachedHoleItems)
        each->SetSelect(each == row);
    if (row)
        markRow(selectHoleEffectParent_tf, row->node(), {0, 6, 0});
    else
        selectHoleEffectParent_tf->setActive(false);
    showGem();
}

void GemCraftPage::showGem()
{
    const bool isFit = curHoleItem && curHoleItem->isFit();
    attrMsg_go->setActive(isFit);
    operate_go->setActive(isFit);
    unableOperateTip_go->setActive(!isFit);
    if (!isFit) {
        // Clears what the last gem left behind, so that neither the button nor showGains works
        // with old values. The notice is made once and then kept.
        curHoleIsMaxLevel = hasNextStep = false;
        cachedAttrDic.clear();
        if (!noTipsGo)
            noTipsGo = InterfaceRoot::current()->AddNotEnoughTips(
                Global::GetTip(craft->nothingFits), unableOperateTip_go);
        return;
    }

    const gems::Piece& piece = *curHoleItem->GetEquipInfo();
    const gems::Hole& hole = *curHoleItem->GetInfo();
    const int32_t level = hole.*craft->level;
    // Must be set before showAttributes, which reads it to decide whether there is a next level to
    // show.
    curHoleIsMaxLevel = craft->isAtTop(piece.nStoneType, level);
    showAttributes(piece.nStoneType, level);
    // showPrice stands first so that it runs at the top level too, where && would otherwise skip
    // it and leave the last gem's price on display.
    hasNextStep = showPrice(piece, hole) && !curHoleIsMaxLevel;
    btnRedPoint_go->setActive(curHoleItem->canRaise());
    maxLevelTip_go->setActive(curHoleIsMaxLevel);
    Global::SetGreyRecursively(operate_btn, !hasNextStep);
}

void GemCraftPage::showAttributes(int32_t stoneType, int32_t level)
{
    const Text next =
        curHoleIsMaxLevel ? Global::GetTip("TIP_GODSKILL_MAXLEVEL") : std::to_string(level + 1);
    curLevel_lbl->setText(Global::GetTip(craft->currentLevel, level));
    nextLevel_lbl->setText(Global::GetTip(craft->nextLevel, next));
    // The attributes of the current level are kept as the base for showGains. Those of the next
    // level are only shown, and at the top an empty list blanks their labels.
    cachedAttrDic =
        listAttributes(craft->attributes(stoneType, level), *curAttr_lbl, *curAttrNum_lbl);
    listAttributes(curHoleIsMaxLevel ? List<DBVector2>() : craft->attributes(stoneType, level + 1),
                   *nextAttr_lbl, *nextAttrNum_lbl);
}

void GemCraftPage::OperateClick()
{
    if (!curPosItem)
        return;
    // The missing gem is tested before the unfit one, because isFit is false for both and the
    // player should get the right notice.
    if (!curHoleItem || !curHoleItem->IsInlayGem())
        Global::Alert(Global::GetTip("TIP_EQUIPGEMPOLISH_CANNOTCLICKTIPS"), false);
    else if (!curHoleItem->isFit())
        Global::Alert(Global::GetTip(craft->unfitNotice), false);
    else if (hasNextStep)
        raiseGem(*curHoleItem->GetEquipInfo(), *curHoleItem->GetInfo());
}

// Shows whether the deed has succeeded. The new level comes with the next record.
void GemCraftPage::UpdateResult(const Ref<Result>& result)
{
    // Both pages hear every result: polishing has number 1 and enchanting 2.
    if (result->nOperType != craft->operation)
        return;
    // The result is matched to the selected gem by its stone type. Without a match the row shows
    // nothing, but showOutcome is still told.
    const bool isOfShownGem = curHoleItem && curHoleItem->isFit() &&
                              curHoleItem->GetEquipInfo()->nStoneType == result->nStoneType;
    if (isOfShownGem) {
        // The gains are measured against the level last shown, so the result has to be handled
        // before the record with the new level is.
        if (result->nResult == gems::raised)
            showGains(craft->attributes(result->nStoneType, result->nCurLevel));
        curHoleItem->ShowLvUpEffect(result->nResult);
    }
    showOutcome(*result, isOfShownGem);
}

void GemCraftPage::showGains(const List<DBVector2>& reached)
{
    constexpr float deltaPosY = 20, deltaAnimDuration = 0.6f;
    const List<int32_t> types = cachedAttrDic.keys();
    Text lines;
    for (int32_t i = 0; i < std::min(types.size(), reached.size()); ++i) {
        // An attribute that goes from 100 to 120 shows +20. If the types at this place differ or
        // the value hasn't grown, the line stays empty, which keeps the later gains on their own
        // lines.
        const int32_t gain = reached[i]._value - cachedAttrDic.at(types[i]);
        if (reached[i]._key == types[i] && gain > 0)
            lines += '+' + Global::GetAttributeNum(types[i], float(gain));
        lines += '\n';
    }
    const Ref<Node> rising = deltaAttr_lbl->node();
    deltaAttr_lbl->setText(lines);
    // Stops a rise that is still running. Otherwise it would keep moving the label after the
    // reset, against the new one.
    Tweens::kill(rising);
    rising->setLocalPosition(deltaStartLocalPos);
    Tweens::moveLocalY(rising, deltaStartLocalPos.y + deltaPosY, deltaAnimDuration)
        ->onComplete([label = deltaAttr_lbl] { label->setText(""); });
}

void GemCraftPage::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    // The stock is counted before the rows refresh, because empty holes ask GemStock for a gem to
    // offer. showGem comes last, since the price and the red point depend on the bag as well.
    recount();
    for (const auto& [position, row, _] : cachedPosItems)
        row->FreshUI();
    for (const Ref<GemHoleRow>& row : cachedHoleItems)
        row->FreshUI();
    if (curHoleItem)
        showGem();
}

void GemCraftPage::OnRefreshRedPoint()
{
    targetRedPoint->setActive(RedPointTipsData::HasRedPoint(gems::targetRedPoint));
}

void GemCraftPage::AutoClick()
{
    // The mark's active state is the choice itself; this class keeps no separate flag.
    selectAuto_go->setActive(!selectAuto_go->active());
}

void GemCraftPage::GemTargetClick()
{
    AttrButeTipData::open(tipData, node(), target_pref, AttrButeTipData::Gems, gems::dialogDepth);
}

void GemCraftPage::HelpClick()
{
    Global::ShowHelp(craft->help);
}
