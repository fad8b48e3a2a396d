/*
 * Collects what the game's loggers hand to the engine's log and checks its text, its level and the
 * caller it names. Lines wait in the engine until Log::deliver passes them to the listeners, so
 * each test writes, delivers and then compares. Lines from other threads take one step more:
 * ThreadLogger holds them until a frame runs on the main thread. The fixture sets the main thread,
 * listens during the test and switches the demo mode off again.
 */
#include "core/diagnostics/log.h"
#include "core/diagnostics/thread_logger.h"
#include "core/game_config.h"

#include "engine/scene/scene.h"
#include "ui/kit/tabs.h"

#include <gmock/gmock.h>

#include <thread>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::Pair;

namespace {

// Collects what reaches the engine's log.
struct LogLines : testing::Test {
    std::vector<std::pair<LogType, Text>> lines;
    // Kept as a member because the same callback is needed to remove it. It leaves out the second
    // text, the place of the fault, which one test below collects for itself.
    Callback<Text, Text, LogType> collect = [this](const Text& text, const Text&, LogType type) {
        lines.emplace_back(type, text);
    };

    // Lines still waiting from earlier are delivered before the collector is added, so that they
    // don't count as this test's.
    void SetUp() override
    {
        LoggerHelper::IsMainThread();  // makes this thread the main one
        engine::Log::deliver();
        engine::Log::received().add(collect);
    }
    // The callback holds a pointer to this fixture, so it may not stay in the log after the test.
    void TearDown() override
    {
        engine::Log::received().remove(collect);
        GameConfigManager::SET_BQ_DEMO(false);
    }
    // Writes one line of each level. The false leaves the caller out of the text, so that the
    // patterns can name the whole line.
    void writeAll()
    {
        LoggerHelper::Debug("d");
        LoggerHelper::Info("i");
        LoggerHelper::Warning("w", {}, false);
        LoggerHelper::Error("e", {}, false);
        LoggerHelper::Critical("c", {}, false);
        LoggerHelper::Except(Fault("broken"), "x");
        engine::Log::deliver();
    }
};

// Each dot stands for one character of the date and time. A pattern has to match a line from end
// to end, so anything extra in it fails.
constexpr char stamp[] = R"(\[LoggerHelper\]....-..-.. ..:..:..,... )";

TEST_F(LogLines, HaveAStampALevelAndAText)
{
    // Without the demo mode, only the warning and the error would come through.
    GameConfigManager::SET_BQ_DEMO(true);
    writeAll();
    const Text start = stamp;
    // Critical lines and exceptions reach the engine as plain ones, so their level is found only
    // in the text. Debug lines also carry a running number, whose value is left open.
    EXPECT_THAT(
        lines,
        ElementsAre(Pair(LogType::Plain, MatchesRegex(start + R"(\[DEBUG\]: d Index = [0-9]+)")),
                    Pair(LogType::Plain, MatchesRegex(start + R"(\[INFO\]: i)")),
                    Pair(LogType::Warning, MatchesRegex(start + R"(\[WARNING\]: w)")),
                    Pair(LogType::Error, MatchesRegex(start + "\\[ERROR\\]: e\n")),
                    Pair(LogType::Plain, MatchesRegex(start + "\\[CRITICAL\\]: c\n")),
                    Pair(LogType::Plain, MatchesRegex(start + "\\[EXCEPT\\]: x\nbroken"))));
}

TEST_F(LogLines, OfOtherValuesAreTextsAndOfObjectsTheirClass)
{
    // An object's class is written and not its name, so lonely doesn't appear.
    const Ref<Node> node = Node::createTemplate("lonely");
    for (const Value& message : {Value(7), Value(node)})
        LoggerHelper::Warning(message, {}, false);
    engine::Log::deliver();
    EXPECT_THAT(lines, ElementsAre(Pair(LogType::Warning, testing::EndsWith(": 7")),
                                   Pair(LogType::Warning, testing::EndsWith(": engine.Node"))));
}

TEST_F(LogLines, ReleasesWriteWarningsAndErrorsOnly)
{
    // The demo mode is off here, and even critical lines and exceptions are left out.
    writeAll();
    EXPECT_THAT(lines, ElementsAre(Pair(LogType::Warning, HasSubstr(": w")),
                                   Pair(LogType::Error, HasSubstr(": e"))));
}

TEST_F(LogLines, NameTheirCaller)
{
    // The warning is written before the logger is asked for and waits until then. The frame passes
    // it on, so the caller named is onFrame and not this test.
    ThreadLogger::Warn("from a thread");
    ThreadLogger::Instance();
    App::step(0.02);
    engine::Log::deliver();
    EXPECT_THAT(lines,
                testing::Contains(
                    Pair(LogType::Warning, HasSubstr("ThreadLogger.onFrame(): ThreadWarn:from"))));
}

TEST_F(LogLines, OfAFunctionWithoutANameNameWhoCalledIt)
{
    const Ref<Node> node = Node::create("caller");
    // The lambda is called at once and gone before the routine ends, so it must capture nothing.
    // The routine runs as it is started, which is why no frame is needed before the node is
    // destroyed.
    node->add<Component>()->startRoutine([]() -> Routine {
        LoggerHelper::Warning("w");
        co_return;
    }());
    destroyNow(node);
    engine::Log::deliver();
    EXPECT_THAT(lines, ElementsAre(Pair(LogType::Warning,
                                        MatchesRegex(R"(.*: engine\.[A-Za-z.]+\(\): w)"))));
}

TEST_F(LogLines, OfErrorsNameTheFunctionsOnTheWay)
{
    const Ref<Node> node = Node::create("caller");
    node->add<Component>()->startRoutine([]() -> Routine {
        LoggerHelper::Error("e");
        co_return;
    }());
    destroyNow(node);
    engine::Log::deliver();
    // An assertion and not an expectation, because the next line reads the first entry.
    ASSERT_EQ(lines.size(), 1);
    // The stack begins after the first line break. It should hold plain function names from the
    // inside out, without parameters, template arguments or functions of the standard library.
    const Text stack = lines[0].second.substr(lines[0].second.find('\n'));
    EXPECT_THAT(stack, HasSubstr("\nengine::Agenda::start\nengine::Component::startRoutine\n"));
    EXPECT_THAT(stack, testing::Not(testing::ContainsRegex("std::|[(<]")));
}

// The log tells which function has used a missing widget, and who called that function.
TEST_F(LogLines, OfFaultsNameTheFunctionsOnTheWay)
{
    Text place;
    // The place comes as the second text, which the fixture's collector drops. This callback
    // refers to a local variable and is therefore removed before the test ends.
    const Callback<Text, Text, LogType> keep = [&](const Text&, const Text& where, LogType) {
        place = where;
    };
    engine::Log::received().add(keep);
    // The tab list holds an empty reference, so markTabs fails inside markTab. The guard catches
    // the fault and logs it under the name given, which then heads the list of functions.
    guard("a panel", [] { markTabs({Ref<Sprite>()}, 0); });
    engine::Log::deliver();
    engine::Log::received().remove(keep);
    EXPECT_THAT(lines, ElementsAre(Pair(LogType::Exception, "a Sprite was none")));
    EXPECT_THAT(place, testing::StartsWith("a panel\n    at markTab\n    at markTabs\n"));
}

TEST_F(LogLines, OfOtherThreadsWaitForTheNextFrame)
{
    const Ref<ThreadLogger> logger = ThreadLogger::Instance();
    // Joining at once makes sure that the thread has written its lines before the log is
    // delivered. What is missing then is held back, and not merely late.
    std::jthread([] {
        LoggerHelper::Error("lost");
        LoggerHelper::Debug("unseen");
    }).join();
    engine::Log::deliver();
    EXPECT_THAT(lines, ElementsAre());
    App::step(0.02);
    engine::Log::deliver();
    EXPECT_THAT(lines, testing::Contains(Pair(LogType::Error, HasSubstr("ThreadError:lost"))));

    // What is written while no logger lives is dropped: a new logger, a frame and a delivery don't
    // bring it back.
    destroyNow(logger->node());
    lines.clear();
    std::jthread([] { LoggerHelper::Error("too late"); }).join();
    ThreadLogger::Instance();
    App::step(0.02);
    engine::Log::deliver();
    EXPECT_THAT(lines, ElementsAre());
}

TEST_F(LogLines, CountAnErrorThatComesBackInEachFrame)
{
    // The console and the listeners are treated differently. The console prints the error with its
    // place once and later only a count, and the last frames up to the twentieth add no further
    // line. The listeners still get all 20.
    testing::internal::CaptureStderr();
    for (int frame = 0; frame < 20; ++frame)
        engine::Log::exception(Fault("the lamp is gone"), "a frame");
    const Text printed = testing::internal::GetCapturedStderr();
    EXPECT_THAT(printed, testing::StartsWith("Error: the lamp is gone in a frame"));
    EXPECT_THAT(printed, testing::EndsWith("\nError: the lamp is gone (10 times in a row)\n"));
    EXPECT_EQ(printed.find("a frame"), printed.rfind("a frame"));
    engine::Log::deliver();
    EXPECT_EQ(lines.size(), 20);
}

}
