/*
 * Shows the places for god soldiers and lets the player strengthen a place or set inscriptions in
 * it. Init() chooses a place and a tab, and refresh() then draws the rows, the red points and one
 * of the two pages. Clicks send a request once a gate in the logic agrees, and the answer returns
 * as news that asks for a redraw. place_, tag_ and slot_ hold the choice; while slot_ is set, the
 * tips panel is open. An equip position is the negated key of GodEquipDressPosDB, so the sign
 * flips wherever tables are read.
 */
#include "growth/artifacts/god_soldier_upgrade_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "growth/artifacts/inscriptions.h"
#include "items/cells/costs.h"
#include "messages/Shenqi.h"
#include "net/changed_item.h"
#include "net/item_row.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/GodEquipDressPosDB.h"
#include "tables/GodEquipStrongDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using Logic = LogicLibrary::ArtifactSystemLogic;

// The ids of the two functions. They decide which tabs are shown, and Init() compares its
// parameter with the second one.
static constexpr int32_t strengthening = 102904, inscribing = 102902;

// May return none. Callers then show level 0, and canStrengthen() says no.
static Ref<Shenqi::StrongStruct> strengthAt(int32_t equipPos)
{
    return ModelManager::Get<Logic>()->godSoldierStrongStructDic.get(equipPos);
}

// Searches by place and level without using the table's key, so each call walks the rows until one
// fits. The table has positive places: equip position -3 matches rows with _pos 3.
static Ref<GodEquipStrongDB> strengthRow(int32_t equipPos, int32_t level)
{
    for (const auto& [key, row, _] : JsonDB::GodEquipStrongDBDict)
        if (row->_pos == -equipPos && row->_level == level)
            return row;
    return nullptr;
}

// Worn items are found by position just like those in the bag. Callers take none to mean that
// nothing is worn there.
static Ref<itemdefDB> wornAt(int32_t equipPos)
{
    return itemRow(Logic::CheckhasItem(equipPos));
}

// An empty place is never grown enough. If phase 5 is needed, a worn item of phase 5 passes and
// one of phase 4 doesn't.
static bool isGrownEnough(int32_t equipPos, const GodEquipStrongDB& row)
{
    const Ref<itemdefDB> worn = wornAt(equipPos);
    return worn && worn->_phase >= row._needGodEqpPhase;
}

static bool holdsMaterials(const GodEquipStrongDB& row)
{
    return holdsAll(TableText::pairs(row._consume));
}

// The row of the present level holds what the next step needs, and a _nextLevel of 0 marks the
// top. The row is tested first because the later checks read it. Red points and UpgradeClick()
// both use this, so they follow the same rule.
static bool canStrengthen(int32_t equipPos)
{
    const auto strength = strengthAt(equipPos);
    const auto row = strength ? strengthRow(equipPos, strength->nStrongLevel) : nullptr;
    return row && row->_nextLevel != 0 && isGrownEnough(equipPos, *row) && holdsMaterials(*row);
}

void GodSoldierUpgradeItemData::show(int32_t equipPos, GodSoldierUpgradeTagType tag, bool isChosen)
{
    equipPos_ = equipPos;
    // The negated position must be a key of this table, since the row is read without a check.
    // refresh() takes its places from the table's own keys.
    const Ref<GodEquipDressPosDB> row = JsonDB::GodEquipDressPosDBDict.get(-equipPos);
    const auto strength = strengthAt(equipPos);
    const bool isStrong = strength && strength->nStrongLevel > 0;
    // Level 3 adds " [a2460d]+3" to the name, while level 0 or an unknown strength adds nothing.
    name_lbl->setText(row->_name +
                      (isStrong ? " [a2460d]+" + std::to_string(strength->nStrongLevel) : ""));
    showItemPicture(icon_tex, std::to_string(row->_icon));
    const Ref<itemdefDB> worn = wornAt(equipPos);
    Global::SetGrey(icon_tex, !worn);
    phase_lbl->setText(worn ? artifacts::levelWord(worn->_phase) : Global::GetTip("P&G_S_U_P&10"));
    select_go->setActive(isChosen);
    // The mark follows the open tab, so the same place can have it on one tab and not on the
    // other.
    redPoint_go->setActive(tag == GodSoldierUpgradeTagType::Upgrade
                               ? canStrengthen(equipPos)
                               : inscriptions::canImprove(equipPos));
}

