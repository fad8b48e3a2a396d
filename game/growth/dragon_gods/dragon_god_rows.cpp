/*
 * Draws two kinds of cell: the head of a god and one of his parts. Neither carries out a tap
 * itself. A head sends itself as an event, and a part calls back with its id to the page that
 * filled it. InitShowInfo stores the id and the mode that the later taps depend on.
 */
#include "growth/dragon_gods/dragon_god_rows.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"
#include "items/cells/item_cells.h"
#include "messages/DragonGod.h"
#include "tables/DragonGodOverviewDB.h"
#include "tables/DragonGodStarDB.h"

using LogicLibrary::DragonGodPanelLogic;

void DragonGodSkillItemData::show(const DragonGod::DragonGodData& god, bool isChosen, bool isRed)
{
    id = god.nDragonGodId;
    const bool isActive = god.nDragonGodState != 0;
    // Without a table row the name and icon are cleared, so a reused cell keeps nothing of the god
    // before.
    const auto row = JsonDB::DragonGodOverviewDBDict.get(id);
    name_lbl->setText(row ? row->_name : "");
    icon_spr->setSpriteName(row ? row->_headIconName : "");
    Global::SetGreyRecursively(ground, !isActive);
    Global::SetGrey(icon_spr, !isActive);
    asleep_go->setActive(!isActive);
    worn_go->setActive(god.nModelDressFg == DragonGodPanelLogic::Worn);
    select_go->setActive(isChosen);
    redPoint_go->setActive(isRed);
}

void DragonGodSkillItemData::BgClick()
{
    MsgDispatch::SendMsg(DragonGodPanelLogic::SelectSkill, Ref(this));
}

// Returns what the next star takes. For a part at its last star, it returns what that star took.
static DBVector2 materialOf(const DragonGodPanelLogic::Part& part,
                            const DragonGodPanelLogic::God& god)
{
    auto star = DragonGodPanelLogic::GetDragonGodStarDB(part, god);
    // The row of the last star has no cost, so the row before it is read. This relies on a part's
    // stars having consecutive ids: an empty row 1010 leads to row 1009.
    if (star && star->_consume.empty())
        star = JsonDB::DragonGodStarDBDict.get(star->_id - 1);
    const List<DBVector2> costs = TableText::pairs(star ? star->_consume : "");
    // Only the first cost is used; with none, an empty pair is returned.
    return costs.empty() ? DBVector2() : costs[0];
}

void DragonGodItemData::InitShowInfo(const Ref<DragonGod::DragonGodPartData>& part,
                                     const Ref<DragonGod::DragonGodData>& god, bool isChoice)
{
    id = part->nPartId;
    this->isChoice = isChoice;
    const bool isLit = part->nStar > 0;
    const bool canBeLit = DragonGodPanelLogic::DargonGodPartIsCanActive(god, part);
    const DBVector2 cost = materialOf(part, god);
    const auto opensItsTip = [=](ItemParam& icon) { icon.CanClick = !isChoice; };
    // The amount matters only where the part can still be lit by a tap. Elsewhere the item is
    // drawn without a cost.
    if (!isChoice && !isLit)
        showCost(item_tf, cost._key, cost._value, opensItsTip);
    else
        showItem(item_tf, cost._key, 0, opensItsTip);

    // In choice mode a part that could be lit still looks locked, since that mode doesn't light
    // parts.
    const bool isOffered = !isChoice && canBeLit;
    bg_btn->setSpriteName(isLit       ? "img_jnhj_dt1"
                          : isOffered ? "img_ls_jxwzdt"
                                      : "img_ls_jxwzdtxjh");
    tip_lbl->setText(
        isLit ? Global::GetTip("DragonGodPanel_Tip_22", part->nStar)
              : Global::GetTip(isOffered ? "DragonGodPanel_Tip_32" : "DragonGodPanel_Tip_23"));
    // The red point means a next star can be paid for in choice mode, and a first star otherwise.
    redPoint_go->setActive(
        isChoice ? isLit && DragonGodPanelLogic::SpecifyPositionIsCanUpStar(part, god) : canBeLit);
}

void DragonGodItemData::BgClick()
{
    // Outside choice mode the background does nothing, so only the button can spend material.
    if (isChoice)
        chosen(id);
}

void DragonGodItemData::ActiveBtnClick()
{
    isChoice ? BgClick() : chosen(id);
}
