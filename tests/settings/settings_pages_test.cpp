/*
 * Checks the settings from the stored file up to the pages: which defaults a device gets, how
 * damaged values are treated, what each page stores and when, and what remains after a restart.
 * The values live twice, as text in the store behind Settings and as fields of Setting3DStatic,
 * here called Store, and the tests compare both with what a page shows. Pages are opened by
 * function number and worked with taps, keys and touches. Closing through the button matters,
 * because some choices are stored only then. Device settings outlast a test, so whoever changes
 * them puts them back.
 */
#include "core/text/json.h"
#include "engine/platform/device.h"
#include "items/item_util.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/hot_keys/vm_hotkey.h"
#include "messages/Plugin.h"
#include "protocol/records/item.h"
#include "sandbox/settings/offline_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "settings/hot_keys/hot_key_page.h"
#include "settings/hot_keys/hot_key_param.h"
#include "settings/notifications/notify_records.h"
#include "settings/offline/offline_page.h"
#include "settings/pages/auto_combat_page.h"
#include "settings/pages/display_page.h"
#include "settings/setting3d_static.h"
#include "settings/stored_settings.h"
#include "tables/private_notificationDB.h"
#include "tests/kit/playing.h"
#include "tests/kit/temporary_folder.h"
#include "ui/panels/ui_manager.h"
#include "world/camera/camera_controller.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Store = Setting3DStatic;

namespace {

// Returns a digit for each thing that the player can hide, 1 if it is hidden: titles, names, skill
// effects, body effects, flowers, attendants, and his own title.
Text storedHiding()
{
    Text flags;
    for (const HidingOption& option : hidingOptions()) {
        // The fallback 9 is neither on nor off, so a key that was never stored spoils the expected
        // digits instead of passing for a 0.
        flags += std::to_string(Settings::getInt(option.key, 9));
        // The field in memory must agree with the stored digit.
        EXPECT_EQ(*option.field, flags.back() == '1') << option.key;
    }
    return flags;
}

// Restores the memory size on destruction, even if a test fails halfway, since the next test
// shares the same device setup.
struct SettingsStore : KitTest {
    ~SettingsStore() override { Device::setup().memoryMb = memory; }
    const int memory = Device::setup().memoryMb;
};

TEST_F(SettingsStore, BeginsWithWhatSuitsTheDevice)
{
    // The sizes sit on the borders: 999 still gets quality 1, while 1000 gets 2 and 2000 gets 3.
    // In the middle case the two zeros are the body effects and the flowers, which stay visible.
    for (const auto& [megabytes, quality, hiding] :
         {std::tuple(999, 1, "1111111"), {1000, 2, "1110011"}, {2000, 3, "0000000"}}) {
        // A fresh folder in each round means that LoadData finds no stored values and has to
        // choose them by the memory size. It must exist before LoadData runs.
        TemporaryFolder device;
        Device::setup().memoryMb = megabytes;
        Store::LoadData();
        EXPECT_EQ(Settings::getInt("Setting_Quality"), quality);
        EXPECT_EQ(storedHiding(), hiding);
    }
}

TEST_F(SettingsStore, LosesOnlyTheValuesThatAreDamaged)
{
    allowError("is damaged");
    TemporaryFolder device;
    // The damage is of several kinds: a list, a word and null where a number belongs, and 7.5 for
    // a share of health. The sound values and the keys in between are usable and must survive.
    device.write("settings.json", R"({"Setting_Music": [0], "Setting_Music_Value": "loud",
        "Setting_Sound_Value": 0.25, "Setting_Sound": 0, "Setting_Player_Value": null,
        "Setting3DHookLogichpvalue": 7.5, "Setting3DHookLogicautobuy": 2, "普攻": "h", "跳跃": 110})");
    Store::LoadData();
    // The damaged values fall back to their defaults: music on, volume 0.5, 15 players and 0.8 for
    // health.
    EXPECT_EQ(
        std::tuple(Store::openMusic, Store::musicValue, Store::showPlayerNumber, Store::hpPer),
        std::tuple(true, 0.5f, 15, 0.8f));
    // The stored 0 and 0.25 are kept, and a switch with the value 2 counts as off.
    EXPECT_EQ(std::tuple(Store::openSound, Store::soundValue, Store::autoBuy),
              std::tuple(false, 0.25f, false));
    // A new hotKeyParam reads the stored keys. The letter "h" becomes its character code 104,
    // while 110 is taken as it is.
    const auto keys = make<hotKeyParam>();
    EXPECT_EQ(std::pair(keys->普攻, keys->跳跃), std::pair(104, 110));
    EXPECT_THAT(device.read("settings.json"), HasSubstr("跳跃"));
}

