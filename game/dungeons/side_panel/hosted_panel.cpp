/*
 * Holds the table of hosted panels and runs the life of each one. An event from the table, or a
 * call from Guests, ends in tell, which calls the view by the method's name. If there is no view,
 * the call waits while the template loads; come then adds the panel, has it welcomed and makes the
 * waiting calls. After close, the next news starts this again.
 */
#include "dungeons/side_panel/hosted_panel.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "dungeons/side_panel/guests.h"
#include "engine/reflection/registry.h"
#include "engine/widgets/panel.h"
#include "tables/activity_name_configDB.h"
#include "tables/answer_configDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using Named = ActivityName;

// clang-format off
static constexpr HostedKind hostedKinds[] = {
    {"hotspringleftpanel", "HotSpringLeftPanelData", "瑶池温泉", HostedKind::LeftTab, Named::hotSpring, 1198,
     {{{"HotSpringLeftPanelData_UpdateMainInfo", "Init"},
       {"HotSpringLeftPanelData_UpdateExpInfo", "InitExp"},
       {"HotSpringLeftPanelData_UpdateBossTimeInfo", "InitBossTime"}}}, "sauna"},
    {"fairymagichegemonyleftpanel", "FairyMagicHegemonyLeftPanelData", "仙魔争霸", HostedKind::LeftTab, Named::fairyMagicHegemony, 127,
     {{{"DianFengPanelData_UpdateFieldInfo", "InitCamp"},
       {"DianFengPanelData_UpdateTeamInfo", "UpdateCamp"},
       {"", "InitMain"}}}},
    {"threeboundaryduelleftpanel", "ThreeBoundaryDuelLeftPanelData", "三界对决", HostedKind::LeftTab, Named::threeBoundaryDuel, 128,
     {{{"DuoQiPanelData_UpdateFieldInfo", "InitCamp"},
       {"DuoQiPanelData_UpdateTeamInfo", "UpdateCamp"},
       {"", "InitMain"}}}},
    {"panguleftpanel", "PanguLeftPanelData", "盘古之巅", HostedKind::LeftTab, Named::pangu, 129,
     {{{"", "InitMain"}}}},
    {"immortalwarleftpanel", "ImmortalWarLeftPanelData", "决战仙域", HostedKind::LeftTab, Named::immortalWar, 132,
     {{{"", "InitLeftItem"}, {"", "Init"}, {"", "SetScoreText"}}}},
    {"immortalwartoppanel", "ImmortalWarTopPanelData", "决战仙域顶部", HostedKind::TopOfScreen, Named::immortalWar, 132,
     {{{"", "InitTopScore"}, {"", "InitItem"}, {"", "AddTip"}}}},
    {"guildbossleftpanel", "GuildBossLeftPanelData", "仙盟神兽", HostedKind::LeftTab, Named::guildBoss, 133,
     {{{"", "InitMain"}}}},
    {"guildwarleftpanel", "GuildWarLeftPanelData", "仙盟争霸", HostedKind::LeftTab, Named::guildWar, 134,
     {{{"GuildWarPanelLogic_UPDATE_WAR_DATA", "SetStatusData"},
       {"GuildWarPanelLogic_UPDATE_SCORE_DATA", "SetScoreData"},
       {"GuildWarPanelLogic_UPDATE_MONSTER_DATA", "SetMonsterData"}}}},
    {"guildwartoppanel", "GuildWarTopPanelData", "仙盟争霸顶部", HostedKind::TopOfScreen, 0, 0,
     {{{"GuildWarPanelLogic_UPDATE_WAR_DATA", "SetStatusData"}}}},
    {"weddingleftpanel", "WeddingLeftPanelData", "婚宴", HostedKind::LeftTab, Named::wedding, 139,
     {{{"WeddingPanelLogic_UPDATE_WAR_DATA", "SetStatusData"}}}},
    {"weddingtoppanel", "WeddingTopPanelData", "婚宴顶部", HostedKind::TopOfScreen, 0, 0,
     {{{"WeddingPanelLogic_UPDATE_PROGRESS_DATA", "SetStatusData"}}}},
    {"secretbossleftpanel", "SecretBossLeftPanelData", "秘境boss", HostedKind::LeftTab, 0, 0,
     {{{"", "FreshPanel"}, {"", "FreshSingleBossInfo"}, {"", "FreshCrossServerBossPanel"}}}},
    {"mountbossleftpanel", "MountBossLeftPanelData", "幻境boss", HostedKind::LeftTab, 0, 0,
     {{{"", "FreshPanel"}, {"", "FreshSingleBossInfo"}, {"", "ShowNormalMonster"}}}},
    {"quanmindatipanel", "QuanMinDaTiData", "全民答题", HostedKind::TopOfScreen, Named::question, 1142,
     {{{"QuanMinDaTiData_ShowLeftQuestion", "ShowLeftQuestion"},
       {"QuanMinDaTiData_UpdateQuestionResult", "HandleTalk2"},
       {"QuanMinDaTiData_UpdateQuestionAnswer", "HandleTalk3"},
       {"QuanMinDaTiData_UpdateGift", "UpdateGift"},
       {"QuanMinDaTiData_UpdateRightNum", "UpdateRightNum"},
       {"QuanMinDaTiData_UpdateAwardInfo", "HandleTalk6"},
       {"QuanMinDaTiData_UpdateChoose", "HandleTalk8"}}}},
};
// clang-format on

