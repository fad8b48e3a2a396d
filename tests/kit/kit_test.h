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

// Stands in the place of a method, and writes down what it is called with: "slave 115".
struct Calls : Callable {
    Value call(std::span<const Value> given) override;

    Lines made;           // without the objects among the arguments
    ValueList arguments;  // of all calls, one after the other
    Value result;
};

// What all fixtures of the kit have: a held clock, a finger, rows, and ears on the bus and the log.
// A test that leaves an error in the log fails.
class KitTest : public testing::Test {
protected:
    KitTest();
    ~KitTest() override;

    static void frames(int count = 5);  // of 0.02 s; five do for a request and its answer
    static void pass(double seconds);
    static void passMidnight();  // from two seconds before to ten after
    static bool until(const std::function<bool()>& holds, double seconds = 30);  // false if never

    // Widgets are told as sandbox::Finger tells them: by name, by path or by caption.
    static void tap(const Ref<Node>& widget);  // in its middle, whatever lies there
    static void tap(std::string_view widget);  // fails where no finger can reach it
    static void type(std::string_view input, const Text& text);  // in the place of what it holds
    static Text read(const Ref<Node>& widget);                   // its label, without markup
    static Text read(std::string_view widget);                   // or "(not shown)"
    static Ref<Node> shown(std::string_view widget);             // or none
    template<class View>
    static Ref<View> shown()
    {
        return findNode("UI")->below<View>();
    }

    // The row of that key, made where it is missing.
    template<class Key, class Row>
    static Row& row(const Map<Key, Ref<Row>>& table, const std::type_identity_t<Key>& key)
    {
        if (!table.has(key))
            table.set(key, make<Row>());
        return *table.at(key);
    }
    static void empty(const auto&... tables) { (tables.clear(), ...); }
    static itemdefDB& defineItem(int32_t type);  // an empty row, as the client knows items
    static void tip(const Text& key, const Text& text);
    static void tips(std::initializer_list<const char*> keys);  // each says "<key>"
    static void setting(const Text& key, const Text& text);

    ValueList hear(EventId event) const;  // fills with its parameters from now on
    // Empties what was heard, and gives it in that type.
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

    Lines errors();                           // the log's, since the last call
    void allowError(const Text& words = {});  // lines that hold them; without any, all lines

private:
    sandbox::HeldClock clock_;
    Ref<Node> ears_;
    std::vector<const Method*> replaced_;
    Lines errors_, allowedErrors_;
};
