/*
 * Checks the engine's List, Map and Value where they differ from the standard containers. A List
 * is a handle to shared items, so even a const one can be changed. Walks over lists and maps go on
 * while the loop changes the container, and sorting must keep the items whatever the comparison
 * does.
 */
#include "engine/base/value.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

using engine::List;
using engine::make;
using engine::Map;
using engine::Ref;
using testing::ElementsAre;

namespace {

struct Number : engine::Object {
    int value;
    explicit Number(int value) : value(value) {}
};

std::vector<int> valuesOf(const List<Ref<Number>>& list)
{
    std::vector<int> values;
    for (const Ref<Number>& number : list)
        values.push_back(number->value);
    return values;
}

TEST(List, IsSharedUntilCloned)
{
    const List<int> list = {1, 2};
    const List<int> same = list;
    const List<int> copy = list.clone();
    same.add(3);
    EXPECT_THAT(list.view(), ElementsAre(1, 2, 3));
    EXPECT_THAT(copy.view(), ElementsAre(1, 2));
    EXPECT_THROW(list[3], engine::RangeFault);
    // A list made from nullptr refers to no items at all, unlike an empty one, so adding to it
    // throws.
    EXPECT_THROW(List<int>(nullptr).add(1), engine::NoneFault);
}

TEST(List, FinishesTheWalkThatItBegan)
{
    const List<Ref<Number>> list = {make<Number>(1), make<Number>(2), make<Number>(3)};
    std::vector<int> walked;
    // The loop must visit the three items that were there when it began. The first round turns 1,
    // 2, 3 into 2, 3, 10, the next into 3, 10, 20 and the last into 10, 20, 30.
    for (const Ref<Number>& number : list) {
        walked.push_back(number->value);
        list.removeAt(0);
        list.add(make<Number>(number->value * 10));
        // Adds to the list that is being walked. This ends only because the inner walk, too, keeps
        // to the items it began with.
        for (const Ref<Number>& inner : list)
            list.add(inner);
        list.resize(3);
    }
    EXPECT_THAT(walked, ElementsAre(1, 2, 3));
    EXPECT_THAT(valuesOf(list), ElementsAre(10, 20, 30));
}

TEST(List, SortsStablyAndRemovesByCondition)
{
    const List<Ref<Number>> list;
    for (const int value : {31, 12, 21, 11, 32})
        list.add(make<Number>(value));
    // Compares the tens only, so 12 and 11 are equal here and must stay in the order in which they
    // were added.
    list.sort(
        [](const Ref<Number>& a, const Ref<Number>& b) { return a->value / 10 < b->value / 10; });
    EXPECT_THAT(valuesOf(list), ElementsAre(12, 11, 21, 31, 32));
    EXPECT_EQ(list.removeIf([](const Ref<Number>& number) { return number->value % 10 == 1; }), 3);
    EXPECT_THAT(valuesOf(list), ElementsAre(12, 32));
}

// Scripts may replace a comparison.
TEST(List, KeepsItsItemsIfAComparisonContradictsItselfOrFails)
{
    const List<int> list;
    for (int i = 0; i < 100; ++i)
        list.add(i);
    // The fixed seed makes a failure repeatable.
    std::minstd_rand random(5);
    for (int round = 0; round < 100; ++round)
        list.sort([&](int, int) { return random() % 2 == 0; });
    int left = 50;
    // Lets fifty comparisons pass and throws at the next, so the sort is left halfway.
    const auto fail = [&](int a, int b) {
        return left-- > 0 ? a < b : throw engine::Fault("can't compare");
    };
    EXPECT_THROW(list.sort(fail), engine::Fault);
    // An ordinary sort must now give 0 to 99 again, which shows that no item was lost or doubled.
    list.sort();
    for (int i = 0; i < 100; ++i)
        EXPECT_EQ(list[i], i);
}

TEST(Map, KeepsTheOrderOfInsertionThroughManyChanges)
{
    const Map<int, Ref<Number>> map;
    std::vector<int> order;
    std::minstd_rand random(5);
    for (int i = 0; i < 20'000; ++i) {
        const int key = int(random() % 300);
        if (random() % 3 == 0) {
            // Both sides tell whether the key was there: the map by its result, the vector by the
            // number of erased keys.
            EXPECT_EQ(map.remove(key), std::erase(order, key) == 1);
        } else {
            // Setting a key that is already there replaces its value but leaves its place in the
            // order.
            if (!map.has(key))
                order.push_back(key);
            map.set(key, make<Number>(key));
        }
    }
    EXPECT_TRUE(std::ranges::equal(map.keys().view(), order));
    for (const auto& entry : map) {
        EXPECT_EQ(entry.value->value, entry.key);
        // Removes the entry that the walk stands on, and the walk must still reach the rest.
        map.remove(entry.key);
    }
    EXPECT_TRUE(map.empty());
    EXPECT_THROW(map.at(1), engine::KeyFault);
}

TEST(Value, OnlyWhatRefersToNothingIsNone)
{
    using engine::Value;
    for (const Value& something : {Value(false), Value(0), Value(""), Value(engine::ValueList())})
        EXPECT_NE(something.kind(), engine::Kind::None);
    EXPECT_FALSE(Value(false).exact<bool>());
    EXPECT_FALSE(Value(engine::Ref<Number>()));
    EXPECT_FALSE(Value(engine::ValueList(nullptr)));
}

}
