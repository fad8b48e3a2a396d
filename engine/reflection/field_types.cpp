/*
 * Lets a field that refers to one class go through the code written for Ref<Object>, with a check
 * put in front of writes. A NarrowedType takes over the general type's functions but replaces the
 * writing ones, which test references with `checked` and then hand them on. Reading a list or map
 * wraps it in a box that names the narrow type, so writes by way of that type are checked too.
 */
#include "engine/reflection/field_types.h"

namespace engine {

namespace {

// The box of a list or map of any objects, which gives as its type the one that allows a single
// class.
struct NarrowedBox final : AnyBoxed {
    const Ref<AnyBoxed> box;
    const Type& narrow;

    NarrowedBox(Ref<AnyBoxed> box, const Type& narrow) : box(std::move(box)), narrow(narrow) {}
    const Type& type() const override { return narrow; }
    void* address() override { return box->address(); }
};

[[noreturn]] void refuse(const Value& value, const std::type_info& wanted)
{
    throw KindFault(Text("a value of kind ") + kindName(value.kind()) + " is no " +
                    typeName(wanted));
}

}

NarrowedType::NarrowedType(const Type& general, const std::type_info& info,
                           const std::type_info& pointer, const Access& access)
    : Type{info, access.get, access.set, general.copy, general.clear},
      general_(general),
      pointer_(pointer)
{
    // The functions are copied so that only the writing ones differ. A single reference reads as
    // in the general type, for `of` passes no `get`.
    if (general.list) {
        list_ = *general.list;
        list_.set = access.setItem;
        list_.add = access.addItem;
        list = &list_;
    } else if (general.map) {
        map_ = *general.map;
        map_.set = access.setEntry;
        map = &map_;
    } else
        get = general.get;
}

Value NarrowedType::getField(const void* field) const
{
    const Value items = general_.get(field);
    return items ? Value(make<NarrowedBox>(items.exact<Ref<AnyBoxed>>(), *this)) : items;
}

void NarrowedType::setField(void* field, const Value& value) const
{
    if (!value || (!list && !map))
        return general_.set(field, checked(value));
    // The items are checked before the field is touched, so a refused one leaves the old list in
    // place.
    if (list && value.kind() == Kind::List) {
        ValueList items;
        for (const Value& item : value.exact<ValueList>())
            items.add(checked(item));
        return general_.set(field, items);
    }
    if (map && value.kind() == Kind::Map) {
        ValueMap entries;
        for (const auto& entry : value.exact<ValueMap>())
            entries.set(entry.key, checked(entry.value));
        return general_.set(field, entries);
    }
    // A boxed list or map passes only if its type is exactly this one, so its items need no check.
    if (!value.is<Ref<AnyBoxed>>() || value.exact<Ref<AnyBoxed>>()->type().info != info)
        refuse(value, info);
    general_.set(field, general_.get(value.exact<Ref<AnyBoxed>>()->address()));
}

void NarrowedType::setItem(const void* list, int index, const Value& item) const
{
    general_.list->set(list, index, checked(item));
}

void NarrowedType::addItem(const void* list, const Value& item) const
{
    general_.list->add(list, checked(item));
}

void NarrowedType::setEntry(const void* map, const Value& key, const Value& item) const
{
    general_.map->set(map, key, checked(item));
}

// A map becomes a new record of the class. A null reference passes, as it has no class to test.
Value NarrowedType::checked(const Value& reference) const
{
    if (reference.kind() == Kind::Map)
        return makeRecord(pointer_, reference.exact<ValueMap>());
    const auto object = reference.to<Ref<Object>>();
    if (object && !isKindOf(*object, pointer_))
        refuse(reference, pointer_);
    return object;
}

}
