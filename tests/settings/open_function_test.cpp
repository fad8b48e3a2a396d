/*
 * Checks what the number of a function leads to: a panel, a tab of a window, an activity or a
 * notice that says why nothing opens. The tests of `FunctionRows` replace `UIManager.Open` and
 * compare the arguments it receives, while those of `Functions` open the real windows and look at
 * what is shown, sent or announced. In both, `serverSystemOpenDic` decides whether the server has
 * opened a function, so a test sets it before asking for one.
 */
#include "core/custom_behavior.h"
#include "core/model_manager.h"
#include "core/text/json.h"
#include "engine/assets/loaded.h"
#include "engine/templates/template.h"
#include "settings/functions/function_table.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/ActivitywindowDB.h"
#include "tables/hotluasysDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/playing.h"
#include "tests/kit/screen.h"
#include "ui/windows/bq_window_mgr.h"

#include <fmt/format.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct FunctionRows : Screen {
    // Puts a plain template in the place of a panel's asset, unless one is loaded under that name
    // already.
    void provide(const Text& panel)
    {
        if (!Loaded::find(0, panel))
            Loaded::add(0, panel, buildTemplate("plainpanel", {}));
    }
    // Makes a window whose tabs are the given functions and enters it in the cache under `file`.
    // The functions in `belonging` lead to this window without being one of its tabs.
    void menu(const Text& file, const List<int32_t>& tabs, const List<int32_t>& belonging = {})
    {
        const auto window = make<Menu>();
        window->menus = {};
        for (const int32_t uid : tabs) {
            window->menus.add(make<BqMenuItem>());
            window->menus.back()->UID = std::to_string(uid);
            window->menus.back()->Path = "plainpanel.assetbundle";
        }
        BqWindow::cacheMenuDic.set(file, window);
        SystemOpenUtil::SetSpecialBqWindowPanelNameDic(file, belonging);
        SystemOpenUtil::SetBqWindowPanelNameDic(file, window);
    }
    // Returns what opens: "panel parameter depth", or "file tab parameter" for a window with tabs.
    Text opens(int32_t uid, const Value& param = {})
    {
        client->serverSystemOpenDic.set(uid, 1);
        // 77 is the depth asked for. It appears in a result only where it is passed on; other
        // panels get 0 or 1000 instead.
        SystemOpenUtil::OpenPanel(uid, param, false, {}, 77);
        // Takes the arguments away, so that a call that opens nothing cannot show those of the
        // call before.
        const ValueList given = std::exchange(opened->arguments, {});
        if (given.empty())
            return "nothing";
        // Windows with tabs open under this one name, and the message in the second argument tells
        // which file and tab are meant.
        if (given[0] != Value("bqmenu"))
            return fmt::format("{} {} {}", textOf(given[0]), writeJson(given[1]), textOf(given[2]));
        const auto request = given[1].to<Ref<FullShieldWindowMsg>>();
        return fmt::format("{} {} {}", request->assetKey, request->menuUid,
                           writeJson(request->param));
    }

    const Ref<Calls> opened = replace("UIManager", "Open");
};

TEST_F(FunctionRows, GiveEachPanelItsParameter)
{
    for (const char* panel :
         {"ranking3dpanel", "thisserverbosspanel", "crossserverpagebosspanel", "soulinfopanel",
          "xsqgpanel", "godpowershoppanel", "schlpanel", "jinkupanel", "huodongpanel"})
        provide(panel);
    menu("arena", {120301, 1189}, {1290});
    menu("treasure", {134301}, {1343});
    menu("guilds", {1284});
    // This function gets its panel from the row's name and receives its own number as text.
    row(JsonDB::hotluasysDBDict, 7777)._Name = "huodongpanel";
    // Some cases lead on to these two, and `opens` marks only the function it is asked for: 1024
    // ends at 1290, and 1183 at 1182.
    for (const int32_t redirectedTo : {1290, 1182})
        client->serverSystemOpenDic.set(redirectedTo, 1);
    menu("team", {1182});
    tip("U_L_L_11103", "帮会列表");

    // A tab gets the caller's parameter, as 120301 gets 3. A function that only belongs to the
    // window opens its first tab, and its number takes the parameter's place, as with 1023. Text
    // may turn into a number: 1059 with "4" becomes the page 1080 with `subID` 4.
    const struct {
        int32_t uid;
        Value param;
        Text opens;
    } cases[] = {
        {1005, 3, "jinkupanel null 0"},
        {125801, {}, "soulinfopanel 1258 0"},
        {10015, {}, R"(xsqgpanel "10015" 0)"},
        {2215, 3, "godpowershoppanel 3 77"},
        {1059, "4", R"(ranking3dpanel {"UID":1080,"subID":4} 1000)"},
        {1082, {}, R"(ranking3dpanel {"UID":1082,"subID":0} 1000)"},
        {1107, {}, "thisserverbosspanel 1107 0"},
        {1107, "abc", R"(thisserverbosspanel "1107;abc" 0)"},
        {1016, 3, R"(crossserverpagebosspanel {"panelUID":1105} 0)"},
        {1237, 3, R"(crossserverpagebosspanel {"panelLayer":3} 0)"},
        {123807, "2", R"(crossserverpagebosspanel {"panelUID":123807,"panelLayer":2} 77)"},
        {10003, 6, "schlpanel null 0"},
        {7777, 3, R"(huodongpanel "7777" 0)"},
        {1023, 3, "arena 120301 1023"},
        {120301, 3, "arena 120301 3"},
        {1024, 3, "arena 120301 1290"},
        {1343, {}, R"(treasure 134301 "134301")"},
        {1077, {}, "guilds 1284 null"},  // the player has no guild
        {1058, {}, "guilds 1284 null"},
        {1183, 3, "team 1182 null"},  // and no team
        {1022, {}, "nothing"},
    };
    for (const auto& one : cases)
        EXPECT_EQ(opens(one.uid, one.param), one.opens) << one.uid;
    // The parameter of 10003 does not reach its panel but is kept here.
    EXPECT_EQ(Global::firstcharge_type, 6);
}

