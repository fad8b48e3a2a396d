/*
 * Checks how calls from the device and postponed work reach the main thread. The fixture puts in a
 * clock that stands still, so time passes only by the seconds given to frame(), which steps the
 * application and hands back what was noted. Device calls are made on a second thread, through the
 * listener objects that a DeviceSpy has caught. The expected lists thus prove both the order and
 * the thread. The last two tests need no fixture: they cover the JSON of a user record and the
 * choice of a texture family.
 */
#include "core/text/json.h"
#include "device/channel_agent.h"
#include "device/dialog_manager.h"
#include "device/gui_info.h"
#include "device/scheduler.h"
#include "device/voice.h"
#include "engine/base/clock.h"
#include "engine/scene/scene.h"
#include "tests/boot/device_spy.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

#include <thread>

using namespace Orvel;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct DeviceBridge : testing::Test {
    std::vector<Text> ran;
    const std::thread::id mainThread = std::this_thread::get_id();
    const Ref<Scheduler> scheduler = Scheduler::Instance();

    // Makes a clock that only the steps of the test move.
    DeviceBridge()
    {
        Clock::use({[] { return 0.0; }, [] { return int64_t(0); }});
        frame();
    }
    ~DeviceBridge() override
    {
        // Listeners and tasks left over from a test refer to this fixture, so the scheduler's node
        // has to go while the fixture still exists.
        destroyNow(scheduler->node());
        Clock::use(Clock::systemTime());
        Clock::setTimeScale(1);
    }

    void note(const Text& what)
    {
        // A call on the wrong thread replaces the text, so the comparison of the lists fails
        // without a check in each test.
        ran.push_back(std::this_thread::get_id() == mainThread ? what : "on another thread");
    }
    Callback<> noting(const Text& what)
    {
        return [=, this] { note(what); };
    }
    // Emptying the list lets each result hold only what came since the frame before. A callback
    // that ran too early, straight from callFromDevice(), would show up here too.
    std::vector<Text> frame(double seconds = 0.02)
    {
        App::step(seconds);
        return std::exchange(ran, {});
    }
    static void callFromDevice(const Value& listener, const Text& method,
                               const ValueList& arguments = {})
    {
        // The temporary thread is joined at the end of this statement. So the arguments outlive
        // the call, and successive calls keep their order.
        std::jthread([&] { listener.to<Ref<HostClass>>()->call(method, arguments); });
    }
};

TEST_F(DeviceBridge, AFrameRunsListenersThenPostedThenDelayedTasksWhateverFails)
{
    Scheduler::Delay(noting("late"), 1.5f);
    Scheduler::Delay(noting("due second"), 0.01f);
    Scheduler::Delay(noting("due first"), 0);
    // The inner task is added while tasks are running and has to wait for the next frame.
    Scheduler::Delay([&] { Scheduler::Delay(noting("from a task")); });
    Scheduler::Delay(noting("next frame"));
    Scheduler::PostTask([] { throw Fault("a broken task"); });
    Scheduler::PostTask(noting("posted"));
    const auto listener = Scheduler::AddFrameListener(noting("listener"));
    // Delays must come due even while game time stands still.
    Clock::setTimeScale(0);

    // Tasks without a delay precede the timed ones, which run in the order they were added and not
    // by their due time: 0.01 comes before 0.
    EXPECT_THAT(frame(),
                ElementsAre("listener", "posted", "next frame", "due second", "due first"));
    Scheduler::RemoveFrameListener(listener);
    // After 0.02 + 1.4 = 1.42 seconds the delay of 1.5 is still running; another 0.1 makes 1.52
    // and ends it.
    EXPECT_THAT(frame(1.4), ElementsAre("from a task"));
    EXPECT_THAT(frame(0.1), ElementsAre("late"));
    EXPECT_THAT(frame(), IsEmpty());
}

TEST_F(DeviceBridge, FrameListenersMayFailLeaveAndBringOthers)
{
    Ref<Scheduler::FrameListener> leaving, next;
    const auto failing = Scheduler::AddFrameListener([&] {
        note("fails");
        throw Fault("a broken listener");
    });
    // This listener goes on using its captures after removing itself, so its callback must stay
    // alive until it returns. The listener removed along with it no longer runs, while the new one
    // still runs in the same frame.
    leaving = Scheduler::AddFrameListener([&] {
        Scheduler::RemoveFrameListener(leaving);
        Scheduler::RemoveFrameListener(next);
        Scheduler::AddFrameListener(noting("new"));
        note("leaves");
    });
    next = Scheduler::AddFrameListener(noting("removed"));

    EXPECT_THAT(frame(), ElementsAre("fails", "leaves", "new"));
    Scheduler::RemoveFrameListener(failing);
    EXPECT_THAT(frame(), ElementsAre("new"));
}

