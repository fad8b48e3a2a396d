/*
 * Draws the window where trigrams are fed and raised, and keeps little more than the id of the
 * chosen one. The state of the trigrams is read from the logic model at each drawing, and the
 * needs, costs and names come from the tables. A click on a row goes through choose, which redraws
 * the list and then the details. Feeding and raising are handed to the model, and the window
 * changes when WingLL_UpLv_Refresh arrives. The list must be built before a row can be marked or
 * scrolled to.
 */
#include "growth/talismans/trigram_levels.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "items/tips/item_tip.h"
#include "messages/Wing.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/GossipArrayDB.h"
#include "tables/refineSpirit_publicDB.h"
#include "ui/kit/finished.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using Logic = WingLianLingPanelLogic;

void GuaWeiItemData::RefreshShowInfo(const Ref<GwUpPanelItemData>& dataItem)
{
    const Logic::Gua state = dataItem->data;
    gua = dataItem->guaItemId;
    // There may be no row for this level. The trigram then counts as closed and its name stays
    // empty.
    const Ref<GossipArrayDB> row = Logic::GetGossipArrayDB(gua, state->nLevel);
    const bool isOpen = Logic::GuaItemIsOpen(row);
    name_lbl->setText(row ? row->_name : "");
    guaIcon_spr->setSpriteName(Logic::guaSprite(gua, 2, state->nLevel));
    tipLab1_lbl->setText(isOpen ? Global::GetTip("WingLianLing_Tip_8", state->nLevel)
                                : Global::GetTip("WingLianLing_Tip_7"));
    Global::SetGrey(bg_spr, !isOpen);
    // The test of isOpen has to come first, because GuaItemIsCanUpExp returns true for a closed
    // trigram and would light the red point on it.
    redPoint_spr->setActive(isOpen &&
                            (Logic::GuaItemIsCanUpLevel(state) || Logic::GuaItemIsCanUpExp(state)));
}

// The player can look at a closed trigram too, but is told that it is closed.
void GuaWeiItemData::BgSprOnClick()
{
    const Ref<GossipArrayDB> row = Logic::GetGossipArrayDB(gua);
    if (row && !Logic::GuaItemIsOpen(row))
        Global::Alert("WingLianLing_Tip_25", true, row->_name);
    choose(gua);
}

void GuaExpInfoItemData::ShowInfo(int32_t kind, int32_t needed, int32_t held,
                                  int32_t expRefreshType)
{
    constexpr int32_t yang = 100;
    constexpr float runSeconds = 0.5f;
    // Any kind other than 100 is drawn as yin.
    qgIcon_spr->setSpriteName(kind == yang ? "btn_gwsj_yang" : "btn_gwsj_yin");
    qgTipLab_lbl->setText(Global::GetTip(kind == yang ? "YangFu" : "YinFu"));
    jinDuTiao1_lbl->setText(needed < 1 ? "" : Global::GetTip("WingLianLing_Tip_6", held, needed));

    // A need below 1 counts as met, which also keeps the division away from zero. 30 held of 120
    // gives 0.25, and 150 of 120 is cut to 1.
    const float share = needed < 1 ? 1 : std::clamp(float(held) / float(needed), 0.f, 1.f);
    // An earlier run may still be moving the bar. It has to stop before the fill is set or a new
    // run starts, or both would drive the same sprite.
    Tweens::kill(jinDuTiao1_spr);
    if (expRefreshType != Runs)
        return jinDuTiao1_spr->setFillAmount(share);
    // The new share is compared with the fill that is on the screen now. From 0.8 to 0.9 the bar
    // simply grows. From 0.8 to 0.25 it fills up to 1, drops to 0 and grows to 0.25, which takes
    // two runs of half a second.
    if (share >= jinDuTiao1_spr->fillAmount()) {
        Tweens::fill(jinDuTiao1_spr, share, runSeconds);
        return;
    }
    // The bar and the share are captured by value, since ShowInfo has long returned when the first
    // run ends.
    Tweens::fill(jinDuTiao1_spr, 1, runSeconds)->onComplete([bar = jinDuTiao1_spr, share] {
        bar->setFillAmount(0);
        Tweens::fill(bar, share, runSeconds);
    });
}