struct SettingsPages : Playing {
    // Returns the page that is on the screen after the frames, so the result is empty if the page
    // didn't open.
    template<class Page>
    static Ref<Page> openPage(int32_t function)
    {
        SystemOpenUtil::OpenPanel(function);
        frames();
        return shown<Page>();
    }
    static void close()
    {
        // Uses the page's own button and not UIManager::CloseAll, so that the page goes through
        // its normal closing.
        tap("closeBtn");
        frames();
    }
    static void touch(const Ref<Node>& widget, float higher)
    {
        const Vec2 place = sandbox::Finger::middleOf(widget) + Vec2{0, higher};
        // Only one frame follows each phase, which makes two calls in a row as quick as two fast
        // taps.
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            Input::feed(Touch{0, phase, place});
            frames(1);
        }
    }
    static void press(Key key)
    {
        // The frame between down and up lets the game notice the key while it is held.
        Input::feed(KeyChange{key, true});
        frames(1);
        Input::feed(KeyChange{key, false});
        frames();
    }
    // Returns the words of the auto-combat options that are stored as off.
    static Lines switchedOff()
    {
        Lines words;
        for (const HookOption& option : hookOptions())
            if (Settings::getInt(option.key(), -1) != 1)
                words.push_back(option.word);
        return words;
    }
    static Lines weeklyReminders()
    {
        Lines lines;
        for (const auto& day :
             JsonHelper::FromJson<Ref<NotifyWeekly>>(Settings::getText("NOTIFY_WEEKLY_KEY")))
            lines.push_back(fmt::format("{} {} {} {}:{} {}", day->id, day->title, day->dayOfWeek,
                                        day->hour, day->minute, day->enabled));
        return lines;
    }
};

TEST_F(SettingsPages, OpeningAndClosingChangeNothing)
{
    Store::LoadData();
    // These values differ from the defaults, such as 0.5 for both volumes, so a page that wrote
    // its defaults back would be noticed.
    Settings::set("Setting_Music_Value", 0.25f);
    Settings::set("Setting_Sound_Value", 0.75f);
    Settings::set("Setting_Sound", 0);
    Settings::set("Setting3DHookLogicautobuy", 0);
    Settings::set("Setting3DHookLogicgold", 0);
    Settings::set("Setting3DHookLogicSoul3", 1);
    Settings::set("Setting3DHookLogichpvalue", 0.3f);
    const Text reminders = Settings::getText("NOTIFY_DAILY_KEY");
    for (const int32_t page : {1278, 1281, 1280}) {  // each page is closed before it has started
        SystemOpenUtil::OpenPanel(page);
        UIManager::CloseAll();
        frames();
    }
    EXPECT_EQ(Settings::getText("NOTIFY_DAILY_KEY"), reminders);

    // The sound is switched off, but the slider still shows the stored volume of 0.75.
    EXPECT_EQ(openPage<Setting3DEffectData>(1278)->barSound->value(), 0.75f);
    const auto hook = openPage<Setting3DHookData>(1280);
    EXPECT_THAT(read("labelHpTip"), HasSubstr("30%"));
    EXPECT_EQ(std::pair(hook->objGouGold->active(), hook->objGouSkill3->active()),
              std::pair(false, true));
    close();
    EXPECT_EQ(Settings::getFloat("Setting_Music_Value"), 0.25f);
    EXPECT_EQ(Settings::getFloat("Setting_Sound_Value"), 0.75f);
    EXPECT_EQ(Settings::getInt("Setting_Sound", 1), 0);
    EXPECT_EQ(Settings::getInt("Setting3DHookLogicSoul3"), 1);
}