TEST_F(DeviceBridge, TasksOfManyThreadsAllArriveInTheOrderOfEach)
{
    constexpr int threadCount = 4, taskCount = 2000;
    std::array<std::vector<int>, threadCount> arrived;
    std::atomic<int> finished = 0;
    std::vector<std::jthread> threads;
    for (std::vector<int>& ofThread : arrived)
        threads.emplace_back([&] {
            // Only the tasks touch the lists, and they run on the main thread, so the lists need
            // no lock.
            for (int i = 0; i < taskCount; ++i)
                Scheduler::PostTask([&ofThread, i] { ofThread.push_back(i); });
            ++finished;
        });
    while (finished < threadCount)
        frame();
    // The last tasks may have been posted after the final frame of the loop had collected its
    // share.
    frame();

    for (const std::vector<int>& ofThread : arrived) {
        EXPECT_EQ(ofThread.size(), taskCount);
        EXPECT_TRUE(std::ranges::is_sorted(ofThread));
    }
}

TEST_F(DeviceBridge, TheChannelIsHeardOnTheMainThreadInTheOrderItSpoke)
{
    const DeviceSpy channel("com.orvel.channel.ChannelAgent", true);
    ChannelAgent::GetAgentID();
    ChannelAgent::GetInitUrl();
    EXPECT_THAT(channel.methods(),
                ElementsAre("getInstance", "setEventListener", "getAgentID", "getInitUrl"));
    const Value listener = channel.take("setEventListener").at(0)[0];

    // This login is delivered in a frame without listeners and is lost, not kept for those who
    // come later.
    callFromDevice(listener, "onLogin", {"nobody listens"});
    frame();
    callFromDevice(listener, "onLogout");
    callFromDevice(listener, "onLogin", {"ann"});
    callFromDevice(listener, "onCommonSToU", {"CheckAge", "1|0"});
    callFromDevice(listener, "onInitialized", {false});
    callFromDevice(listener, "onExit");
    // The listeners are added after the device has spoken but before the frame that delivers, so
    // they hear everything, in the device's order and not in that of their adding.
    ChannelAgentEvent::InitializedEvent.add({scheduler, [&](bool ok) { note(textOf(ok)); }});
    ChannelAgentEvent::LoginEvent.add({scheduler, [&](const Text& data) { note(data); }});
    ChannelAgentEvent::LogoutEvent.add({scheduler, noting("logout")});
    ChannelAgentEvent::ExitEvent.add({scheduler, noting("exit")});
    ChannelAgentEvent::CommonEvent.add(
        {scheduler, [&](const Text& key, const Text& value) { note(key + "=" + value); }});

    EXPECT_THAT(frame(), ElementsAre("logout", "ann", "CheckAge=1|0", "False", "exit"));
}

TEST_F(DeviceBridge, ADialogRunsOnlyTheButtonThatWasPressed)
{
    const DeviceSpy dialogs("com.orvel.android.DialogManager", false);
    DialogManager::ShowConfirm("Leave", "Really?", "Yes", noting("yes"), "No", noting("no"));
    const ValueList shown = dialogs.take("showConfirm").at(0);
    // Index 4 holds the caption of the second button and index 5 its listener.
    EXPECT_EQ(shown[4], Value("No"));

    callFromDevice(shown[5], "onPick");
    EXPECT_THAT(frame(), ElementsAre("no"));
}

TEST_F(DeviceBridge, TheEndOfAVoiceMessageGoesToTheLatestPlayback)
{
    const DeviceSpy player("com.orvel.android.AudioPlayer", false);
    AudioPlayer::Play("first.wav", noting("first"));
    callFromDevice(player.take("setListener").at(0)[0], "onComplete");
    // The end of the first message is still waiting for a frame, so it reaches the callback that
    // is set by then. The listener is not registered again, as the list of methods shows.
    AudioPlayer::Play("second.wav", noting("second"));

    EXPECT_THAT(frame(), ElementsAre("second"));
    EXPECT_THAT(player.methods(), ElementsAre("play", "play"));
}

TEST(ChannelUserInfo, NoNameCanBreakOrAddAMember)
{
    const auto info = make<ChannelUserInfo>();
    // Unescaped, the quote would end the name and the rest would pass for members of its own,
    // among them a second RoleID.
    info->GuildName = "a\", \"RoleID\": 1, \"x\": \"\\\n";
    info->RoleID = 7;

    const ValueMap json = parseJson(info->GetJson()).to<ValueMap>();
    EXPECT_EQ(json.size(), 17);
    EXPECT_EQ(json.at("GuildName"), Value(info->GuildName));
    EXPECT_EQ(json.at("RoleID"), Value(7));
}

TEST(GUIInfo, NamesTheFirstTextureFamilyThatTheChipKnows)
{
    using enum GUIInfo::Support;
    const TemporaryFolder settings;
    EXPECT_EQ(GUIInfo().getSupportType(), RGB16);
    // The rank of the family decides, not its place in the text: ASTC wins although etc2 stands
    // before it.
    for (const auto& [chip, family] : {std::pair{"GL_etc2 GL_ASTC_ldr", ASTC},
                                       {"compression_ATITC s3tc", ATC},
                                       {"GL_etc2", ETC2},
                                       {"GL_depth24", RGB16}}) {
        Settings::set("GPUInfo", chip);
        EXPECT_EQ(GUIInfo().getSupportType(), family) << chip;
    }
}

}