void GodSoldierUpgradeItemData::Click()
{
    Global::OpenCloseSound();
    choose(equipPos_);
}

void GodSoldierUpgradePanelData::onCreate()
{
    for (const char* news :
         {Logic::GodSoldierStrong_Data, Logic::Inscription_Data, Logic::InlayInscriptionResult})
        listen(news, &GodSoldierUpgradePanelData::redrawSoon);
    // Item changes have a handler of their own because they ask for the redraw with a delay.
    listen(InterMsg::InterProtocol::cNotifyItemChange, &GodSoldierUpgradePanelData::itemsChanged);
    model_ = UI3DModelMgr::instance()->Pool(model_spr->node());
    // Must exist before the first refresh(), which uses power_ without a check.
    power_ = InterfaceRoot::current()->AddPubPower(power_tf, 0);
    InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("P&G_S_U_P&11"), noWear_go);
}

// Begins with the place of the best god soldier that is worn.
void GodSoldierUpgradePanelData::Init(const Value& param)
{
    const bool wantsInscriptions = numberIn(param) == inscribing;
    // Starts below 0 so that the first place is taken even when nothing is worn, as an empty place
    // counts as phase 0. Only a higher phase replaces the choice: with phases 0, 4 and 4 the
    // second place wins.
    int32_t highest = -1;
    for (const int32_t place : JsonDB::GodEquipDressPosDBDict.keys()) {
        const Ref<itemdefDB> worn = wornAt(-place);
        if (const int32_t phase = worn ? worn->_phase : 0; phase > highest) {
            highest = phase;
            place_ = -place;
        }
    }
    upgradeTag_spr->node()->setActive(isFunctionOpen(strengthening));
    inscriptionTag_spr->node()->setActive(isFunctionOpen(inscribing));
    // Inscriptions open if they were asked for, or if strengthening isn't open yet.
    showTag(wantsInscriptions || !isFunctionOpen(strengthening) ? Tag::Inscription : Tag::Upgrade);
    // Has to follow showTag(), whose refresh() fills the rows and sets select_go. Scrolls to the
    // chosen row, which may be out of view.
    for (const auto& row : shownRows<GodSoldierUpgradeItemData>(soldier_grid))
        if (row->select_go->active()) {
            const auto view = soldier_grid->node()->above<ScrollView>();
            view->setOffset({0, Global::GetScrollBarValue(soldier_grid, view, row->node())});
        }
}

void GodSoldierUpgradePanelData::UpgradeTagClick()
{
    showTag(Tag::Upgrade);
}

void GodSoldierUpgradePanelData::InscriptionTagClick()
{
    showTag(Tag::Inscription);
}

void GodSoldierUpgradePanelData::showTag(Tag tag)
{
    tag_ = tag;
    markTabs({upgradeTag_spr, inscriptionTag_spr}, tag == Tag::Upgrade ? 0 : 1);
    // Clears slot_ before the redraw, or showInscriptions() would fill the tips again for a slot
    // the player has left.
    CloseTipsClick();
    refresh();
}

void GodSoldierUpgradePanelData::choosePlace(int32_t equipPos)
{
    // Stores the new place and compares the old one with it. Going from -2 to -3 scrolls the slots
    // back, while clicking -2 again keeps their position.
    if (std::exchange(place_, equipPos) != equipPos)
        returnToStart(slots_sv);
    CloseTipsClick();
    refresh();
}

void GodSoldierUpgradePanelData::redrawSoon()
{
    redraw_.request();
}

