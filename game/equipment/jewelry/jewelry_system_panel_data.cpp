/*
 * Runs the page that takes a worn piece of jewelry or a guard one step further. CreateLeftItem
 * renews the red points and rows, then SetUI draws the step of the selected row. Notices about
 * items and levels enter at CreateLeftItem too, so the view is always derived again from the row,
 * the tab and the chosen bag piece. Both SetUI and UpClick take the step from nextStep, which
 * keeps the display and the request in agreement.
 */
#include "equipment/jewelry/jewelry_system_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/number_in.h"
#include "equipment/common/forge_page.h"
#include "equipment/fusion/material_system_logic.h"
#include "equipment/fusion/selection_rows.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_face.h"
#include "messages/EquipFusion.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/GuardEqpUpGradeDB.h"
#include "tables/itemdefDB.h"
#include "tables/ornament_fusionDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/finished.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

static bool heroHasReached(int32_t level)
{
    return Global::mInterClient->mMainCharacter->mLevel >= level;
}

void JewelrySystemPanelData::onCreate()
{
    using Self = JewelrySystemPanelData;
    systemLogic = ModelManager::Get<LogicLibrary::MaterialSystemLogic>();
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::CreateLeftItem);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Self::CreateLeftItem);
    listen("CLICK_LEWELRY_ITEM", &Self::OnRowClick);
    listen("MaterialSystemLogic_CLICK_EQUIP_ITEM", &Self::ShowBagSelector);
    listen("MaterialSystemLogic_CLICK_BAG_ITEM", &Self::OnBagRowClick);
    listen("JERELRY_RESULT", &Self::Result_Jewelry);
    for (const Ref<Node>& place : consumeItem_tf->children())
        consumitemList.add(
            Global::AddWidget<jewelryConsumeItemData>(place, jewelryConsumeItem_pref));
    // The first cell is for the piece itself. Taking it out of the list lets slot 0 match material
    // 0, and it means that consumeItem_tf needs at least one child.
    consumeItem = consumitemList[0];
    consumitemList.removeAt(0);
}

void JewelrySystemPanelData::Init(const Value& param)
{
    systemUid = numberIn(param, systemUid);
    // Guards have no quality step, so their page shows only the class tab, on which every Init
    // starts.
    quality_btn->node()->setActive(isJewelry());
    ClickTypeBtn(Class);
}

bool JewelrySystemPanelData::isJewelry() const
{
    constexpr int32_t jewelryFunction = 1342;
    return systemUid == jewelryFunction;
}

void JewelrySystemPanelData::ClassClick()
{
    // A click on the open tab is ignored, because ClickTypeBtn would drop the selected row and the
    // chosen piece.
    if (typeID != Class)
        ClickTypeBtn(Class);
}

void JewelrySystemPanelData::QualityClick()
{
    if (typeID != Quality)
        ClickTypeBtn(Quality);
}

void JewelrySystemPanelData::ClickTypeBtn(int32_t kind)
{
    typeID = kind;
    markTabs({class_btn, quality_btn}, kind == Class ? 0 : 1);
    up_lbl->setText(kind == Class ? Global::GetTip("E_update_lv") : Global::GetTip("E_TCQL_10664"));
    // Clearing the selection makes CreateLeftItem pick the first row again. The bag piece was
    // chosen for the old tab, so it goes as well.
    selectItemData = nullptr;
    chosenJewel = {};
    CreateLeftItem();
}

void JewelrySystemPanelData::OnRowClick(const Ref<jewelryItemData>& row)
{
    if (row == selectItemData)
        return;
    selectItemData = row;
    // The bag piece was chosen to stand in for the piece of the former row.
    chosenJewel = {};
    SetUI();
}

