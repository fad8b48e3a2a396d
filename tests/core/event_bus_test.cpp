/*
 * Checks the event bus: how MsgDispatch matches events to listeners, converts their parameter, and
 * behaves when listeners change during a delivery. An event sent with true as its last argument is
 * delivered at once, while others wait in a queue for the next frame. The Hearer writes each call
 * into a list owned by the fixture, so tests compare the order as well as the number of calls.
 * Later tests add scripts, patched methods and other threads as users of the same process-wide
 * bus.
 */
#include "core/model_manager.h"

#include "engine/reflection/registry.h"
#include "engine/scene/scene.h"
#include "engine/script/method_patch.h"

#include <gmock/gmock.h>

#include <thread>

using testing::ElementsAre;

namespace {

struct Note : Object {
    int number = 0;
};

// Writes down what it hears.
struct Hearer : ModelBase {
    std::vector<Text>& heard;
    // Runs once, in the middle of the next delivery, to let a test change listeners or send events
    // from inside a handler.
    std::function<void()> then = [] {};

    explicit Hearer(std::vector<Text>& heard) : heard(heard) {}
    void HearNumber(int number) { hear("number " + std::to_string(number)); }
    void HearText(const Text& text) { hear("text " + text); }
    void HearNote(const Ref<Note>& note) { hear("note " + std::to_string(note->number)); }
    void HearAnything(Value) { hear("anything"); }
    void HearCall() { hear("call"); }
    void hear(const Text& what)
    {
        heard.push_back(what);
        // Empties the action before running it. If it sends an event that this hearer also gets,
        // the nested call finds an empty action and doesn't start over.
        const auto now = std::exchange(then, [] {});
        now();
    }
    using Listener::listen;
    using Listener::unlisten;
};

struct EventBus : testing::Test {
    std::vector<Text> heard;
    Ref<Hearer> hearer = make<Hearer>(heard);

