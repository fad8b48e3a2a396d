/*
 * Checks where Lua scripts take part in the client's features. Most of the work goes through a
 * hook, which pairs a client method with a function that plays the moment of its call; expectCall
 * patches the method from Lua, plays the moment and looks for the mark the patch left. C++ and Lua
 * share one table, which holds the scripts' globals. The hooks of a test run in the order of their
 * table, and some build on the panel that an earlier one left open. The later tests run scripts
 * that ask, replace or fill something, and then compare the client's state.
 */
#include "actors/hero/player3d_main.h"
#include "bosses/map_lists/boss_left_panel.h"
#include "bosses/pages/boss_window.h"
#include "combat/skills/use_skill_param.h"
#include "dungeons/side_panel/activity_ranking.h"
#include "dungeons/side_panel/side_panel.h"
#include "economy/purchase/buy_sell_data.h"
#include "engine/base/files.h"
#include "engine/script/lua.h"
#include "messages/Activitywindow.h"
#include "messages/BossAttention.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/ServerInfoProto.h"
#include "messages/SlaveMine.h"
#include "messages/TaskInfoSpace.h"
#include "messages/TitleSystem.h"
#include "messages/WorldBoss.h"
#include "messages/funcsystem.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tasks/list/task_help.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

#include <regex>

namespace {

constexpr int32_t bag = 1041;  // a function that is open, and has no page in any hub

// Features call methods that do nothing by themselves, so that scripts can take part there.
struct FeatureHooks : Playing {
    // Both names are pasted into Lua source as client.type and 'name', so a type may contain a
    // dot, as LogicLibrary.EquipInlayLogic does.
    struct Hook {
        const char *type, *name;
        std::function<void()> play;  // plays the moment at which the client calls the method
    };

    // The callback answers nullopt to whatever it is asked, so the environment gets nothing
    // through it and the tests depend on the code handed to run().
    Ref<reflect::LuaEnvironment> lua =
        make<reflect::LuaEnvironment>([](const Text&) { return std::nullopt; });
    // The environment of the code that run() executes: a global that Lua assigns, such as heard,
    // is read back from here, and what C++ sets here is a global to the script. It is made from
    // lua, which must therefore be declared first.
    Ref<reflect::LuaTable> names = lua->newTable();

    void run(const Text& code) { lua->run(code, "test", names); }
    bool heard() { return names->get("heard").to<bool>(); }

    // Puts a function that sets heard in the method's place, then checks both sides of the moment:
    // no call before play(), and a call by the end of the 20 frames after it. The patch doesn't
    // call the original, so the method's own body is left out meanwhile.
    void expectCall(const Hook& hook)
    {
        // The hooks of a table share these assertions, so a failure must say which hook it belongs
        // to.
        SCOPED_TRACE(fmt::format("{}.{}", hook.type, hook.name));
        run(fmt::format("heard = false; patch(client.{}, '{}', function() heard = true end)",
                        hook.type, hook.name));
        // Calls still under way from the hook before get time to arrive here, where they count as
        // too early. Otherwise they could pass for the answer to play().
        frames();
        EXPECT_FALSE(heard()) << "too early";
        hook.play();
        // The call needn't happen inside play(): a panel may need some frames to open before it
        // gets there.
        frames(20);
        EXPECT_TRUE(heard());
        // EXPECT doesn't leave the function when it fails, so the patch is taken back even if the
        // call never came, and the next hook starts with the client's own method.
        run(fmt::format("unpatch(client.{}, '{}')", hook.type, hook.name));
    }