void GwUpLvPanelData::onCreate()
{
    using Self = GwUpLvPanelData;
    listen(Logic::WingLL_PanelInfo, &Self::trigramsTold);
    listen(Logic::WingLL_UpLv_Refresh, &Self::UpLvBackRefresh);
    // Items and money share a handler, because the red points depend on the materials held and on
    // the price of a level.
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::itemsChanged);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &Self::itemsChanged);
    // A new player level can open trigrams, so the list is drawn again.
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Self::showList);
}

void GwUpLvPanelData::Init(const Value& param)
{
    const auto logic = ModelManager::Get<Logic>();
    chosen = numberIn(param);
    // Without a given trigram, the first one in the configured order that has a state is taken. If
    // none has a state yet, chosen stays 0, and trigramsTold tries again later.
    for (const int32_t gua : Logic::guaIds())
        if (chosen == 0 && logic->GetGwUpPanelItemData(gua))
            chosen = gua;
    choose(chosen);
    // This search works only after choose, which has built the rows.
    for (const auto& row : shownRows<GuaWeiItemData>(guaWeiItemL_grid))
        if (row->gua == chosen)
            Global::CenterOnScrollView(guaWeiItem_sv, row->node());
}

// A quick player opens this window before the server has told the trigrams.
void GwUpLvPanelData::trigramsTold()
{
    // A later message leaves the player's choice alone, as Init runs again only while nothing is
    // chosen.
    if (chosen == 0)
        Init({});
}

void GwUpLvPanelData::choose(int32_t gua)
{
    // Set before showList, which compares each row with it to place the selection mark. The bars
    // get their length at once, because their old fill belongs to the trigram chosen before.
    chosen = gua;
    showList();
    showChosen(false);
}

void GwUpLvPanelData::itemsChanged()
{
    // Only the list is drawn again. The bars show experience already fed, which a change in the
    // bag doesn't touch.
    redraw.request();
}

void GwUpLvPanelData::showList()
{
    const auto logic = ModelManager::Get<Logic>();
    List<Gua> states;
    // Trigrams without a state are left out, so the rows below can read the state without a check.
    for (const int32_t gua : Logic::guaIds())
        if (const Gua state = logic->GetGwUpPanelItemData(gua))
            states.add(state);
    showRows(guaWeiItemL_grid, guaWeiItem, states, [this](GuaWeiItemData& row, const Gua& state) {
        const auto item = make<GwUpPanelItemData>();
        item->guaItemId = state->nId;
        item->data = state;
        row.choose = {this, &GwUpLvPanelData::choose};
        row.RefreshShowInfo(item);
        // Comes after RefreshShowInfo, which sets row.gua.
        row.selectBg_spr->setActive(row.gua == chosen);
    });
}

