#pragma once

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/text/format_text.h"
#include "engine/names.h"
#include "engine/reflection/registry.h"
#include "sandbox/tour/held_clock.h"
#include "tables/itemdefDB.h"

#include <gmock/gmock.h>

using Lines = std::vector<Text>;

// Takes the place of a method, and writes down the arguments of each call, such as "slave 115".
struct Calls : Callable {
    Value call(std::span<const Value> given) override;

    Lines made;           // a line for each call, without objects
    ValueList arguments;  // of all calls, one after the other
    Value result;
};

// The base of all fixtures of the kit. It holds the clock, taps like a player, changes rows of the
// tables, and hears events and the log. A test that leaves an error in the log fails.
class KitTest : public testing::Test {
protected:
    KitTest();
    ~KitTest() override;

    static void frames(int count = 5);  // 0.02 s each; five bring the answer to a request
    static void pass(double seconds);
    static void passMidnight();  // from two seconds before midnight to ten after
    // Runs until `holds` is true. Returns false if it isn't after so many seconds.
    static bool until(const std::function<bool()>& holds, double seconds = 30);

    // A text names a widget as for sandbox::Finger: by name, by path or by caption.
    static void tap(const Ref<Node>& widget);  // in its middle, whatever lies there
    // Fails where no finger can reach it, and names the caller's line.
    static void tap(std::string_view widget, const char* file = __builtin_FILE(),
                    int line = __builtin_LINE());
    // Replaces what the input holds.
    static void type(std::string_view input, const Text& text, const char* file = __builtin_FILE(),
                     int line = __builtin_LINE());
    static Text read(const Ref<Node>& widget);        // its label without markup
    static Text read(std::string_view widget);        // "(not shown)" if the widget is hidden
    static Ref<Node> shown(std::string_view widget);  // none if the widget is hidden
    template<class View>
    static Ref<View> shown()
    {
        return findNode("UI")->below<View>();
    }

    // Returns the row with that key. A missing row is added.
    template<class Key, class Row>
    static Row& row(const Map<Key, Ref<Row>>& table, const std::type_identity_t<Key>& key)
    {
        if (!table.has(key))
            table.set(key, make<Row>());
        return *table.at(key);
    }
    static void empty(const auto&... tables) { (tables.clear(), ...); }
    static itemdefDB& defineItem(int32_t type);  // adds an item with an empty row
    static void tip(const Text& key, const Text& text);
    static void tips(std::initializer_list<const char*> keys);  // gives each key the text "<key>"
    static void setting(const Text& key, const Text& text);

    ValueList hear(EventId event) const;  // a list that gets the parameter of each such event
    // Returns the parameters that were heard, as values of that type, and empties the list.
    template<class T>
    static std::vector<T> taken(const ValueList& heard)
    {
        std::vector<T> values;
        for (const Value& value : heard)
            values.push_back(value.to<T>());
        heard.clear();
        return values;
    }
    static Lines texts(const ValueList& values);
    Ref<Calls> replace(const char* className, const char* methodName, const Value& result = {});

    Lines errors();                           // returns the log's errors since the last call
    void allowError(const Text& words = {});  // allows errors with these words, or all errors

private:
    sandbox::HeldClock clock_;
    Ref<Node> ears_;
    std::vector<const Method*> replaced_;
    Lines errors_, allowedErrors_;
};
