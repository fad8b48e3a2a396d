/*
 * Keeps the latest news of a field map's bosses and passes it on to the list views. The events of
 * each kind end in takeAll or takeOne, which set kind_ and keep bosses_ current. For a kind with a
 * replace function, bosses_ holds a message of that kind's own type, which the casts in letPass
 * and replaceBoss depend on. Cross-server bosses are kept apart, with absolute times of revival
 * instead of remaining seconds. showBosses tells the views from this kept state, and forget drops
 * it.
 */
#include "dungeons/side_panel/boss_lists.h"

#include "core/global.h"
#include "dungeons/side_panel/guests.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "engine/base/clock.h"
#include "engine/reflection/registry.h"
#include "messages/MountBoss.h"
#include "messages/PowerBoss.h"
#include "messages/SecretBoss.h"
#include "messages/ServerInfoProto.h"
#include "messages/SupremeBoss.h"
#include "messages/WorldBoss.h"
#include "net/inter_client.h"
#include "tables/mapinfoDB.h"
#include "world/map/current_map.h"

// A kind is identified by the address of its row, and the listeners hold references to the rows,
// so the table has to outlive them.
struct BossKind {
    const char *all, *one;  // the events that tell of all bosses, and of one
    const char* panel;      // the view that lists the bosses
    const char* title;
    // Both functions are nullptr if the server is asked anew instead.
    void (*letPass)(const Value& all, int32_t seconds);
    void (*replace)(const Value& all, const Value& one);
};

// Takes the seconds that have passed off the times until the bosses revive.
template<class All, auto reliveTime>
static void letPass(const Value& all, int32_t seconds)
{
    // A time stops at 0: 45 seconds left and 60 passed give 0, not -15. The kept message itself is
    // changed, so the same seconds must not be taken off twice.
    for (const auto& boss : all.to<Ref<All>>()->leadPanleInfo)
        (*boss).*reliveTime = std::max((*boss).*reliveTime - seconds, 0);
}

// Replaces what was known of a boss by the news of him.
template<class All, class One, auto id>
static void replaceBoss(const Value& all, const Value& one)
{
    const auto boss = one.to<Ref<One>>()->singleleadPanleInfo;
    // News of a boss whose id is not in the list changes nothing.
    for (auto& known : all.to<Ref<All>>()->leadPanleInfo)
        if ((*known).*id == (*boss).*id) {
            known = boss;
            return;
        }
}

static constexpr const char* sharedList = "SecretBossLeftPanelData";

// clang-format off
static constexpr BossKind bossKinds[] = {
    {"NewBossLogic_World_Boss_LeftPanel_Data", "NewBossLogic_World_Boss_LeftPanel_SingleBoss_Data", sharedList, "N_B_L_10949",
     letPass<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo, &WorldBoss::sWorldBossInfo::nReliveTime>,
     replaceBoss<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo, WorldBoss::Msg_S2C_WorldBoss_SingleLeadPanleInfo, &WorldBoss::sWorldBossInfo::nWorldBossID>},
    {"NewBossLogic_Power_Boss_LeftPanel_Data", "NewBossLogic_Power_Boss_LeftPanel_SingleBoss_Data", sharedList, "N_B_L_10948",
     letPass<PowerBoss::Msg_S2C_PowerBoss_LeadPanleInfo, &PowerBoss::sPowerBossInfo::nReliveTime>,
     replaceBoss<PowerBoss::Msg_S2C_PowerBoss_LeadPanleInfo, PowerBoss::Msg_S2C_PowerBoss_SingleLeadPanleInfo, &PowerBoss::sPowerBossInfo::nPowerBossID>},
    {"NewBossLogic_SecretBoss_LeftPanel_Data", "SecretBoss_LeftPanel_SingleBoss_Data", sharedList, "N_B_L_10944",
     letPass<SecretBoss::Msg_S2C_SecretBoss_LeadPanleInfo, &SecretBoss::sSecretBossInfo::nReliveTime>,
     replaceBoss<SecretBoss::Msg_S2C_SecretBoss_LeadPanleInfo, SecretBoss::Msg_S2C_SecretBoss_SingleLeadPanleInfo, &SecretBoss::sSecretBossInfo::nSecretBossID>},
    {"NewBossLogic_SupremeBoss_LeftPanel_Data", "SupremeBoss_LeftPanel_SingleBoss_Data", sharedList, "N_B_L_10957",
     letPass<SupremeBoss::s_c_supremeBoss_leadPanleInfo, &SupremeBoss::SupremeBossInfo::reliveTime>,
     replaceBoss<SupremeBoss::s_c_supremeBoss_leadPanleInfo, SupremeBoss::s_c_supremeBoss_singleLeadPanleInfo, &SupremeBoss::SupremeBossInfo::key>},
    {"NewBossLogic_Mount_Boss_LeftPanel_Data", "NewBossLogic_Mount_Boss_LeftPanel_SingleBoss_Data", "MountBossLeftPanelData", "N_B_L_10945", nullptr, nullptr},
};
// clang-format on

