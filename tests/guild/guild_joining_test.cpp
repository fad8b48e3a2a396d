/*
 * These tests follow a hero through the life of a guild: finding one in the list, applying,
 * founding, accepting others, writing the notice and leaving. Most go through the pages with taps
 * and typed words and then compare the recorded requests, the client's knowledge and the server's
 * guild. Some call the client directly, to check that the server refuses what the page would not
 * send. The fixture does not found a guild, so a test that needs one calls founded(), which also
 * gives the client time to hear of it.
 */
#include "actors/actor/player3d.h"
#include "actors/head_ui/scene_head_name_item_data.h"
#include "actors/head_ui/scene_ui_manager.h"
#include "config/json_db.h"
#include "engine/platform/input.h"
#include "guild/hall/input_notice.h"
#include "guild/hall/union_system_logic.h"
#include "guild/joining/create_union.h"
#include "guild/joining/leave_union_tip.h"
#include "guild/joining/union_list.h"
#include "messages/GuildDonate.h"
#include "messages/guildpack.h"
#include "protocol/records/social.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/guest.h"
#include "settings/functions/system_open_util.h"
#include "tables/Guild_levelDB.h"
#include "tests/kit/double_tap.h"
#include "tests/kit/playing.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/map/guild_util.h"
#include "world/map/own_guild.h"

namespace {

using sandbox::GuildServer;
using sandbox::Membership;
using sandbox::PeopleServer;

// These three guilds are in the world before a test begins, so their names are taken.
constexpr const char *young = "【1服】青云门", *rainy = "【1服】听雨楼", *herbs = "【1服】百草堂";

struct Guilds : Playing {
    // The area matches the prefix 【1服】 of the names; a typed name is expected to reach the server
    // with it.
    Guilds() { DisplayMap::mGameArea = "1"; }

