/*
 * Fills the two dragon god pages from the chosen god and turns taps into requests. Each page's
 * showParts draws one cell per part and gives it a callback: on one page it lights the part, on
 * the other it chooses it. No method here changes the god's data; they only ask the logic, which
 * patches it when the server answers.
 */
#include "growth/dragon_gods/dragon_god_panels.h"

#include "combat/skill_tip_param.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "growth/dragon_gods/dragon_god_rows.h"
#include "items/cells/item_cells.h"
#include "messages/DragonGod.h"
#include "tables/DragonGodOverviewDB.h"
#include "tables/DragonGodStarDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"

void DragonGodActivePanelData::showParts(const Logic::God& shown)
{
    showRows(dragonGodItem_grid, DragonGodItem, shown->partList,
             [&](DragonGodItemData& cell, const Logic::Part& part) {
                 cell.chosen = {this, &DragonGodActivePanelData::light};
                 cell.InitShowInfo(part, shown, false);
             });
    // A god who is awake is never ready, because DragonGodIsCanActive requires state 0. So the
    // ring shows only on a sleeping god with all parts lit, and the button is grey only for one
    // with a part still unlit.
    const bool isActive = shown->nDragonGodState != 0, isReady = Logic::DragonGodIsCanActive(shown);
    active_spr->setSpriteName(!isActive                             ? "img_ls_juexing"
                              : shown->nModelDressFg == Logic::Worn ? "img_ls_quxiao"
                                                                    : "img_ls_huanhua");
    Global::SetGrey(active_spr, !isActive && !isReady);
    readiness.show("ui_ring", active_spr, isReady);
}

// The cell passes only an id, so the part is looked up again. A lit cell also calls back, and the
// star check keeps that tap from sending a request.
void DragonGodActivePanelData::light(int32_t part)
{
    const Logic::God shown = god();
    for (const Logic::Part& one : shown->partList)
        if (one->nPartId == part && one->nStar < 1)
            logic()->RequestDragonGodUpStar(shown->nDragonGodId, part);
}

void DragonGodActivePanelData::ActiveClick()
{
    const Logic::God shown = god();
    if (!shown)
        return;
    // One button serves two requests: state 0 awakens the god, any other state changes his look.
    if (shown->nDragonGodState == 0)
        logic()->RequestActDragonGod(shown->nDragonGodId);
    else
        logic()->RequestDragonGodDressModel(shown->nDragonGodId);
}

void DragonGodActivePanelData::describeSkill(const Logic::God& shown, SkillTipParam& tip) const
{
    const auto row = Logic::GetDragonGodOverviewDB(shown);
    tip.skillLevel = 0;
    tip.titleText = Global::GetTip("P_S_P_D_11789");
    // The closing [-] ends the colour opened at the start of the text.
    tip.condition1Text = ColorFormatHelper::GetEnoughColorHex(false, false) +
                         Global::GetTip("DragonGodPanel_Tip_20") + (row ? row->_name : "") + "[-]";
}

// The chosen id outlasts a change of god, so the same part stays chosen if the next god has it.
// The result is null only for a god without parts.
DragonGodPanelData::Logic::Part DragonGodPanelData::chosenPart(const Logic::God& shown) const
{
    for (const Logic::Part& part : shown->partList)
        if (part->nPartId == chosenId)
            return part;
    return shown->partList.empty() ? nullptr : shown->partList[0];
}

void DragonGodPanelData::showParts(const Logic::God& shown)
{
    const Logic::Part chosen = chosenPart(shown);
    showRows(dragonGodItem_grid, DragonGodItem, shown->partList,
             [&](DragonGodItemData& cell, const Logic::Part& part) {
                 cell.chosen = {this, &DragonGodPanelData::choose};
                 cell.InitShowInfo(part, shown, true);
                 // Compares with the part found above and not with chosenId, so the first part is
                 // marked too when it stands in for a missing one.
                 cell.select_go->setActive(part == chosen);
             });
    wearBtn_lbl->setText(Global::GetTip(
        shown->nModelDressFg == Logic::Worn ? "DragonGodPanel_Tip_19" : "DragonGodPanel_Tip_18"));
    Global::SetGreyRecursively(wear_btn, shown->nDragonGodState == 0);
    if (!chosen)
        return;
    ShowAttributeAdd(shown, chosen);
    ShowCostInfo(shown, chosen);
}

// All cells are drawn again, because the mark must also leave the old one.
void DragonGodPanelData::choose(int32_t part)
{
    chosenId = part;
    showParts(god());
}

void DragonGodPanelData::ShowAttributeAdd(const Logic::God& shown, const Logic::Part& part)
{
    const auto star = Logic::GetDragonGodStarDB(part, shown);
    const auto next = star ? JsonDB::DragonGodStarDBDict.get(star->_nextId) : nullptr;
    // There is no gain at the last star, which has no next row, nor for an unlit part. At star 3
    // the attributes of star 4 are passed along; at star 0 none are.
    const bool showsGain = next && part->nStar >= 1;
    part_lbl->setText(part->nStar > 0 ? Global::GetTip("DragonGodPanel_Tip_22", part->nStar)
                                      : Global::GetTip("DragonGodPanel_Tip_23"));
    showAttributes(attributeR_grid, attribute_pref,
                   attributeLines(star ? star->_attr : "",
                                  showsGain ? Attributes(next->_attr) : Attributes()));
}

void DragonGodPanelData::ShowCostInfo(const Logic::God& shown, const Logic::Part& part)
{
    const auto star = Logic::GetDragonGodStarDB(part, shown);
    // A missing star row counts as not at the top, so the cost area stays visible. For a sleeping
    // god with a part at its last star, both the cost and the mark are hidden.
    const bool isAtTheTop = Logic::SpecifyPositionIsMaxStar(part, shown);
    activeCost_go->setActive(!isAtTheTop);
    maxStar_go->setActive(isAtTheTop && shown->nDragonGodState != 0);
    for (const DBVector2& cost : TableText::pairs(star ? star->_consume : ""))
        showCost(activeCost_tf, cost._key, cost._value);
    activeBtn_lbl->setText(Global::GetTip("DragonGodPanel_Tip_21"));
    activeBtnRp_spr->setActive(part->nStar > 0 && Logic::SpecifyPositionIsCanUpStar(part, shown));
}

void DragonGodPanelData::ActiveClick()
{
    const Logic::God shown = god();
    const Logic::Part part = shown ? chosenPart(shown) : nullptr;
    // The first star isn't given on this page: an unlit part gets an alert, and only a lit one
    // sends the request.
    if (part && part->nStar < 1)
        Global::Alert("DragonGodPanel_Tip_23", true);
    else if (part)
        logic()->RequestDragonGodUpStar(shown->nDragonGodId, part->nPartId);
}

void DragonGodPanelData::WearClick()
{
    if (god())
        logic()->RequestDragonGodDressModel(god()->nDragonGodId);
}

void DragonGodPanelData::describeSkill(const Logic::God&, SkillTipParam& tip) const
{
    tip.showIsNextLvDesc = false;
}