TEST_F(FunctionRows, AWindowThatIsItsOwnFirstTabOpensOnce)
{
    menu("shield", {1234, 123401});
    EXPECT_EQ(opens(1234, 5), "shield 1234 5");
}

TEST_F(FunctionRows, ATabWithoutItsContentOpensNoEmptyWindow)
{
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    menu("forge", {1053});
    // The tab is still listed, but its path leads to no asset.
    BqWindow::cacheMenuDic.at("forge")->menus[0]->Path = "missing.assetbundle";
    for (const int32_t uid : {1053, 424242})
        EXPECT_EQ(opens(uid), "nothing");
    SystemOpenUtil::OpenPanel(434343);  // this function is closed, and no table knows it
    openFeaturePanel("missing");
    frames();
    // One notice for each of the two functions in the loop, one for the closed function and one
    // for the missing panel.
    EXPECT_EQ(texts(notices), Lines(4, "该功能暂未开放"));
}

struct Functions : Playing {
    static bool showsWindow() { return bool(BqWindowMgr::Instance->curWindow); }
};

TEST_F(Functions, EachShowsItsPanelOrSaysWhyNot)
{
    // Collects the functions from the tables, where a row stands for a range that includes its
    // last number. The numbers added by hand further down are tried as well.
    List<int32_t> all(FunctionTable::wholeWindows());
    const auto add = [&](auto rows) {
        for (const auto& row : rows)
            for (int32_t uid = row.ids.first; uid <= row.ids.last; ++uid)
                all.add(uid);
    };
    add(FunctionTable::panels());
    add(FunctionTable::tabs());
    add(FunctionTable::guildTabs());
    all.addAll({992, 998, 1007, 1016, 1024, 1058, 1059, 1080, 1103, 1132, 1183, 1237, 1283, 10003});

    constexpr int32_t trial = 993;  // closes itself if nothing is lent to the player
    all.remove(trial);
    allowError();  // most functions get no parameter here
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    for (const int32_t uid : all) {
        client->serverSystemOpenDic.set(uid, 1);
        // A notice of the function before must not excuse one that shows nothing and says nothing.
        notices.clear();
        SystemOpenUtil::OpenPanel(uid);
        frames(1);
        const bool isShown = showsWindow() || UIManager::GetDisplayPanelCount() > 0;
        EXPECT_TRUE(isShown || !notices.empty()) << uid;
        // Nothing may stay open, or the next function would seem to show a panel when it does not.
        SystemOpenUtil::ClosePanel(0);
        EXPECT_FALSE(showsWindow() || UIManager::GetDisplayPanelCount() > 0) << uid;
    }
}

TEST_F(Functions, AWindowWithPagesOpensWithATextOrNothingToo)
{
    for (const char* panel : {"dragongodbgpanel", "bossprivilegetargetpanel", "fulipanel"})
        for (const Value& param : {Value("3"), Value()}) {
            UIManager::Open(panel, param);
            frames();
            UIManager::Close(panel);
            EXPECT_THAT(errors(), IsEmpty()) << panel;
        }
}