TEST_F(SettingsPages, SlidersAndPresetsActAtOnceAndTicksOnClosing)
{
    Store::LoadData();
    // Counts how often the sound is set up anew: one move of the slider must cause one call.
    const Ref<Calls> applied = replace("UIMsgReceive", "SoundInit");
    const ValueList names = hear(LocalMsgType::SETTING_OTHER_NAME_ACTIVE);
    const auto page = openPage<Setting3DEffectData>(1278);
    page->barSound->setValue(0.125f);
    EXPECT_EQ(Store::soundValue, 0.125f);
    EXPECT_EQ(applied->made.size(), 1);
    // Half of the bar gives the whole number 7.
    page->barPeople->setValue(0.5f);
    EXPECT_THAT(read("PBplayer"), HasSubstr("7"));
    tap("均衡");
    // The distance is taken before the far view is chosen, and the camera then gets a second to
    // move. The size becomes 450 instead of the default 350, about 1.29 times as much, so a factor
    // of 1.2 leaves some room.
    const float distance = CameraController::_instance()->CurrentCameraDistance();
    tap("远景");
    pass(1);
    EXPECT_GT(CameraController::_instance()->CurrentCameraDistance(), distance * 1.2f);
    EXPECT_EQ(std::pair(Store::mQualityLevel, DisplayMap::GameCameraSize), std::pair(2, 450.f));
    tap("他人名字");
    tap("鲜花特效");
    // The tick is visible to the player but not yet in force; closing the page applies it.
    EXPECT_FALSE(Store::hideFlowerEffect);
    close();
    // The balanced preset gives 1110011, as for a device with 1000 MB. The two taps then flip the
    // second digit, the names, to 0 and the fifth, the flowers, to 1.
    EXPECT_EQ(storedHiding(), "1010111");
    EXPECT_EQ(Settings::getInt("Setting_Quality"), 2);
    EXPECT_EQ(Settings::getInt("Setting_Player_Value"), 7);
    // The names are announced once for the whole visit.
    EXPECT_EQ(names.size(), 1);

    openPage<Setting3DEffectData>(1278);
    // A tick means hidden: the flowers are ticked and the names are not.
    EXPECT_TRUE(shown("objGouCamera3") && shown("objGouFlowerEff") && !shown("objGouOtherName"));
    EXPECT_FALSE(shown("btnLogoutSDK"));
    tap("恢复默认");
    EXPECT_THAT(read("PBplayer"), HasSubstr("15"));
    // Restoring the defaults stores them at once, without waiting for the page to close.
    EXPECT_EQ(Settings::getInt("Setting_Player_Value"), 15);
    EXPECT_EQ(Settings::getFloat("Setting_Sound_Value"), 0.5f);
    EXPECT_EQ(Settings::getFloat("Setting_CAMERA_SIZE"), 350);
}

// Touches two ticks within a few frames and slightly off their middles; each touch must flip its
// own tick and leave the other alone. The second round repeats this on a screen of half the size.
TEST_F(SettingsPages, TakeQuickTapsOnNeighbouringTicks)
{
    const int width = Device::screenWidth(), height = Device::screenHeight();
    for (const int scale : {1, 2}) {
        // The size must be set before the page opens, as the places of the widgets are asked for
        // afterwards.
        Device::setup().screenWidth = width / scale;
        Device::setup().screenHeight = height / scale;
        const auto page = openPage<Setting3DEffectData>(1278);
        pass(1);
        const auto ticks = [&] {
            return std::pair(page->objGouOtherTitle->active(), page->objGouOtherSuiCong->active());
        };
        // The state is read anew in each round, because closing the page in the first round has
        // stored the flipped ticks.
        const auto [title, attendants] = ticks();
        // The offset shrinks with the screen, 12 pixels at full size and 6 at half, so both rounds
        // touch the same spot of the widget.
        touch(shown("othertitle"), -12.f / float(scale));
        touch(shown("othersuicong"), 12.f / float(scale));
        EXPECT_EQ(ticks(), std::pair(!title, !attendants)) << scale;
        close();
    }
    Device::setup().screenWidth = width;
    Device::setup().screenHeight = height;
}

