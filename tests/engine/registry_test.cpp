/*
 * Calls methods, reads and writes fields and creates objects through the registry by name, then
 * compares the outcome with the plain C++ objects. Arguments travel as Values and are converted to
 * the parameter types, and a mismatch ends in a fault: NameFault for a name or a missing argument,
 * KindFault for a value that doesn't fit. Later tests cover copying fields within a scope,
 * replacing a method and registering a name twice.
 */
#include "tests/engine/registry_classes.h"

#include <gtest/gtest.h>

namespace {

using namespace RegistryTest;

Value call(const Ref<Object>& object, std::string_view method,
           std::initializer_list<Value> arguments = {})
{
    // The list of arguments lives until the end of the caller's full expression, so the span over
    // it stays valid during the call.
    return Registry::call(*object, method, {arguments.begin(), arguments.size()});
}

TEST(Registry, MakesClassesByName)
{
    EXPECT_EQ("nothing", call(Registry::create("RegistryTest.Creature"), "sound").exact<Text>());

    const Value arguments[] = {"Rex", 3};
    const Ref<Dog> dog = Registry::create("RegistryTest.Dog", arguments).as<Dog>();
    EXPECT_EQ("Rex", dog->name);
    EXPECT_EQ(3, dog->legs);

    const Value amount[] = {"silver", 8};
    const Ref<Object> price = Registry::create("RegistryTest.Price", amount);
    EXPECT_EQ(8, price.as<Boxed<Price>>()->value.amount);  // a plain struct comes in a box

    EXPECT_THROW(Registry::create("RegistryTest.Cat"), NameFault);
    EXPECT_THROW(Registry::create("RegistryTest.Unknown"), NameFault);
    // A name counts only with its namespace.
    EXPECT_FALSE(Registry::has("Dog"));
}

TEST(Registry, RunsTheMostDerivedMethod)
{
    struct Puppy : Dog {  // the registry has no entry for this class
        Text sound() const override { return "yip"; }
    };
    const Ref<Object> dog = make<Dog>("Rex", 4), puppy = make<Puppy>();
    EXPECT_EQ("woof", call(dog, "sound").exact<Text>());
    EXPECT_EQ("Rex says woof", call(dog, "describe").exact<Text>());
    // The entry found is that of Dog, yet the call still goes through the virtual method and
    // reaches Puppy.
    EXPECT_EQ("yip", call(puppy, "sound").exact<Text>());
    EXPECT_EQ("bone", call(puppy, "whisper").exact<Text>());   // a private method
    EXPECT_EQ(21, call(puppy, "loudness", {3}).exact<int>());  // a method of the second base class
}

TEST(Registry, ChoosesTheOverloadThatSuits)
{
    const Ref<Object> dog = make<Dog>();
    // The kind of the value decides: a number goes to int64_t, a text to Text, even if it holds a
    // digit, and null fits only the reference.
    EXPECT_EQ("number 5", call(dog, "meet", {5}).exact<Text>());
    EXPECT_EQ("name 5", call(dog, "meet", {"5"}).exact<Text>());
    EXPECT_EQ("creature Rex", call(dog, "meet", {make<Dog>("Rex", 4)}).exact<Text>());
    EXPECT_EQ("nobody", call(dog, "meet", {nullptr}).exact<Text>());
}

TEST(Registry, FillsInDefaultsAndDropsWhatAMethodDoesntTake)
{
    const Ref<Object> dog = make<Dog>();
    // The defaults give 3 * 2 + 1 = 7, then 3 * 4 + 1 = 13 with one default left, and 3 * 4 + 5 =
    // 17 with the surplus 6 dropped.
    EXPECT_EQ(7, call(dog, "feed", {3}).exact<int>());
    EXPECT_EQ(13, call(dog, "feed", {int64_t(3), 4u}).exact<int>());
    EXPECT_EQ(17, call(dog, "feed", {3, 4, 5, 6}).exact<int>());
    // The parameter pieces has no default, so it can't be left out.
    EXPECT_THROW(call(dog, "feed"), NameFault);
    EXPECT_THROW(call(dog, "feed", {"much"}), KindFault);
    // 2 to the power of 40 doesn't fit into an int and is refused instead of being cut off.
    EXPECT_THROW(call(dog, "feed", {int64_t(1) << 40}), KindFault);
}

TEST(Registry, LeavesOutWhatHasNoBodyOrNoSuchName)
{
    const Ref<Object> dog = make<Dog>();
    EXPECT_FALSE(Registry::has(*dog, "declaredOnly"));
    EXPECT_THROW(call(dog, "declaredOnly"), NameFault);
    EXPECT_THROW(call(dog, "fly"), NameFault);
    EXPECT_THROW(Registry::get(*dog, "wings"), NameFault);
    EXPECT_THROW(Registry::set(*dog, "wings", 2), NameFault);
}

TEST(Registry, ReadsAndWritesFields)
{
    const Ref<Dog> dog = make<Dog>();
    const Ref<Creature> other = make<Creature>();
    Registry::set(*dog, "secret_", "ball");
    // The field is an int in the second base class, so the value is converted and the pointer
    // shifted.
    Registry::set(*dog, "volume", int64_t(9));
    Registry::set(*dog, "friendOfDog", other);
    Registry::set(*dog, "mood", 5);  // a property, which setMood() changes
    EXPECT_EQ("ball", Registry::get(*dog, "secret_").exact<Text>());
    EXPECT_EQ(9, dog->volume);
    EXPECT_EQ(other, dog->friendOfDog);
    EXPECT_EQ(5, Registry::get(*dog, "mood").exact<int>());

    EXPECT_THROW(Registry::set(*dog, "legs", "four"), KindFault);
    // The registry doesn't know the class of this field.
    EXPECT_THROW(Registry::set(*dog, "unknown", other), KindFault);
    // Null needs no knowledge of the class, so it is accepted where an object was not.
    Registry::set(*dog, "unknown", nullptr);
    EXPECT_FALSE(Registry::get(*dog, "unknown"));
}

TEST(Registry, ReachesStaticMembersAndConstants)
{
    const Value two = 2;
    Registry::callStatic("RegistryTest.Yard", "open", {&two, 1});
    EXPECT_EQ(2, Yard::opened);
    Registry::setStatic("RegistryTest.Yard", "guard", make<Dog>());
    EXPECT_TRUE(Yard::guard);
    // A static reference would otherwise keep pointing at the dog after this test.
    Yard::guard = nullptr;

    EXPECT_EQ(12, Registry::getStatic("RegistryTest.Dog", "most").exact<int>());
    EXPECT_THROW(Registry::setStatic("RegistryTest.Dog", "most", 13), KindFault);
    EXPECT_EQ(-7, Registry::getStatic("RegistryTest.Mood", "Angry").exact<int>());
    EXPECT_EQ(3, Registry::callStatic("RegistryTest.Kennel", "made").exact<int>());
    // The method exists but isn't static, and there is no object to run it on.
    EXPECT_THROW(Registry::callStatic("RegistryTest.Dog", "whisper"), NoneFault);
}

TEST(Registry, CopiesWhatATemplateHandsOn)
{
    // Plays the part of a template being copied: it knows one object inside the template and the
    // counterpart of that object in the copy. For others it answers null, which means that they
    // lie outside.
    struct Shared : CopyScope {
        Ref<Object> inside, copy;
        Ref<Object> copyOf(const Ref<Object>& original) const override
        {
            return original == inside ? copy : nullptr;
        }
    } scope;
    scope.inside = make<Creature>();
    scope.copy = make<Creature>();

    const Ref<Dog> from = make<Dog>("Rex", 3), to = make<Dog>();
    from->friendOfDog = scope.inside.as<Creature>();
    from->pack = {from->friendOfDog, make<Creature>()};
    from->price = {"silver", 8};
    from->whenFed = [] {};
    from->bitten = {make<Creature>()};
    from->volume = 2;
    Registry::copyFields(*to, *from, scope);

    EXPECT_EQ("Rex", to->name);
    EXPECT_EQ(3, to->legs);
    EXPECT_EQ(2, to->volume);
    EXPECT_EQ("silver", to->price.currency);
    EXPECT_EQ(8, to->price.amount);
    // The reference is led to the counterpart, so the copy doesn't point back into the original.
    EXPECT_EQ(scope.copy, to->friendOfDog);
    ASSERT_EQ(1, to->pack.size());  // the other creature stays with the original
    EXPECT_EQ(scope.copy, to->pack[0]);
    // Neither the callback nor the std::vector of references is handed on, whereas the List above
    // is.
    EXPECT_FALSE(to->whenFed);
    EXPECT_TRUE(to->bitten.empty());
    EXPECT_NE(from->instanceId(), to->instanceId());

    Registry::clearFields(*from);
    EXPECT_FALSE(from->friendOfDog);
    EXPECT_FALSE(from->whenFed);
    EXPECT_TRUE(from->pack.empty());
    EXPECT_TRUE(from->bitten.empty());
}

TEST(Registry, StandsInForAMethod)
{
    struct Patch : Replacement {
        using Replacement::Replacement;
        std::optional<Value> called(void* self, std::span<const Value> arguments,
                                    void* const*) override
        {
            // The arguments arrive as Values, though the caller passed plain ints: 4 legs + 100 =
            // 104.
            return static_cast<Dog*>(self)->legs + arguments[0].exact<int>();
        }
    } patch(nullptr);
    const auto feed = Registry::methods(*Registry::find("RegistryTest.Dog"), "feed")[0].entry;
    const Ref<Dog> dog = make<Dog>();
    arrivingAt = &patch;
    EXPECT_EQ(104, reinterpret_cast<int (*)(Dog*, int, int, int)>(feed->signature->standIn)(
                       dog.get(), 100, 0, 0));
    EXPECT_TRUE(feed->entry);
}

TEST(Registry, RefusesASecondClassOfOneName)
{
    const Class* first = Registry::find("Global");
    const Class second[] = {{.name = "Global", .info = &typeid(int)}};
    EXPECT_THROW(Registry::add(second), NameFault);
    // The refused class must not have displaced the first one.
    EXPECT_EQ(Registry::find("Global"), first);
}

}