TEST_F(Functions, AClosedOneTellsWhatThePlayerLacks)
{
    // The way a function opens and its level choose the notice: with a level the text begins with
    // that level, without one only the reason remains.
    constexpr int32_t byLevel = 1, byTheServer = 2, function = 424242;
    const struct {
        int32_t way, level;
        const char* reason;
    } cases[] = {
        {byLevel, 350, "开启"},
        {byTheServer, 350, "后随活动开启"},
        {byTheServer, 0, "随活动开启"},
        {byLevel, 0, functionIsNotOpen},  // the server keeps it closed
    };
    client->serverSystemOpenDic.set(function, 0);
    system_openDB& row = this->row(JsonDB::system_openDBDict, function);
    row._t_type = 1;
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    for (const auto& one : cases) {
        row._t_active_way = one.way;
        row._t_level_active = one.level;
        const Text level = one.level ? Global::GetTotalLevelString(one.level, true) : "";
        SystemOpenUtil::OpenPanel(function);
        SystemOpenUtil::EnterActivity(function);
        frames();
        // Two notices, because opening the panel and entering the activity must both give the same
        // reason.
        EXPECT_EQ(texts(notices), Lines(2, level + one.reason));
        notices.clear();
    }
}

TEST_F(Functions, AnEffectWithoutADurationKeepsItsInterval)
{
    // The middle part, the duration, is empty. It must still count as a part, or the 2 would be
    // taken for the duration instead of the interval.
    row(JsonDB::system_openDBDict, 1038)._effect_t_uiid = "glow||2";
    const Ref<Calls> shownEffects = replace("Global", "ShowUIEffectPanel");
    SystemOpenUtil::SetUIEffectNode(1038);
    // Without this stop, the next line would read an element that is not there if no effect was
    // shown.
    ASSERT_EQ(shownEffects->made.size(), 1);
    EXPECT_TRUE(shownEffects->made[0].starts_with("glow 0 2")) << shownEffects->made[0];
}

TEST_F(Functions, ActivitiesSendTheirRequestAndSomeCloseTheWindow)
{
    const struct {
        int32_t activity;
        Lines sent;
        bool staysOpen;
    } cases[] = {
        {3, {}, true},
        {5, {"lxmk 100 "}, false},
        {6, {"mwmk 100 "}, true},
        {8, {"peakedness_fight 103 "}, false},
        {9, {"grab_flag_war 103 "}, false},
        {14, {"sauna 100 "}, true},
        {19, {}, true},  // its link is missing
        {22, {}, true},  // the player has no guild
        {26, {"crossfightwar 400 "}, false},
        {1021, {}, true},  // this activity is closed
    };
    silenceServer();  // the server would lead the player to another map
    for (const auto& one : cases) {
        // Each case begins with an open window, so that it can be seen whether the activity closes
        // it.
        SystemOpenUtil::OpenPanel(8801);
        frames();
        // Discards the requests that opening the window has caused; what `sent` returns later
        // comes from the activity alone.
        sent();
        SystemOpenUtil::EnterActivity(one.activity);
        frames();
        EXPECT_EQ(sent(), one.sent) << one.activity;
        EXPECT_EQ(showsWindow(), one.staysOpen) << one.activity;
    }
}

TEST_F(Functions, RepeatedTasksStartAsFromTheList)
{
    // Records the calls instead of starting a task. The expected numbers follow the order below:
    // activity 23 gives 3, activity 21 gives 2 and function 1013 gives 4.
    const Ref<Calls> started = replace("MiniTaskPanelData", "ClickFirstTask");
    SystemOpenUtil::EnterActivity(23);
    SystemOpenUtil::EnterActivity(21);
    row(JsonDB::ActivitywindowDBDict, 202)._npc = "a link";
    client->serverSystemOpenDic.set(1013, 1);
    SystemOpenUtil::OpenPanel(1013);
    EXPECT_THAT(started->made, ElementsAre("3", "2", "4"));
}

TEST_F(Functions, AnActivityWaitsForTheFirstLineOnceAndNotBeyondTheCharacter)
{
    const Ref<Calls> followed = replace("XmlDataParse", "ParseLinkText");
    silenceServer();
    client->mMap->mLine = 3;
    SystemOpenUtil::EnterActivity(2, "first");
    // Takes the place of the activity that is still waiting, so only "second" may be followed
    // later.
    SystemOpenUtil::EnterActivity(4, "second");
    pass(1);
    EXPECT_EQ(requests(Id::C_S_Scene_Change_Line_Map).back().as<int32_t>(), std::tuple(1));
    EXPECT_THAT(followed->made, IsEmpty());
    // The silent server changes no line, so the test does it.
    client->mMap->mLine = 1;
    pass(1);
    EXPECT_THAT(followed->made, ElementsAre(HasSubstr("second")));

    client->mMap->mLine = 2;
    SystemOpenUtil::EnterActivity(2, "third");
    ModelManager::Dispose();
    client->mMap->mLine = 1;
    pass(1);
    EXPECT_EQ(followed->made.size(), 1);
}

}
