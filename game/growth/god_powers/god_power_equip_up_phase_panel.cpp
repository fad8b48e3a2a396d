/*
 * Runs the dialog that strengthens worn pieces or raises them to the next phase. Init() takes the
 * system and the page, and refresh() draws the list of parts and then the details of the chosen
 * part for that page. Clicks on tabs and rows change page_ or part_ and draw again. The two action
 * buttons check the costs, take a request slot and send a message; the server's answer reaches the
 * logic model, which frees the slot and sends the news that redraws the dialog.
 */
#include "growth/god_powers/god_power_equip_up_phase_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "items/cells/costs.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/GodPowerEquip.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/GodPowerEquipConfigDB.h"
#include "tables/GodPowerEquipStrengthenDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/finished.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using Logic = LogicLibrary::GodPowerEquipPanelLogic;

void GodPowerEquipUpItemData::InitData(int32_t partNumber, int32_t, int32_t system)
{
    const GodPowerPart part{system, partNumber};
    const GodPowerPart::Piece worn = part.worn();
    const int32_t level = part.level();
    part_ = part.part;
    // Only an empty part gets an offer here. A better piece for a filled part is left to the main
    // page, whose places use better() instead.
    offered_ = worn ? nullptr : part.bestInBag();
    partName_lbl->setText(GodPowerPart::nameOf(part_));
    equipName_lbl->setText(worn ? itemName(worn->mTypeID) +
                                      (level > 0 ? " +" + std::to_string(level) : "")
                                : Global::GetTip("P&G_P_E_U_I&2"));
    showItem(item_tf, worn ? worn->mTypeID : 0, 1, [&](ItemParam& icon) {
        icon.mItem = worn;
        icon.CanClick = false;
    });
    dress_btn->setActive(bool(offered_));
}

void GodPowerEquipUpItemData::ItemClick()
{
    Global::OpenCloseSound();
    choose(part_);
}

void GodPowerEquipUpItemData::DressEquipClick()
{
    Global::OpenCloseSound();
    if (offered_)
        wearGodPower(*offered_);
}

void GodPowerEquipUpPhasePanelData::onCreate()
{
    using Self = GodPowerEquipUpPhasePanelData;
    // Levels and phases come from the model and the worn items, so these events carry nothing the
    // dialog reads itself; they only ask for a redraw.
    listen(Logic::UPDATE_STRENGTHEN_DATA, &Self::redrawSoon);
    listen(Logic::UPDATE_UPGRADESUCC_DATA, &Self::redrawSoon);
    listen(Logic::UPDATE_POWERVALUE_DATA, &Self::refresh);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::itemsChanged);
    power_ = InterfaceRoot::current()->AddPubPower(power_tf, 0);
    InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("P&G_P_E_U_P_P&8"), noEquip_tf);
}

void GodPowerEquipUpPhasePanelData::Init(const Value& param)
{
    if (!param)
        return;
    const ValueMap wish = param.to<ValueMap>();
    system_ = wish.get("systemID").to<int32_t>();
    // Any tag other than 2 opens the strengthening page. part_ is not touched, so the part chosen
    // before stays chosen, and it is part 1 at first.
    showPage(wish.get("tag") == Value(int32_t(Raising)) ? Raising : Strengthening);
}

void GodPowerEquipUpPhasePanelData::StrengthenTagClick()
{
    showPage(Strengthening);
}

void GodPowerEquipUpPhasePanelData::UpPhaseTagClick()
{
    showPage(Raising);
}

void GodPowerEquipUpPhasePanelData::showPage(Page page)
{
    // page_ must be set before refresh(), which picks the red dots and the details by it.
    page_ = page;
    markTabs({strengthenTag_spr, upPhaseTag_spr}, page == Strengthening ? 0 : 1);
    refresh();
}

void GodPowerEquipUpPhasePanelData::choose(int32_t part)
{
    part_ = part;
    refresh();
}

