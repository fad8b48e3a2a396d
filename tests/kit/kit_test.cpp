/*
 * Lets a test act as the player on a clock that it steps itself, change table rows, and listen to
 * events and the log. Log errors gather in `errors_` until errors() takes them, and the destructor
 * fails the test for those that are left and not allowed. The listeners are tied to the node
 * `ears_`, and replaced methods are noted in `replaced_`, so that the destructor can undo both.
 */
#include "tests/kit/kit_test.h"

#include "engine/base/log.h"
#include "engine/platform/input.h"
#include "engine/script/method_patch.h"
#include "engine/widgets/label.h"
#include "net/client_state.h"
#include "protocol/records/item_def.h"
#include "sandbox/tour/finger.h"
#include "tables/global_configDB.h"
#include "tables/words_configDB.h"

namespace Finger = sandbox::Finger;

Value Calls::call(std::span<const Value> given)
{
    arguments.addAll(ValueList(given));
    // Each call adds a line, even an empty one, so the size of `made` is the number of calls.
    // Objects are missing from the line but are kept in `arguments`.
    Text& line = made.emplace_back();
    for (const Value& argument : given)
        if (argument.kind() != Kind::Reference)
            line += (line.empty() ? "" : " ") + textOf(argument);
    return result;
}

KitTest::KitTest() : ears_(Node::createTemplate("Ears"))
{
    // A fixed seed gives each test the same random numbers on every run.
    Random::seed(1);
    Log::received().add({ears_, [this](const Text& line, const Text&, LogType type) {
                             if (type >= LogType::Error)
                                 errors_.push_back(line);
                         }});
}

KitTest::~KitTest()
{
    Lines unexpected = errors();
    for (const Text& words : allowedErrors_)
        std::erase_if(unexpected, [&](const Text& line) { return line.find(words) != Text::npos; });
    EXPECT_THAT(unexpected, testing::IsEmpty()) << "The log has errors.";
    // The replacements belong to the class and not to this fixture, so they would otherwise last
    // into the next test.
    for (const Method* method : replaced_)
        reflect::MethodPatch::remove(*method);
    destroyNow(ears_);
}

void KitTest::frames(int count)
{
    while (count-- > 0)
        sandbox::HeldClock::step();
}

void KitTest::pass(double seconds)
{
    // Rounds up to whole steps, so 0.25 takes three steps of 0.1 s.
    for (; seconds > 0; seconds -= 0.1)
        sandbox::HeldClock::step(0.1);
}

void KitTest::passMidnight()
{
    sandbox::HeldClock::turnTo(23, 59, 58);
    pass(12);
}

bool KitTest::until(const std::function<bool()>& holds, double seconds)
{
    // The condition is checked before the time, so one that already holds costs no frame, and the
    // last check comes after the end has passed.
    for (const double end = Clock::realTime() + seconds; !holds(); frames(1))
        if (Clock::realTime() > end)
            return false;
    return true;
}

void KitTest::tap(const Ref<Node>& widget)
{
    static int32_t finger = 0;
    ++finger;  // a new finger never makes the second of two quick taps
    const Vec2 place = Finger::middleOf(widget);  // the finger stays there if the widget goes
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        engine::Input::feed(engine::Touch{finger, phase, place});
        frames(1);
    }
}

// Ends the message of a failed tap, such as "ok is covered by mask".
static Text whyUnreached(const Ref<Node>& widget)
{
    if (!widget)
        return " isn't shown";
    const Ref<Node> hit = engine::Ui::nodeAt(Finger::middleOf(widget));
    return " is covered by " + (hit ? hit->name() : "nothing");
}

void KitTest::tap(std::string_view widget, const char* file, int line)
{
    const testing::ScopedTrace caller(file, line, "tap");
    const auto isReached = [&] { return bool(Finger::reachable(widget)); };
    // A widget that is still hidden or covered gets two seconds to come free. A failed assertion
    // leaves only this function, so the calling test goes on without the tap.
    ASSERT_TRUE(until(isReached, 2)) << widget << whyUnreached(shown(widget));
    tap(Finger::reachable(widget));
    frames();
}

void KitTest::type(std::string_view input, const Text& text, const char* file, int line)
{
    tap(input, file, line);
    Finger::replaceTyped(text);
    frames(2);
}

Text KitTest::read(const Ref<Node>& widget)
{
    return Label::strip(widget->below<Label>(true)->text());
}

Text KitTest::read(std::string_view widget)
{
    return Finger::read(widget);
}

Ref<Node> KitTest::shown(std::string_view widget)
{
    return Finger::shown(widget);
}

itemdefDB& KitTest::defineItem(int32_t type)
{
    const auto definition = make<itemdefDB>();
    definition->_item_id = type;
    // The item must be known in the table and in the client's own map. A second call for the same
    // type replaces both entries, so fields should then be set through the newer reference.
    JsonDB::itemdefDBDict.set(type, definition);
    ClientState::mItemDesp2.set(type, make<InterMsg::InterItemDef>(type, definition));
    return *definition;
}

void KitTest::tip(const Text& key, const Text& text)
{
    row(JsonDB::words_configDBDict, key)._content = text;
}

void KitTest::tips(std::initializer_list<const char*> keys)
{
    for (const char* key : keys)
        tip(key, Text("<") + key + ">");
}

void KitTest::setting(const Text& key, const Text& text)
{
    row(JsonDB::global_configDBDict, key)._var = text;
}

ValueList KitTest::hear(EventId event) const
{
    // Copies of a ValueList share their contents, so the lambda can hold one by value and still
    // fill the list that the caller has.
    const ValueList heard;
    MsgDispatch::AddListener(
        event, Callback<Value>(ears_, [heard](const Value& param) { heard.add(param); }));
    return heard;
}

Lines KitTest::texts(const ValueList& values)
{
    Lines lines;
    for (const Value& value : values)
        lines.push_back(textOf(value));
    return lines;
}

Ref<Calls> KitTest::replace(const char* className, const char* methodName, const Value& result)
{
    // A misspelt or renamed method stops the test here, before the lookup below relies on finding
    // it.
    if (!Registry::has(className, methodName))
        throw NameFault(Text("no method ") + className + "." + methodName);
    // If the name has several methods, only the first is replaced.
    const Member<Method> method = Registry::methods(*Registry::find(className), methodName)[0];
    const auto calls = make<Calls>();
    calls->result = result;
    reflect::MethodPatch::install(*method.owner, *method.entry, calls);
    replaced_.push_back(method.entry);
    return calls;
}

Lines KitTest::errors()
{
    // Lines that still wait in the log must reach the listener first, or they would be missing
    // from the result.
    Log::deliver();
    return std::exchange(errors_, {});
}

void KitTest::allowError(const Text& words)
{
    // Empty words are found in every line, so the default argument allows all errors.
    allowedErrors_.push_back(words);
}