void GodSoldierUpgradePanelData::itemsChanged(const ChangedItem& change)
{
    constexpr double burst = 0.1;
    // Item changes can come in quick succession, so this request carries a delay, unlike the one
    // in redrawSoon(). Changes that aren't from the server are ignored.
    if (change.fromServer)
        redraw_.request(burst);
}

void GodSoldierUpgradePanelData::refresh()
{
    const List<int32_t> places = JsonDB::GodEquipDressPosDBDict.keys();
    bool anyStronger = false, anyInscribed = false;
    for (const int32_t place : places) {
        // The marks on the tabs cover all places, not just the chosen one, and both are worked out
        // whichever tab is open.
        anyStronger |= canStrengthen(-place);
        anyInscribed |= inscriptions::canImprove(-place);
    }
    upgradeTagRp_go->setActive(anyStronger);
    inscriptionTagRp_go->setActive(anyInscribed);
    showRows(soldier_grid, soldier_pref, places,
             [this](GodSoldierUpgradeItemData& row, int32_t place) {
                 row.choose = {this, &GodSoldierUpgradePanelData::choosePlace};
                 // The keys are positive and place_ is negative, so key 3 is shown as -3 and is
                 // marked as chosen if place_ is -3.
                 row.show(-place, tag_, -place == place_);
             });

    const bool isWorn = wornAt(place_) != nullptr;
    noWear_go->setActive(!isWorn);
    upgradePage_go->setActive(isWorn && tag_ == Tag::Upgrade);
    inscriptionPage_go->setActive(isWorn && tag_ == Tag::Inscription);
    // Reset first, because an empty place draws neither page, and showInscriptions() sets the
    // power only if it finds an entry. Otherwise the power of the place shown before would remain.
    power_->SetPower(0, false);
    if (isWorn && tag_ == Tag::Upgrade)
        showStrength();
    else if (isWorn)
        showInscriptions();
}

void GodSoldierUpgradePanelData::showStrength()
{
    // Read without a check below, so this method may only run for a place where something is worn.
    // refresh() makes sure of that.
    const Ref<itemdefDB> worn = wornAt(place_);
    name_lbl->setText(artifacts::fullName(*worn));
    // Loads the model only when it differs from the last one loaded, since refresh() also runs for
    // news that doesn't change the worn item.
    if (std::exchange(shownModel_, worn->_avatar_id) != worn->_avatar_id) {
        model_->LoadOtherModel(
            modelOn(model_spr, UI3DModelMgr::GodSoldierStrongPanel, worn->_avatar_id));
    }
    const auto strength = strengthAt(place_);
    const int32_t level = strength ? strength->nStrongLevel : 0;
    const auto row = strength ? strengthRow(place_, level) : nullptr;
    // At the top there is no next row, so the attributes get nothing to compare with. At level 4
    // with a _nextLevel of 5, the lines are made from the rows of levels 4 and 5.
    const auto next = row && row->_nextLevel > 0 ? strengthRow(place_, row->_nextLevel) : nullptr;
    level_lbl->setText("+" + std::to_string(level));
    power_->SetPower(strength ? int64_t(strength->nCE) : 0, false);
    desc_lbl->setText(row ? row->_desc : "");
    showAttributes(attr_grid, attr_pref,
                   attributeLines(row ? row->_addAttr : "", next ? next->_addAttr : Text()));
    showCosts(row);
}

