/*
 * Feeds server notices and local messages to the controller of the main screen and checks what it
 * makes of them: mail counts, chat lines, dialogs, tasks, effects and camera masks. Where a notice
 * would lead into another system, that system's method is replaced and its calls are compared as
 * text. The later tests let time pass over an idle hero and count the requests that his waiting
 * causes.
 */
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/game_config.h"
#include "core/helpers/file_helper.h"
#include "core/time/timers.h"
#include "economy/vip/vip_data.h"
#include "engine/platform/device.h"
#include "engine/reflection/registry.h"
#include "engine/widgets/panel.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "net/item_details.h"
#include "protocol/records/chat.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/big_event/big_new_icon_logic.h"
#include "settings/setting3d_static.h"
#include "social/chat/chat_message.h"
#include "social/mail/email_controller_data.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"
#include "tasks/model/task_x_def.h"
#include "tests/main_screen/controlling.h"
#include "ui/assets/ui_effect_node.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;

struct ControllerNotices : Controlling {
    // Needs at least one received message, since back() on an empty list is not allowed.
    Text lastChatLine() const { return ui._ChatMessage->AllRecieveMessage.back(); }
};

TEST_F(ControllerNotices, CountTheUnreadMail)
{
    const ValueList counts = hear(LocalMsgType::UPDATE_EMAIL_NUM);
    // The count has to work without a mail window.
    EmailControllerData::mEmail = nullptr;
    // Three mails of four numbers each: an id, its state and two more. State 0 is unread, so 10
    // and 12 count and 11 does not, which gives 2.
    reply(Id::cResMail, 3, 10, 0, 0, 0, 11, 1, 0, 0, 12, 0, 0, 0);
    // Mail 12 is known already, so the count stays at 2.
    reply(Id::cNotifyNewMail, 12, Text("再次"), 0);
    // Mail 10 becomes read, while 13 and 14 are new and unread: 2 - 1 + 2 = 3. Reading mail 12
    // then leaves 2.
    tell(Id::cNotifyEmailChangePack, Map<int32_t, int32_t>{{10, 1}, {13, 0}, {14, 0}});
    tell(Id::cResMailData, ValueMap{{"index", 12}, {"istate", 2}});
    // A body of the wrong type changes nothing, but the count is still announced.
    tell(Id::cNotifyEmailChangePack, "nonsense");
    // The leading 2 is the number of ids. Mail 11 was read, so only the loss of 13 lowers the
    // count, and 14 remains.
    reply(Id::cNotifyDeleteMessages, 2, 11, 13);
    EXPECT_THAT(taken<int32_t>(counts), ElementsAre(2, 2, 3, 2, 2, 1));
    EXPECT_EQ(read("mEmailCount"), "1");
}

TEST_F(ControllerNotices, WarMailIsKeptInAFileThatNoNameLeadsOutOfItsFolder)
{
    // The name becomes part of a file name. Its slashes and its colon are escaped there, so the
    // path expected below stays within the mail folder; the dots are harmless without slashes and
    // remain.
    hero().mName = "../../甲:乙";
    // Room for two reports, so the third one pushes out the first.
    client->mMaxWarEmailNum = 2;
    for (const char* report : {"first", "second", "a@b"})
        reply(Id::cNotifyAlert, 20, 2, Text(report));
    EXPECT_TRUE(FileHelper::IsFileExists(GameConfigManager::APP_PATH_D +
                                         "cache/data/email/..%2F..%2F甲%3A乙.txt"));
    // Reads the mail back from the file. The 0 in front marks a report as unread, and an @ within
    // a report comes back as its full-width form.
    ui.LocalEmailInit();
    EXPECT_THAT(UIMsgReceive::mLocalEmail.view(), ElementsAre("0#second", "0#a＠b"));
    // Marks the first report as read in place, so one of two is left to count.
    UIMsgReceive::mLocalEmail[0][0] = '1';
    EXPECT_EQ(ui.LocalEmailCount(), 1);
}

