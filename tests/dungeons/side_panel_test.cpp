/*
 * Plays the server and the player of event maps against the panel that stands in for the task
 * list, and checks what can be read, tapped and heard. A case enters a map, then feeds the panel
 * through describe(), replyToWindow() or MsgDispatch::SendMsg(). HostedPanels looks at panels that
 * other features bring: a SidePanelGuest takes their place and notes each call, so order and
 * number can be compared. Where a template has to come late, holdTemplates() goes before the news
 * that asks for it, and bringTemplates() lets it arrive. CampList follows a list that is loaded in
 * pages.
 */
#include "tests/dungeons/side_panel.h"

#include "dungeons/side_panel/activity_ranking.h"
#include "dungeons/side_panel/camp_list_data.h"
#include "dungeons/side_panel/guests.h"
#include "dungeons/side_panel/siege_tips_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/root/main_panel.h"
#include "messages/GrabFlagWar.h"
#include "messages/GuildWar.h"
#include "messages/PeakednessFight.h"
#include "messages/WorldBoss.h"
#include "protocol/records/camp.h"
#include "sandbox/tour/finger.h"
#include "tables/HelpDB.h"
#include "tables/activity_name_configDB.h"
#include "tables/answer_configDB.h"
#include "tables/fbleftdisplyDB.h"
#include "tasks/list/mini_task_controller_data.h"
#include "ui/kit/show_rows.h"