void JewelrySystemPanelData::CreateLeftItem()
{
    // These checks come first, because RefreshRp reads the red points from the dictionaries of
    // systemLogic.
    if (isJewelry())
        systemLogic->CheckJewelryRp();
    else
        systemLogic->CheckGuardRp();
    showRows(item_tf, jewelryItem_pref,
             isJewelry() ? systemLogic->EquipPos : systemLogic->GuardEquipPos,
             &jewelryItemData::InitPos);
    // A refresh after an item change keeps the player's row. Only a missing selection falls back
    // to the first row, so the list must not be empty.
    if (!selectItemData)
        selectItemData = shownRows<jewelryItemData>(item_tf)[0];
    RefreshRp();
    SetUI();
}

void JewelrySystemPanelData::RefreshRp()
{
    for (const Ref<jewelryItemData>& row : shownRows<jewelryItemData>(item_tf))
        row->SetRp(canStep(row->itemId));
    classRp_go->setActive(systemLogic->jewelrySystemRpDic.get(Class));
    qualityRp_go->setActive(systemLogic->jewelrySystemRpDic.get(Quality));
}

bool JewelrySystemPanelData::canStep(int32_t itemId) const
{
    // Red points are kept by item type and then by tab, so one piece can be ready for a class step
    // but not for a quality step.
    return systemLogic->jewelryRpDic.get(itemId).get(typeID);
}

void JewelrySystemPanelData::SetUI()
{
    const Step step = nextStep();
    const bool hasStep = step.result != 0, isWorn = bool(selectItemData->mInterItem);
    forgePage::moveMarker(itemSelect_tf, selectItemData->node());
    if (hasStep)
        consumeItem->SetPos(positionToUse());
    else
        consumeItem->SetInfo({});
    // This has to follow SetPos and SetInfo, as both turn the add sign off. Guards never get it,
    // since only jewelry can use up another piece from the bag.
    consumeItem->add_go->setActive(hasStep && isJewelry());
    // Slots beyond the list of materials are emptied: with three slots and two materials, the
    // third gets type 0.
    for (int32_t slot = 0; slot < consumitemList.size(); ++slot)
        consumitemList[slot]->SetInfo(hasStep && slot < step.materials.size() ? step.materials[slot]
                                                                              : DBVector2());
    // An empty position does not count as finished, so a worn piece is required as well as the
    // missing step.
    showFinished(finished_go, isWorn && !hasStep);
    getItem_tf->setActive(isWorn);
    // Shows what the step will give or, at the end of the chain, the worn piece itself.
    if (isWorn)
        showItem(getItem_tf, hasStep ? step.result : selectItemData->itemId);
    limi_lbl->setText(requirement(step));
    up_btn->setActive(hasStep);
    upRp_go->setActive(canStep(selectItemData->itemId));
}

// Returns the position of the piece that the step uses up. It is the worn piece, unless the player
// has chosen one of the same kind and quality that still lies in the bag.
int32_t JewelrySystemPanelData::positionToUse() const
{
    const auto jewel = chosenJewel.held();
    const bool isThere = systemLogic->bagEquip.get(selectItemData->itemId).contains(jewel);
    return isThere ? jewel->mPosition : selectItemData->mPosition;
}

JewelrySystemPanelData::Step JewelrySystemPanelData::nextStep() const
{
    const int32_t piece = selectItemData->itemId;
    if (isJewelry()) {
        // The key joins the piece with the tab, so the same piece can lead to different results
        // for class and quality. No row gives a default Step, whose result 0 means that there is
        // none.
        const auto row = JsonDB::ornament_fusionDBDict.get(systemLogic->GetKey(piece, typeID));
        return row ? Step{row->_next_equip_id, row->_need_level, row->_need_item} : Step();
    }
    const auto row = JsonDB::GuardEqpUpGradeDBDict.get(piece);
    if (!row)
        return {};
    // The table of guards names no level, so the level needed to use the resulting item counts.
    // Without a row for that item it is 0.
    const Ref<itemdefDB> result = JsonDB::itemdefDBDict.get(row->_getEqpId);
    return {row->_getEqpId, result ? result->_need_level : 0, row->_consume};
}

