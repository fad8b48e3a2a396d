/*
 * Shows the player's realm from two messages: the full reply, which also replaces the list of
 * sources, and the notice of a single change, which brings only the realm. Both end in show, which
 * finds the current and the next level and hands them to the attributes, the essence bar and the
 * rewards. It also settles isMax and canUpLevel, by which ClickUpLevel decides. Buying back runs
 * from a row's button through find and a question to buyBack. The slots rising and finding hold
 * back a second request until an answer comes.
 */
#include "growth/realm/realm_panel_data.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "growth/realm/realm_item_data.h"
#include "growth/systems/blessing_bar.h"
#include "items/cells/item_cells.h"
#include "messages/Realm.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/playersystem_attri_csv_jsonDB.h"
#include "tables/realmDB.h"
#include "tables/realm_base_infoDB.h"
#include "tables/zhenyuanDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"
#include "world/map/current_map.h"

static constexpr int32_t firstLevel = 1;

Text RealmPanelData::attributesOf(const realmDB& level)
{
    constexpr int32_t realms = 403;  // the realm's id among the growth systems
    const auto row = JsonDB::Get_playersystem_attri_csv_jsonDB(
        TableKeys::systemAttr(realms, level._realm_id, level._level));
    // A level without a row gives an empty text, so callers need no check of their own.
    return row ? row->_attributecolumn : "";
}

void RealmPanelData::onCreate()
{
    constexpr int32_t realmWindow = 2005;
    // Both listeners are in place before the request below goes out, so its reply finds them.
    listen(realmWindow, 1, &RealmPanelData::OnUpdatePanelData);
    listen(realmWindow, 2, &RealmPanelData::OnUpdateSingleData);
    // Needed before the first reply, since showAttributesOf sets the fight power on it.
    mPower = InterfaceRoot::current()->AddPubPower(tf_PowerParent_tf, 0);
    chooseTab(false);
    requestEachDay(this, [this] { SendMsg(100); });
}

void RealmPanelData::SendMsg(int32_t id)
{
    Global::SendLuaMsg("Realm", id, nullptr);
}

void RealmPanelData::OnUpdatePanelData(const Ref<Realm::Msg_S2C_All_RealmInfo>& all)
{
    finding.answered();
    sources = all->zhenYuanList;
    // Sources without a table row are dropped here, because the rows and find read the table's
    // fields with no check for null.
    sources.removeIf([](const Ref<Realm::sGetZhenYuanInfo>& source) {
        return !JsonDB::zhenyuanDBDict.has(source->nZhenYuanId);
    });
    showSources();
    show(all->realmInfo);
}

void RealmPanelData::OnUpdateSingleData(const Ref<Realm::Msg_S2C_Realm_Notify_Uplevel_Info>& risen)
{
    // This message ends the wait for a rise as well as for a buy-back. After a buy-back the whole
    // list is requested again, and the new counts reach the page through OnUpdatePanelData.
    rising.answered();
    if (finding.isAwaited()) {
        finding.answered();
        SendMsg(100);  // this reply doesn't say what is still missed
    }
    show(risen->realmInfo);
}

void RealmPanelData::show(const Ref<Realm::sRealmInfo>& info)
{
    if (!info)
        return;
    const bool hasRealm = info->nCfgId != 0;
    // An nCfgId of 0 means that the player has no realm yet. The page then previews the first
    // level.
    const Ref<realmDB> level = JsonDB::Get_realmDB(hasRealm ? info->nCfgId : firstLevel);
    if (!level)
        return;
    // Must run before RealLevel is overwritten. exchange returns the old isShown, so the first
    // show never counts as a rise: opening the page at level 12 isn't one, but a later change from
    // 12 to 13 is.
    const bool hasRisen = std::exchange(isShown, true) && info->nCfgId > RealLevel;
    RealLevel = info->nCfgId;
    label_upLevel_lbl->setText(hasRealm ? level->_name + "  " +
                                              Global::NumberToCharacter(level->_level) +
                                              Global::GetTip("p_10181")
                                        : Global::GetTip("Gasphase_tips"));
    bar->SetStar(hasRealm ? level->_level : 0, hasRisen ? level->_level : 0);
    showAttributesOf(*level);

    // Without a realm, the first level is itself the next one to reach. Otherwise the next one has
    // the following key: from 7 it is 8, and if there is no row 8, the player is at the top.
    const Ref<realmDB> next = hasRealm ? JsonDB::realmDBDict.get(level->_id + 1) : level;
    // Set before showEssence, which reads it.
    isMax = !next;
    showEssence(info->nZhenYuanNum, next ? next->_number : 0);
    // Without a realm, the first one is still to be won, so its own rewards are shown and not
    // those of the realm after it.
    showRewards(hasRealm ? level->_realm_id + 1 : level->_realm_id);
    if (const auto realm = JsonDB::Get_realm_base_infoDB(level->_realm_id))
        effect.show(realm->_effect, effectParent_spr, !realm->_effect.empty());
}

void RealmPanelData::showAttributesOf(const realmDB& level)
{
    // Looked up here and not taken from show, where the next level of a player without a realm is
    // this same level. The attributes have to be compared with the level after it.
    const Ref<realmDB> next = JsonDB::realmDBDict.get(level._id + 1);
    const Attributes now = attributesOf(level);
    showAttributes(attrs_grid, attrLine_pref,
                   attributeLines(now, next ? attributesOf(*next) : Text()));
    mPower->SetPower(now.fightPower(), false);
}