    GuildServer& guilds() { return part<GuildServer>(); }
    void openList()
    {
        SystemOpenUtil::OpenPanel(FunctionId::guildList);
        pass(0.5);
    }
    void founded(const Text& name)
    {
        guilds().found(hero().roleID, name);
        frames();
    }
    // Returns the names of the guilds for which this request was sent.
    Lines namesIn(int32_t request)
    {
        Lines names;
        // The name is the first field of each such request. Reading takes the requests away, so a
        // second call returns those sent since.
        for (const sandbox::Request& sent : requests(request))
            names.push_back(std::get<0>(sent.as<Text>()));
        return names;
    }
    int64_t diamonds()
    {
        return session().role->state<sandbox::Belongings>().count(sandbox::ItemType::diamonds);
    }
};

TEST_F(Guilds, AreListedByPowerAndAFilterKeepsTheirRanks)
{
    openList();
    EXPECT_EQ(read(Text(rainy) + "/5_Num"), "2/28");
    // The rank is read before filtering. The guild keeps its place among all guilds and is not
    // numbered anew among those left.
    const Text rank = read(Text(herbs) + "/0_IndexBG");
    tap("Box");
    frames();
    EXPECT_FALSE(shown(young));  // its leader decides on applicants, so the filter hides it
    EXPECT_TRUE(shown(herbs));
    EXPECT_EQ(read(Text(herbs) + "/0_IndexBG"), rank);
}

TEST_F(Guilds, OneThatLooksThroughItsApplicantsAnswersAfterAMoment)
{
    openList();
    // Both taps must count as one application. If the second went through, it would withdraw the
    // first, and the button would offer to apply again.
    doubleTap(Text(young) + "/0_ButtonBG");
    EXPECT_EQ(read(Text(young) + "/1_ButtonFont"), "取消申请");
    EXPECT_TRUE(GuildUtil::IsInReqGuild());
    EXPECT_FALSE(GuildUtil::IsInGuild());

    // A later single tap on the same button does withdraw it.
    tap(Text(young) + "/0_ButtonBG");
    frames();
    EXPECT_EQ(read(Text(young) + "/1_ButtonFont"), "申请加入");
    EXPECT_FALSE(GuildUtil::IsInReqGuild());

    pass(0.5);
    tap(Text(young) + "/0_ButtonBG");
    // The guild needs a moment to decide. Once it accepts him, the hall takes the place of the
    // list without another tap.
    pass(4);
    EXPECT_TRUE(GuildUtil::IsInGuild());
    EXPECT_TRUE(shown("unionhallpanel"));
    EXPECT_FALSE(shown("unionlistpanel"));
}

// Scripts hold logic objects long after their panels have closed, and make some of their own.
TEST_F(Guilds, OneTapIsOneApplicationWhateverLogicScriptsHold)
{
    openList();
    const auto list = findNode("UI")->below<UnionListData>(true);
    // Nothing uses these two afterwards. They just stay alive, and each would send a request of
    // its own if it still listened to the button.
    const Ref<Object> held = list->GetTypeObj(), made = make<LogicLibrary::UnionListLogic>();
    UIManager::CloseAll();
    frames();
    openList();
    silenceServer();
    tap(Text(young) + "/0_ButtonBG");
    EXPECT_EQ(requests(Id::cReqJoinGuild).size(), 1);
}

TEST_F(Guilds, OneKeyAsksTheStrongestUntilThereAreTenApplications)
{
    openList();
    silenceServer();
    // Replaces the known guilds with fourteen whose power equals their number, so the order of
    // asking can be read from the names.
    client->mGuildList.clear();
    for (int32_t power = 1; power <= 14; ++power) {
        const auto guild = make<InterMsg::InterGuild>();
        guild->mName = "g" + std::to_string(power);
        guild->mGuildPower = power;
        client->mGuildList.set(guild->mName, guild);
    }
    // Tells the page that the list is complete, so that it shows the new guilds.
    MsgDispatch::SendMsg(Id::cNotifyListGuildEnd);
    // He has asked these two already, and g2 is far down in the list.
    client->applyGuildNameList = {"g14", "g2"};
    frames();
    requests();
    tap("一键申请");
    frames();
    // Ten applications less the two he has made leave eight. g14 is skipped, so they go from g13
    // down to g6; g2 counts although it is not among the strongest.
    EXPECT_EQ(namesIn(Id::cReqJoinGuild),
              (Lines{"g13", "g12", "g11", "g10", "g9", "g8", "g7", "g6"}));

    // A name and a title make him a member for the client, and a member must not apply anywhere.
    hero().mGuildName = "mine";
    hero().mGuildTitle = 201;
    tap("一键申请");
    frames();
    EXPECT_EQ(namesIn(Id::cReqJoinGuild), Lines{});
}

TEST_F(Guilds, AreFoundedOnceByANameThatFits)
{
    const int64_t before = diamonds();
    openList();
    tap("创建帮会");
    pass(0.5);
    EXPECT_EQ(read("unioncreatunion/TipLabel"), "可免费创建1次帮会（已用0/1次）");
    const auto input = shown<CreatUnionData>()->mInput;
    // A name has room for twelve Latin letters, and a Chinese character takes the place of two.
    // Five characters and abc make 13, so the c is cut off; blanks and hyphens are allowed.
    for (const auto& [typed, stays] : {std::pair("一二三四五六七", "一二三四五六"),
                                       {"一二三四五abc", "一二三四五ab"},
                                       {"abcdefghijklm", "abcdefghijkl"},
                                       {"a b-c", "a b-c"}}) {
        type("unioncreatunion/mInput", typed);
        EXPECT_EQ(input->value(), stays);
    }

    requests();
    // Each of these names has one sign that is refused. The tap empties the input and sends
    // nothing.
    for (const char* refused : {"a_b", "a#b", "a:b", "a?b"}) {
        type("unioncreatunion/mInput", refused);
        tap("unioncreatunion/Create");
        EXPECT_EQ(input->value(), "") << refused;
    }
    EXPECT_TRUE(requests(Id::cReqCreateGuild).empty());

    type("unioncreatunion/mInput", "白鹿书院");
    // Both clicks come before a frame has passed, so no answer can have arrived. The page itself
    // must hold back the second.
    for (int taps = 0; taps < 2; ++taps)
        shown<CreatUnionData>()->Creat_Click();
    frames();
    EXPECT_EQ(namesIn(Id::cReqCreateGuild), Lines{"【1服】白鹿书院"});
    // The settings of the new guild are sent as well, once, and reach its record as guild_set 1.
    EXPECT_EQ(namesIn(Id::cReqChangeGuildSet), Lines{"【1服】白鹿书院"});
    pass(0.5);
    EXPECT_EQ(read("unionhallpanel/name_lbl"), "白鹿书院");
    EXPECT_TRUE(OwnGuild::record()->guild_set == 1);
    EXPECT_EQ(diamonds(), before);  // the first guild is free

    client->LeaveGuild();
    // From here the client asks without the page, so the checks for a taken name and for a refused
    // sign are the server's.
    client->CreateGuild("【1服】青云门", 0);  // another guild has this name
    client->CreateGuild("【1服】a?b", 0);
    frames();
    EXPECT_FALSE(GuildUtil::IsInGuild());
    client->CreateGuild("【1服】沧浪阁", 0);
    frames();
    EXPECT_TRUE(GuildUtil::IsInGuild());
    // The second guild costs 500. The difference also proves that the two refused attempts cost
    // nothing.
    EXPECT_EQ(diamonds(), before - 500);
}

TEST_F(Guilds, WhoIsLedHomeForItFindsHisWordsThere)
{
    founded("【1服】白鹿书院");
    silenceServer();
    // Both panels have an input named mInput and differ in their button, so one loop covers them.
    constexpr struct {
        const char *panel, *button;
    } panels[] = {{"unioncreatunion", "Create"}, {"unioneditnotice", "Sure"}};
    // Everything is closed before the panel opens, so the words come from what was kept and not
    // from an input still on the screen.
    const auto wordsIn = [](const Text& panel) {
        UIManager::CloseAll();
        frames();
        UIManager::Open(panel);
        pass(0.5);
        return shown(panel + "/mInput")->component<TextInput>()->value();
    };
    for (const auto& [panel, button] : panels) {
        // While the two ids are equal he is away from his own server, and the button keeps his
        // words instead of using them. A different mServerId stands for home.
        DisplayMap::mServerCrossId = DisplayMap::mServerId = "900";
        EXPECT_EQ(wordsIn(panel), "");
        type(Text(panel) + "/mInput", "沧浪阁");
        tap(Text(panel) + "/" + button);
        DisplayMap::mServerId = "5";
        // The kept words fill the input once. The next opening finds it empty, which also leaves
        // nothing behind for the second panel.
        EXPECT_EQ(wordsIn(panel), "沧浪阁");
        EXPECT_EQ(wordsIn(panel), "");
    }
}

TEST_F(Guilds, AFriendsNewOneStandsOverHisHeadAtOnce)
{
    const sandbox::Guest guest(
        *server, sandbox::Role{.account = "guest", .name = "远客", .job = 101, .gender = 201});
    Ref<Player3D> figure;
    // The figure appears some frames after the guest enters. The condition stores it as soon as it
    // exists, and the test stops if it never comes, since the plate is looked up by its node.
    ASSERT_TRUE(until([&] { return bool(figure = world::model(guest.object())); }));
    pass(1);
    guilds().found(guest.object(), "【1服】白鹿书院");
    frames();
    const auto plate = SceneUIManager::sceneObjHeadNames.get(figure->node()->instanceId());
    // The plate shows the name without the prefix of the server, followed by the title of a
    // leader.
    EXPECT_EQ(read(plate->guildName_lbl->node()), "<白鹿书院>会长");
}

TEST_F(Guilds, AreLeftOnlyWithTheWordTyped)
{
    // The name without the added character belongs to a guild of the world, so founding with it
    // would fail.
    founded(young + Text("二"));
    // The number chooses the purpose of this panel: 1 leaves the guild, 2 gives up the account.
    UIManager::Open("unionquiteunion", 1);
    pass(0.3);
    EXPECT_EQ(read("unionquiteunion/TipLabel").find("[381414]"), Text::npos);
    requests();
    // Nothing, the beginning of the word and the word with more behind it: it must match as a
    // whole. A wrong word leaves the panel open for another try.
    for (const char* wrong : {"", "退出", "退出帮会了"}) {
        type("unionquiteunion/mInput", wrong);
        tap("unionquiteunion/Sure");
        EXPECT_TRUE(shown("unionquiteunion")) << wrong;
    }
    EXPECT_TRUE(requests(Id::cReqLeaveGuild).empty());
    type("unionquiteunion/mInput", "退出帮会");
    tap("unionquiteunion/Sure");
    frames();
    EXPECT_FALSE(GuildUtil::IsInGuild());
    EXPECT_FALSE(shown("unionquiteunion"));
}

TEST_F(Guilds, ApplicantsAreAcceptedWhileThereIsRoom)
{
    founded("【1服】白鹿书院");
    sandbox::Guild& guild = *guilds().guildOf(hero().roleID);
    for (const int64_t role : {PeopleServer::Novice, PeopleServer::Dancer, PeopleServer::Mage}) {
        // Whoever already belongs to a guild is dismissed from it first, so that all three can
        // apply here.
        if (sandbox::Guild* other = guilds().guildOf(role))
            guilds().dismiss(*other, role);
        guilds().apply(guild, role);
    }
    constexpr int32_t applicantsWait = 10771;
    frames();
    EXPECT_TRUE(RedPointTipsData::HasRedPoint(applicantsWait));
    // With the leader inside, three places leave room for two of the three applicants.
    row(JsonDB::Guild_levelDBDict, 1)._member_count = 3;  // the leader and two others
    UIManager::Open("bqmenu", make<FullShieldWindowMsg>("menu_guild_list", "申请列表", "1284"));
    pass(0.5);
    EXPECT_EQ(read(std::to_string(PeopleServer::Mage) + "/2_Level"), "96级");
    EXPECT_EQ(read(std::to_string(PeopleServer::Dancer) + "/2_Level"), "1转50");
    tap("全部同意");
    frames();
    // The novice applied first and is the one left over, so the places do not go by the order of
    // applying. He stays an applicant and is not refused.
    EXPECT_THAT(guild.members, testing::UnorderedElementsAre(hero().roleID, PeopleServer::Dancer,
                                                             PeopleServer::Mage));
    EXPECT_EQ(guild.applicants, std::set<int64_t>{PeopleServer::Novice});

    tap("全部同意");  // there is no room
    // His line must still be there after the vain attempt. Refusing him empties the list, and the
    // red point goes out with it.
    tap(std::to_string(PeopleServer::Novice) + "/Refuse");
    frames();
    EXPECT_TRUE(guild.applicants.empty());
    EXPECT_FALSE(RedPointTipsData::HasRedPoint(applicantsWait));
}

TEST_F(Guilds, TheHallShowsTheWayToTheNextLevelAndItsEnd)
{
    founded("【1服】白鹿书院");
    // What it takes to leave level 3 stands in the row of level 4, the one to be reached.
    row(JsonDB::Guild_levelDBDict, 4)._upgrade_construction = 1000;
    SystemOpenUtil::OpenPanel(1058);
    pass(0.5);
    // Plays the server's answer about donations, from which the hall takes level and construction,
    // and returns both labels as one line.
    const auto told = [this](int32_t level, int32_t construction) {
        const auto donation = make<GuildDonate::Msg_S2C_GuildDonateInfo>();
        donation->nGuildLevel = level;
        donation->nGuildStruction = construction;
        replyToWindow(33, 0, donation);
        return read("unionhallpanel/level_lbl") + " " + read("unionhallpanel/exp_lbl");
    };
    EXPECT_EQ(told(3, 450), "Lv.3 450/1000");
    // 450 of 1000 points fill the bar to 0.45.
    EXPECT_FLOAT_EQ(shown("unionhallpanel/exp_spr")->component<Sprite>()->fillAmount(), 0.45f);
    // The last level has no row after it, so the points are left out and the bar is full, however
    // many are told.
    EXPECT_EQ(told(10, 70000), "Lv.10 已满级");
    EXPECT_FLOAT_EQ(shown("unionhallpanel/exp_spr")->component<Sprite>()->fillAmount(), 1);
}

TEST_F(Guilds, AnOpenPageShowsTheNewLevelOfTheGuild)
{
    founded("【1服】白鹿书院");
    sandbox::Guild& guild = *guilds().guildOf(hero().roleID);
    for (const auto& [function, page] :
         {std::pair(1058, "unionhallpanel"), {1076, "unioninfopanel"}, {1133, "uniondonate"}}) {
        SystemOpenUtil::OpenPanel(function);
        pass(0.5);
        // The level rises after the page has opened, so each page must show a number that it did
        // not have at first. The levels go on rising from page to page.
        ++guild.level;
        reply(Id::cNotifyGuildLevel, guild.level, 0, guild.places());
        frames();
        EXPECT_THAT(read(Text(page) + "/level_lbl"),
                    testing::HasSubstr(std::to_string(guild.level)));
    }
}

TEST_F(Guilds, TheNoticeIsWhatAnOfficerHasTypedAndCanBeEmptied)
{
    founded("【1服】白鹿书院");
    SystemOpenUtil::OpenPanel(1076);
    pass(0.5);
    EXPECT_EQ(read("notice_lbl"), "会长还没有写下公告。");
    // The second round empties the notice again. An empty notice shows the standing words in its
    // place, and these must not be taken for its text.
    for (const auto& [typed, shows] : {std::pair("读书", "读书"), {"", "会长还没有写下公告。"}}) {
        tap("修改公告");
        pass(0.3);
        type("unioneditnotice/mInput", typed);
        tap("unioneditnotice/Sure");
        frames();
        EXPECT_EQ(read("notice_lbl"), shows);
    }

    tap("修改公告");
    pass(0.3);
    Text longText;
    for (int i = 0; i < 60; ++i)
        longText += "书";
    type("unioneditnotice/mInput", longText);
    // Sixty characters are typed and fifty stay.
    EXPECT_EQ(read("FontNumLabel"), "50/50");
    // He loses the title while the window is open, so its button still works and the refusal has
    // to come later. The notice stays empty, as the loop left it.
    guilds().setTitle(*guilds().guildOf(hero().roleID), hero().roleID, Membership::Elder);
    tap("unioneditnotice/Sure");  // he is no longer an officer
    frames();
    EXPECT_EQ(guilds().guildOf(hero().roleID)->notice, "");
}

TEST_F(Guilds, ANoticeThatIsLongAlreadyStaysWhole)
{
    founded("【1服】白鹿书院");
    Text longText;
    for (int i = 0; i < 60; ++i)
        longText += "书";
    // Written straight into the server's guild, past the limit of fifty that holds for typing.
    // Opening the editor must not cut it, so the limit shown grows to its length.
    guilds().guildOf(hero().roleID)->notice = longText;
    SystemOpenUtil::OpenPanel(1076);
    pass(0.5);
    tap("修改公告");
    pass(0.3);
    EXPECT_EQ(read("FontNumLabel"), "60/60");
}

TEST_F(Guilds, APromptHandsOnWhatWasTyped)
{
    using LogicLibrary::InputNoticeLogic;
    ValueList results;
    const auto prompt = [&](int32_t longest, const Text& start) {
        const auto param = make<InputNoticeLogic::InitParam>();
        param->type = InputNoticeLogic::Prompt;
        param->maxNum = longest;
        param->defaultText = start;
        // The callback holds results by value, and the check at the end still sees what it added:
        // copies of a ValueList share their contents.
        param->saveCallBack = [results](bool isSure, const Text& text) {
            results.add(Text(isSure ? "yes " : "no ") + text);
        };
        UIManager::Open("unioneditnotice", param);
        pass(0.3);
    };
    // Four characters are typed with a limit of three, so the callback gets the first three.
    prompt(3, "旧");
    type("unioneditnotice/mInput", "一二三四");
    tap("unioneditnotice/Sure");
    // A limit of 0 means the usual fifty, and the start text already counts as one character.
    prompt(0, "旧");
    EXPECT_EQ(read("FontNumLabel"), "1/50");
    tap("unioneditnotice/Cancel");
    prompt(9, "旧");
    // Closing by the corner calls nobody: the results below hold two answers for three prompts.
    tap("unioneditnotice/closeSpr");
    EXPECT_EQ(texts(results), (Lines{"yes 一二三", "no 旧"}));
}

TEST_F(Guilds, AListOfApplicantsDoesNotLeadAwayFromTheirPage)
{
    founded("【1服】白鹿书院");
    SystemOpenUtil::OpenPanel(1076);
    pass(0.5);
    EXPECT_EQ(read("unioninfopanel/onlineNum_lbl"), "1/1");
    // The answer makes a new record of the guild, without its members.
    client->GetGuildInfo("【1服】白鹿书院", 0);
    // The answer about applicants arrives while another page is open. It must not replace that
    // page, even with a record that has no members yet.
    OwnGuild::askApplicants();
    pass(0.5);
    EXPECT_TRUE(shown("unioninfopanel"));
}

TEST_F(Guilds, TheHotKeyOpensAndClosesTheirWindows)
{
    // The key goes down and up again, so the next call counts as a new press and not as one that
    // is held.
    const auto pressKey = [] {
        for (const bool down : {true, false}) {
            Input::feed(KeyChange{Key::G, down});
            pass(0.3);
        }
    };
    // Without a guild the key leads to the list; once he has one, it leads to the hall.
    pressKey();
    EXPECT_TRUE(shown("unionlistpanel"));
    pressKey();
    EXPECT_FALSE(shown("unionlistpanel"));

    founded("【1服】白鹿书院");
    pressKey();
    EXPECT_TRUE(shown("unionhallpanel"));
    tap("帮会大殿");
    pass(0.5);
    // The information page was opened from the hall, and a single press has to close both.
    pressKey();
    EXPECT_FALSE(shown("unioninfopanel"));
    EXPECT_FALSE(shown("unionhallpanel"));
}

TEST_F(Guilds, TheAccountIsGivenUpOnlyWithItsWordTyped)
{
    // Stands in for the platform's channel and records the calls, so no real account is touched.
    const Ref<Calls> channel = replace("GameSdkManager", "CommonUToS");
    UIManager::Open("unionquiteunion", 2);
    pass(0.3);
    // The word for leaving a guild does not serve here. The channel must hear one call, from the
    // second round.
    for (const char* typed : {"退出帮会", "注销账号"}) {
        type("unionquiteunion/mInput", typed);
        tap("unionquiteunion/Sure");
        frames();
    }
    EXPECT_EQ(channel->made, Lines{"sdkLogoutEvent UserTrash"});
    EXPECT_FALSE(shown("unionquiteunion"));
}

TEST_F(Guilds, DepotPointsStayWhereAResultNamesNone)
{
    using LogicLibrary::UnionSystemLogic;
    // Collects the value of each such event from now on, so the test can see both what was told
    // and how often.
    const ValueList heard = hear(UnionSystemLogic::UPDATE_DEPOT_MONEY_DATA);
    const auto result = make<guildpack::S_C_Depot_Deposit_Item_Res>();
    result->nIntegral = 70;
    replyToWindow(97, 10, result);
    // This result names no points, so the 70 must stay and nobody is told. Reading the absent
    // field as 0 would add another 0 to the list below.
    replyToWindow(97, 10, make<guildpack::S_C_Depot_Deposit_Item_Res>());
    EXPECT_EQ(ModelManager::Get<UnionSystemLogic>()->depotMoneyNum, 70);
    // The answer about the points themselves is different: here a missing number means that he has
    // none, and 0 is told.
    const auto none = make<guildpack::S_C_Depot_Integral_Res>();
    replyToWindow(97, 13, none);
    EXPECT_EQ(taken<int32_t>(heard), (std::vector{70, 0}));
}

}