Text JewelrySystemPanelData::requirement(const Step& step) const
{
    const auto tag = [](bool isMet) {
        return ColorFormatHelper::NewGetPanelColorStr(
            isMet ? NewPanelColor::green_lihgt_6 : NewPanelColor::red_light_4, true);
    };
    // The cases go from the most basic one on: nothing worn, no further step, no level to name,
    // and last the needed level.
    if (!selectItemData->mInterItem)
        return Global::GetTip("F_S_E_I_D_11551") +
               Global::GetEquipPosDefaultLabelName(selectItemData->mPosition);
    if (step.result == 0)
        return tag(false) + Global::GetTip("P&W_P&4");
    if (isJewelry() && step.level < 1)
        return {};
    // The level is coloured by whether the hero meets it: for a step at level 40, a hero of level
    // 35 sees the number in red, and one of level 40 sees it in green.
    return "[633A14]" + Global::GetTip("jewelry_tip", tag(heroHasReached(step.level)) +
                                                          std::to_string(step.level));
}

// Lists the pieces in the bag that can be used up instead of the worn one. The slots of other pages
// for fusion post the same event, so this checks the slot.
void JewelrySystemPanelData::ShowBagSelector(const Value& slot)
{
    constexpr int32_t depth = 20;
    if (!slot.is<Ref<jewelryConsumeItemData>>() || !node()->activeInTree())
        return;
    bagSelector_go->setActive(true);
    UIManager::ChangeInternalLayer(bagSelector_go, depth, 0);
    const auto pieces = systemLogic->bagEquip.get(selectItemData->itemId);
    noBagItemTip_lbl->setText(pieces.empty() ? Global::GetTip("jewelry_tip1") : "");
    showRows(bagItem_grid, materialBagItem_pref, pieces, &MaterialBagItemData::SetData);
    returnToStart(bagItem_grid);
}

void JewelrySystemPanelData::OnBagRowClick(const Ref<MaterialBagItemData>& row)
{
    // The event may come from another page, so it counts only while this selector is open.
    if (!bagSelector_go->activeInTree())
        return;
    chosenJewel = ChosenPiece(itemFace::heldAt(row->itemPos));
    consumeItem->SetPos(row->itemPos);
    // SetPos has just hidden the add sign. Showing it again lets the player change the choice.
    consumeItem->add_go->setActive(true);
    CloseBag();
}

void JewelrySystemPanelData::CloseBag()
{
    bagSelector_go->setActive(false);
}

void JewelrySystemPanelData::UpClick()
{
    const Step step = nextStep();
    const int32_t worn = selectItemData->mPosition;
    // Only guards are stopped here by the level. For jewelry the page shows the requirement but
    // still sends the request.
    if (!isJewelry() && !heroHasReached(step.level))
        return Global::Alert(Global::GetTip("jewelry_tip", step.level), false);
    // Jewelry and guards wait in separate slots. The slot for guards is tied to the worn position,
    // the one for jewelry is released by Result_Jewelry.
    if (!(isJewelry() ? fusing.ask() : raising.ask(worn)))
        return;
    // Jewelry sends the position shown in the consume cell, which may lie in the bag, while a
    // guard is always raised where it is worn.
    if (isJewelry())
        systemLogic->Send_JewelryFusion(consumeItem->mPos, typeID);
    else
        systemLogic->Send_GuardEquip(worn);

    // The server decides about the step. The page only tells where to get what is lacking.
    for (const DBVector2& cost : step.materials)
        if (!CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(cost._key, cost._value, true, true))
            return (isJewelry() ? fusing : raising).answered();
}

void JewelrySystemPanelData::Result_Jewelry(const Ref<EquipFusion::S_C_ReqOrnamentFusion>& result)
{
    constexpr float effectTime = 4;
    // Released for either outcome, so that a failed fusion can be repeated at once while its
    // effect still plays.
    fusing.answered();
    outcome.play(result->iResult != 0 ? "shengxinghechengchenggong_effect"
                                      : "shengxinghechengsshibai_effect",
                 eff_spr, effectTime);
}

void JewelrySystemPanelData::HelpClick()
{
    constexpr int32_t jewelryHelp = 253, guardHelp = 256;
    Global::ShowHelp(isJewelry() ? jewelryHelp : guardHelp);
}