TEST_F(SettingsPages, AutoCombatIsStoredAtEachTapAndBreaksDownForVipsOnly)
{
    hero().mVip = 0;
    const auto page = openPage<Setting3DHookData>(1280);
    for (const char* hidden : {"breakdown", "breakdownorangehufu"})
        page->node()->find(hidden)->setActive(true);  // as a script does
    // The prefix keeps the search within this page. The last tap asks for the breaking down, which
    // a player without VIP doesn't get.
    for (const char* option : {"原地战斗", "宠技二", "银两", "避开首领", "开启自动分解"})
        tap(Text("setting3dhook/") + option);
    frames();
    // Fighting on the spot excludes the two other ranges, so these are stored as off without being
    // tapped. The five breakdown options are off because the last tap was refused.
    EXPECT_THAT(switchedOff(), ElementsAre("rangemap", "rangescreen", "gold", "Soul2", "breakdown",
                                           "breakdowngreenblue", "breakdownpurple",
                                           "breakdownpurplehufu", "breakdownorangehufu"));
    EXPECT_EQ(std::tuple(Store::rangePoint, Store::avoidBoss, Store::hpPer, Store::mpPer),
              std::tuple(true, true, 0.8f, 1.f));
    // The refused tap has left a question on the screen, which must go before the page can be
    // tapped again.
    tap("取消");
    frames();

    hero().mVip = 1;
    tap("开启自动分解");
    // For a VIP the main switch brings three kinds with it, but the orange charms stay off until
    // they are tapped.
    EXPECT_THAT(switchedOff(),
                ElementsAre("rangemap", "rangescreen", "gold", "Soul2", "breakdownorangehufu"));
    tap("橙色护符");
    // Switching the main option off takes all kinds along, even the orange one that was chosen by
    // itself.
    tap("开启自动分解");
    EXPECT_FALSE(Store::breakDownOrangeHuFu || Store::breakDownPurple || Store::autoBreakDown);
}

TEST_F(SettingsPages, OfferTheBreakingDownOnceAScriptGivesItAnEffect)
{
    hero().mVip = 0;
    openPage<Setting3DHookData>(1280);
    EXPECT_FALSE(shown("自动分解（VIP）") || shown("开启自动分解"));
    close();

    // Stands for a script that gives the function an effect. From then on the page offers the
    // options, although it hid them a moment ago.
    replace("Setting3DStatic", "RefreshAutoBreakDown");
    // The change of VIP arrives as a message from the server and switches the breaking down on
    // without a visit to the page.
    reply(Id::cNotifyVipChange, 1, 1);
    EXPECT_TRUE(Store::autoBreakDown && Store::breakDownGreenBlue);
    openPage<Setting3DHookData>(1280);
    EXPECT_TRUE(shown("自动分解（VIP）"));
    for (const char* kind : {"绿、蓝装备", "紫色装备", "紫色护符", "橙色护符"})
        EXPECT_TRUE(shown(kind)) << kind;
    tap("开启自动分解");
    EXPECT_FALSE(Store::autoBreakDown || Store::breakDownGreenBlue);
}