std::span<const HostedKind> HostedKind::all()
{
    // The table lives as long as the program, so panels may keep pointers and references to its
    // rows.
    return hostedKinds;
}

bool HostedKind::takesRanking() const
{
    // Places of the array that a row leaves out have no method name and so don't match.
    return std::ranges::any_of(news, [](const News& one) { return one.method == "InitMain"; });
}

// Returns whether the player is on a map of the guest. The quiz names its map in its settings.
bool HostedKind::isAtHome() const
{
    // A part of the id is enough: for the hot spring, any map whose id contains "sauna" counts.
    if (activity != Named::question)
        return world::mapId().find(map) != Text::npos;
    const Ref<answer_configDB> quiz = JsonDB::answer_configDBDict.get(1);
    // Without its settings in row 1, the quiz is at home nowhere and its events are ignored.
    return quiz && quiz->_sence_id == world::mapId();
}

Text ActivityName::of(int32_t activity)
{
    const Ref<activity_name_configDB> row = JsonDB::activity_name_configDBDict.get(activity);
    return row ? row->_activity_name : "";
}

HostedPanel::HostedPanel(const HostedKind& kind, Guests* host) : kind_(&kind), host_(host)
{
    // The reference to news points into the table and not to a copy, so it is still valid when the
    // event comes.
    for (const HostedKind::News& news : kind.news)
        if (!news.event.empty())
            ears_.add(make<EventEar>(news.event, [this, &news](const Value& message) {
                // Checked before tell, because tell would load the panel even on a foreign map.
                if (message && kind_->isAtHome())
                    tell(news.method, message);
            }));
}

Ref<Component> HostedPanel::view() const
{
    if (panel_)
        for (const Ref<Component>& component : panel_->components())
            if (Registry::has(*component, kind_->news[0].method))
                return component;
    return nullptr;
}

void HostedPanel::tell(const Call& call)
{
    if (const Ref<Component> view = this->view()) {
        Registry::call(*view, call.method, call.arguments.view());
        return;
    }
    // The call is stored before the load is asked for, so that come finds it even if the template
    // is there at once.
    waiting_.push_back(call);
    UIManager::loadTemplate(kind_->panel, load_.await([this](const Value& blueprint) {
        come(blueprint.to<Ref<Object>>().as<Node>());
    }));
}

// Shows the panel when its template has come. Without a template, nothing is shown.
void HostedPanel::come(const Ref<Node>& blueprint)
{
    // Taken out first, so that the calls are gone even if no template came, and the loop below
    // doesn't run over a list that tell may add to.
    const std::vector<Call> waiting = std::exchange(waiting_, {});
    if (!blueprint)
        return;
    panel_ = Global::AddWidget(host_->placeOf(*kind_), blueprint);
    // Without this check the waiting calls would find no view and load the same template again and
    // again.
    if (!view()) {
        LoggerHelper::Error(fmt::format("初始化{}面板失败！！！", kind_->name));
        return close();
    }
    host_->welcome(*this);  // this also shows the node around the panel
    // The depths are set against the panel around this one, if there is one, after welcome has
    // shown that node.
    if (const auto around = panel_->parent()->above<Panel>())
        UIManager::ChangePanelDepthsFromAPanel(around->node(), panel_);
    // The calls are made in the order they came, after welcome. The immortal war's left panel thus
    // gets InitLeftItem before the Init that caused it to load.
    for (const Call& call : waiting)
        guard(kind_->view, [&] { tell(call); });
}

void HostedPanel::close()
{
    // The load is dropped first, so that a template that comes late doesn't put the panel on the
    // next map. The ears stay, and later events can bring the panel back.
    load_.drop();
    waiting_.clear();
    if (panel_)
        destroy(panel_);
    // view looks into this node, so it must not keep one that is destroyed.
    panel_ = nullptr;
}
