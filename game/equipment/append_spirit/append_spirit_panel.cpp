/*
 * Shows the spirit level of a worn piece, what the next level gives and costs, and asks the server
 * for that level. A piece gets on the page through choose, which keeps it in currentPlayerEquip
 * and redraws target, cost and attributes from the table row found by levelOf. The request goes
 * out in MergeClick, and the merging slot blocks another until UpdateAppendSpiritResult frees it.
 * Item changes from the server refresh the list and, if they concern the chosen piece, the page.
 */
#include "equipment/append_spirit/append_spirit_panel.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/format_text.h"
#include "equipment/window/equip_system.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_face.h"
#include "messages/EquipAppendSpirit.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/open_feature.h"
#include "tables/EquipAppendSpiritDB.h"
#include "ui/color_format_helper.h"
#include "ui/panels/interface_root.h"

using LogicLibrary::EquipSystemLogic;

static constexpr const char* spiritGlow = "equip_append_spirit_effect";
static constexpr const char* inkColor = "[633a14]";

// Lists what a spirit level gives: attributes, and a percentage of the piece's own attributes.
static Text spiritGains(const EquipAppendSpiritDB& level, NewPanelColor panelColor)
{
    const Text color = ColorFormatHelper::NewGetPanelColorStr(panelColor, true);
    Text lines;
    for (const DBVector2& attribute : level._attribute)
        lines += replaceAll(Global::GetAttributeNameWithSpace(attribute._key), "    ", "      ") +
                 "    " + Global::GetAttributeNum(attribute._key, float(attribute._value)) + '\n';
    // Without a percentage the lines are only wrapped in their colour, which [-] closes. Otherwise
    // the value is divided by 100, so 250 is shown as 2.5.
    return level._eqp_base_per < 1
               ? color + lines + "[-]"
               : Global::GetTip("E_A_S_P_D_11327", color, lines, float(level._eqp_base_per) / 100);
}

EquipAppendSpiritPanelData::Level EquipAppendSpiritPanelData::levelOf(const Item& piece,
                                                                      int32_t spiritLevel)
{
    // The key joins level and position, so the same level can have different rows for different
    // places on the body. Callers must expect null.
    return JsonDB::EquipAppendSpiritDBDict.get(
        TableKeys::appendSpirit(spiritLevel, piece->mPosition));
}

void EquipAppendSpiritPanelData::onCreate()
{
    using Self = EquipAppendSpiritPanelData;
    logic = ModelManager::Get<EquipSystemLogic>();
    listen("EquipSystem_Select_Equip", &Self::Select_Equip);
    listen(EquipSystemLogic::APPEND_SPIRIT_RESULT, &Self::UpdateAppendSpiritResult);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
}

void EquipAppendSpiritPanelData::onStart()
{
    forgeGlow.show("duanzaohuashen_effect", effect_spr);
    // The list is shown first, because chooseFirst picks from its rows.
    ShowPlayerEquipData();
    chooseFirst();
}

void EquipAppendSpiritPanelData::ShowPlayerEquipData()
{
    // The check comes before showRedPoints below, which reads the logic's red point list for each
    // piece.
    logic->CheckEquipAppendSpiritRedPoint(true);
    wornList->show(logic->playerEquipPosList, [](EquipSystemItemData& row, const Item& piece) {
        const Level level = levelOf(piece, piece->mSpiritLevel);
        // A piece without spirit, or whose level has no row, gets the general text instead of a
        // level name.
        row.showName(row.ItemInfo->text(), piece->mSpiritLevel > 0 && level
                                               ? level->_levelDesc
                                               : Global::GetTip("E_A_S_P_D_11325"));
        row.MaxLv->setActive(level && level->_next_id < 1);
    });
    wornList->showRedPoints([this](const Item& piece) {
        return logic->equipAppendSpiritRedPointList.get(piece->mPosition);
    });
}

void EquipAppendSpiritPanelData::Select_Equip(const EquipChoice& choice)
{
    // The advance page listens to the same event, so a choice can come from another list. Such a
    // row is ignored.
    if (!wornList->holds(choice.row))
        return;
    choose(choice.item);
    wornList->mark(choice.row->position());
}

void EquipAppendSpiritPanelData::chooseFirst()
{
    const List<int32_t> worn = wornList->AllEquip.keys();
    // With no worn piece this passes null, and choose then shows the empty page.
    choose(worn.empty() ? nullptr : itemFace::heldAt(worn[0]));
}

void EquipAppendSpiritPanelData::choose(const Item& piece)
{
    currentPlayerEquip = piece;
    playerEquipPanel_go->setActive(bool(piece));
    noPlayerEquipPanel_go->setActive(!piece);
    if (piece) {
        wornList->mark(piece->mPosition);
        // The hint is created once and kept, so coming back to the empty page adds no second one.
        ShowEquipSpiritData();
    } else if (!noTipsGo)
        noTipsGo = InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("E_dress_equip"),
                                                              noPlayerEquipPanel_go);
}

void EquipAppendSpiritPanelData::ShowEquipSpiritData()
{
    const Level level = levelOf(currentPlayerEquip, currentPlayerEquip->mSpiritLevel);
    // A missing row counts like the last level: the target keeps its level and the button turns
    // grey.
    ShowTargetData(level && level->_next_id != 0);
    ShowConsumeData(level);
    ShowAttributeData();
}

