/*
 * Gives a Value its kind's name, its hash as a key, the address of a boxed object and the fault
 * for a wrong kind. All but the names work on the variant data_.
 */
#include "engine/type.h"

#include <iterator>

namespace engine {

const char* kindName(Kind kind)
{
    static constexpr const char* names[] = {"None",   "Bool",  "Int32",  "UInt32",   "Int64",
                                            "UInt64", "Float", "Double", "Text",     "Bytes",
                                            "Stream", "List",  "Map",    "Reference"};
    // This checks only the number of names, so a kind that is added or moved needs its name at the
    // same place here.
    static_assert(std::size(names) == size_t(Kind::Reference) + 1);
    return names[size_t(kind)];
}

size_t Value::hash() const
{
    const size_t content = std::visit(
        [](const auto& value) -> size_t {
            using T = std::remove_cvref_t<decltype(value)>;
            if constexpr (std::same_as<T, Bytes>)
                return std::hash<std::string_view>()(
                    {reinterpret_cast<const char*>(value.data()), value.size()});
            else if constexpr (requires { std::hash<T>()(value); })
                return std::hash<T>()(value);
            else
                return 0;  // lists and maps as keys compare by identity; none is worth a hash
        },
        data_);
    // The index goes into the top byte, so equal contents of different kinds hash apart; index 2
    // flips bit 57.
    return content ^ (data_.index() << 56);
}

const void* Value::boxed(const std::type_info& wanted) const
{
    const auto* object = std::get_if<Ref<Object>>(&data_);
    const Ref<AnyBoxed> box = object ? object->as<AnyBoxed>() : nullptr;
    // The type must match exactly: asking for a base class of the boxed type gives null too.
    return box && box->type().info == wanted ? box->address() : nullptr;
}

void Value::throwKind(const std::type_info& wanted) const
{
    throw KindFault(std::string("a value of kind ") + kindName(kind()) + " is no " +
                    typeName(wanted));
}

}