TEST_F(SettingsPages, RemindersFollowTheirSwitchesAndSkipWhatIsNoTime)
{
    // Only the rows below may produce reminders, or the exact lists could not be compared.
    empty(JsonDB::private_notificationDBDict);
    // Row 300 names the days 2, 9 and 7: 9 is no day and is dropped, and 7 becomes 0. The day is
    // added to the id, which gives 302 and 307. Row 310 has no readable time and yields nothing.
    // The day 8 of row 320 makes a daily reminder, and row 330 is closed by default.
    for (const auto& [id, time, days] : {std::tuple(300, "20:30", "2;9;7"),
                                         {310, "noon", "1"},
                                         {320, "8:05", "8"},
                                         {330, "9:10", "1"}}) {
        private_notificationDB& notice = row(JsonDB::private_notificationDBDict, id);
        notice._id = id;
        notice._name = fmt::format("n{}", id);
        notice._time = time;
        notice._real_day = days;
        notice._default_open = id != 330;
    }
    Store::SetDefaultNotify();
    // Row 330 is missing here because it isn't open by default.
    EXPECT_THAT(weeklyReminders(), ElementsAre("302 n300 2 20:30 true", "307 n300 0 20:30 true"));
    EXPECT_THAT(Settings::getText("NOTIFY_DAILY_KEY"), HasSubstr(R"("hour":8,"minute":5)"));

    openPage<SettingsPageData>(1281);
    tap("setting3dnotify/Switch");
    close();
    Store::OnUIEnterGame();  // the player enters the game for the second time
    // The reminders of row 300 stay in the list but are disabled, so the player's choice survives
    // the second entry. Row 330 has now joined them.
    EXPECT_THAT(weeklyReminders(), ElementsAre("302 n300 2 20:30 false", "307 n300 0 20:30 false",
                                               "331 n330 1 9:10 true"));
    openPage<SettingsPageData>(1281);
    EXPECT_TRUE(shown("objOn"));
    tap("恢复默认");
    // The key ends with the id of the row. The switch that was turned off above is on again.
    EXPECT_EQ(Settings::getInt("Setting3DNotifyLeftItemLogic300"), 1);
}

TEST_F(SettingsPages, AKeyIsBoundAnewUnlessItIsTaken)
{
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    pass(3);  // the end of the loading switches the keys on
    // Listening starts after the keys have been switched on, so that the last message at the end
    // of the test comes from the page.
    const ValueList keysOn = hear(LocalMsgType::HOTKEYSTATE);
    const ValueList actions = hear(LocalMsgType::VMHotkey_Click);
    const auto page = openPage<Setting3DHotKeyData>(999);
    // The tap makes the page wait for a key. J, which the skill already has, F11 and Escape bind
    // nothing and leave it waiting, and there is only one notice in all.
    tap("setting3dhotkey/技能1");
    press(Key::J);
    press(Key::F11);
    press(Key::Escape);  // Escape closes windows at other times
    EXPECT_THAT(texts(notices), ElementsAre("请输入新的键位!"));
    press(Key::O);  // the key of the settings, which closes them at other times
    EXPECT_EQ(read("resultLabel"), "此键位已使用");
    // A refused key must leave no trace in the store.
    EXPECT_FALSE(Settings::has("技能1"));

    // The refusal has ended the waiting, so the skill must be tapped again.
    tap("setting3dhotkey/技能1");
    press(Key::Keypad1);
    EXPECT_EQ(read("技能1/hotkey"), "1");
    // 257 is the keypad's own code and not 49, the character code of 1, although the label shows
    // just the digit.
    EXPECT_EQ(make<hotKeyParam>()->技能1, 257) << "as after a restart";
    // The press that binds a key must not trigger the skill as well.
    EXPECT_THAT(actions.view(), IsEmpty());
    // J has lost its meaning, so of these two presses only the second triggers the skill.
    press(Key::J);
    press(Key::Keypad1);
    EXPECT_THAT(taken<int32_t>(actions), ElementsAre(1));

    tap("恢复默认");
    EXPECT_EQ(read("技能1/hotkey"), "J");
    EXPECT_EQ(VMHotkey::mHotKey->技能1, 106);
    // The page is closed while it still waits for a key. The last message must switch the keys on
    // again, or the player would be left without them.
    tap("setting3dhotkey/跳跃");
    close();
    EXPECT_TRUE(keysOn.back().to<bool>());
}

