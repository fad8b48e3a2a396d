/*
 * Turns outlines into typed values, and answers questions about types with the help of the
 * registry. toValue() goes by the wanted type; without one, or for a type that it has no rule for,
 * guess() goes by the look of the text. memberType() and referenceType() find out which type a
 * field wants and whether it refers to an object, and text that doesn't fit ends in a Fault.
 */
#include "engine/templates/layout_value.h"

#include "engine/base/math.h"

namespace engine {

namespace {

// Returns n numbers. Those after the first `least` may be left out, and are then taken from
// `result`.
template<size_t n>
std::array<float, n> numbers(const Outline& said, size_t least, std::array<float, n> result = {})
{
    // Too many numbers are refused just as too few are, although the message names only the least
    // count.
    if (!said.isList() || said.size() < least || said.size() > n)
        throw Fault("'" + said.written() + "' should be " + std::to_string(least) + " numbers");
    for (size_t i = 0; i < said.size(); ++i)
        result[i] = said[i].as<float>();
    return result;
}

Color toColor(const Outline& said)
{
    if (said.isText()) {
        if (said.text().starts_with('#'))
            if (const auto color = Color::read(said.text().substr(1)))
                return *color;
        throw Fault("'" + said.written() + "' is no colour");
    }
    // Alpha may be left out and is then 1: [1, 0, 0] gives {1, 0, 0, 1}.
    const auto [r, g, b, a] = numbers<4>(said, 3, {0, 0, 0, 1});
    return {r, g, b, a};
}

// The name must match exactly, capital letters included. The value is handed on as a plain
// int32_t.
Value constantOf(const Class& enumeration, const Outline& said)
{
    const std::string_view name = said.text();
    for (const Constant& constant : enumeration.constants)
        if (constant.name == name)
            return int32_t(constant.value);
    throw Fault("there is no " + Text(enumeration.name) + " '" + said.written() + "'");
}

Value guess(const Outline& said)
{
    if (said.isList()) {
        ValueList items;
        for (const Outline& item : said.items())
            items.add(guess(item));
        return items;
    }
    if (said.isKeys()) {
        ValueMap members;
        for (const auto& [key, value] : said.entries())
            members.set(Text(key.text()), guess(value));
        return members;
    }
    // Whole numbers are tried before others, since a text like 3 can be read as a float as well.
    // So 3 becomes an int32_t, 2.5 a float and true a bool, while a quoted "3" stays text.
    if (!said.isQuoted()) {
        if (const auto whole = said.read<int32_t>())
            return *whole;
        if (const auto number = said.read<float>())
            return *number;
        if (const auto flag = said.read<bool>())
            return *flag;
    }
    return said.as<Text>();
}

}

Value toValue(const Outline& said, const Type* wanted)
{
    if (!wanted)
        return guess(said);
    const std::type_info& type = wanted->info;
    if (type == typeid(Text))
        return said.as<Text>();
    if (type == typeid(bool))
        return said.as<bool>();
    // Numbers come back as double or int64_t, whatever width was wanted.
    if (type == typeid(float) || type == typeid(double))
        return said.as<double>();
    if (type == typeid(int32_t) || type == typeid(int64_t) || type == typeid(uint32_t))
        return said.as<int64_t>();
    if (type == typeid(Color))
        return toColor(said);
    if (type == typeid(Vec2)) {
        const auto [x, y] = numbers<2>(said, 2);
        return Vec2{x, y};
    }
    if (type == typeid(List<Vec2>)) {
        const List<Vec2> points;
        for (const Outline& point : said.items())
            points.add(toValue(point, &typeOf<Vec2>()).exact<Vec2>());
        return points;
    }
    if (type == typeid(Vec3)) {
        // The third number may be left out and is then 0: [3, 4] gives {3, 4, 0}.
        const auto [x, y, z] = numbers<3>(said, 2);
        return Vec3{x, y, z};
    }
    if (type == typeid(Vec4)) {
        const auto [x, y, z, w] = numbers<4>(said, 4);
        return Vec4{x, y, z, w};
    }
    // A registered type with constants is treated as an enumeration, so its text must be the name
    // of one of them.
    if (const Class* named = Registry::find(type); named && !named->constants.empty())
        return constantOf(*named, said);
    return guess(said);
}

// Looks for the name as given, then with an underscore, so "depth" also finds "depth_". Null means
// that no field tells the type, which makes toValue() guess.
const Type* memberType(const Class& type, const Text& name)
{
    const Member<Field>* field = Registry::field(type, name);
    if (!field)
        field = Registry::field(type, name + "_");
    return field ? &field->entry->type() : nullptr;
}

// Accepts a field that isn't static, or else a setter: "depth" leads to "setDepth". A static field
// of that name gives false without a look at the setters.
bool hasMember(const Object& object, const Text& name)
{
    if (const Member<Field>* field = Registry::field(Registry::classOf(object), name))
        // A static field belongs to the whole client, so no template may set it.
        return !field->entry->isStatic;
    Text setter = "set" + name;
    setter[3] = char(std::toupper(setter[3]));
    return Registry::has(object, setter);
}

// Takes the type apart by its text: "List<Ref<A::B>>" becomes "Ref<A::B>" with isList set, then
// "A::B", and is looked up as "A.B". For a type that holds no Ref, target is null and isList
// false, even if it is a list; target is also null if the registry doesn't know the class.
ReferenceType referenceType(const Type& type)
{
    const auto inside = [](Text& name, std::string_view outer) {
        if (!name.starts_with(outer))
            return false;
        // rfind() takes the last bracket, which closes the outer type, so inner ones stay whole.
        name = name.substr(outer.size(), name.rfind('>') - outer.size());
        return true;
    };
    Text name = typeName(type.info);
    ReferenceType result;
    result.isList = inside(name, "List<");
    if (!inside(name, "Ref<"))
        return {};
    for (size_t at = 0; (at = name.find("::")) != name.npos;)
        name.replace(at, 2, ".");
    result.target = Registry::find(name);
    return result;
}

// A class counts as its own base. Classes are compared by address, so both must be the registry's
// own entries.
bool isA(const Class& type, const Class& base)
{
    const auto bases = Registry::bases(type);
    return &type == &base || std::ranges::find(bases, &base) != bases.end();
}

// The base must be registered, as the result of find() is used without a test.
bool isA(const Class& type, const std::type_info& base)
{
    return isA(type, *Registry::find(base));
}

}
