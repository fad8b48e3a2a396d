/*
 * Offers and requests the next step of the shown page. showRaising uses the page's record to
 * choose between the materials for the next star and the break-through, and curUpLvlItem holds the
 * chosen material. Manual clicks and the automatic step both send their request through
 * SendMsg101. It also sets the flags that ShowState and ShowOutcome read when the server replies.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "growth/star_veins/star_vein_panel_data.h"
#include "items/cells/item_cells.h"
#include "messages/StarPulse.h"
#include "protocol/records/character.h"
#include "tables/StarPulseBreakConfigDB.h"
#include "tables/StarPulseDB.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

// The values go to the server as nClickType, so they must stay 1 and 2.
enum ClickType : int32_t { LightStar = 1, BreakThrough };

Ref<StarPulseDB> StarVeinPanelData::rowToRaise() const
{
    const PageInfo record = recordOf(shown);
    // A row holds the price of the star after it. So a page without a record starts at its base
    // row, which has the price of the first star.
    return JsonDB::StarPulseDBDict.get(record ? record->nAttriId : shown.baseRow());
}

void StarVeinPanelData::showRaising()
{
    const PageInfo record = recordOf(shown);
    const Ref<StarPulseDB> row = rowToRaise();
    const bool isWhole = record && row && row->_nowlv == row->_maxlevel;
    shengji_obj->setActive(row && !isWhole);
    tupo_obj->setActive(isWhole);
    tupo_redpoint->setActive(isWorthARedPoint(shown));
    showUpButton(raising.isOn());
    // Cleared before either branch. For a break-through it must stay empty, because SendMsg101
    // would otherwise send this material instead of the one from materialOfBreak.
    curUpLvlItem = nullptr;
    if (isWhole)
        showBreak(*record);
    else if (row)
        MakeUpLvlMaterialItems(row->_nowlv);
}

void StarVeinPanelData::showUpButton(bool isRisingByItself)
{
    Global::SetGreyRecursively(up_btn, isRisingByItself || !isReached(shown));
    shengji_redpoint->setActive(!isRisingByItself && isWorthARedPoint(shown));
}

void StarVeinPanelData::showBreak(const StarPulse::rPageInfo& page)
{
    constexpr float percent = 100;
    const auto present = JsonDB::StarPulseBreakConfigDBDict.get(page.nBreakId);
    const auto next = present ? JsonDB::StarPulseBreakConfigDBDict.get(present->_next_id) : nullptr;
    // The bonus is in hundredths of a percent, so 1250 is shown as 12.50.
    Text bonus =
        Global::GetTip("TIP_TXXM_1", fmt::format("{:.2f}", float(page.nBreakPerc) / percent));
    // _add is the whole bonus after the next break-through, so the gain is the difference: from
    // 1250 to 2000 it shows (+7.50%).
    if (next)
        bonus += fmt::format("(+{:.2f}%)", float(next->_add - page.nBreakPerc) / percent);
    baifenbi_lbl->setText(bonus);
    maxTuPoLbl->setText(next ? "" : Global::GetTip("TIP_TXXM_2"));
    topo_btn->setActive(bool(next));
    // After the last break-through the list is empty, and the grid is hidden below.
    const List<Ref<PubItemInitData>> cells =
        showRewards(breakItemsParent_grid, next ? Rewards(present->_need_item) : Rewards(),
                    [](ItemParam& icon) { icon.ShowNumInBag = icon.freshNum = true; });
    breakItemsParent_grid->node()->setActive(!cells.empty());
}

void StarVeinPanelData::MakeUpLvlMaterialItems(int32_t level)
{
    const Ref<StarPulseDB> row = JsonDB::StarPulseDBDict.get(shown.baseRow() + level);
    if (!row)
        return;
    level_lbl->setText(Global::GetTip("S_V_P_D_11716") + "[078707]" +
                       Global::GetTotalLevelString(row->_need_level, true) + "[-]");
    // Rates and materials match by position. A material without a rate gets 0.
    const List<Text> rates = TableText::entries(row->_success_rate, ';');
    showRows(upLvlItemsParent_grid, material_pref, TableText::pairs(row->_need_item),
             [&](StarVeinUpLvlItemData& cell, const DBVector2& material, int32_t index) {
                 cell.SetInfo(material._key, material._value,
                              index < rates.size() ? BQUtil::ParseInt(rates[index]) : 0);
                 cell.chosen = {this, &StarVeinPanelData::OnClickMaterial};
             });
    // The cells must be in place first, because select puts its mark at the position of a cell.
    upLvlItemsParent_grid->reposition();
    AutoClickMaterial();
}

// Chooses the material that the player chose last, if he still holds enough. Otherwise it is the
// first one of which he holds enough, or simply the first.
void StarVeinPanelData::AutoClickMaterial()
{
    const auto cells = shownRows<StarVeinUpLvlItemData>(upLvlItemsParent_grid);
    Ref<StarVeinUpLvlItemData> best;
    // The first held material fills best. After that only the remembered one can replace it.
    for (const auto& cell : cells)
        if (cell->isHeld() && (!best || cell->mItemID == lastCachedItemId))
            best = cell;
    select(best ? best : cells.empty() ? nullptr : cells[0]);
}

void StarVeinPanelData::OnClickMaterial(const Ref<StarVeinUpLvlItemData>& material)
{
    // A second click on the chosen material shows its tip.
    if (material == curUpLvlItem)
        return Global::ShowItemTips(material->mItemID);
    lastCachedItemId = material->mItemID;
    select(material);
}

void StarVeinPanelData::select(const Ref<StarVeinUpLvlItemData>& material)
{
    curUpLvlItem = material;
    selectMaterialEffect_tf->setActive(bool(material));
    // Cleared first, so that no old rate stays when there is no material.
    chenggonglv_lbl->setText("");
    if (!material)
        return;
    selectMaterialEffect_tf->setPosition(material->node()->position());
    // The rate is in hundredths of a percent, and the fraction is cut off: 2550 shows 25%.
    chenggonglv_lbl->setText(Global::GetTip("E_P_L_10639") + "[a2460d]" +
                             std::to_string(material->mSuccessRate / 100) + "%[-]");
}

// The request for a break-through must name the first material that lights the page's last star.
static int32_t materialOfBreak(const StarPulseDB& whole)
{
    // The price of the last star stands in the row before its own.
    const auto last = JsonDB::StarPulseDBDict.get(whole._id - 1);
    const List<DBVector2> materials = TableText::pairs(last ? last->_need_item : "");
    return materials.empty() ? 0 : materials[0]._key;
}

bool StarVeinPanelData::SendMsg101(int32_t type)
{
    // ask() comes last, so that the slot is taken only if a request really goes out.
    if (!Info || (type == LightStar && !curUpLvlItem) || !lighting.ask())
        return false;
    const Ref<StarPulseDB> row = rowToRaise();
    // From here on the replies may turn the page again.
    isBrowsing = false;
    // With 9 stars, lighting from level 8 completes the page, as 8 + 1 is 9. A break-through
    // always counts.
    IsShowBaoEff = type == BreakThrough || (row && row->_nowlv + 1 == row->_maxlevel);
    const auto request = make<StarPulse::C_S_ClickButton>();
    request->nChapter = shown.chapter;
    request->nPage = shown.page;
    request->nClickType = type;
    request->nItemID = curUpLvlItem ? curUpLvlItem->mItemID : row ? materialOfBreak(*row) : 0;
    if (curUpLvlItem)
        lastCachedItemId = curUpLvlItem->mItemID;
    Global::SendLuaMsg("StarPulse", 101, request);
    return true;
}

void StarVeinPanelData::Up_Click()
{
    raising.stop();
    SendMsg101(LightStar);
}

void StarVeinPanelData::Topo_Click()
{
    // Set only if the request went out. Otherwise the next reply would hold the page without a
    // break-through.
    if (SendMsg101(BreakThrough))
        IsClickTupo = true;
}

void StarVeinPanelData::Autoup_Click()
{
    // Gold is checked only for switching on, so a lack of it doesn't keep the player from
    // switching off.
    if (!raising.isOn() && world::self()->mGold < 1)
        Global::Alert("ALERT_PET_MONEY_NOT_ENOUGH", true);
    else if (Info)
        raising.toggle();
}

// The step of automatic lighting. It lights the next star, even if the player looks at another
// page.
bool StarVeinPanelData::raiseByItself()
{
    // SendMsg101 works on the shown page, so the panel must turn first. goTo also chooses a
    // material for that page.
    if (shown != current())
        goTo(current());
    // There is none if the page is complete or its row names no materials.
    if (!curUpLvlItem)
        return false;
    // The result isn't used: if the slot refuses the request, this step sends nothing and still
    // returns true.
    SendMsg101(LightStar);
    return true;
}

void StarVeinPanelData::ChangeAutoState(bool isOn)
{
    AutoSJFont->setText(Global::GetTip(isOn ? "C_cancel2" : "S_V_P_5"));
    // showUpButton reads Info through isReached, so it can't run before the first state.
    if (Info)
        showUpButton(isOn);
}