void GwUpLvPanelData::showChosen(bool runs)
{
    // Null while nothing is chosen or the trigram has no state. The details then stay as they
    // were.
    const Gua gua = ModelManager::Get<Logic>()->GetGwUpPanelItemData(chosen);
    if (!gua)
        return;
    if (const auto settings = Logic::GetRefineSpirit_PublicDB()) {
        showMaterials(yanFuItem_grid, settings->_sun_exp);
        showMaterials(yinFuItem_grid, settings->_shade_exp);
    }
    const Ref<GossipArrayDB> row = Logic::GetGossipArrayDB(chosen, gua->nLevel);
    if (!row)
        return;
    // Null at the highest level. Then both buttons are hidden and the maximum icon appears.
    // Otherwise the player sees the feeding button until all needs are met, and the holder of the
    // level button after that.
    const Ref<GossipArrayDB> next = Logic::GetGossipArrayDB(chosen, gua->nLevel + 1);
    const auto percent = [](const GossipArrayDB& row) {
        return Logic::AttrValueGetPercent(BQUtil::ParseInt(row._attributes));
    };
    guaTitle_lbl->setText(Global::GetTip("WingLianLing_Tip_3", row->_name, gua->nLevel));
    qgAttrAdd_lbl->setText(Global::GetTip("WingLianLing_Tip_4", percent(*row)));
    nextLv_lbl->setText(next ? Global::GetTip("WingLianLing_Tip_5", percent(*next)) : "");

    const bool isFed = showNeeds(gua, *row, runs);
    oneKeySelect_btn->setActive(next && !isFed);
    upLvHolder_go->setActive(next && isFed);
    showFinished(maxIcon_spr, !next);
    // The first pair alone is shown as the price, and it is also the one that GuaItemIsCanUpLevel
    // checks.
    const List<DBVector2> cost = TableText::pairs(row->_level_cost);
    if (!cost.empty())
        Global::SetPrice(std::to_string(cost[0]._key), std::to_string(cost[0]._value), costIcon_spr,
                         costIcon_tex, costNum_lbl);
}

bool GwUpLvPanelData::showNeeds(const Gua& gua, const GossipArrayDB& row, bool runs)
{
    // Starts as true, so a row without needs counts as fully fed.
    bool areMet = true;
    showRows(guaExp_grid, guaExpItem, TableText::pairs(row._level_exp),
             [&](GuaExpInfoItemData& bar, const DBVector2& need, int32_t place) {
                 // Needs and experience are matched by their place in the two lists, not by kind.
                 const int32_t held = Logic::experienceOf(gua, place);
                 areMet = areMet && held >= need._value;
                 bar.ShowInfo(need._key, need._value, held,
                              runs ? GuaExpInfoItemData::Runs : GuaExpInfoItemData::AtOnce);
             });
    return areMet;
}

void GwUpLvPanelData::showMaterials(const Ref<Grid>& grid, const Text& materials)
{
    showRewards(grid, materials, [this](ItemParam& icon) {
        icon.mZipNum = 0;
        icon.mAlwaysShowNum = icon.freshNum = icon.ShowNumInBag = true;
        // The type is copied into the click, so that the handler doesn't have to reach back to the
        // icon's parameters.
        icon.BgClick = {Ref(this), [this, type = icon.mTypeID](const auto&) { feed(type); }};
    });
}

void GwUpLvPanelData::feed(int32_t material)
{
    // With none in the bag there is nothing to feed, so the click opens the item's tip instead.
    if (InterMsg::InterItemDef::GetItemNum(material) < 1)
        ItemTip{.type = material}.showNext();
    else
        ModelManager::Get<Logic>()->feed(chosen, material);
}

void GwUpLvPanelData::OneKeySelectClick()
{
    Global::OpenCloseSound();
    // A material of 0 stands for all that the player holds.
    ModelManager::Get<Logic>()->feed(chosen, 0);
}

void GwUpLvPanelData::UpLvClick()
{
    Global::OpenCloseSound();
    ModelManager::Get<Logic>()->raise(chosen);
}

void GwUpLvPanelData::UpLvBackRefresh(const Ref<Wing::S_C_GossipLevel>& result)
{
    constexpr int32_t levelUp = 2;
    // The answer may concern a trigram that isn't the chosen one, so the list is always redrawn,
    // but the details only for the chosen one. There the bars run, since their old fill belongs to
    // the same trigram.
    showList();
    if (result->gossipArray->nId == chosen)
        showChosen(true);
    if (result->nType == levelUp)
        raised.play("xiake_shengji_effect", effect_spr);
}

void GwUpLvPanelData::ClickClose()
{
    UIManager::Close("gwuplvpanel");
}