    // Plays a reply of the server: makes a default message, lets fill change it and sends it under
    // the given window and talk numbers. Without fill the message goes out with its default
    // values.
    template<class Message>
    void tell(int32_t window, int32_t talk, const std::function<void(Message&)>& fill = {}) const
    {
        const auto message = make<Message>();
        if (fill)
            fill(*message);
        replyToWindow(window, talk, message);
    }
    // Opens nothing yet but returns the function that will. Closing all panels first makes the
    // panel open anew, even if an earlier hook left it open. The capture copies the pointer and
    // not the characters, so panel must be a literal or something else that outlives the function.
    static std::function<void()> opening(const char* panel, const Value& param = {})
    {
        return [=] {
            UIManager::CloseAll();
            openPanel(panel, param);
        };
    }
    // Goes by the function's number through SystemOpenUtil, where the overload above names the
    // panel.
    static std::function<void()> opening(int32_t function)
    {
        return [=] {
            UIManager::CloseAll();
            SystemOpenUtil::OpenPanel(function);
        };
    }
};

TEST_F(FeatureHooks, AreCalledAtTheirMoment)
{
    using namespace FuBenDisplayInfo;
    // The entries under this name depend on their order: the first opens a second side panel and
    // keeps it in otherSidePanel, and the last destroys it.
    const char* const sidePanel = "LogicLibrary.FBTipCtrlLogic";
    Ref<Node> otherSidePanel;
    // The functions capture locals of this test by reference, which holds because they are played
    // before it returns.
    const Hook hooks[] = {
        {"TaskHelp", "InitHookPoint",
         [&] {
             tell<TaskInfoSpace::Taskfunclist>(1002, 11, [](auto& help) {
                 help.funclist.add(make<TaskInfoSpace::Taskfuncinfo>());
             });
         }},
        {"LogicLibrary.EquipInlayLogic", "LoadBgEffect", opening(1054)},
        {"SlaveMineData", "LuaCall", opening(1153)},
        {"LogicLibrary.SlaveMineItemLogic", "ShowMineEffect",
         [&] {
             UIManager::CloseAll();
             SystemOpenUtil::OpenPanel(1155);
             frames();
             tell<SlaveMine::openMineList>(80, 4, [&](auto& mines) {
                 const auto mine = make<SlaveMine::singleMineInfo>();
                 mine->nMineKey = 1;
                 mine->nState = 2;
                 mine->nTime = 60;
                 mine->strPlayerName = {hero().mName};
                 mine->nSlaveID = {11202};
                 mine->nDigSpeed = {3};
                 mines.mineInfo.add(mine);
             });
             pass(3);
         }},
        {"RoleMsgData", "FreshRedPoint",
         [&] {
             // opening() gives back a function, and the second pair of parentheses calls it. The
             // message follows after some frames, when the panel is there to hear it.
             opening(1034)();
             frames();
             MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT);
         }},
        {"InnateSkillPanelData", "LuaCall", opening("innateskillpanel")},
        {"KingWorshipData", "ChageTitleTexPos", opening("kingworship")},

        {"TitleData", "Receive_TitlePanelDataLua", opening("titlepanel")},
        {"TitleData", "FreshTitleLua", [&] { tell<TitleSystem::titleInfo>(22, 1); }},
        {"TitleData", "Receive_UpLeftRedPointDataLua",
         [&] { tell<TitleSystem::labelRedPoint>(22, 2); }},

        {sidePanel, "HotluaInitName", [&] { otherSidePanel = openPanel("fbtipctrl"); }},
        {sidePanel, "FBTipsCtrlLua", [&] { tell<TitleSystem::titleInfo>(22, 1); }},
        {sidePanel, "ResetHelpDefaultBg",
         [&] { tell<VecLeftTipsInfo>(36, 15, [](auto& tips) { tips.nActivity = 1; }); }},
        {sidePanel, "HotluaRemoveListener", [&] { destroy(otherSidePanel); }},

        {"SecretBossLeftPanelData", "LuaCall",
         [&] {
             // Hands the message straight to the panel, without a reply of the server, so the
             // default values are enough.
             open<SecretBossLeftPanelData>("secretbossleftpanel")
                 ->FreshPanel(make<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>());
         }},
        {"PersonalBossPanelData", "LuaCall", opening(1179)},
        {"VIPBossPanelData", "LuaCall", opening(1107)},
        {"ThisServerBossPanelData", "LuaCall", opening("thisserverbosspanel")},
        {"CrossServerPageBossPanelData", "LuaCall", opening("crossserverpagebosspanel")},
        {"BossAttertionNoticeTipData", "LuaCall",
         [&] {
             tell<BossAttention::Msg_S_C_Boss_Refresh_Notice>(
                 2020, 3, [](auto& notice) { notice.nType = 5; });
         }},

        {"MatchPanelData", "HotluaClick", opening("matchpanel", bag)},
        {"CrossServerMatchPanelData", "HotluaClick", opening("crossservermatchpanel", bag)},
        {"InterServiceMainPanelData", "HotluaClick", opening("interservicemainpanel", bag)},
        {"ServerInfoData", "SetDefault",
         [&] {
             openPanel("interservicepanel");
             tell<ServerInfoProto::ServerInfos>(41, 0);
         }},

        {"ChouJiangPanel", "OnFenxiang",
         [&] {
             openPanel("choujiangpanel");
             // This reply carries a plain string in msg, so it is sent as a map. tell() would need
             // a message type.
             MsgDispatch::SendMsg(
                 Id::cResNPCTalkWindow,
                 ValueMap{{"windowid", 60}, {"talkid", 1}, {"msg", "lotterywheel_3_share_103"}},
                 true);
             tap("mShareButton");
         }},
        {"ReBackPanelData", "ChangeButton",
         [&] {
             openPanel("fulipanel", 1120);
             // The list must have its entry before the button is tapped, so the reply stands
             // between the opening and the tap.
             tell<Activitywindow::FindBack_panel>(5, 2, [](auto& missed) {
                 missed.listFindBack.add(make<Activitywindow::FindBackData>());
                 missed.listFindBack[0]->nId = 401;
             });
             tap("allGold_btn");
         }},
        {"ReBackPanelData", "ChangeFont",
         [&] {
             // Opens no panel itself: it goes on in the one that the ChangeButton entry left open,
             // and so must stay behind that entry.
             tap("ReBackPanel/close_btn");
             tap("allDiamonds_btn");
         }},
    };
    for (const Hook& hook : hooks)
        expectCall(hook);
}