void GodPowerEquipUpPhasePanelData::redrawSoon()
{
    redraw_.request();
}

void GodPowerEquipUpPhasePanelData::itemsChanged(const ChangedItem& change)
{
    constexpr double burst = 0.1;
    // Changes that did not come from the server are ignored.
    if (change.fromServer)
        redraw_.request(burst);
}

void GodPowerEquipUpPhasePanelData::refresh()
{
    const List<GodPowerPart> parts = GodPowerPart::all(system_);
    // The dots on the rows follow the open page, while the dots on the two tabs below always cover
    // both kinds of action.
    const auto isRed =
        page_ == Strengthening ? &GodPowerPart::canStrengthen : &GodPowerPart::canRaise;
    showRows(part_grid, part_pref, parts,
             [&](GodPowerEquipUpItemData& row, const GodPowerPart& part) {
                 row.choose = {this, &GodPowerEquipUpPhasePanelData::choose};
                 row.InitData(part.part, part.position(), part.system);
                 row.select_go->setActive(part.part == part_);
                 row.redPoint_go->setActive((part.*isRed)());
             });
    strengthenRp_go->setActive(std::ranges::any_of(parts.view(), &GodPowerPart::canStrengthen));
    upPhaseRp_go->setActive(std::ranges::any_of(parts.view(), &GodPowerPart::canRaise));

    // Both detail methods use the worn piece without a check, so they may run only when the chosen
    // part has one. Otherwise the hint takes the place of both pages.
    const bool isWorn = bool(chosen().worn());
    noEquip_tf->setActive(!isWorn);
    strengthen_go->setActive(isWorn && page_ == Strengthening);
    upPhase_go->setActive(isWorn && page_ == Raising);
    if (isWorn && page_ == Strengthening)
        showStrengthenData();
    else if (isWorn)
        showUpPhaseData();
}

void GodPowerEquipUpPhasePanelData::showStrengthenData()
{
    const GodPowerPart part = chosen();
    const GodPowerPart::Piece worn = part.worn();
    const int32_t level = part.level();
    // At level 4 these are the rows of levels 4 and 5. Either may be null: next is null at the
    // last level, and its attributes are then passed as an empty set.
    const auto now = part.strength(level), next = part.strength(level + 1);
    power_->SetPower(worn->serverEquipCE, false);
    showItem(strItem_tf, worn->mTypeID, 1, [&](ItemParam& icon) { icon.mItem = worn; });
    level_lbl->setText(Global::GetTip("P&G_P_E_U_P_P&15", level));
    showAttributes(strAttr_grid, attr_pref,
                   attributeLines(now ? Attributes(now->_fixAttr) : Attributes(),
                                  next ? Attributes(next->_fixAttr) : Attributes()));

    const auto milestone = part.nextMilestone();
    // The table's scale is divided by 100 for the text, so 1500 is shown as 15. The label is
    // emptied when no further milestone exists.
    milestone_lbl->setText(milestone ? Global::GetTip("P&G_P_E_U_P_P&9", milestone->_level,
                                                      milestone->_addBaseAttrScale / 100)
                                     : "");
    // The price and the phase limit of a step stand in the row of the level it starts from: going
    // from 4 to 5 uses the row of level 4.
    const bool canGoOn = now && next, isGrown = part.isGrownEnough();
    showCosts(strCost_grid, canGoOn ? now->_consume : List<DBVector2>());
    phaseTip_lbl->setText(
        canGoOn && !isGrown ? fmt::format("装备达到{}阶后才能继续强化", now->_phaseLimit) : "");
    // The button disappears if there is no next level or the phase is too low. Once it is visible,
    // missing costs are the one reason left for it to be grey.
    strengthen_btn->setActive(canGoOn && isGrown);
    Global::SetGreyRecursively(strengthen_btn, !part.canStrengthen());
    showFinished(topLevel_go, !next);
}