TEST_F(SettingsPages, OfflineCardsAddTimeOrShowWhereToGetThem)
{
    const auto page = openPage<Setting3DOfflineData>(1279);
    const int32_t held = ItemUtil::CountItemNumber(6102);
    // With a second of delay, both taps come before the first answer. The second tap must be
    // swallowed, so only one card is missing from the stack afterwards.
    server->latency = 1;
    tap("Use2");
    tap("Use2");
    EXPECT_EQ(sent<Plugin::Msg_C2S_Hook_Notify_Use_Plugin_Item>("plugin", 102)->nIndex, 2);
    pass(1);
    server->latency = 0;
    EXPECT_EQ(read("labelRemainTime"), "05:00:00");
    EXPECT_TRUE(shown(fmt::format("itemParent/{}", held - 1)));

    tap("Use4");
    // Two hours less 3.5 seconds leave 1:59:56.5, which is shown as 57.
    pass(3.5);
    EXPECT_EQ(read("labelRemainTimeDown"), "01:59:57");

    const Ref<Calls> tips = replace("PubItemInitData", "On_Click");
    // The card is taken from the hero's items and from the client's bag, so both sides agree that
    // there is none.
    hero().mItems.remove(ItemUtil::GetItemInBag(6103)->mPosition);
    client->BagItemDic.clear();
    // Fetches the requests made so far, so that the check below sees only what the next tap sends.
    requests();
    tap("Use3");
    frames();
    // Without a card the button shows where to get one and must not ask the server to use it.
    EXPECT_EQ(tips->made.size(), 1);
    EXPECT_THAT(requests(Id::cReqBagUseItem), IsEmpty());

    using Logic = LogicLibrary::Setting3DOfflineLogic;
    // Seconds are dropped: 3599 is 59 minutes and 59 seconds, of which 59 minutes remain. At 3600
    // the hours appear, even with 0 minutes.
    EXPECT_EQ(Logic::FormatTime2(3599) + Logic::FormatTime2(3600), "59分1小时0分");
}

TEST_F(SettingsPages, ASecondStatusCardAddsItsTimeWhichOutlastsAnAbsence)
{
    openPage<Setting3DOfflineData>(1279);
    // The first card gives two hours and the second adds half an hour. A little over two seconds
    // later 02:29:5 and one more digit remain; that digit is left open because it depends on the
    // frames.
    for (const char* use : {"Use4", "Use3"}) {
        tap(use);
        pass(1);
    }
    EXPECT_THAT(read("labelRemainTimeDown"), HasSubstr("02:29:5"));

    close();
    // Takes the running status from the hero, so the time shown below has to come from what the
    // server tells on entering.
    hero().mStatus.clear();
    openPage<Setting3DOfflineData>(1279);
    part<sandbox::OfflineServer>().onEnter(session());
    frames();
    EXPECT_THAT(read("labelRemainTimeDown"), HasSubstr("02:29:5"));
}

TEST_F(SettingsPages, TheTimeLeftAnswersACardFromAnyStack)
{
    openPage<Setting3DOfflineData>(1279);
    // From here on no answer comes by itself, so the test decides when the time arrives.
    silenceServer();
    for (const int32_t secondsLeft : {3600, 7200}) {
        // The page ignores taps while a card is unanswered. The second round can only send its
        // request if the message with the time has ended that wait.
        tap("Use1");
        frames();
        EXPECT_EQ(sent<Plugin::Msg_C2S_Hook_Notify_Use_Plugin_Item>("plugin", 102)->nIndex, 1);
        const auto info = make<Plugin::Msg_S2C_Hook_Send_Info>();
        info->nRemainTime = secondsLeft;
        replyToWindow(57, 2, info);
        pass(0.5);
    }
}

TEST_F(SettingsPages, AFingerPointsAtTheFirstCardWhileThereIsNeitherTimeNorOne)
{
    replace("ItemUtil", "CountItemNumber", 0);
    openPage<Setting3DOfflineData>(1279);
    EXPECT_TRUE(shown("objFingerLeft"));
    const auto info = make<Plugin::Msg_S2C_Hook_Send_Info>();
    // A single second is enough time to make the finger go away.
    info->nRemainTime = 1;
    replyToWindow(57, 2, info);
    EXPECT_FALSE(shown("objFingerLeft"));
}

