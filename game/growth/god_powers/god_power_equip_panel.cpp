/*
 * Draws the page of god powers: a tab for each power, the pieces worn of the chosen one, its two
 * suits, and the attributes it gives. The choice lives in system_, which choose() sets from a tab
 * click, and refresh() rebuilds the page from tables, worn items and the logic model. The
 * attribute totals take a second path: askTotals() sends a request, and the reply comes back over
 * the message bus to showTotals(). News from the server leads to a redraw and, where totals may
 * differ, to a new request.
 */
#include "growth/god_powers/god_power_equip_panel.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "items/cells/item_cells.h"
#include "messages/GodPowerEquip.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/GodPowerEquipSuitDB.h"
#include "tables/GodPowerSubSystemDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using Logic = LogicLibrary::GodPowerEquipPanelLogic;

void GodPowerEquipTypeItemData::show(const Ref<GodPowerSubSystemDB>& power, bool isOpen,
                                     bool isChosen)
{
    power_ = power;
    typeName_lbl->setText(power->_name);
    markTab(bg_spr, isChosen, typeName_lbl);
    lock_go->setActive(!isOpen);
    // The dot needs an open power with at least one part that has a better piece in the bag, or
    // can be strengthened or raised now. A locked tab skips the search.
    redPoint_go->setActive(
        isOpen && std::ranges::any_of(
                      GodPowerPart::all(power->_subSystemId).view(), [](const GodPowerPart& part) {
                          return part.better() || part.canStrengthen() || part.canRaise();
                      }));
}

void GodPowerEquipTypeItemData::ItemClick()
{
    Global::OpenCloseSound();
    // refresh() binds choose before it calls show(), so a tab that has been drawn has both the
    // callback and the power to pass to it.
    choose(power_);
}

void GodPowerEquipPosData::show(const GodPowerPart& part)
{
    const GodPowerPart::Piece worn = part.worn();
    // Kept for the click, so that the button wears the very piece this drawing found.
    better_ = part.better();
    posName->setText(GodPowerPart::nameOf(part.part));
    // An empty place shows its name, or the dress button if the bag holds a piece for it. A filled
    // place shows the other button only if the bag holds a piece of a higher phase.
    posName->node()->setActive(!worn && !better_);
    dressBtn->setActive(!worn && better_);
    betterBtn->setActive(worn && better_);
    const int32_t level = part.level();
    strLv->setText(level > 0 ? "+" + std::to_string(level) : "");
    showItem(item_tf, worn ? worn->mTypeID : 0, 1, [&](ItemParam& icon) {
        icon.mItem = worn;
        icon.CanClick = bool(worn);
    });
}

// Opens the bosses who drop the pieces.
void GodPowerEquipPosData::ClickNameToGetEquip()
{
    constexpr int32_t itsBosses = 123807;
    Global::OpenCloseSound();
    SystemOpenUtil::OpenPanel(itsBosses);
}

void GodPowerEquipPosData::ClickQuickDressEquip()
{
    Global::OpenCloseSound();
    if (better_)
        wearGodPower(*better_);
}

// The piece of the lowest phase decides the suit's grade. Until all pieces are worn, the first
// grade is shown.
void GodPowerEquipSuitItemData::show(int32_t system, bool isSpecial)
{
    constexpr int32_t firstSpecial = 8;
    const List<GodPowerPart> all = GodPowerPart::all(system);
    // Parts 1 to 8 form one suit, the parts from 9 on the other. This relies on all() giving the
    // parts in ascending order and more than eight of them, since min() below needs at least one
    // element.
    const std::span parts =
        isSpecial ? all.view().subspan(firstSpecial) : all.view().first(firstSpecial);
    const int32_t least = std::ranges::min(parts | std::views::transform(&GodPowerPart::phase));

    Ref<GodPowerEquipSuitDB> suit;
    // Lowest phase 2 among pieces of 3, 3 and 2 picks the row of grade 2. A missing piece counts
    // as phase 0, which max() lifts to grade 1.
    for (const auto& [key, row, _] : JsonDB::GodPowerEquipSuitDBDict)
        if (row->_systemId == system && row->_grade == std::max(least, 1) &&
            row->_isSpecialPart == isSpecial)
            suit = row;
    // Without a matching row the whole block is hidden, so its old texts need no clearing.
    node()->setActive(bool(suit));
    if (!suit)
        return;

    constexpr const char *has = "[2a7138]", *lacks = "[6f5a38]";
    const List<Text> names = TableText::entries(suit->_suitMemberName, ';');
    Text members;
    size_t worn = 0;
    for (size_t i = 0; i < parts.size(); ++i) {
        const bool isWorn = parts[i].phase() > 0;
        worn += isWorn;
        // The table may name fewer members than there are parts; the surplus parts still count in
        // worn. The break after index 3 puts eight names on two lines of four, while the shorter
        // suit stays on one.
        if (int(i) < names.size())
            members += (isWorn ? has : lacks) + names[int(i)] + (i == 3 ? "\n" : "   ");
    }
    suitName_lbl->setText(fmt::format("{}{}({}/{})", worn == parts.size() ? has : lacks,
                                      suit->_suitName, worn, parts.size()));
    members_lbl->setText(members);
    bonus_lbl->setText(suit->_addBaseAttrScale > 0 ? suit->_addBaseAttrScaleDesc : "");
    showAttributes(attr_grid, attr_pref, attributeLines(suit->_fixedAttr));
}