void GodPowerEquipUpPhasePanelData::showUpPhaseData()
{
    // In the table, this value as the next piece marks the last phase. Other values without a next
    // piece, or a missing row, get the text that the piece cannot be raised.
    constexpr int32_t top = -1;
    const GodPowerPart part = chosen();
    const GodPowerPart::Piece worn = part.worn();
    const auto next = part.nextPhase();
    const auto attributesOf = [](int32_t type) {
        const List<AttributeLine> lines = attributeLines(Global::GetBasicAttribute(type));
        // Attributes with value 0 are dropped, so the lists show just what the piece really gives.
        lines.removeIf([](const AttributeLine& line) { return line.value == 0; });
        return lines;
    };
    showItem(wornItem_tf, worn->mTypeID, 1, [&](ItemParam& icon) { icon.mItem = worn; });
    showAttributes(wornAttr_grid, attr_pref, attributesOf(worn->mTypeID));
    showCosts(upCost_grid, next ? next->_upGradeConsume : List<DBVector2>());
    upPhase_btn->setActive(bool(next));
    showFinished(topPhase_go, !next);
    // Cleared before the early return, or the requirement of a part shown earlier would remain.
    need_lbl->setText("");
    if (!next) {
        const auto row = JsonDB::GodPowerEquipConfigDBDict.get(worn->mTypeID);
        topPhase_lbl->setText(row && row->_getEqpId == top ? "已满" : "无法升阶");
        return;
    }
    // next is the row of the worn piece, and _getEqpId in it names the piece it turns into.
    showItem(nextItem_tf, next->_getEqpId);
    showAttributes(nextAttr_grid, attr_pref, attributesOf(next->_getEqpId));
    const int32_t needed = next->_upGradeNeedGodPowerVal;
    if (needed > 0)
        need_lbl->setText(Global::GetTip("P&G_P_E_U_P_P&12", needed));
    // Having exactly the needed power is enough: 500 of 500 is green, 499 is red. With no
    // requirement the label stays empty.
    need_lbl->setColor(
        Color::fromHex(ModelManager::Get<Logic>()->power() >= needed ? 0x2A7138 : 0xCB0A05));
    Global::SetGreyRecursively(upPhase_btn, !holdsAll(next->_upGradeConsume));
}

void GodPowerEquipUpPhasePanelData::StrengthenClick()
{
    Global::OpenCloseSound();
    const GodPowerPart part = chosen();
    // The row of the current level holds the price of the next step, as in showStrengthenData().
    const auto row = part.strength(part.level());
    if (!row || !holdsAll(row->_consume))
        return Global::Alert("P&G_P_E_U_P_P&10", true);
    const auto wish = make<GodPowerEquip::C_S_Strengthen>();
    wish->nSystemId = part.system;
    wish->nPos = part.position();
    // The slot is taken last, after the checks, so a click that ends in the alert does not block
    // later ones. While an earlier request is unanswered, ask() refuses and nothing is sent.
    if (ModelManager::Get<Logic>()->strengthening.ask())
        Global::SendLuaMsg(Logic::server, 101, wish);
}

void GodPowerEquipUpPhasePanelData::UpPhaseClick()
{
    Global::OpenCloseSound();
    const GodPowerPart part = chosen();
    const auto next = part.nextPhase();
    // nextPhase() is null without a worn piece too, so this one test also covers an empty part.
    if (!next || !holdsAll(next->_upGradeConsume))
        return Global::Alert("P&G_P_E_U_P_P&14", true);
    const auto wish = make<GodPowerEquip::C_S_EquipUpGrage>();
    wish->nSystemId = part.system;
    wish->nPos = part.position();
    // Freed by UpdateEquipUpGrageSucc() in the logic model.
    if (ModelManager::Get<Logic>()->raising.ask())
        Global::SendLuaMsg(Logic::server, 102, wish);
}

void GodPowerEquipUpPhasePanelData::Close()
{
    UIManager::Close("godpowerequipupphasepanel");
}