// These methods do a part of the client's work. The client must call them itself, so that a script
// can replace them.
TEST_F(FeatureHooks, AreOnTheClientsOwnWay)
{
    // The patch returns nothing, so while a method is being heard the client gets no result from
    // it. The check is that the client comes by, not what it does with the answer.
    const Hook hooks[] = {
        {"DisplayGround", "isSYZB", [&] { reply(Id::cNotifyTeamInfo, hero().mID, 4, "Red"); }},
        {"Player3D", "GetSkill3Point",
         [] {
             // The callback is called by hand with ready skill data, so the hero needn't cast
             // anything first.
             const auto dash = make<UseSkillParam>();
             dash->skillType = 105;
             dash->targetX = dash->targetY = 30;
             DisplayMap::mTarget->OnSkill3CallBack(dash);
         }},
        {"UpEquipPanelData", "EquipTagClick", opening("upequippanel")},
        {"FourSystemEquipPanelData", "ClickXianpinBtn",
         [&] {
             // The item goes into the sandbox server's belongings first, and the frames let the
             // change reach the client before the panel opens and looks for it.
             part<sandbox::BelongingsServer>().put(session(), -3602,
                                                   sandbox::Belongings::makeItem(300102));
             frames();
             openPanel("foursystemequippanel", ValueMap{{"systemId", 200}, {"tag", 2}});
         }},
        {"LogicLibrary.WingSystemLogic", "GetBreakLayerNum",
         [&] {
             UIManager::CloseAll();
             SystemOpenUtil::OpenPanel(1234);
             frames(10);
             // The next entry taps break_btn in this panel without opening it, so the two must
             // stay together and in this order.
             tell<funcsystem::funcsystem>(
                 3, 0, [](auto& state) { state.windowparam = {10000108, 0, 110, 110, 0}; });
         }},
        {"LogicLibrary.WingSystemLogic", "CheckCanBreak", [] { tap("break_btn"); }},
        {"LogicLibrary.FBTipCtrlLogic", "SetBG",
         [&] {
             // The same reply that leads to ResetHelpDefaultBg in the test above must also pass
             // through SetBG.
             tell<FuBenDisplayInfo::VecLeftTipsInfo>(36, 15,
                                                     [](auto& tips) { tips.nActivity = 1; });
         }},
        {"LogicLibrary.FBTipCtrlLogic", "Button_Click",
         [] { findNode("UI")->below<FBTipCtrlData>(true)->newPanel->Button_Click(); }},
        {"SecretBossPanelData", "SetLayer", opening(1104)},
    };
    for (const Hook& hook : hooks)
        expectCall(hook);
}

