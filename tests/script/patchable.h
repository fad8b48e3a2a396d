/*
 * Declares small classes that stand in for the client's own in the script tests. Between them they
 * cover the shapes a binding must handle: virtual, static, private and overloaded methods, results
 * by value and by reference, callbacks, containers and constants. The derived classes show what
 * happens to inherited methods.
 */
#pragma once

#include "engine/base/callback.h"
#include "engine/base/containers.h"
#include "engine/base/object.h"
#include "net/changed_item.h"

namespace Patchable {

using namespace engine;

struct Price {
    Text currency;
    int amount = 0;
};

class Item : public Object {
public:
    explicit Item(Text name = "Ring");
    ~Item() override;

    Text name;
    int count = 1;
    List<int> marks;
    Map<Text, Ref<Item>> parts;
    Map<int, Text> places;
    Callback<int> changed;
    // Shared by all items and raised by the constructor, so a test that needs a fixed value sets
    // it first.
    static int made;
    static constexpr char kind[] = "treasure";
    static constexpr int sizes[] = {16, 18};

    virtual Text title() const;
    void hook();
    bool offer(int count, const Text& to);
    Price price() const;
    Ref<Item> self();
    const Text& label() const;
    bool isLike(const Item& other) const;
    void addTo(Text& list) const;
    int weigh(int factor);
    int weigh(const Text& unit);
    void eachMark(Callback<int> told);
    int& firstMark();
    static int tax(int amount);
    static int countPlaces(const Map<int, Text>& places);
    // These three differ only in what their lists hold, so a Lua table has to be looked into to
    // choose one.
    static Text sort(const List<Ref<Item>>& items);
    static Text sort(const List<int>& numbers);
    static Text sort(const List<Text>& words);
    static Text answer(bool agrees);
    static Text join(const Text& between, const ValueList& words);
    int callSecret(int factor);

    static bool closes;  // lets the destructor call hook()

private:
    // Private, yet scripts can patch it; C++ tests reach it through callSecret.
    int secret(int factor) const;
};

class Sword : public Item {
public:
    Sword();
    Text title() const override;
};

// There is one shop, and none without a size.
class Shop : public Object {
public:
    explicit Shop(int size);
    static Shop& Instance();

    int size;

    int open();
    int open(int hour);
    static int price(const Text& item);
    static Text line(char sign, int length);
    static int placeOf(const ChangedItem& change);
    static int fee(int amount);
    static int fee(int first, int second);
};

class Market : public Shop {
public:
    Market();
    // The base has methods named open too, so the former name must not hide them from scripts.
    Text openStalls(const Text& first, const Text& second);  // scripts know it as "open"
};

// Keeps the address of its price.
class Deal : public Object {
public:
    explicit Deal(const Price& price);
    const Price& cheaper(const Price& other) const;

    // Not owned: the price given to the constructor must live at least as long as the deal is
    // used.
    const Price* price;
};

}