void EquipAppendSpiritPanelData::ShowTargetData(bool goesOn)
{
    // The level is raised on a clone, so the player's real piece stays as it is. goesOn adds 1 or
    // 0: a piece at level 3 is shown at 4, or still at 3 if no level follows.
    const Item target = currentPlayerEquip->Clone();
    target->mSpiritLevel += goesOn;
    showItem(targetItem_tf, target->mTypeID, 1, [&](ItemParam& icon) { icon.mItem = target; });
    targetGlow.show(spiritGlow, targetEffect_tf);
    Global::SetGreyRecursively(merge_btn, !goesOn);
}

void EquipAppendSpiritPanelData::ShowConsumeData(const Level& level)
{
    showItem(matItem1_tf, currentPlayerEquip->mTypeID, 1,
             [&](ItemParam& icon) { icon.mItem = currentPlayerEquip; });
    pieceGlow.show(spiritGlow, effect1_tf, currentPlayerEquip->mSpiritLevel > 0);

    // The full-level mark needs a row without a cost. If the row itself is missing, neither the
    // material nor the mark appears.
    const bool hasCost = level && level->_consume._key != 0;
    matItem2_tf->setActive(hasCost);
    FullLevelGo->setActive(level && !hasCost);
    if (hasCost)
        showCost(matItem2_tf, level->_consume._key, level->_consume._value);
}

// For a piece without a spirit, the page shows what its first two levels will give.
void EquipAppendSpiritPanelData::ShowAttributeData()
{
    const Level level = levelOf(currentPlayerEquip, std::max(currentPlayerEquip->mSpiritLevel, 1));
    // The labels are emptied before the early returns here and in ShowNextAttributeData, so no
    // text of the former piece stays behind.
    for (const Ref<Label>& label : {currentAttri_lbl, nextStatus_lbl, nextAttri_lbl})
        label->setText("");
    if (!level)
        return currentStatus_lbl->setText(functionIsNotOpen);
    // The current level must be written first, because at the last level ShowNextAttributeData
    // replaces its status text.
    ShowCurrentAttributeData(*level);
    ShowNextAttributeData(*level);
}

void EquipAppendSpiritPanelData::ShowCurrentAttributeData(const EquipAppendSpiritDB& level)
{
    const bool hasSpirit = currentPlayerEquip->mSpiritLevel > 0;
    // Green marks gains that the piece already has, dark blue those still to come, as for the next
    // level.
    const NewPanelColor color =
        hasSpirit ? NewPanelColor::green_lihgt_6 : NewPanelColor::blue_dark_2;
    const Text name = inkColor + level._levelDesc;
    currentStatus_lbl->setText(
        hasSpirit ? Global::GetTip("E_A_S_P_D_11326", name,
                                   ColorFormatHelper::NewGetPanelColorStr(color, true))
                  : name + Global::GetTip("E_Attached_soul"));
    currentAttri_lbl->setText(spiritGains(level, color));
}

void EquipAppendSpiritPanelData::ShowNextAttributeData(const EquipAppendSpiritDB& level)
{
    if (level._next_id == 0) {
        nextStatus_lbl->setText("");
        nextAttri_lbl->setText("");
        return currentStatus_lbl->setText(
            Global::GetTip("E_A_S_P_D_11328", inkColor + level._levelDesc, ""));
    }
    const Level next = JsonDB::Get_EquipAppendSpiritDB(level._next_id);
    if (!next)
        return;
    nextStatus_lbl->setText(inkColor + next->_levelDesc + Global::GetTip("E_Attached_soul"));
    nextAttri_lbl->setText(spiritGains(*next, NewPanelColor::blue_dark_2));
}

// The server decides about this step. The page only tells the player where to get what is lacking.
void EquipAppendSpiritPanelData::MergeClick()
{
    const Level level = currentPlayerEquip
                            ? levelOf(currentPlayerEquip, currentPlayerEquip->mSpiritLevel)
                            : nullptr;
    // The slot is asked last, so it is taken only when a request really follows. While an answer
    // is awaited it refuses, and a second click sends nothing.
    if (!level || level->_next_id == 0 || !merging.ask())
        return;
    const auto request = make<EquipAppendSpirit::C_S_ReqAppendSpirit>();
    request->nPos = currentPlayerEquip->mPosition;
    Global::SendLuaMsg("EquipAppendSpirit", 100, request);
    // If the material or currency is not enough, the slot is freed at once, so the player can
    // press again after getting more.
    if (!CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(level->_consume._key,
                                                        level->_consume._value, true, true))
        merging.answered();
}

// The server has told the piece's new level before this result.
void EquipAppendSpiritPanelData::UpdateAppendSpiritResult(
    const Ref<EquipAppendSpirit::S_C_AppendSpiritResult>& result)
{
    constexpr int32_t succeeded = 1;
    // The slot is freed before the result is looked at, so a refusal also lets the player try
    // again.
    merging.answered();
    if (result->nResult != succeeded || !currentPlayerEquip)
        return;
    success.play(sucessEffName, sucessEff, delayInactiveSuccessEff);
    ShowPlayerEquipData();
    ShowEquipSpiritData();
}

void EquipAppendSpiritPanelData::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    ShowPlayerEquipData();
    // Negative positions are worn pieces. A change in the bag refreshes the list above but leaves
    // the chosen piece alone.
    if (change.position >= 0)
        return;
    // The piece is read again by its position, so currentPlayerEquip becomes the item now held
    // there. If the place is empty, the first worn piece is chosen, and a change of another worn
    // piece leaves the page as it is.
    const Item worn =
        currentPlayerEquip ? itemFace::heldAt(currentPlayerEquip->mPosition) : nullptr;
    if (!worn)
        chooseFirst();
    else if (change.position == worn->mPosition)
        choose(worn);
}

void EquipAppendSpiritPanelData::HelpClick()
{
    constexpr int32_t help = 178;
    Global::ShowHelp(help);
}