static void hideSelection(const HostedPanel& panel)
{
    if (const Ref<Component> view = panel.view())
        if (const auto mark = Registry::get(*view, "selectEffect_spr").to<Ref<Sprite>>())
            mark->node()->setActive(false);
}

BossLists::BossLists(LogicLibrary::FBTipCtrlLogic* host, Guests* guests)
    : host_(host), guests_(guests)
{
    for (const BossKind& kind : bossKinds) {
        ears_.add(
            make<EventEar>(kind.all, [this, &kind](const Value& news) { takeAll(kind, news); }));
        ears_.add(
            make<EventEar>(kind.one, [this, &kind](const Value& news) { takeOne(kind, news); }));
    }
    listen("NewBossLogic_CrossServer_Task_Boss_Data", &BossLists::CrossServerBossUpdateInfo);
}

HostedPanel& BossLists::panelOf(const BossKind& kind) const
{
    return guests_->find(kind.panel);
}

void BossLists::takeAll(const BossKind& kind, const Value& bosses)
{
    if (!bosses)
        return;
    kind_ = &kind;
    bosses_ = bosses;
    toldAt_ = Clock::unixSeconds();
    // If there is a view but another tab is on show, the news is only kept; showBosses can tell it
    // from bosses_ later.
    if (HostedPanel& list = panelOf(kind); !list.view() || host_->ShowState() == host_->LeftTab)
        list.tell("FreshPanel", bosses);
    host_->showBossButtons();
}

void BossLists::takeOne(const BossKind& kind, const Value& boss)
{
    // With a replace function, a full list of the same kind must have come first, or there would
    // be nothing to replace in. A kind without one becomes the current kind by single news alone.
    if (!boss || (kind.replace && kind_ != &kind))
        return;
    kind_ = &kind;
    if (kind.replace) {
        // The kept times have to reach the present before the new boss goes in. Otherwise the next
        // catchUp would also take the seconds before his news off his fresh time.
        catchUp();
        kind.replace(bosses_, boss);
    }
    HostedPanel& list = panelOf(kind);
    if (list.view() ? host_->ShowState() == host_->LeftTab : !kind.replace)
        list.tell("FreshSingleBossInfo", boss);
}

void BossLists::CrossServerBossUpdateInfo(const Ref<ServerInfoProto::SC_LeftBossWindow>& news)
{
    if (!news)
        return;
    // The first news becomes the kept list. Later news replaces bosses in it by name but adds
    // none.
    if (!crossServerBosses_)
        crossServerBosses_ = news;
    for (const auto& boss : news->LeftBossInfoList) {
        // With 30 seconds left at 1000, the entry is 1030, so it stays right without catchUp.
        crossServerBossDateTimeDic.set(boss->sBossName, Clock::unixSeconds() + boss->iReliveSec);
        for (auto& known : crossServerBosses_->LeftBossInfoList)
            if (known->sBossName == boss->sBossName)
                known = boss;
    }
    guests_->find(sharedList).tell("FreshCrossServerBossPanel", news, crossServerBossDateTimeDic);
    host_->showBossButtons();
}

Text BossLists::title() const
{
    if (!kind_)
        return Global::GetTip("N_B_L_10943");
    // Only a kind without a replace function is captioned with the map's name, and its tip serves
    // if the map has no row.
    const Ref<mapinfoDB> map = kind_->replace ? nullptr : world::mapRow();
    return map ? map->_mapname : Global::GetTip(kind_->title);
}

void BossLists::catchUp()
{
    const int64_t now = Clock::unixSeconds();
    // Told at 940 and asked at 1000, this takes off 60 seconds. The exchange moves toldAt_ to 1000
    // in the same step, so the next call doesn't count them again.
    kind_->letPass(bosses_, int32_t(now - std::exchange(toldAt_, now)));
}

void BossLists::showBosses(bool afterMonsters)
{
    if (afterMonsters)
        hideSelection(guests_->find(sharedList));
    if (crossServerBosses_)
        guests_->find(sharedList)
            .tell("FreshCrossServerBossPanel", crossServerBosses_, crossServerBossDateTimeDic);
    if (kind_ || crossServerBosses_)
        host_->showBossButtons();
    if (!kind_)
        return;
    // The mount bosses have a list of their own; for the other kinds this is the shared list
    // again.
    if (afterMonsters)
        hideSelection(panelOf(*kind_));
    if (kind_->replace) {
        catchUp();
        panelOf(*kind_).tell("FreshPanel", bosses_);
    } else
        Global::SendLuaMsg("MountBoss", 103, nullptr);
}

void BossLists::showMonsters()
{
    constexpr int32_t fromTheFirstRow = 0;
    HostedPanel& list = kind_ ? panelOf(*kind_) : guests_->find(sharedList);
    if (list.view())
        list.tell("ShowNormalMonster", fromTheFirstRow);
}

void BossLists::forget()
{
    kind_ = nullptr;
    bosses_ = {};
    crossServerBosses_ = nullptr;
    crossServerBossDateTimeDic.clear();
}