// These methods serve scripts alone.
TEST_F(FeatureHooks, ScriptsAskFeatures)
{
    // The patch gives TaskHelp three points with the keys 1 to 3 for monsters of level 10, 60 and
    // 900. The default is expected to be 2, so neither the first nor the last point will do. The
    // item prayed has a single prayer value, which is enough for hasPrayed.
    run(R"(
        patch(client.TaskHelp, 'InitHookPoint', function(help)
            for key, level in ipairs{10, 60, 900} do
                local point = client.Setting3DOfflineData.HookPoint()
                point.key, point.monsterLv = key, level
                help.keyToHookPoints[key] = point
            end
        end)
        prayed = client.InterMsg.InterItem()
        prayed.mWashPrayAdd3 = 1
    )");
    names->set("help", open<TaskHelp>("taskhelp"));
    // Each question is a Lua expression. One Chinese character among others is enough for IsCN,
    // while a single digit makes IsEN false. hasPrayed also takes nil and answers false.
    const std::pair<const char*, Value> answers[] = {
        {"help:GetDefaultHookPointID()", 2},
        {"client.AttributeUtil.hasRingEffect('0100', 3)", true},
        {"client.AttributeUtil.hasRingEffect('0100', 5)", false},
        {"client.PetReNameData.IsCN('a云')", true},
        {"client.PetReNameData.IsCN('ab')", false},
        {"client.PetReNameData.IsEN('aB')", true},
        {"client.PetReNameData.IsEN('a1')", false},
        {"client.GodPowerEquipPanelData.GetEquipPosInUI(18023)", 3},
        {"client.LogicLibrary.PrayAttrLogic.BackLabel('', 'b')", Text("b")},
        {"client.LogicLibrary.GodsSystemPanelLogic.GetPassiveSkill(8999).mLevel", 1},
        {"client.LogicLibrary.ChaoJiShiZhuangLogic.timer > 0", true},
        {"client.LogicLibrary.EQItemLogic.hasPrayed(prayed)", true},
        {"client.LogicLibrary.EQItemLogic.hasPrayed(nil)", false},
    };
    for (const auto& [question, answer] : answers) {
        // The expression is assigned to a global, because that is how its value gets into names.
        run(Text("answer = ") + question);
        EXPECT_EQ(names->get("answer"), answer) << question;
    }
    run("unpatch(client.TaskHelp, 'InitHookPoint')");
}

TEST_F(FeatureHooks, AScriptMaySendAnEmptyTextInThePlaceOfAMessage)
{
    silenceServer();
    run("client.Global.SendLuaMsg('Awake', 100, '')");
    const auto asked = requests("Awake", 100);
    // Must stop the test when it fails, since asked[0] below needs an element.
    ASSERT_EQ(asked.size(), 1);
    EXPECT_NO_THROW(asked[0].expect(sandbox::Request::Form::Blank));
}

TEST_F(FeatureHooks, AScriptChangesTheNumerals)
{
    // Lua counts from 1 and the numerals start at zero, so entry 4 belongs to the number 3.
    run("before = client.Global.NumberToCharacter[4]; client.Global.NumberToCharacter[4] = '叁'");
    EXPECT_EQ(names->get("before").to<Text>(), "三");
    EXPECT_EQ(Global::NumberToCharacter(3), "叁");
    // A new table with two entries covers 0 and 1. For 2 the client falls back on its own numeral,
    // although its table was replaced.
    run("client.Global.NumberToCharacter = {'零', '壹'}");
    EXPECT_EQ(Global::NumberToCharacter(1), "壹");
    EXPECT_EQ(Global::NumberToCharacter(2), "二") << "it has no such numeral";
}

// The client handles activity 2 itself, so the script must hear of activity 3 alone. The patch
// appends each number to heard, which would end as "23" if both came through.
TEST_F(FeatureHooks, AScriptTakesTheSidePanelsTipsOfItsOwnActivities)
{
    const auto panel = findNode("UI")->below<FBTipCtrlData>(true);
    // Hidden beforehand, so that finding it active at the end shows that the replies brought it
    // back.
    panel->BG->node()->setActive(false);
    run(R"(
        patch(client.LogicLibrary.FBTipCtrlLogic, 'SetVecLeftTipsInfo', function(panel, tips)
            heard = (heard or '') .. tips.nActivity
            panel:SetBG(306, 294, panel.Data.BG:node():localPosition())
        end)
    )");
    constexpr int32_t immortalWar = 2, unknown = 3;
    for (const int32_t activity : {immortalWar, unknown})
        tell<FuBenDisplayInfo::VecLeftTipsInfo>(36, 15,
                                                [&](auto& tips) { tips.nActivity = activity; });
    EXPECT_EQ(names->get("heard").to<Text>(), "3");
    EXPECT_TRUE(panel->BG->node()->active());
    run("unpatch(client.LogicLibrary.FBTipCtrlLogic, 'SetVecLeftTipsInfo')");
}

