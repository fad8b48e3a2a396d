/*
 * Declares small classes that together show the registry the shapes it has to handle: two base
 * classes, overloads, default arguments, private and static members, a template base and a type
 * that is only declared. The default values matter, since the tests calculate their expected
 * results from them.
 */
#pragma once

#include "engine/base/callback.h"
#include "engine/reflection/registry.h"

#include <memory>
#include <unordered_map>

namespace RegistryTest {

using namespace engine;

class Unknown;  // a class whose header isn't included here

enum class Mood { Calm = 3, Angry = -7 };

struct Price {
    Price() = default;
    Price(Text currency, int amount) : currency(std::move(currency)), amount(amount) {}

    Text currency = "gold";
    int amount = 5;
};

class Creature : public Object {
public:
    int legs = 4;
    Text name;

    Text describe() const;
    virtual Text sound() const;
    int mood() const;
    void setMood(int mood);

protected:
    int mood_ = 0;
};

// As the second base of Dog and no Object itself, its part lies at another address than the Dog,
// so calls by name must shift the pointer.
class Speaker {
public:
    virtual ~Speaker() = default;
    int volume = 7;
    int loudness(int factor);
};

class Dog : public Creature, public Speaker {
public:
    Dog() = default;
    Dog(Text name, int legs);

    Ref<Creature> friendOfDog;
    Ref<Unknown> unknown;
    List<Ref<Creature>> pack;
    Price price;
    Callback<> whenFed;
    std::vector<Ref<Creature>> bitten;
    std::unordered_map<int, std::unique_ptr<Price>> toys;  // this field can't be copied
    static int count;
    static constexpr int most = 12;

    Text sound() const override;
    Text meet(int64_t id);
    Text meet(const Text& name);
    Text meet(Ref<Creature> other);
    int feed(int pieces, int size = 2, int extra = 1);
    // It has a declaration but no body, so the registry must leave it out.
    void declaredOnly() = delete;
    void know(Ref<Unknown> other);
    static Text breed(bool pure);

private:
    Text secret_ = "bone";
    Text whisper();
};

class Yard {
public:
    static Ref<Creature> guard;
    static int opened;
    static void open(int times);
};

template<class T>
class Single : public Object {
public:
    // Kennel has this method only through its template base.
    static int made() { return 3; }
    int uses = 0;
};
class Kennel : public Single<Kennel> {
public:
    int places = 2;
};

}