// Shows what strengthening costs. `row` is none if the server hasn't told the place's strength.
void GodSoldierUpgradePanelData::showCosts(const Ref<GodEquipStrongDB>& row)
{
    // Without a row the mark, the tip, the costs and the button are all absent. At the top only
    // the mark shows. If the worn item's phase is too low, only the tip shows. Otherwise the costs
    // and the button appear.
    const bool isTop = row && row->_nextLevel == 0;
    const bool isGrown = row && isGrownEnough(place_, *row), canRise = isGrown && !isTop;
    maxLv_go->setActive(isTop);
    phaseTips_lbl->setText(
        !row || isTop || isGrown
            ? ""
            : fmt::format("神兵达到{}后才能继续强化", artifacts::levelWord(row->_needGodEqpPhase)));
    ::showCosts(mat_grid, canRise ? TableText::pairs(row->_consume) : List<DBVector2>());
    upgrade_btn->node()->setActive(canRise);
    // canRise comes first because it implies a row, which may be none here. The button is grey
    // while materials are lacking.
    Global::SetGreyRecursively(upgrade_btn->node(), canRise && !holdsMaterials(*row));
}

void GodSoldierUpgradePanelData::UpgradeClick()
{
    Global::OpenCloseSound();
    // Tests again at the click, as the items or the strength may have changed since the page was
    // drawn.
    if (!canStrengthen(place_))
        return Global::Alert("P&G_S_U_P&12", true);
    if (!ModelManager::Get<Logic>()->strengthening.ask())
        return;
    const auto request = make<Shenqi::C_S_ClickStrong>();
    // Only the place is sent, with neither a level nor materials.
    request->nEquipPos = place_;
    Global::SendLuaMsg(Logic::server, 600, request);
}

void GodSoldierUpgradePanelData::showInscriptions()
{
    const List<inscriptions::Slot> known = inscriptions::slotsAt(place_);
    // The cells are fixed and reused: those beyond the known slots are hidden, and slots beyond
    // the last cell aren't shown.
    for (int32_t i = 0; i < slots.size(); ++i) {
        slots[i]->node()->setActive(i < known.size());
        if (i >= known.size())
            continue;
        slots[i]->choose = {this, &GodSoldierUpgradePanelData::chooseSlot};
        slots[i]->show(place_, known[i]);
    }
    if (slots_sv->node()->component<Panel>()->clipOffset() != Vec2())
        slots_sv->confine(true);  // the place shown before may have had more slots
    if (const auto held = ModelManager::Get<Logic>()->godSoldierInscriptionStructDic.get(place_))
        power_->SetPower(held->nCE, false);
    // Keeps open tips up to date when news redraws the page, for example after a fusion.
    if (slot_)
        ShowInsItemInBag();
}

void GodSoldierUpgradePanelData::chooseSlot(int32_t number)
{
    // Set first, because ShowInsItemInBag() finds its slot through it.
    slot_ = number;
    tipsPanel_go->setActive(true);
    ShowInsItemInBag();
    // The list returns to its start only here. A redraw that refills it leaves the player's scroll
    // position alone.
    ins_sv->resetPosition();
}

Ref<InscriptionPosItemData> GodSoldierUpgradePanelData::chosenSlot() const
{
    for (const Ref<InscriptionPosItemData>& slot : slots)
        if (slot_ == slot->GetInsPos())
            return slot;
    return nullptr;
}

void GodSoldierUpgradePanelData::ShowInsItemInBag()
{
    const Ref<InscriptionPosItemData> slot = chosenSlot();
    if (!slot)
        return;
    // Only inscriptions of the slot's own subtype are listed.
    const List<Ref<InterMsg::InterItem>> held = inscriptions::inBag(slot->GetSubType());
    const int32_t set = slot->inscription();
    // When one inscription can be fused, all that follow it are marked too.
    bool isFusible = false;
    if (held.empty()) {
        // With nothing in the bag, a single row stands in for the list and offers the lowest
        // inscription of this subtype.
        for (const auto& row : showRows(ins_grid, ins_pref, 1))
            row->ShowQuickGetItem(inscriptions::lowestOf(slot->GetSubType()));
    } else {
        // The rows must be filled in order and before this call returns, since isFusible is
        // carried from row to row and then read for the button below. If only the second of three
        // can be fused, the marks are off, on, on.
        showRows(ins_grid, ins_pref, held,
                 [&](InscriptionItemData& row, const Ref<InterMsg::InterItem>& item) {
                     isFusible |= inscriptions::canFuse(item->mTypeID);
                     row.choose = {this, &GodSoldierUpgradePanelData::setInscription};
                     row.InitItemData(item, slot);
                     row.redPoint_spr->setActive(isFusible);
                 });
    }
    noIns_go->setActive(held.empty());
    // This button and the next act on the inscription in the slot, so an empty slot, where set is
    // 0, hides both.
    takeOff_btn->node()->setActive(set > 0);
    tipsUpgrade_btn->node()->setActive(set > 0 && inscriptions::canFuse(set, 1));
    oneKeyFusion_btn->node()->setActive(!held.empty());
    // The button is hidden if the bag has nothing for this slot, and grey if it has some but none
    // can be fused.
    Global::SetGreyRecursively(oneKeyFusion_btn->node(), !isFusible);
}

