#include "engine/templates/layout_value.h"

#include "engine/base/math.h"

namespace engine {

namespace {

template<class T>
T scalar(const YAML::Node& yaml, const char* kind)
{
    T value{};
    if (!yaml.IsScalar() || !YAML::convert<T>::decode(yaml, value))
        throw Fault("'" + YAML::Dump(yaml) + "' is no " + kind);
    return value;
}

// Some numbers, the last ones of which may be left out.
template<size_t n>
std::array<float, n> numbers(const YAML::Node& yaml, size_t least, std::array<float, n> result = {})
{
    if (!yaml.IsSequence() || yaml.size() < least || yaml.size() > n)
        throw Fault("'" + YAML::Dump(yaml) + "' should be " + std::to_string(least) + " numbers");
    for (size_t i = 0; i < yaml.size(); ++i)
        result[i] = scalar<float>(yaml[i], "number");
    return result;
}

Color toColor(const YAML::Node& yaml)
{
    if (yaml.IsScalar() && yaml.Scalar().starts_with('#') && yaml.Scalar().size() == 7)
        return Color::fromHex(uint32_t(std::stoul(yaml.Scalar().substr(1), nullptr, 16)));
    if (yaml.IsScalar() && yaml.Scalar().starts_with('#') && yaml.Scalar().size() == 9) {
        const auto rgba = uint32_t(std::stoul(yaml.Scalar().substr(1), nullptr, 16));
        return Color::fromHex(rgba >> 8, float(rgba & 0xFF) / 255);
    }
    const auto [r, g, b, a] = numbers<4>(yaml, 3, {0, 0, 0, 1});
    return {r, g, b, a};
}

Value constantOf(const Class& enumeration, const YAML::Node& yaml)
{
    const auto name = scalar<Text>(yaml, "name");
    for (const Constant& constant : enumeration.constants)
        if (constant.name == name)
            return int32_t(constant.value);
    throw Fault("there is no " + Text(enumeration.name) + " '" + name + "'");
}

Value guess(const YAML::Node& yaml)
{
    if (yaml.IsSequence()) {
        ValueList items;
        for (const YAML::Node& item : yaml)
            items.add(guess(item));
        return items;
    }
    if (yaml.IsMap()) {
        ValueMap members;
        for (const auto& member : yaml)
            members.set(member.first.as<Text>(), guess(member.second));
        return members;
    }
    const bool quoted = yaml.Tag() == "!";
    int32_t whole = 0;
    float number = 0;
    bool flag = false;
    if (!quoted && YAML::convert<int32_t>::decode(yaml, whole))
        return whole;
    if (!quoted && YAML::convert<float>::decode(yaml, number))
        return number;
    if (!quoted && YAML::convert<bool>::decode(yaml, flag))
        return flag;
    return scalar<Text>(yaml, "text");
}

}

Value toValue(const YAML::Node& yaml, const Type* wanted)
{
    if (!wanted)
        return guess(yaml);
    const std::type_info& type = wanted->info;
    if (type == typeid(Text))
        return scalar<Text>(yaml, "text");
    if (type == typeid(bool))
        return scalar<bool>(yaml, "true or false");
    if (type == typeid(float) || type == typeid(double))
        return scalar<double>(yaml, "number");
    if (type == typeid(int32_t) || type == typeid(int64_t) || type == typeid(uint32_t))
        return scalar<int64_t>(yaml, "whole number");
    if (type == typeid(Color))
        return toColor(yaml);
    if (type == typeid(Vec2)) {
        const auto [x, y] = numbers<2>(yaml, 2);
        return Vec2{x, y};
    }
    if (type == typeid(List<Vec2>)) {
        const List<Vec2> points;
        for (const YAML::Node& point : yaml)
            points.add(toValue(point, &typeOf<Vec2>()).exact<Vec2>());
        return points;
    }
    if (type == typeid(Vec3)) {
        const auto [x, y, z] = numbers<3>(yaml, 2);
        return Vec3{x, y, z};
    }
    if (type == typeid(Vec4)) {
        const auto [x, y, z, w] = numbers<4>(yaml, 4);
        return Vec4{x, y, z, w};
    }
    if (const Class* named = Registry::find(type); named && !named->constants.empty())
        return constantOf(*named, yaml);
    return guess(yaml);
}

const Type* memberType(const Class& type, const Text& name)
{
    const Member<Field>* field = Registry::field(type, name);
    if (!field)
        field = Registry::field(type, name + "_");
    return field ? &field->entry->type() : nullptr;
}

bool hasMember(const Object& object, const Text& name)
{
    Text setter = "set" + name;
    setter[3] = char(std::toupper(setter[3]));
    return Registry::field(Registry::classOf(object), name) || Registry::has(object, setter);
}

ReferenceType referenceType(const Type& type)
{
    const auto inside = [](Text& name, std::string_view outer) {
        if (!name.starts_with(outer))
            return false;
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

bool isA(const Class& type, const Class& base)
{
    const auto bases = Registry::bases(type);
    return &type == &base || std::ranges::find(bases, &base) != bases.end();
}

bool isA(const Class& type, const std::type_info& base)
{
    return isA(type, *Registry::find(base));
}

}