TEST_F(ControllerNotices, AWarMailTellsTheWholeReportThatTheChatCutsShort)
{
    client->mMaxWarEmailNum = 2;
    // Builds the report and the expected mail side by side. The mail loses the name tags and the
    // number in brackets, but no part of the sentence.
    Text report, mail = "0#";
    for (int kill = 0; kill < 200; ++kill) {
        report += "[name]甲(12)[#]击败了乙，";
        mail += "甲击败了乙，";
    }
    reply(Id::cNotifyAlert, 20, 2, report);
    EXPECT_TRUE(UIMsgReceive::mLocalEmail.back() == mail);
    // The same notice also goes to the chat, where the line must be shorter than the mail.
    EXPECT_LT(lastChatLine().size(), mail.size());
}

TEST_F(ControllerNotices, TellWhatThePlayerHasGained)
{
    const auto item = client->BagItemDic.values().front();
    ui._ChatMessage->isTreeDoAnim = true;
    const auto change = [&](int32_t shown, int32_t byClient, int32_t bag = BagType::Own) {
        tell(Id::cNotifyItemChange, ValueMap{{"position", item->mPosition},
                                             {"show_flags", shown},
                                             {"typeID", item->mTypeID},
                                             {"clientmsg", byClient},
                                             {"bagType", bag}});
    };
    // Just the first change may give a tip. The others have a count of 0, a mark that the client
    // reports the gain itself, and the guild's depot as their bag. A tip from one of them would
    // come last and would not end in x3.
    change(3, 0);
    change(0, 0);
    change(5, 1);
    change(7, 0, BagType::GuildDepot);
    EXPECT_THAT(ui._ChatMessage->tipMess.back()->mMessage,
                EndsWith(InterClient::mItemDesp2.at(item->mTypeID)->DB->_name + "x3"));
}

TEST_F(ControllerNotices, AMarkedAlertStartsItsBigEventExceptForABeginner)
{
    // Behind the mark stand the event's number and a second value. The chat shows the line without
    // them.
    reply(Id::cNotifyAlert, 0, 1, Text("<HDTS>1#600"));
    EXPECT_EQ(ModelManager::Get<LogicLibrary::BigNewIconLogic>()->eventID, 1);
    EXPECT_THAT(lastChatLine(), testing::Not(HasSubstr("600")));
    // At level 1 the mark is not acted on, and the line stays as it came.
    hero().mLevel = 1;
    reply(Id::cNotifyAlert, 0, 1, Text("<HDTS>5#600"));
    EXPECT_EQ(lastChatLine(), "<HDTS>5#600");
}

// A flying line is written by a player, who may put the mark of a big event into it.
TEST_F(ControllerNotices, AFlyingLineStartsNoBigEvent)
{
    const Ref<Calls> events = replace("LogicLibrary.BigNewIconLogic", "OpenHDTSPanel");
    for (const int32_t kind : {1, 2})
        reply(Id::cNotifyAlert, 1000, kind, Text("<HDTS>1#600"));
    pass(3);
    EXPECT_THAT(events->made, IsEmpty());
    // The counterpart to the loop: kind 0 does start the event, which proves that the replaced
    // method is the one to watch. The mark itself is cut off before the call.
    reply(Id::cNotifyAlert, 1000, 0, Text("<HDTS>1#600"));
    pass(3);
    EXPECT_THAT(events->made, ElementsAre("1#600"));
}

TEST_F(ControllerNotices, TalkFromAfarReachesItsDialogAndAQuestionRunsItsLink)
{
    // The call is noted as speaker, words and number, whatever brackets or blanks surround the
    // speaker.
    const Ref<Calls> talks = replace("XmlDataParse", "GetTalkData");
    for (const char* speaker : {"[far_npc: 村长_42]\n", " [ far_npc:村长_42]",
                                "\r\n\t(far_npc:村长_42)", "【far_npc:村长_42】"}) {
        reply(Id::cNotifyPlayerTalk, 1, Text(speaker) + "{来一趟}");
        // The exchange empties the record, so each spelling is judged by its own call.
        EXPECT_THAT(std::exchange(talks->made, {}), ElementsAre("村长 {来一趟} 42")) << speaker;
    }

    // A question with too few parts is reported as one error and opens no dialog that the rest of
    // the test would meet.
    reply(Id::cNotifyPlayerTalk, 9, Text("<HDTS>切磋#too few parts"));
    EXPECT_EQ(errors().size(), 1);

    const Ref<Calls> links = replace("XmlDataParse", "ParseLinkText");
    // The parts are title, question, label for refusing, link and label for accepting. The number
    // 31 in front is handed on to the link's call.
    reply(Id::cNotifyPlayerTalk, 31, Text("<HDTS>切磋#来一场？#不了#event:duel_1#应战"));
    pass(0.3);
    EXPECT_EQ(read("content_lbl"), "来一场？");
    tap("应战");
    EXPECT_THAT(links->made, ElementsAre("event:duel_1  False 31 False"));
}