    void frame() { App::step(0.02); }
};

TEST_F(EventBus, GivesTheParameterInTheTypeThatTheMethodDeclares)
{
    const auto note = make<Note>();
    note->number = 3;
    hearer->listen("Test_Number", &Hearer::HearNumber);
    hearer->listen("Test_Text", &Hearer::HearText);
    hearer->listen("Test_Note", &Hearer::HearNote);
    hearer->listen("Test_Any", &Hearer::HearAnything);
    hearer->listen("Test_Any", &Hearer::HearCall);
    // The small unsigned number arrives as the int that HearNumber declares. The sender needn't
    // know the exact type, as long as the value can be converted.
    MsgDispatch::SendMsg("Test_Number", uint8_t(7), true);
    MsgDispatch::SendMsg("Test_Number", "no number", true);  // not heard, only logged
    MsgDispatch::SendMsg("Test_Text", "words", true);
    MsgDispatch::SendMsg("Test_Note", note, true);
    MsgDispatch::SendMsg("Test_Any", note, true);
    EXPECT_THAT(heard, ElementsAre("number 7", "text words", "note 3", "anything", "call"));
}

TEST_F(EventBus, KnowsNumbersFromTexts)
{
    hearer->listen(100, &Hearer::HearCall);
    // The text "100" and the number 100 are different events, so the listener isn't called.
    MsgDispatch::SendMsg("100", {}, true);
    EXPECT_TRUE(heard.empty());
    MsgDispatch::SendMsg(int64_t(100), {}, true);
    MsgDispatch::SendMsg(Value(int64_t(100)).to<EventId>(), {}, true);
    EXPECT_EQ(heard.size(), 2u);
    // Event numbers have to fit into 32 bits. Cutting 2^32 down would give 0 and reach the wrong
    // listeners, so it is refused.
    EXPECT_THROW(MsgDispatch::SendMsg(int64_t(1) << 32, {}, true), KindFault);
    // Texts are equal by content, whether they come from a literal or are put together at run
    // time.
    EXPECT_EQ(EventId("Chat_Send"), EventId(Text("Chat_") + "Send"));
}

TEST_F(EventBus, ScriptsGetTheNumberOrTheTextOfAnEvent)
{
    EXPECT_EQ(EventId(-219).toValue(), Value(-219));
    EXPECT_EQ(EventId("Chat_Send").toValue(), Value("Chat_Send"));
    EXPECT_EQ(EventId(Text("Chat_") + "Send").toValue(), Value("Chat_Send"));
    // The id of a reply is made of two numbers, either of which may be negative. It must come back
    // unchanged after its way through a script value.
    for (const EventId reply : {EventId::ofReply(7, 3), EventId::ofReply(-8, -4)})
        EXPECT_EQ(reply.toValue().to<EventId>(), reply);
}

TEST_F(EventBus, DeliversWhatWaitsWithTheNextFrame)
{
    hearer->listen("Test_Number", &Hearer::HearNumber);
    // Runs while event 1 is delivered. SendMsg puts 4 behind the waiting 3, and InsertMsg puts 2
    // before it. Both are still delivered in the same frame.
    hearer->then = [&] {
        MsgDispatch::SendMsg("Test_Number", 4);
        MsgDispatch::instance()->InsertMsg("Test_Number", 2);
    };
    MsgDispatch::SendMsg("Test_Number", 1);
    MsgDispatch::SendMsg("Test_Number", 3);
    EXPECT_TRUE(heard.empty());
    frame();
    EXPECT_THAT(heard, ElementsAre("number 1", "number 2", "number 3", "number 4"));
}

TEST_F(EventBus, LetsListenersComeAndGoWhileItCallsThem)
{
    const auto later = make<Hearer>(heard);
    hearer->listen("Test_Call", &Hearer::HearCall);
    later->listen("Test_Call", &Hearer::HearAnything);
    // During the outer event 6 the action removes both listeners, adds HearNumber and sends 5. The
    // inner event still calls the removed ones and also the new one, which gives "call",
    // "anything" and "number 5". The outer event then goes on with "anything" and doesn't call the
    // new listener.
    hearer->then = [&] {
        hearer->unlisten("Test_Call", &Hearer::HearCall);
        later->unlisten("Test_Call", &Hearer::HearAnything);
        hearer->listen("Test_Call", &Hearer::HearNumber);

        // An event that is sent while another one is delivered doesn't disturb that one.
        MsgDispatch::SendMsg("Test_Call", 5, true);
        heard.push_back("inner end");
    };
    MsgDispatch::SendMsg("Test_Call", 6, true);
    EXPECT_THAT(heard,
                ElementsAre("call", "call", "anything", "number 5", "inner end", "anything"));
    heard.clear();
    // The removals count once the outer delivery is over, so HearNumber alone is left.
    MsgDispatch::SendMsg("Test_Call", 7, true);
    EXPECT_THAT(heard, ElementsAre("number 7"));
}

TEST_F(EventBus, CallsWhoListensTwiceTwice)
{
    hearer->listen("Test_Call", &Hearer::HearCall);
    hearer->listen("Test_Call", &Hearer::HearCall);
    MsgDispatch::SendMsg("Test_Call", {}, true);
    EXPECT_EQ(heard.size(), 2u);
    // Listening isn't merged: each unlisten takes away one of the two entries, and the other still
    // hears the next event, making three calls in all.
    hearer->unlisten("Test_Call", &Hearer::HearCall);
    MsgDispatch::SendMsg("Test_Call", {}, true);
    EXPECT_EQ(heard.size(), 3u);
}

TEST_F(EventBus, ForgetsWhoIsGone)
{
    Ref<Hearer> last = make<Hearer>(heard);
    hearer->listen("Test_Call", &Hearer::HearCall);
    last->listen("Test_Call", &Hearer::HearCall);
    // The variable last holds the only Ref to that hearer, so clearing it ends the object while
    // the bus is between the two calls. The bus has to notice this and skip it.
    hearer->then = [&] { last = nullptr; };  // ends the listener that the bus would call next
    MsgDispatch::SendMsg("Test_Call", {}, true);
    EXPECT_EQ(heard.size(), 1u);
}

struct Panel1 : Component, Listener {
    int calls = 0;
    void onCreate() override { listen("Test_Panel", &Panel1::Hear); }
    void Hear() { ++calls; }
};

TEST_F(EventBus, EndsWithItsSceneObjects)
{
    const Ref<Panel1> panel = Node::create("panel")->add<Panel1>();
    // The Ref tests as false once its node is destroyed, so the count is read through a plain
    // pointer. This relies on the Ref still keeping the object in memory. The count stays 1, as
    // the second event no longer reaches the panel.
    Panel1* const kept = panel.get();
    MsgDispatch::SendMsg("Test_Panel", {}, true);
    destroyNow(panel->node());
    MsgDispatch::SendMsg("Test_Panel", {}, true);
    EXPECT_FALSE(panel);
    EXPECT_EQ(kept->calls, 1);
}

TEST_F(EventBus, ServesScriptsByName)
{
    struct Script : Callable {
        std::vector<Text>& heard;
        explicit Script(std::vector<Text>& heard) : heard(heard) {}
        Value call(std::span<const Value> arguments) override
        {
            heard.push_back("script " + arguments[0].to<Text>());
            return {};
        }
    };
    // Calls the bus by class and method name, as scripts do, so the conversion of the arguments
    // from Value is tested too.
    const auto bus = [](const char* method, std::initializer_list<Value> arguments) {
        Registry::callStatic("BrindleEngine.MsgDispatch", method, std::vector(arguments));
    };
    const auto script = make<Script>(heard);
    bus("AddListener", {"Test_Script", script});
    bus("AddListener", {int64_t(100100), script});
    bus("SendMsg", {"Test_Script", "a", true});
    // The script listens to 100100 as a 64-bit number and hears the event sent with an int: the
    // width doesn't matter.
    MsgDispatch::SendMsg(100100, "b", true);
    bus("RemoveListener", {"Test_Script", script});
    bus("SendMsg", {"Test_Script", "c", true});
    EXPECT_THAT(heard, ElementsAre("script a", "script b"));
    // The script refers to this test's list, and the bus outlives the test, so the listener must
    // be taken away by hand.
    bus("RemoveListener", {100100, script});
}

TEST_F(EventBus, GivesRepliesToAReplacedCommonLuaMsgInTheirTurn)
{
    struct Other : Object, Listener {
        std::vector<Text>& heard;
        explicit Other(std::vector<Text>& heard) : heard(heard) { listen(7, 3, &Other::hear); }
        void hear() { heard.push_back("other"); }
    };
    // Stands in for ModelBase's CommonLuaMsg. It notes the two numbers of the reply and then calls
    // the original with the same arguments; without that call the model's own listeners would hear
    // nothing.
    struct Script : Callable {
        const Class& type = *Registry::find("ModelBase");
        const engine::Method& method = *Registry::methods(type, "CommonLuaMsg").front().entry;
        std::vector<Text>& heard;
        explicit Script(std::vector<Text>& heard) : heard(heard) {}
        Value call(std::span<const Value> arguments) override
        {
            const auto reply = arguments[1].to<ValueMap>();
            heard.push_back(fmt::format("{}/{}", reply.at("windowid").to<int32_t>(),
                                        reply.at("talkid").to<int32_t>()));
            return reflect::MethodPatch::callOriginal(type, method, arguments);
        }
    };
    const auto first = make<Other>(heard);
    hearer->listen(7, 3, &Hearer::HearCall);
    hearer->listen(7, 3, &Hearer::HearCall);
    const auto last = make<Other>(heard);
    const auto script = make<Script>(heard);

    reflect::MethodPatch::install(script->type, script->method, script);
    MsgDispatch::SendMsg(EventId::ofReply(7, 3), {}, true);
    MsgDispatch::SendMsg(EventId::ofReply(-8, 4), {}, true);
    // The script is called once, at the place of the hearer's first listener, though the hearer
    // has two; the original method then serves both. The other objects, which are no models, keep
    // their turns before and after. The second reply has no listener and still reaches the script.
    EXPECT_THAT(heard, ElementsAre("other", "7/3", "call", "call", "other", "-8/4"));
    heard.clear();
    // The patch belongs to the class, not to one object, so it would stay in force for later tests
    // and lead to a script that uses this test's list.
    reflect::MethodPatch::remove(script->type, script->method);
    MsgDispatch::SendMsg(EventId::ofReply(7, 3), {}, true);
    EXPECT_THAT(heard, ElementsAre("other", "call", "call", "other"));
}

TEST_F(EventBus, TakesEventsFromAnyThread)
{
    constexpr int threads = 4, each = 5000;
    struct Counter : ModelBase {
        std::array<int, threads> next{};
        int total = 0, disorder = 0;
        void Count(int number)
        {
            // The number tells its sender and its place: 10009 is from thread 2 and must be the
            // one after 10008. Events of different threads may mix, but those of one thread must
            // come in the order they were sent.
            int& expected = next[size_t(number / each)];
            disorder += number % each != expected++;
            ++total;
        }
        Counter() { listen("Test_Count", &Counter::Count); }
    };
    const auto counter = make<Counter>();
    MsgModule& module = *MsgDispatch::instance();
    std::vector<std::jthread> senders;
    for (int thread = 0; thread < threads; ++thread)
        senders.emplace_back([thread] {
            for (int i = 0; i < each; ++i)
                MsgDispatch::SendMsg("Test_Count", thread * each + i);
        });
    // Delivers on this thread while the others still send, so that sending and delivering really
    // overlap for at least half of the 20000 events.
    while (counter->total < threads * each / 2)
        module.onFrame();
    // Destroying the threads joins them. Just then is the queue complete, and one more frame has
    // to deliver all that is left.
    senders.clear();
    module.onFrame();
    EXPECT_EQ(counter->total, threads * each);
    EXPECT_EQ(counter->disorder, 0);
}

}