void RealmPanelData::showEssence(int32_t held, int32_t needed)
{
    // At the top needed is 0, which any held amount from 0 up would meet, so isMax has to rule it
    // out. Below the top, 80 held of 100 isn't enough, and 100 is.
    canUpLevel = !isMax && held >= needed;
    upLevelRedPoint_go->setActive(canUpLevel);
    Global::SetGreyRecursively(btnUpLevel_spr->node(), isMax);
    // At the top there is no need to take a share of, so the bar is simply set to full.
    bar->jumpTo(isMax ? 1 : BlessingBar::shareOf(held, needed));
    if (isMax)
        bar->mPoint->setText(Global::GetTip("R_P_D_11683"));
    else
        bar->showPoints(held, needed);
}

// Shows the rewards of the next realm, or those of the last one if there is no other.
void RealmPanelData::showRewards(int32_t realm)
{
    auto row = JsonDB::realm_base_infoDBDict.get(realm);
    // From the last realm, say 9, the caller asks for 10. That row is missing, so 9 is shown
    // again.
    if (!row)
        row = JsonDB::realm_base_infoDBDict.get(realm - 1);
    if (!row)
        return;
    Rewards rewards;
    for (const DBVector2& award : row->_award)
        rewards.entries.push_back({award._key, award._value});
    ::showRewards(rewardItems_grid, rewards);
}

void RealmPanelData::showSources()
{
    // Filtered on a clone, because the other tab still lists the sources at which nothing was
    // missed.
    const auto missed = sources.clone();
    missed.removeIf(
        [](const Ref<Realm::sGetZhenYuanInfo>& source) { return source->nCanFindNum < 1; });
    missedRedPoint_go->setActive(!missed.empty());
    // The hint belongs to the tab of missed runs only, while the red point above is set whichever
    // tab is open.
    noneMissed_go->setActive(missedIsChosen && missed.empty());
    showRows(source_grid, item_pref, missedIsChosen ? missed : sources,
             [this](RealmItemData& row, const Ref<Realm::sGetZhenYuanInfo>& source) {
                 missedIsChosen ? row.SetMissed(source) : row.SetSource(source);
                 row.find = {this, &RealmPanelData::find};
             });
}

// Searches the present list each time, as a reply may have replaced it since a row was drawn. A
// source that is no longer listed counts as 0 runs. The 64-bit result keeps the products in find
// from overflowing 32 bits.
int64_t RealmPanelData::missedRuns(int32_t task) const
{
    for (const Ref<Realm::sGetZhenYuanInfo>& source : sources)
        if (source->nZhenYuanId == task)
            return source->nCanFindNum;
    return 0;
}

// Offers to buy back the essence that the player missed at this source. Bound diamonds count too.
void RealmPanelData::find(int32_t task)
{
    const Ref<zhenyuanDB> row = JsonDB::Get_zhenyuanDB(task);
    // With 3 missed runs, a price of 20 and a yield of 50, the cost is 60 and the gain 150.
    const int64_t runs = missedRuns(task), cost = runs * row->_money, gain = runs * row->_getnum;
    // One balance is widened first, so the sum of both is made in 64 bits.
    if (int64_t(world::self()->mDiamond) + world::self()->mDiamondBind < cost) {
        const auto dialog =
            ask(Global::GetTip("TIP_NOMONEY_FIND_REWALM", gain, cost), [] { openRecharge(); });
        dialog->RButtonFont = Global::GetTip("B_S_P_3");
        return;
    }
    // Counts the runs anew whenever it is called, so the question names the present price and
    // gain. With no runs left it returns no question. The lambda holds its own reference to the
    // table row, as it may outlive this call.
    const auto whetherToPay = [=, this]() -> std::optional<Question> {
        const int64_t left = missedRuns(task);
        if (left < 1)
            return {};
        return Question{Global::GetTip("TIP_FIND_REALM", left * row->_money, left * row->_getnum),
                        {left}};
    };
    ask(whetherToPay, {Ref(this), [this, task] { buyBack(task); }});
}

void RealmPanelData::buyBack(int32_t task)
{
    // While an earlier request awaits its answer, the slot refuses, and a second confirmation
    // sends nothing.
    if (!finding.ask())
        return;
    const auto request = make<Realm::Msg_C2S_Real_Notify_FindZhenYuan>();
    request->nZhenYuanTaskID = task;
    Global::SendLuaMsg("Realm", 102, request);
}

void RealmPanelData::ClickUpLevel()
{
    // Tested first, because canUpLevel is false at the top too and the player would be told the
    // wrong reason.
    if (isMax)
        Global::Alert("R_P_D_11684", true);
    else if (!canUpLevel)
        Global::Alert("TIP_UPLEVEL_REALM", true);
    else if (rising.ask())
        SendMsg(101);
}

void RealmPanelData::ClickGetRealm()
{
    UIManager::CloseAll();
    SystemOpenUtil::OpenPanel(FunctionId::storyline);
}

void RealmPanelData::ClickSources()
{
    chooseTab(false);
}

void RealmPanelData::ClickMissed()
{
    chooseTab(true);
}

void RealmPanelData::chooseTab(bool showsMissed)
{
    // Set before showSources, which picks the list and the look of its rows by it. The scroll view
    // is reset last, once the new rows are in place.
    missedIsChosen = showsMissed;
    markTabs(tabs, showsMissed);
    showSources();
    source_sv->resetPosition();
}