namespace {

using namespace FuBenDisplayInfo;
using testing::ElementsAre;
using testing::IsEmpty;

// Entering the map isn't enough to hide the task list; the first lines do that. Leaving has to
// undo it, or the player would be without his tasks on the next map.
TEST_F(SidePanel, TakesTheTaskListsPlaceUntilTheMapIsLeft)
{
    enter("ruins");
    EXPECT_TRUE(MiniTaskControllerData::Instance->node()->active());
    describe({"守住阵地"});
    EXPECT_EQ(read("Button1Font"), "目标");
    EXPECT_EQ(read("main_lbl"), "守住阵地") << "a single line too";
    EXPECT_FALSE(MiniTaskControllerData::Instance->node()->active());

    // The right tab is chosen before the second news, so that a panel which jumped back to its
    // left tab on each news would be noticed.
    tap("buttonSpr2");
    describe({"第二波"});
    EXPECT_EQ(logic().ShowState(), logic().RightTab) << "news leave the player his choice";
    EXPECT_TRUE(sandbox::Finger::reachable("miniteam/bgObj")) << "the panel's ground lies below";

    enter("village2");
    EXPECT_FALSE(shown("Button1Font"));
    EXPECT_FALSE(shown("miniteam(Clone)/mObj"));
    EXPECT_TRUE(MiniTaskControllerData::Instance->node()->active());
}

// Emptiness counts only as long as the panel is closed. Once it is open, an empty description
// clears the lines but keeps the title.
TEST_F(SidePanel, StaysAwayWhileThereIsNothingToShow)
{
    enter("ruins");
    describe({});
    replyToWindow(36, 25, make<S_C_CopyLeftDisplayCommon>());
    EXPECT_FALSE(shown("Button1Font"));
    EXPECT_TRUE(MiniTaskControllerData::Instance->node()->active());
    describe({"守住阵地"});
    describe({});
    EXPECT_EQ(read("Button1Font"), "目标");
    EXPECT_FALSE(shown("main_lbl"));

    // This map is the exception: the same empty description that opened nothing in the ruins opens
    // the panel here.
    enter("jkdb");
    describe({});
    EXPECT_TRUE(shown("Button1Font")) << "it counts the gold that he wins there";
}

TEST_F(SidePanel, StartsAutoCombatWhereverItsGroundIsTapped)
{
    enter("ruins");
    // The taps below count only after loading, so the case stops here if loading doesn't end in
    // time.
    ASSERT_TRUE(until([] { return !Global::uiMsgReceive->isLoading(); }));
    const ValueList hooks = hear("hook");
    describe({"守住阵地"});
    tap(panel().BG->node());
    // A ranking replaces the lines, so the second tap falls on the ground beneath other content
    // and has to do the same.
    replyToWindow(36, 12, make<RankInfos>());
    tap(panel().BG->node());
    // taken() also empties the list, which is why the check after the tap on a line sees nothing
    // of these two.
    EXPECT_EQ(taken<bool>(hooks), (std::vector{true, true}));
    describe({"守住阵地"});
    tap("main_lbl");
    EXPECT_THAT(hooks, IsEmpty()) << "a line is for its link";
}

TEST_F(SidePanel, StartsAutoCombatBesideRewardsToo)
{
    enter("ruins");
    ASSERT_TRUE(until([] { return !Global::uiMsgReceive->isLoading(); }));
    const ValueList hooks = hear("hook");
    // The activity decides which of the two strips gets the rewards, so each strip needs a ranking
    // of its own to be tapped at all.
    for (const auto& [activity, strip] :
         {std::pair(Text("试炼榜"), "items_sv"),
          {ActivityName::of(ActivityName::guildBoss), "reward_sv"}}) {
        const auto ranking = make<RankInfos>();
        ranking->mType = activity;
        ranking->mRewardInfo.add(make<otherReward>());
        ranking->mRewardInfo[0]->mIndex = 1;
        replyToWindow(36, 12, ranking);
        tap(strip);
        EXPECT_EQ(taken<bool>(hooks), std::vector{true}) << strip;
    }
}

TEST_F(SidePanel, CountsALineDownAndBeginsAnewBelowOne)
{
    enter("ruins");
    // The number between the bars is counted down, and what follows the # goes to the label at the
    // side: "下一波|3|秒#首领" begins as "下一波3秒" and "首领".
    describe({"下一波|3|秒#首领", "", "守住"});
    const auto text = [&] { return read("main_lbl") + "|" + read("side_lbl"); };
    Lines seen{text()};
    // Looks every tenth of a second, for five seconds at most, and keeps a text only when it
    // differs from the last. This way the test doesn't depend on the frame in which a second ends.
    for (int i = 0; i < 50 && seen.size() < 4; ++i) {
        pass(0.1);
        if (text() != seen.back())
            seen.push_back(text());
    }
    // After 1 comes neither 0 nor the 3 of the message: the count begins again at 15.
    EXPECT_EQ(seen,
              (Lines{"下一波3秒|首领", "下一波2秒|首领", "下一波1秒|首领", "下一波15秒|首领"}));
    describe({"守住"});
    EXPECT_EQ(text(), "守住|") << "the row's old side text is gone";
}

// A line may begin with the name of another player, who has called himself "event:click_pay".
TEST_F(SidePanel, RunsNoLineThatOnlyLooksLikeALink)
{
    enter("ruins");
    // The recorder takes the place of the parser, so each line that is run as a link leaves one
    // entry with its arguments.
    const Ref<Calls> links = replace("XmlDataParse", "ParseLinkText");
    for (const char* line : {"click_pay", "event:click_pay", "event:talk_1",
                             "event:local_name_霜月", "[url=event:talk_2]守住[/url]"}) {
        describe({line});
        tap("main_lbl");
    }
    // Two of the five get through: the bare event that begins with local_name_, and the one inside
    // a url tag. A bare "event:talk_1" is plain text, though talk_2 works within the tag.
    EXPECT_EQ(links->made,
              (Lines{"event:local_name_霜月  False 0 False", "event:talk_2  False 0 False"}));
}

TEST_F(SidePanel, ShowsBesideEachTitleWhatBelongsToIt)
{
    // The right tab depends on title, map and the map's special word together: "目标" goes with the
    // team in the ruins, with nothing once cannotgroup is set, and with the tasks on kfzc. An
    // empty last column means that the second button is hidden.
    const struct {
        const char *map, *special, *title, *right;
    } cases[] = {
        {"ruins", "", "目标", "队伍"},           {"ruins", "cannotgroup", "目标", ""},
        {"kfzc", "cannotgroup", "目标", "任务"}, {"kfzc", "", "幻境首领", "任务"},
        {"huanjtz1", "", "幻境首领", "小怪"},    {"ruins", "cannotgroup", "帮会争霸", "说明"},
        {"ruins", "", "任务", "阵营"},
    };
    allowError("crossServerFlag");  // the tables don't name the camp over the hero's head
    for (const auto& [map, special, title, right] : cases) {
        enter(map, special);
        // Sets the title directly, so that a pair can be tried without the news that would lead to
        // it.
        logic().setLeftText(title);
        const Ref<Label> caption = panel().Button2Font;
        EXPECT_EQ(caption->node()->active() ? caption->text() : "", right) << map << " " << title;
    }
}

TEST_F(SidePanel, TellsItsRightTabsApartThoughTwoAreWordedAlike)
{
    enter("ruins");
    tip("FBT_C_L_10676", "队伍");  // the tab of explanations is worded like the team's
    // The panel is built anew after the wording has changed, so that both tabs really carry the
    // same word. Code that told the tabs apart by their caption would now open the wrong one.
    destroy(panel().node());
    openPanel("fbtipctrl");
    describe({"守住"});
    tap("buttonSpr2");
    EXPECT_FALSE(shown("help_sv")) << "the team's list covers it";
    logic().setLeftText("帮会争霸");
    EXPECT_EQ(read("Button2Font"), "队伍");
    EXPECT_TRUE(shown("help_sv"));
}

TEST_F(SidePanel, SlidesOnceForTwoTapsAndIsBackWithATab)
{
    enter("ruins");
    describe({"守住"});
    tap("mArrow");
    // This tap comes while the first slide is under way. Were it obeyed, the panel would be on its
    // way back and not left of -200.
    tap(panel().mArrow);
    pass(0.3);
    EXPECT_LT(panel().mObj->localPosition().x, -200);
    tap(panel().mArrow);
    // Two frames leave the slide back unfinished when the tab is chosen. A slide that went on
    // after that would fight with the tab over the position.
    frames(2);
    logic().setShowState(logic().RightTab);
    pass(0.3);
    EXPECT_GT(panel().mObj->localPosition().x, 0) << "the tab has ended the slide";
}

// Builds a message with a single tip. The key names its row in fbleftdisplyDB; flag 1 adds the
// tip, 2 changes it and 0 removes it. The two texts fill ##param_1## and ##param_2## of the row's
// wording.
Ref<VecLeftTipsInfo> siegeTip(int32_t key, int32_t flag, const Text& first, const Text& second)
{
    const auto tips = make<VecLeftTipsInfo>();
    tips->nActivity = 1;
    tips->VecInfo.add(make<sLeftTipsInfo>());
    tips->VecInfo[0]->nKey = key;
    tips->VecInfo[0]->nFlag = flag;
    tips->VecInfo[0]->strParam1 = first;
    tips->VecInfo[0]->strParam2 = second;
    return tips;
}

TEST_F(SidePanel, KeepsTheTipsOfASiegeByTheirKeysWhileTheirTimeRuns)
{
    enter("ruins");
    // A parameter between $ signs is a number of seconds that runs down and is shown as minutes
    // and seconds, so "61" reads 01:01. Without the signs it is put in as it stands.
    row(JsonDB::fbleftdisplyDBDict, 7)._shortdesp = "守住$##param_1##$";
    row(JsonDB::fbleftdisplyDBDict, 9)._shortdesp = "##param_2##只";
    row(JsonDB::fbleftdisplyDBDict, 9)._button = "1295;3";
    const auto tell = [&](int32_t key, int32_t flag, const char* first, const char* second) {
        replyToWindow(36, 15, siegeTip(key, flag, first, second));
    };
    const auto texts = [&] {
        Lines all;
        for (const auto& row : shownRows<SiegeTipData>(panel().ItemPanel->offSet))
            all.push_back(row->Content->text());
        return all;
    };
    // Key 9 is told before key 7 to show that the order of arrival doesn't matter; 404 has no row
    // in the table.
    tell(9, 1, "", "5");
    tell(7, 1, "61", "");
    tell(404, 1, "", "");
    EXPECT_THAT(texts(), ElementsAre("守住01:01", "5只")) << "by key, without the unknown one";
    // 61 - 2 leaves 59 seconds. The change to tip 9 that follows must not start the time of tip 7
    // again.
    pass(2);
    tell(9, 2, "", "4");
    EXPECT_THAT(texts(), ElementsAre("守住00:59", "4只"));
    tell(9, 1, "", "3");
    // 62 seconds have now passed since tip 7 came with 61. It says that it has ended but keeps its
    // row until the server removes it with flag 0.
    pass(60);
    EXPECT_THAT(texts(), ElementsAre("守住已结束", "3只"))
        << "a tip that is added again is replaced";
    tell(7, 0, "", "");
    EXPECT_THAT(texts(), ElementsAre("3只"));
}

TEST_F(SidePanel, ANameInASiegesTipIsNoLink)
{
    enter("ruins");
    row(JsonDB::fbleftdisplyDBDict, 9)._shortdesp = "攻破者：##param_2##";
    const Ref<Calls> links = replace("XmlDataParse", "ParseLinkText");
    // The parameter holds a name that another player chose. Its url tag must not come alive when
    // it is put into the row's wording, so the tap has to leave the recorder empty.
    replyToWindow(36, 15, siegeTip(9, 1, "", "[url=event:lua_shop_101_9]阿青[/url]"));
    tap("Content");
    EXPECT_THAT(links->made, IsEmpty());
}

TEST_F(SidePanel, ShowsARankingWhoseTextAndButtonChange)
{
    enter("lxmk");
    const auto ranking = make<RankInfos>();
    ranking->mType = Text("试炼榜");
    ranking->mRankInfo = make<InfoList>();
    ranking->mRankInfo->stringDesp = Text("第12名");
    // Place 2 is left out on purpose: a row stands where its mIndex puts it, so places 1 and 3 are
    // (3 - 1) * 94 apart and not 94 as neighbours in the list would be.
    for (const int32_t place : {1, 3}) {
        ranking->mRewardInfo.add(make<otherReward>());
        ranking->mRewardInfo.back()->mIndex = place;
        ranking->mRewardInfo.back()->strAwardDes = Text("奖励");
    }
    replyToWindow(36, 12, ranking);
    EXPECT_EQ(read("Button1Font"), "试炼榜");
    EXPECT_EQ(read("Desp"), "第12名");
    EXPECT_FALSE(shown("ButtonBG"));
    const auto tiers = shownRows(panel().newPanel->RewardParent);
    EXPECT_EQ(tiers[0]->localPosition().y - tiers[1]->localPosition().y, 2 * 94);

    // This update has no stringDesp, so the old text must vanish instead of staying beside the new
    // button.
    const auto claim = make<InfoList>();
    claim->buttonType = 2;
    claim->buttonFont = Global::GetTip("G_W_L_P_5");
    replyToWindow(36, 13, claim);
    EXPECT_EQ(read("Desp"), "");
    // Drops the requests gathered so far, so that sent() below holds just what the button sends.
    requests();
    tap("ButtonBG");
    frames();
    EXPECT_EQ(sent(), Lines{"lxmk 600 "});

    // Plain lines end the ranking. An update that comes after them has nothing to change and is
    // reported once instead of bringing the ranking back.
    describe({"守住"});
    replyToWindow(36, 13, claim);
    EXPECT_EQ(errors().size(), 1u) << "there is no ranking any more";
}

struct HostedPanels : SidePanel {
    static Ref<SidePanelGuest> guest() { return findNode("UI")->below<SidePanelGuest>(true); }
    static int32_t nodesBelow(const Ref<Node>& top)
    {
        return top->allBelow<Component>(true).size();
    }
    // Sends each piece of news of a kind in the order of its table. Entries without an event can't
    // be reached by a message and are passed over.
    static void tellAll(const HostedKind& kind)
    {
        for (const HostedKind::News& news : kind.news)
            if (!news.event.empty())
                MsgDispatch::SendMsg(news.event, newsFor(news.event), true);
    }
    // The beginnings of two battles also start a count-down.
    static Ref<Object> newsFor(std::string_view event)
    {
        if (event == "DianFengPanelData_UpdateFieldInfo")
            return make<PeakednessFight::Msg_S2C_FieldInfo>();
        if (event == "DuoQiPanelData_UpdateFieldInfo")
            return make<GrabFlagWar::Msg_S2C_FieldInfo>();
        return make<PassFlag>();
    }
};

TEST_F(HostedPanels, ComeWithTheirFirstNewsAndGoWithTheirMap)
{
    holdTemplates();
    // The test puts "map_" before each kind's map, so a kind is found by a part of the name. The
    // quiz takes its map from this table, and its row has to fit the same prefix.
    row(JsonDB::answer_configDBDict, 1)._sence_id = "map_";  // where the quiz is held
    for (const HostedKind& kind : HostedKind::all()) {
        if (kind.news[0].event.empty())
            continue;
        SCOPED_TRACE(kind.panel);
        enter(Text("map_") + kind.map);
        tellAll(kind);
        // The news came before the template. They have to be kept until it arrives and then be
        // handed over, beginning with the first of the kind.
        EXPECT_FALSE(guest());
        bringTemplates();
        const Ref<SidePanelGuest> there = guest();
        ASSERT_TRUE(there);
        EXPECT_EQ(there->told.front(), kind.news[0].method);
        const size_t told = there->told.size();
        tellAll(kind);
        // The second round must bring exactly as many calls as the first. More would mean a
        // listener registered twice, fewer that one was lost when the guest arrived.
        EXPECT_EQ(there->told.size(), 2 * told) << "each piece once";
        enter("village2");
        EXPECT_FALSE(guest());
    }
}

TEST_F(HostedPanels, HaveAHelpBesideThem)
{
    // A help of 0 means that the kind has none; any other number must have its row, since the text
    // beside the panel is read from there.
    for (const HostedKind& kind : HostedKind::all())
        EXPECT_TRUE(kind.help == 0 || JsonDB::HelpDBDict.has(kind.help)) << kind.panel;
}

TEST_F(HostedPanels, TheHotSpringsHelpMayStandInAnOlderRow)
{
    // With row 1198 gone, the text has to come from row 120. The map is entered only afterwards,
    // so that the panel meets the changed table.
    JsonDB::HelpDBDict.remove(1198);
    row(JsonDB::HelpDBDict, 120)._content = "泡温泉";
    holdTemplates();
    enter("sauna");
    MsgDispatch::SendMsg("HotSpringLeftPanelData_UpdateMainInfo", make<PassFlag>(), true);
    bringTemplates();
    EXPECT_EQ(panel().HelpLabel->text(), "泡温泉");
}

TEST_F(HostedPanels, AreNotCoveredWhenTheWarIsAnnouncedLate)
{
    const auto announce = [] {
        MsgDispatch::SendMsg("GuildWarPanelLogic_SET_HELP_INFO",
                             make<GuildWar::Msg_S2C_GuildWar_send_help_info>(), true);
    };
    enter("ghz");
    // Without a guest the announcement shows a line that asks for patience. The same message after
    // the war's data must not lay that line over the guest.
    announce();
    EXPECT_EQ(read("main_lbl"), "活动即将开始，请稍候");
    holdTemplates();
    MsgDispatch::SendMsg("GuildWarPanelLogic_UPDATE_WAR_DATA", make<PassFlag>(), true);
    bringTemplates();
    announce();
    EXPECT_FALSE(shown("main_lbl"));
}

TEST_F(HostedPanels, ThatArriveTooLateShowNothing)
{
    holdTemplates();
    enter("ghz");
    MsgDispatch::SendMsg("GuildWarPanelLogic_UPDATE_WAR_DATA", make<PassFlag>(), true);
    EXPECT_THAT(templatesAsked(), testing::SizeIs(2)) << "the columns and the strip";
    // Both templates are still on their way when the map is left. What they were meant for is
    // gone, so their arrival must open neither guest nor panel.
    enter("village2");
    bringTemplates();
    EXPECT_FALSE(guest());
    EXPECT_FALSE(shown("Button1Font"));
}

TEST_F(HostedPanels, LeaveNothingBehindAfterFiftyMaps)
{
    holdTemplates();
    // The maps alternate between sauna0 and sauna1, so each round changes the map. Every third
    // round leaves its templates on the way, and they arrive when another map is already there.
    const auto round = [&](int32_t map) {
        enter("sauna" + std::to_string(map % 2));
        for (const HostedKind& kind : HostedKind::all())
            tellAll(kind);
        describe({"守住"});
        if (map % 3 != 0)
            bringTemplates();
    };
    // Leaves the event first and lets the late templates arrive after that, so that the count
    // includes anything they would wrongly leave behind. Listeners are counted too, since a
    // forgotten one adds no node.
    const auto remains = [&] {
        enter("village2");
        bringTemplates();
        return std::pair(nodesBelow(findNode("UI")), MsgDispatch::instance()->listenerCount());
    };
    // One round goes before the first count, so that what is built once and then kept doesn't look
    // like a leak.
    round(1);
    const auto before = remains();
    for (int32_t map = 0; map < 50; ++map)
        round(map);
    EXPECT_EQ(remains(), before);
}

TEST_F(HostedPanels, ShowTheBossesAsTheyAreByNow)
{
    using namespace WorldBoss;
    allowError("crossServerFlag");
    holdTemplates();
    enter("huanjtz1");
    const auto boss = [](int32_t id, int32_t seconds) {
        const auto record = make<sWorldBossInfo>();
        record->nWorldBossID = id;
        record->nReliveTime = seconds;
        return record;
    };
    // News of a single boss only amends a list that is there already. Sent first, it must not even
    // ask for the template.
    const auto one = make<Msg_S2C_WorldBoss_SingleLeadPanleInfo>();
    one->singleleadPanleInfo = boss(5, 30);
    const char* const single = "NewBossLogic_World_Boss_LeftPanel_SingleBoss_Data";
    MsgDispatch::SendMsg(single, one, true);
    EXPECT_THAT(templatesAsked(), IsEmpty()) << "no list that it belongs to";

    const auto all = make<Msg_S2C_WorldBoss_LeadPanleInfo>();
    all->leadPanleInfo = {boss(4, 0), boss(5, 0)};
    MsgDispatch::SendMsg("NewBossLogic_World_Boss_LeftPanel_Data", all, true);
    bringTemplates();
    EXPECT_EQ(read("Button1Font"), "世界首领");
    EXPECT_EQ(guest()->told, Lines{"FreshPanel"});

    // Behind the right tab the guest isn't told, but the news is still written into the record of
    // boss 5. Going back draws the whole list once from these records.
    tap("buttonSpr2");
    MsgDispatch::SendMsg(single, one, true);
    EXPECT_EQ(guest()->told, Lines{"FreshPanel"}) << "while nobody sees it";
    tap("buttonSpr1");
    EXPECT_EQ(guest()->told, (Lines{"FreshPanel", "FreshPanel"}));
    EXPECT_THAT(+all->leadPanleInfo[1]->nReliveTime, testing::AnyOf(30, 29)) << "a second may pass";

    // Marks a boss, looks at the right tab for ten seconds, comes back and tells whether the mark
    // is still shown.
    const auto keepsMark = [&] {
        const auto mark = Node::create("mark", guest()->node())->add<Sprite>();
        guest()->selectEffect_spr = mark;
        tap("buttonSpr2");
        pass(10);
        tap("buttonSpr1");
        return mark->node()->active();
    };
    logic().setLeftText("幻境首领");
    EXPECT_FALSE(keepsMark()) << "the monsters have filled the list";
    // The time runs on while the list is covered: 30 seconds less the ten spent on the other tab,
    // give or take one.
    EXPECT_NEAR(all->leadPanleInfo[1]->nReliveTime, 20, 1);
    enter("ruins");
    MsgDispatch::SendMsg("NewBossLogic_World_Boss_LeftPanel_Data", all, true);
    bringTemplates();
    EXPECT_TRUE(keepsMark()) << "the team has a list of its own";
}

TEST_F(HostedPanels, TheBossesButtonsAreBackAfterALookAtTheTasks)
{
    allowError("crossServerFlag");
    holdTemplates();
    enter("ruins", "cannotgroup");
    MsgDispatch::SendMsg("NewBossLogic_World_Boss_LeftPanel_Data",
                         make<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>(), true);
    bringTemplates();
    EXPECT_TRUE(shown("target_btn"));
    // An empty text leads to the tasks, and the bosses' button goes with them. Coming back through
    // the monsters' title has to restore it without further news from the server.
    logic().TaskTopClick(Text());
    EXPECT_FALSE(shown("target_btn"));
    logic().TaskTopClick(Global::GetTip("Npc_M_moster"));
    EXPECT_TRUE(shown("target_btn"));
}

struct CampList : SidePanel {
    // Makes count members with ascending ids, as one page of the server's answer. Tests choose ids
    // that don't overlap between pages, since members are told apart by them.
    static List<Ref<InterMsg::InterCampMunber>> members(int32_t first, int32_t count)
    {
        const List<Ref<InterMsg::InterCampMunber>> page;
        for (int32_t id = first; id < first + count; ++id) {
            page.add(make<InterMsg::InterCampMunber>());
            page.back()->iGameID = id;
            page.back()->mName = "[S1]" + std::to_string(id);
        }
        return page;
    }
    static void tell(EventId event, const Value& news) { MsgDispatch::SendMsg(event, news, true); }
    int32_t shownMembers() const { return shownRows(panel().playerTran->playerGrid).size(); }
    // Runs a frame so that waiting requests leave, then takes them out. Each call therefore
    // reports only the pages asked for since the last one.
    std::vector<int32_t> pagesAsked()
    {
        frames();
        std::vector<int32_t> pages;
        for (const auto& request : requests(Id::C_S_Get_Page_Team_Member))
            pages.push_back(std::get<0>(request.as<int32_t>()));
        return pages;
    }
};

TEST_F(CampList, ComesPageByPageAndFollowsWhoComesAndGoes)
{
    enter("kfcamp");
    // Flag 1 tells that a member has come and 0 that he has gone; page says where the server keeps
    // him.
    const auto change = [](int32_t page, int32_t id, int32_t flag) {
        return ValueMap{{"page", page},       {"flage", flag}, {"iGameID", id},
                        {"roleName", "新人"}, {"iJob", 102},   {"iLevel", 85}};
    };
    tell(LocalMsgType::ZHENYING_SHOW, {});
    EXPECT_THAT(pagesAsked(), ElementsAre(1));
    tell(Id::S_C_Team_Member_Change, change(1, 1, 1));
    tap("SpriteTeam");  // opens the camp's list beside the list of tasks
    EXPECT_EQ(shownMembers(), 1) << "of a camp that was empty";
    // Member 1 is known already and is also on this page. The page replaces what was there, so ten
    // are shown and not eleven.
    tell(Id::S_C_Page_Team_Member, CampListData::Pages{{1, members(1, 10)}});
    EXPECT_EQ(shownMembers(), 10);

    CampListData& list = *panel().playerTran;
    list.scrollBar->setValue(1);
    list.DragFinished();
    list.DragFinished();
    EXPECT_THAT(pagesAsked(), ElementsAre(2)) << "one request for a page";
    tell(Id::S_C_Page_Team_Member, CampListData::Pages{{2, members(11, 3)}});
    // The same page comes twice and must count once: 10 + 3 = 13.
    tell(Id::S_C_Page_Team_Member, CampListData::Pages{{2, members(11, 3)}});
    list.DragFinished();
    EXPECT_THAT(pagesAsked(), IsEmpty()) << "the last page wasn't full";
    EXPECT_EQ(shownMembers(), 13);

    // Member 4 leaves, 404 was not in the list, and 20 joins the loaded page 2: 13 - 1 + 1 = 13.
    tell(Id::S_C_Team_Member_Change, change(1, 4, 0));
    tell(Id::S_C_Team_Member_Change, change(1, 404, 0));
    tell(Id::S_C_Team_Member_Change, change(2, 20, 1));
    EXPECT_EQ(shownMembers(), 13);
    // Page 4 isn't loaded, so its member can't be shown yet. But the news proves that there is
    // more, and the next drag asks for page 3 although page 2 had ended the list.
    tell(Id::S_C_Team_Member_Change, change(4, 31, 1));
    EXPECT_EQ(shownMembers(), 13) << "he comes with his page";
    list.scrollBar->setValue(1);
    list.DragFinished();
    EXPECT_THAT(pagesAsked(), ElementsAre(3));

    tell(Id::S_C_Page_Team_Member, CampListData::Pages());
    tell(Id::S_C_Team_Member_Change, change(2, 21, 1));
    EXPECT_EQ(shownMembers(), 14) << "the third page was empty, and the second is known";
    // Page 3 was found empty a moment ago. A newcomer there makes it worth asking for again, so
    // the end of the list must not be remembered for good.
    tell(Id::S_C_Team_Member_Change, change(3, 31, 1));
    list.scrollBar->setValue(1);
    list.DragFinished();
    EXPECT_THAT(pagesAsked(), ElementsAre(3));
    enter("village2");
    EXPECT_EQ(shownMembers(), 0);
}

TEST_F(CampList, TakesNoOthersPlace)
{
    enter("ruins");
    // Sends a first page of the given size and returns the title that the panel has afterwards.
    const auto titleAfter = [&](int32_t count) {
        tell(Id::S_C_Page_Team_Member, CampListData::Pages{{1, members(1, count)}});
        return logic().LeftText();
    };
    // An empty camp must not claim the panel, and a full one must not push out lines or tips that
    // are shown already.
    EXPECT_NE(titleAfter(0), "任务");
    describe({"守住阵地"});
    EXPECT_EQ(titleAfter(10), "目标");
    replyToWindow(36, 15, siegeTip(7, 1, "", ""));
    EXPECT_EQ(titleAfter(10), "战场目标");
}

}