void GodPowerEquipPanelData::onCreate()
{
    using Self = GodPowerEquipPanelData;
    logic_ = ModelManager::Get<Logic>();
    for (const char* news : {Logic::UPDATE_ENTERGAME_SENDDATA, Logic::UPDATE_STRENGTHEN_DATA,
                             Logic::UPDATE_UPGRADESUCC_DATA, Logic::UPDATE_SUBSYSTEM_DATA,
                             Logic::UPDATE_POWERVALUE_DATA})
        listen(news, &Self::changed);
    listen(Logic::UPDATE_GODPOWEREQUIPPANEL_DATA, &Self::showTotals);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::itemsChanged);
    listen(InterMsg::InterProtocol::cNotifyAttributeChange, &Self::showPower);
    power_ = InterfaceRoot::current()->AddPubPower(power_tf, 0);
}

void GodPowerEquipPanelData::onStart()
{
    // The tabs must exist before one can be clicked. system_ is still 0 in this first drawing, and
    // stays 0 if the first power turns out to be closed.
    refresh();
    if (const auto tabs = shownRows<GodPowerEquipTypeItemData>(typeItem_grid); !tabs.empty())
        tabs[0]->ItemClick();
}

void GodPowerEquipPanelData::choose(const Ref<GodPowerSubSystemDB>& power)
{
    // A closed power only raises the alert: system_ keeps the earlier choice and no totals are
    // requested.
    if (!logic_->isOpen(power->_subSystemId))
        return Global::Alert("P&G_P_E_P&5", true, power->_openNeedGodPowerVal);
    system_ = power->_subSystemId;
    refresh();
    attrAll_sv->resetPosition();
    askTotals();
}

void GodPowerEquipPanelData::changed()
{
    redraw_.request();
    askTotals();
}

void GodPowerEquipPanelData::itemsChanged(const ChangedItem& change)
{
    constexpr double burst = 0.1;
    if (!change.fromServer)
        return;
    redraw_.request(burst);
    // Only a change at a worn position can alter the totals; a change elsewhere in the bag just
    // needs the redraw, for the buttons and red dots.
    if (InterMsg::InterItemDef::IsGodPowerEquipWearedPos(change.position))
        askTotals();
}

void GodPowerEquipPanelData::refresh()
{
    List<Ref<GodPowerSubSystemDB>> powers = JsonDB::GodPowerSubSystemDBDict.values();
    // Tabs stand in ascending order of id, which also makes the lowest id the one that onStart()
    // clicks.
    std::ranges::sort(powers.view(), {}, [](const auto& row) { return row->_subSystemId; });
    showRows(typeItem_grid, typeItem_pref, powers,
             [this](GodPowerEquipTypeItemData& tab, const Ref<GodPowerSubSystemDB>& power) {
                 tab.choose = {this, &GodPowerEquipPanelData::choose};
                 tab.show(power, logic_->isOpen(power->_subSystemId),
                          power->_subSystemId == system_);
             });
    score_lbl->setText(std::to_string(logic_->power()));
    showPower();

    const List<GodPowerPart> parts = GodPowerPart::all(system_);
    // The places in equipPos must be in the order of the parts and no more numerous than them:
    // entry 0 shows part 1, entry 9 shows part 10.
    for (int32_t i = 0; i < equipPos.size(); ++i)
        equipPos[i]->show(parts[i]);
    twoSuit->show(system_, true);
    eightSuit->show(system_, false);
    attrAll_tb->repositionLater();
    upgradeRP_go->setActive(std::ranges::any_of(parts.view(), &GodPowerPart::canStrengthen));
    upPhaseRP_go->setActive(std::ranges::any_of(parts.view(), &GodPowerPart::canRaise));
}

void GodPowerEquipPanelData::showPower()
{
    power_->SetPower(Global::mInterClient->mMainCharacter->mAllce, false);
}

void GodPowerEquipPanelData::askTotals()
{
    if (system_ == 0)
        return;
    const auto wish = make<GodPowerEquip::C_S_GetGodPowerPanelData>();
    wish->nSystemId = system_;
    Global::SendLuaMsg(Logic::server, 100, wish);
}

void GodPowerEquipPanelData::showTotals(const Ref<GodPowerEquip::S_C_GodPowerPanelData>& totals)
{
    // A reply may arrive after the player has moved to another tab. It carries the system it was
    // asked for, so a late one is dropped here instead of filling the wrong page.
    if (totals->nSystemId != system_)
        return;
    showAttributes(attrItem_grid, attr_pref, attributeLines(totals->attrList));
    basicAttrNoTips_tf->setActive(totals->attrList.empty());
    attrAll_tb->repositionLater();
}

void GodPowerEquipPanelData::UpgradeClick()
{
    openUpPhasePanel(1);
}

void GodPowerEquipPanelData::UpPhaseClick()
{
    openUpPhasePanel(2);
}

void GodPowerEquipPanelData::openUpPhasePanel(int32_t page)
{
    Global::OpenCloseSound();
    // The page numbers 1 and 2 match the dialog's enum Page, so both must change together. While
    // no power is chosen, nothing opens.
    if (system_ > 0)
        UIManager::Open("godpowerequipupphasepanel",
                        ValueMap{{"systemID", system_}, {"tag", page}});
}

int32_t GodPowerEquipPanelData::GetEquipPosInUI(int32_t pos)
{
    constexpr int32_t firstPosition = 18000, positionsOfOnePower = 20;
    // Each power takes a block of 20 positions from 18000 on, so 18023 gives 23 % 20 = 3, and
    // 18003 gives 3 as well.
    return (pos - firstPosition) % positionsOfOnePower;
}

void GodPowerEquipPanelData::HelpClick()
{
    Global::ShowHelp(213);
}
