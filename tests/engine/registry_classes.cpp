/*
 * Gives the sample classes bodies whose results are easy to tell apart, so that a caller can see
 * which method or overload ran and with which arguments.
 */
#include "tests/engine/registry_classes.h"

namespace RegistryTest {

int Dog::count = 0;
Ref<Creature> Yard::guard;
int Yard::opened = 0;

Text Creature::describe() const
{
    return name + " says " + sound();
}

Text Creature::sound() const
{
    return "nothing";
}

int Creature::mood() const
{
    return mood_;
}

void Creature::setMood(int mood)
{
    mood_ = mood;
}

int Speaker::loudness(int factor)
{
    return volume * factor;
}

Dog::Dog(Text name, int legs)
{
    this->name = std::move(name);
    this->legs = legs;
}

Text Dog::sound() const
{
    return "woof";
}

Text Dog::meet(int64_t id)
{
    return "number " + std::to_string(id);
}

Text Dog::meet(const Text& name)
{
    return "name " + name;
}

Text Dog::meet(Ref<Creature> other)
{
    return other ? "creature " + other->name : "nobody";
}

int Dog::feed(int pieces, int size, int extra)
{
    // With the defaults from the header, 3 pieces give 3 * 2 + 1 = 7.
    return pieces * size + extra;
}

void Dog::know(Ref<Unknown> other)
{
    // Unknown is only declared here, so the reference is copied without its complete class.
    unknown = other;
}

Text Dog::breed(bool pure)
{
    return pure ? "pure" : "mixed";
}

Text Dog::whisper()
{
    return secret_;
}

void Yard::open(int times)
{
    opened += times;
}

}
