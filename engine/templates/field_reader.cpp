/*
 * Turns parts of an outline into values and sets them on objects by the names of their fields.
 * set() looks up the declared type, and read() chooses by that type and by the form of the text:
 * gradient, reference, record, list of records, or else a plain value from toValue(). The keys of
 * a record go through set() again, so records can be nested. With a root, names lead to nodes and
 * components below it, except those of assets, which are looked up among the files.
 */
#include "engine/templates/field_reader.h"

#include "engine/render/particles.h"
#include "engine/scene/node.h"

namespace engine {

namespace {

// Makes a curve of straight lines from a list of [time, value].
Ref<Curve> readCurve(const Outline& said)
{
    List<CurveKey> keys;
    for (const Outline& point : said.items()) {
        const auto [time, value] = toValue(point, &typeOf<Vec2>()).exact<Vec2>();
        CurveKey key{time, value};
        if (!keys.empty()) {
            // Equal times would divide by zero below. Written this way, the test refuses NaN too.
            if (!(time > keys.back().time))
                throw Fault("the times of a curve must grow");
            // Both ends of a segment get the slope of the line between them: from [0, 0] to [2, 1]
            // that is 0.5.
            key.inSlope = (value - keys.back().value) / (time - keys.back().time);
            keys.back().outSlope = key.inSlope;
        }
        keys.add(key);
    }
    return make<Curve>(keys);
}

ColorGradient readGradient(const Outline& said)
{
    ColorGradient gradient;
    // Spreads the colours evenly from 0 to 1: three stand at 0, 0.5 and 1. Counting at least two
    // avoids a division by zero, so a single colour stands at 0.
    const float step = 1 / float(std::max<size_t>(said.size(), 2) - 1);
    for (const Outline& color : said.items())
        gradient.colors.add({toValue(color, &typeOf<Color>()).exact<Color>(),
                             step * float(gradient.colors.size())});
    return gradient;
}

// Returns the class "Record" for the type List<Record>.
const Class* itemClass(const Type& list)
{
    // The class is found by the text of the type: "List<A::B>" becomes "A::B>", then "A::B", and
    // at last "A.B", the form in which the registry is asked.
    Text name = typeName(list.info);
    name = name.substr(name.find('<') + 1);
    name.erase(name.find_last_not_of("> ") + 1);
    for (size_t at = 0; (at = name.find("::")) != name.npos;)
        name.replace(at, 2, ".");
    return Registry::find(name);
}

}

// Only a reference to the files is kept, so they must outlive the reader.
FieldReader::FieldReader(const Neighbours& files, Ref<Node> root)
    : files_(files), root_(std::move(root))
{
}

void FieldReader::set(Object& object, const Text& key, const Outline& said) const
{
    const auto* boxed = dynamic_cast<const AnyBoxed*>(&object);
    const Class& owner = boxed ? *Registry::find(boxed->type().info) : Registry::classOf(object);
    const Type* type = memberType(owner, key);
    // A boxed value needs a field of that name. Other objects may have just a setter, and then the
    // type can be null, which makes read() go by the look of the text.
    if (boxed ? !type : !hasMember(object, key))
        throw Fault(Text(owner.name) + " has no " + key);
    Registry::set(object, key, read(said, type));
}

Value FieldReader::read(const Outline& said, const Type* wanted) const
{
    if (!wanted)
        return toValue(said, wanted);
    if (wanted->info == typeid(ColorGradient) && said.isList())
        return readGradient(said);
    if (const auto [target, isList] = referenceType(*wanted); target)
        return isList ? readList(said, *target) : Value(readObject(said, *target));
    if (const Class* record = said.isKeys() ? Registry::find(wanted->info) : nullptr)
        return readObject(said, *record);
    // The form of the first item decides for the whole list whether it holds records.
    const bool isRecords = wanted->list && said[0].isKeys();
    if (const Class* record = isRecords ? itemClass(*wanted) : nullptr)
        return readList(said, *record);
    return toValue(said, wanted);
}

// Takes either a list, item by item, or the bare word "all", which collects the components below
// the root whose class is `item` or derives from it.
Value FieldReader::readList(const Outline& said, const Class& item) const
{
    ValueList items;
    if (said.isList())
        for (const Outline& one : said.items())
            items.add(readObject(one, item));
    else if (said.text() == "all" && root_) {
        for (const Ref<Component>& component : root_->allBelow<Component>(true))
            if (isA(Registry::classOf(*component), item))
                items.add(component);
    } else
        throw Fault("'" + said.written() + "' is no list");
    return items;
}

Ref<Object> FieldReader::readObject(const Outline& said, const Class& wanted) const
{
    if (isA(wanted, typeid(Curve)) && said.isList())
        return readCurve(said);
    if (said.isKeys()) {
        const Ref<Object> record = Registry::create(wanted.name);
        for (const auto& [key, value] : said.entries())
            set(*record, Text(key.text()), value);
        return record;
    }
    // Assets come from the files even if there is a root; without a root, everything that is named
    // does.
    if (root_ && !isA(wanted, typeid(Asset)))
        return readPart(said.as<Text>(), wanted);
    return files_.find(said.as<Text>(), *wanted.info);
}

Ref<Object> FieldReader::readPart(const Text& path, const Class& wanted) const
{
    // The path is tried from the root first, then below each of its children in turn. The first
    // node found ends the search, and must then be or have what is wanted.
    Ref<Node> node = path == "." ? root_ : root_->find(path);
    for (int i = 0; !node && i < root_->childCount(); ++i)
        node = root_->child(i)->findBelow(path);
    if (const Ref<Object> part = node ? partOf(node, wanted) : nullptr)
        return part;
    throw Fault("there is no " + Text(wanted.name) + " '" + path + "'");
}

// Of several components that fit, the first one is returned; a derived class fits too.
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