TEST_F(FeatureHooks, AScriptPutsTheSidePanelsGroundAnywhere)
{
    const auto panel = findNode("UI")->below<FBTipCtrlData>(true);
    names->set("panel", panel->logic());
    names->set("origin", Vec3());
    names->set("aside", Vec3(7, 8, 9));
    // The calls build on each other. The second moves the ground to (7, 8, 9), and the three after
    // it give no place or nil, which must leave it there rather than send it back to the origin.
    for (const auto& [call, place] : {std::pair("panel:SetBG(306, 294, origin)", Vec3()),
                                      {"panel:SetBG(306, 294, aside)", Vec3(7, 8, 9)},
                                      {"panel:SetBG()", Vec3(7, 8, 9)},
                                      {"panel:SetBG(306, 294)", Vec3(7, 8, 9)},
                                      {"panel:SetBG(306, 294, nil)", Vec3(7, 8, 9)}}) {
        run(call);
        EXPECT_EQ(panel->BG->node()->localPosition(), place) << call;
    }
}

// The script names and fills the page. The client hides and shows it like the other pages.
TEST_F(FeatureHooks, AScriptBringsAPageOfBosses)
{
    // The setting lists the pages by function number. 1041 is bag, which has no page of its own,
    // so its name and content have to come from the script.
    setting("THISSERVERBOSS_PANELPAGE_SET", "1103|1041");
    run(R"(
        patch(client.LogicLibrary.NewBossLogic, 'LuaGetPageName', function() return '巡山' end)
        patch(client.ThisServerBossPanelData, 'LuaLoadPanel', function(_, id, page)
            chosen, shown = id, page
        end)
    )");
    openPanel("thisserverbosspanel");
    // The tab is found by the name that LuaGetPageName returned.
    tap("巡山");
    EXPECT_EQ(names->get("chosen").to<int32_t>(), bag);
    const auto page = names->get("shown").to<Ref<Node>>();
    EXPECT_TRUE(page->activeInTree());
    // Going to another page must hide the script's page, though the script does nothing for it.
    tap("世界首领");
    EXPECT_FALSE(page->activeInTree());
    run(R"(
        unpatch(client.LogicLibrary.NewBossLogic, 'LuaGetPageName')
        unpatch(client.ThisServerBossPanelData, 'LuaLoadPanel')
    )");
}

// Runs the examples of the page about scripts, one after the other.
TEST_F(FeatureHooks, ExamplesForAuthorsRun)
{
    const Bytes file = readFile("docs/scripts.md").value();
    const Text page(file.begin(), file.end());
    // Captures what stands between an opening lua fence and the next fence. The class excludes
    // backticks, so an example that contains one isn't found.
    const std::regex example("```lua\n([^`]+)```");
    Text code;
    // The examples become one chunk, so a local of an early example is still known in a later one.
    // The iterator called end is default-made, which marks the end of the matches.
    for (std::sregex_iterator found(page.begin(), page.end(), example), end; found != end; ++found)
        code += found->str(1);
    run(code);

    names->set("myPanel", Node::createTemplate("mine"));
    const Ref<Node> empty = Node::create("page");
    const auto bosses = open<ThisServerBossPanelData>("thisserverbosspanel");
    bosses->LuaLoadPanel(bag, empty);
    // The second call stands for showing the page again: the example must not add its panel twice,
    // so one child is expected.
    bosses->LuaLoadPanel(bag, empty);
    EXPECT_EQ(empty->childCount(), 1);
    open<BuySellData>("buysellpanel")->Buy_Click();
    run(R"(
        unpatch(client.ThisServerBossPanelData, 'LuaLoadPanel')
        unpatch(client.LogicLibrary.BuySellLogic, 'Buy_Click')
    )");
}

}