TEST_F(SettingsPages, APickerRollsWithASwipe)
{
    openPage<Setting3DOfflineData>(1279);
    const auto picker = shown<Setting3DOfflineSlider>();
    std::vector<bool> steps;
    picker->stepped = [&](bool up) { steps.push_back(up); };
    const Vec2 start = sandbox::Finger::middleOf(picker->node());
    // Four swipes give three steps: 15 pixels are too short to count, and the sideways swipe rolls
    // the same way as the first.
    for (const Vec2 way : {Vec2{0, -40}, {0, 15}, {0, 40}, {-40, 0}}) {
        Input::feed(Touch{0, Phase::Began, start});
        frames(1);
        Input::feed(Touch{0, Phase::Ended, start + way});
        // The roll needs a moment to finish before the next swipe starts.
        pass(0.3);
    }
    EXPECT_THAT(steps, ElementsAre(true, false, true));
    // After the steps the label is back at its resting place, so the offsets have not added up.
    EXPECT_EQ(picker->labels[1]->node()->localPosition().y, -18);
}

TEST_F(SettingsPages, LeadBackToTheCharacters)
{
    openPage<Setting3DEffectData>(1278);
    tap("鲜花特效");
    // The page is left without its close button, yet the tick made just before must be stored.
    tap("返回登录");
    EXPECT_TRUE(until([] { return !Global::uiMsgReceive->isInGame; }, 5));
    frames();
    EXPECT_FALSE(shown("setting3deffect"));
    EXPECT_TRUE(storedFlag(Store::KEY_HIDE_FLOWER_EFFECT));
}

// The test starts itself again in a new process, as a player starts the game again. The new process
// gets the settings that the first one has left.
struct LeftSettings {
    static constexpr char variable[] = "SETTINGS_OF_THE_FIRST_START";

    LeftSettings()
    {
        // Runs before the game is set up, so that the game loads the copied file. copy_file fails
        // if there is a file at the target already, so the new process must start without one.
        if (earlier)
            std::filesystem::copy_file(earlier, file);
    }

    Text startAgain() const
    {
        const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
        // The sharding variables are removed because they could leave the only chosen test to
        // another shard, and the output variable because the new process would write over the
        // report of this one.
        const Text command = fmt::format(
            "env -u GTEST_TOTAL_SHARDS -u GTEST_SHARD_INDEX -u GTEST_OUTPUT {}='{}' '{}' "
            "--gtest_filter={}.{} 2>&1",
            variable, file, std::filesystem::read_symlink("/proc/self/exe").string(),
            test.test_suite_name(), test.name());
        Text output;
        if (FILE* const program = popen(command.c_str(), "r")) {
            // An int holds each character, so that EOF differs from every byte. If the program
            // can't be started, the output stays empty and the check of the caller fails.
            for (int c; (c = fgetc(program)) != EOF;)
                output += char(c);
            pclose(program);
        }
        return output;
    }

    // Null in the first process. In the second it is the path of the settings left behind, and the
    // test takes its role from that.
    const char* const earlier = std::getenv(variable);
    const Text file = Device::dataPath() + "/settings.json";
};

// The order of the bases matters: LeftSettings is constructed first and puts the file in place
// before SettingsPages sets up the game.
struct Restart : LeftSettings, SettingsPages {
    static void choose()
    {
        openPage<Setting3DEffectData>(1278)->barMusic->setValue(0.25f);
        // The list leads through three pages: the third and the last name but one open the next
        // page, so each page must keep its choices when it is left this way. The last tap waits
        // for the key that follows.
        for (const char* choice : {"均衡", "远景", "鲜花特效", "挂机设置", "整张地图", "快捷键",
                                   "setting3dhotkey/设置界面"})
            tap(choice);
        press(Key::U);
        close();
    }
};

TEST_F(Restart, KeepsWhatThePlayerHasSet)
{
    pass(3);  // the end of the loading switches the keys on
    if (!earlier) {
        choose();
        // Asking for one passed test also rules out a run in which the filter found none.
        EXPECT_THAT(startAgain(), HasSubstr("[  PASSED  ] 1 test"));
        return;
    }
    EXPECT_EQ(std::tuple(Store::musicValue, Store::mQualityLevel, DisplayMap::GameCameraSize),
              std::tuple(0.25f, 2, 450.f));
    EXPECT_TRUE(Store::hideFlowerEffect && Store::rangeMap);
    // The new key must open the settings by itself, or there would be no label to read.
    press(Key::U);
    EXPECT_EQ(read("设置界面/hotkey"), "U");
}

}