TEST_F(ControllerNotices, AQuestionKeepsItsLinkWhateverTheAskersNameHolds)
{
    const Ref<Calls> links = replace("XmlDataParse", "ParseLinkText");
    // The last three parts are taken from the end, and whatever lies between them and the title
    // belongs to the question. Counted from the front, the link inside the name would end up
    // behind the button.
    reply(Id::cNotifyPlayerTalk, 31,
          Text("<HDTS>切磋#甲#不了#event:lua_shop_101_9#应战#想和你切磋#不了#event:duel_1#应战"));
    pass(0.3);
    EXPECT_EQ(read("content_lbl"), "甲#不了#event:lua_shop_101_9#应战#想和你切磋");
    tap("应战");
    EXPECT_THAT(links->made, ElementsAre("event:duel_1  False 31 False"));
}

TEST_F(ControllerNotices, NoMarkInANameIsTheServers)
{
    const Ref<Calls> talks = replace("XmlDataParse", "GetTalkData");
    // The speaker's mark counts at the beginning of the text, apart from blanks. Here it follows
    // other words and is left as text.
    reply(Id::cNotifyPlayerTalk, 1, Text("切磋#[far_npc:村长_42]{来一趟}#不了#event:duel_1#应战"));
    EXPECT_THAT(talks->made, IsEmpty());

    const ValueList events = hear(LocalMsgType::UPDATABIGNEW);
    // What stands between [name] and [#] is a name, so the mark in it starts no event and stays
    // readable in the chat.
    reply(Id::cNotifyAlert, 0, 1, Text("恭喜[name]<HDTS>1#600[#]"));
    frames();
    EXPECT_EQ(events.size(), 0);
    EXPECT_THAT(lastChatLine(), HasSubstr("600"));
}

TEST_F(ControllerNotices, WindowIdsPlayMoviesAndEndTheEntry)
{
    const ValueList movies = hear(LocalMsgType::PLAY_GAME_MOVIE);
    const ValueList entries = hear(LocalMsgType::ENTER_GAME_OVER);
    // Replaced so that no movie really starts; the message heard above is enough.
    replace("LoginController", "PLAY_GAME_MOVIE");
    // Set to false first, so that the true at the end must come from these notices.
    client->isEnterGameOver = false;
    // Movies run from 2000000 to 2999999, and both ends are tried. The negative number shows that
    // the sign is not dropped before the comparison.
    for (const int32_t id : {1999999, 2000000, 2999999, 3000001, -2000000, 201, 10102})
        reply(Id::cNotifyEveryDayWindowid, id);
    EXPECT_THAT(texts(movies), ElementsAre("movie2000000", "movie2999999"));
    EXPECT_EQ(DisplayMap::HCorZYZ, 201);
    EXPECT_EQ(entries.size(), 1);
    EXPECT_TRUE(client->isEnterGameOver);
}

TEST_F(ControllerNotices, ATasksStepIsDescribedForTheListAndItsChapterOpensOnce)
{
    const auto step = with<TaskXDef>([](auto& one) {
        one.t_status = 6;
        one.t_name = "猎狼 之始";
        one.t_needlevel = 8;
        one.t_status_desp = "可接";
        one.t_shortdesp = "前往敌国";
    });
    // Every lookup now returns this one step, so the chapter set further down reaches the
    // controller without another replacement.
    replace("DisplayGround", "GetTaskXDef", step);
    const Ref<Calls> handed = replace("XmlDataParse", "GetTaskData");
    const auto task = make<InterMsg::InterTask>();
    task->mTaskID = 150;
    task->mState = 6;
    task->mParam_1 = 11;
    task->mParam_2 = 2;
    task->mParam_3 = 13;
    task->mParam_4 = 14;
    task->mFlags = 15;
    ui.InsertTask(task);
    // The name is cut at its blank, level and status come from the step, and the words for the
    // enemy's country give way to the name of a country. The task's own numbers follow unchanged.
    EXPECT_THAT(
        handed->made,
        ElementsAre("[E5E303FF]【主】[Lv.8]猎狼(可接)[-]\n前往白虎国 猎狼 150 6 11 2 13 14 15"));

    step->t_chapter = "第一章";
    const List<ValueList> cards = watch("UIManager", "loadTemplate");
    // With a chapter the first insertion opens a card and hands nothing to the list. The second
    // one is handed on and opens no further card.
    ui.InsertTask(task);
    EXPECT_EQ(handed->made.size(), 1);
    ui.InsertTask(task);
    EXPECT_EQ(handed->made.size(), 2);
    EXPECT_EQ(cards.size(), 1);
}

