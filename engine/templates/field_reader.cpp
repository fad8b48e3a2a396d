#include "engine/templates/field_reader.h"

#include "engine/render/particles.h"
#include "engine/scene/node.h"

namespace engine {

namespace {

// Straight lines from one [time, value] to the next.
Ref<Curve> readCurve(const YAML::Node& yaml)
{
    List<CurveKey> keys;
    for (const YAML::Node& point : yaml) {
        const auto [time, value] = toValue(point, &typeOf<Vec2>()).exact<Vec2>();
        CurveKey key{time, value};
        if (!keys.empty()) {
            if (!(time > keys.back().time))
                throw Fault("the times of a curve must grow");
            key.inSlope = (value - keys.back().value) / (time - keys.back().time);
            keys.back().outSlope = key.inSlope;
        }
        keys.add(key);
    }
    return make<Curve>(keys);
}

ColorGradient readGradient(const YAML::Node& yaml)
{
    ColorGradient gradient;
    const float step = 1 / float(std::max<size_t>(yaml.size(), 2) - 1);
    for (const YAML::Node& color : yaml)
        gradient.colors.add({toValue(color, &typeOf<Color>()).exact<Color>(),
                             step * float(gradient.colors.size())});
    return gradient;
}

// The class of the items of a List<Record>.
const Class* itemClass(const Type& list)
{
    Text name = typeName(list.info);
    name = name.substr(name.find('<') + 1);
    name.erase(name.find_last_not_of("> ") + 1);
    for (size_t at = 0; (at = name.find("::")) != name.npos;)
        name.replace(at, 2, ".");
    return Registry::find(name);
}

}

FieldReader::FieldReader(const Neighbours& files, Ref<Node> root)
    : files_(files), root_(std::move(root))
{
}

void FieldReader::set(Object& object, const Text& key, const YAML::Node& yaml) const
{
    const auto* boxed = dynamic_cast<const AnyBoxed*>(&object);
    const Class& owner = boxed ? *Registry::find(boxed->type().info) : Registry::classOf(object);
    const Type* type = memberType(owner, key);
    if (!type && (boxed || !hasMember(object, key)))
        throw Fault(Text(owner.name) + " has no " + key);
    Registry::set(object, key, read(yaml, type));
}

Value FieldReader::read(const YAML::Node& yaml, const Type* wanted) const
{
    if (!wanted)
        return toValue(yaml, wanted);
    if (wanted->info == typeid(ColorGradient) && yaml.IsSequence())
        return readGradient(yaml);
    if (const auto [target, isList] = referenceType(*wanted); target)
        return isList ? readList(yaml, *target) : Value(readObject(yaml, *target));
    if (const Class* record = yaml.IsMap() ? Registry::find(wanted->info) : nullptr)
        return readObject(yaml, *record);
    const bool isRecords = wanted->list && yaml.IsSequence() && yaml.size() > 0 && yaml[0].IsMap();
    if (const Class* record = isRecords ? itemClass(*wanted) : nullptr)
        return readList(yaml, *record);
    return toValue(yaml, wanted);
}

Value FieldReader::readList(const YAML::Node& yaml, const Class& item) const
{
    ValueList items;
    if (yaml.IsSequence())
        for (const YAML::Node& one : yaml)
            items.add(readObject(one, item));
    else if (yaml.as<Text>("") == "all" && root_) {
        for (const Ref<Component>& component : root_->allBelow<Component>(true))
            if (isA(Registry::classOf(*component), item))
                items.add(component);
    } else
        throw Fault("'" + YAML::Dump(yaml) + "' is no list");
    return items;
}

Ref<Object> FieldReader::readObject(const YAML::Node& yaml, const Class& wanted) const
{
    if (isA(wanted, typeid(Curve)) && yaml.IsSequence())
        return readCurve(yaml);
    if (yaml.IsMap()) {
        const Ref<Object> record = Registry::create(wanted.name);
        for (const auto& entry : yaml)
            set(*record, entry.first.as<Text>(), entry.second);
        return record;
    }
    if (root_ && !isA(wanted, typeid(Asset)))
        return readPart(yaml.as<Text>(), wanted);
    return files_.find(yaml.as<Text>(), *wanted.info);
}

Ref<Object> FieldReader::readPart(const Text& path, const Class& wanted) const
{
    Ref<Node> node = path == "." ? root_ : root_->find(path);
    for (int i = 0; !node && i < root_->childCount(); ++i)
        node = root_->child(i)->findBelow(path);
    if (const Ref<Object> part = node ? partOf(node, wanted) : nullptr)
        return part;
    throw Fault("there is no " + Text(wanted.name) + " '" + path + "'");
}

Ref<Object> partOf(const Ref<Node>& node, const Class& type)
{
    if (isA(type, typeid(Node)))
        return node;
    for (const Ref<Component>& component : node->components())
        if (isA(Registry::classOf(*component), type))
            return component;
    return nullptr;
}

}