void GodSoldierUpgradePanelData::setInscription(int32_t inscription)
{
    // slot_ is tested first, so a call without a slot never reaches the gate, and *slot_ is read
    // only when it is set.
    if (!slot_ || !ModelManager::Get<Logic>()->inscribing.ask())
        return;
    const auto request = make<Shenqi::C_S_LoadInscription>();
    request->nEquipPos = place_;
    request->nInscriptionPos = *slot_;
    request->nInscriptionItemId = inscription;
    Global::SendLuaMsg(Logic::server, 601, request);
    // Comes after the request is built, because closing the tips clears slot_.
    CloseTipsClick();
}

void GodSoldierUpgradePanelData::TipsUpgradeClick()
{
    Global::OpenCloseSound();
    // On success the tips stay open, unlike in setInscription(), so the next redraw shows the
    // result in them.
    if (!slot_ || !ModelManager::Get<Logic>()->inscribing.ask())
        return;
    const auto request = make<Shenqi::C_S_InscriptionUpLevel>();
    request->nEquipPos = place_;
    request->nInscriptionPos = *slot_;
    Global::SendLuaMsg(Logic::server, 606, request);
}

void GodSoldierUpgradePanelData::OneKeyFusionClick()
{
    Global::OpenCloseSound();
    const Ref<InscriptionPosItemData> slot = chosenSlot();
    if (!slot)
        return;
    // The bag position of an inscription that will be fused. Its change may be the only answer.
    int32_t fused = 0;
    // Keeps the last match: if the items at positions 7 and 12 can be fused, fused is 12.
    for (const Ref<InterMsg::InterItem>& item : inscriptions::inBag(slot->GetSubType()))
        if (inscriptions::canFuse(item->mTypeID))
            fused = item->mPosition;
    if (!ModelManager::Get<Logic>()->inscribing.ask(fused))
        return;
    const auto request = make<Shenqi::C_S_OneKeyComposeInscription>();
    // The request names only the subtype, so it isn't bound to the chosen place or slot.
    request->nInscriptionType = slot->GetSubType();
    Global::SendLuaMsg(Logic::server, 603, request);
}

void GodSoldierUpgradePanelData::TakeOffClick()
{
    Global::OpenCloseSound();
    if (!slot_ || !ModelManager::Get<Logic>()->inscribing.ask())
        return;
    const auto request = make<Shenqi::UnloadInscription>();
    request->nEquipPos = place_;
    request->nInscriptionPos = *slot_;
    Global::SendLuaMsg(Logic::server, 602, request);
    // As in setInscription(), this has to wait until *slot_ has been copied into the request.
    CloseTipsClick();
}

void GodSoldierUpgradePanelData::CloseTipsClick()
{
    // Hiding the panel alone wouldn't do: as long as slot_ is set, each redraw of the inscriptions
    // fills the tips again.
    slot_ = {};
    tipsPanel_go->setActive(false);
}

void GodSoldierUpgradePanelData::UpgradeHelpClick()
{
    Global::ShowHelp(205);
}

void GodSoldierUpgradePanelData::InscriptionHelpClick()
{
    Global::ShowHelp(206);
}