TEST_F(ControllerNotices, ALineForAChannelIsSentWithoutLinksOrRefused)
{
    // The tags are masked without regard to case, so the closing [/URL] is caught as well as the
    // opening [url.
    ui.SendChatMsg(NewChatType::WORLD, "[url=x]看[/URL]", 4);
    ui.SendChatMsg(NewChatType::TEAM, "在吗", 4);
    frames();
    EXPECT_EQ(std::get<0>(requests(Id::cReqWorldChat).at(0).as<Text>()), "[***=x]看[/***]");
    // The line for the team is not sent; a tip tells the player instead.
    EXPECT_THAT(requests(Id::cReqGroupChat), IsEmpty());
    EXPECT_EQ(read("TaskLabel"), Global::GetTip("UIM_R_10515"));
}

TEST_F(ControllerNotices, AFeaturesSkillTakesATakenButtonOnlyWhenItMayCoverIt)
{
    const Ref<Calls> set = replace("RotaryButton", "SetButton");
    // Makes button 6 a taken one. Without Cover it is kept, with Cover it is overwritten.
    // Positions 13 and -1 are refused although they come with Cover.
    ui.Rotary->ButtonTrans[6]->ButtonID = 900;
    for (const auto& [position, cover] : {std::pair(6, 0), {6, 1}, {13, 1}, {-1, 1}})
        tell(LocalMsgType::RIGHTROTARY_ADD, Map<Text, int32_t>{{"Type_Id", 3001},
                                                               {"Button_Type", 26},
                                                               {"IconID", 27},
                                                               {"Button_Pos", position},
                                                               {"Cover", cover},
                                                               {"IsShow", 1}});
    EXPECT_THAT(set->made, ElementsAre("3001 26 6 27 -1 True"));
}

TEST_F(ControllerNotices, ADeathsScreenEffectIsUsedAgainWhileItPlaysAndForgottenAfter)
{
    const auto die = [&](const char* effects) {
        tell(Id::S_C_Monster_Dead_Effect_Ntfy,
             ValueMap{{"srcId", 123456}, {"deadEffectType", 1}, {"effectId", effects}});
    };
    // Effects are separated by # and their fields by |. The second one has a field less and does
    // not get into the dictionary, which holds one entry below.
    die("ui_burst|1|0|0#ui_ring|1|0");
    // Holding the node keeps it alive, so an equal pointer later means the same node and not a new
    // one at its address.
    const Ref<UIEffectNode> first = ui.mMonsterDeadEffectDic.at("ui_burst");
    die("ui_burst|1|0|0|extra");
    EXPECT_EQ(ui.mMonsterDeadEffectDic.size(), 1);
    EXPECT_EQ(ui.mMonsterDeadEffectDic.at("ui_burst"), first);
    // Once the effect has run out, its entry must go, or a later death would find a finished node.
    pass(2);
    EXPECT_TRUE(ui.mMonsterDeadEffectDic.empty());
}

TEST_F(ControllerNotices, TheWorldsCameraSeesTheEffectsThatThePlayerWants)
{
    Setting3DStatic::hideEffect = true;
    Setting3DStatic::hideEffectYinJi = false;
    tell(LocalMsgType::GAME_CAMERA_SHOW, true);
    // The two masks differ in 0x8000, which is layer 15. Hiding effects takes that layer away, and
    // the change from a script puts it back without a new camera message.
    EXPECT_EQ(CameraManager::MainCamera()->cullingMask, 0x12842500);
    // A script shows the effects again.
    Registry::setStatic("Setting3DStatic", "hideEffect", false);
    EXPECT_EQ(CameraManager::MainCamera()->cullingMask, 0x1284a500);
    // The camera is blanked by an empty mask.
    tell(LocalMsgType::GAME_CAMERA_SHOW, false);
    EXPECT_EQ(CameraManager::MainCamera()->cullingMask, 0);
}

TEST_F(ControllerNotices, AWidgetShrinksOnANarrowScreenOnly)
{
    const auto widget = Node::create("widget", root)->add<Sprite>();
    // A 4:3 screen shrinks the widget to 0.75, while a much wider one leaves it at 1 and does not
    // enlarge it.
    for (const auto& [width, height, scale] : {std::tuple(1024, 768, 0.75f), {2436, 1125, 1.f}}) {
        Device::setup().screenWidth = width;
        Device::setup().screenHeight = height;
        tell(LocalMsgType::MAKE_UI_SIZE, widget);
        EXPECT_FLOAT_EQ(widget->node()->localScale().y, scale);
    }
}

// A hero on a map that allows suggestions. Both limits start at the largest number, so nothing is
// asked until a test lowers the one it is about.
struct IdleHero : Controlling {
    IdleHero()
    {
        world::mapRow()->_auto_push = 1;
        client->serverSystemOpenDic.set(1199, 1);
        wait(INT32_MAX, INT32_MAX);
    }
    void wait(int32_t forSuggestions, int32_t forMeditation) const
    {
        ui.friendlyTipPnaelWaittingTime = forSuggestions;
        ui.mAutoSittingTime = forMeditation;
        // Both counters restart with the limits, so the time a test passes is counted from this
        // call.
        ui.mCountStandTime = ui.mCountAutoSittingTime = 0;
    }
    size_t asked(const Text& system, double seconds)
    {
        pass(seconds);
        // requests hands out what came since it was last called, so each result covers its own
        // stretch of time.
        return requests(system, 100).size();
    }
};

TEST_F(IdleHero, AsksForSuggestionsWhenHeIsOldEnoughAloneAndNotTouched)
{
    const Text system = "autopushfunction";
    wait(3, INT32_MAX);
    EXPECT_EQ(asked(system, 2), 0);
    // A touch sets the count back. Two seconds before and two after it make four, yet nothing is
    // asked; 3.5 seconds after it the limit of 3 is reached.
    tell("ResetFriendlyTipsCountTime");
    EXPECT_EQ(asked(system, 2), 0);
    EXPECT_EQ(asked(system, 1.5), 1);

    wait(0, INT32_MAX);
    EXPECT_EQ(asked(system, 2.5), 2) << "no more than one a second";
    // Being in a group is enough to stop the asking, and so is level 59 once he is alone again.
    hero().mGroupID = 3;
    EXPECT_EQ(asked(system, 2), 0);
    hero().mGroupID = 0;
    hero().mLevel = 59;
    EXPECT_EQ(asked(system, 2), 0);
}

TEST_F(IdleHero, SitsDownUnlessHeSwims)
{
    wait(INT32_MAX, 3);
    EXPECT_EQ(asked("onLineMeditation", 3.5), 1);
    // Both the check and the target's own flag now say that he swims, and the same wait asks for
    // nothing.
    replace("Player3D", "CheckInSwim", true);
    DisplayMap::mTarget->isSwim = true;
    EXPECT_EQ(asked("onLineMeditation", 3.5), 0);
}

TEST_F(IdleHero, HisTimeAsAVipEndsBelowZeroAndStaysThere)
{
    // The time left is the limit less the time loaded and the whole seconds since login: 10 - 7 -
    // 1 = 2. After 6.5 seconds this would be -3, but the value stops at -1.
    TimerManager::LoginTime = Clock::utcTicks();
    hero().mLoadtime = 7;
    VIPData::VIPTIME = VIPData::VIPTIMELIMIT = 10;
    pass(1.5);
    EXPECT_EQ(VIPData::VIPTIME, 2);
    pass(5);
    EXPECT_EQ(VIPData::VIPTIME, -1);
}

}
