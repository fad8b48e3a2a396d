/*
 * Finds classes, methods and fields by name and calls, reads, writes or makes them with arguments
 * that come as Values. The first lookup runs registerClasses to fill the tables. An access to an
 * object starts from a Target, which settles the type and start address, goes on to that type's
 * ClassLayout, and ends in invoke, readField or writeField. invoke lets `choose` pick an overload
 * by the points that `suits` gives, fits the arguments to it and calls its code. A property
 * without a field falls back on methods: one of the same name reads, and one with "set" in front
 * writes.
 */
#include "engine/reflection/registry.h"

#include "engine/base/fault.h"
#include "engine/reflection/class_layout.h"
#include "engine/reflection/former_names.h"
#include "engine/reflection/signature.h"

#include <cmath>
#include <cstring>

// Enters the classes of the client's headers. The build writes this function.
void registerClasses();

namespace engine {

constinit thread_local Replacement* arrivingAt = nullptr;

namespace {

// The keys and pointers lead into the Class tables given to `add`, so these must stay in memory.
struct Entries {
    std::vector<const Class*> all;
    std::unordered_map<std::string_view, const Class*> byName;
    std::unordered_map<std::string_view, const Class*> byType;  // by the type's own name
};

Entries& rawEntries()
{
    static Entries entries;
    return entries;
}

const Entries& entries()
{
    // The static runs the registration once, even if several threads ask at the same time. `add`
    // uses rawEntries, because coming back here while registerClasses runs would enter this
    // initialisation again.
    static const bool isRegistered = (registerClasses(), true);
    (void)isRegistered;
    return rawEntries();
}

// Goes by the mangled name and not by the address of a type_info, so that makeRecord can find a
// class from a pointer's name.
const Class* findByTypeName(std::string_view name)
{
    const auto& classes = entries().byType;
    const auto found = classes.find(name);
    return found == classes.end() ? nullptr : found->second;
}

const Class& existing(std::string_view className)
{
    if (const Class* type = Registry::find(className))
        return *type;
    throw NameFault("no class " + Text(className));
}

Text described(std::string_view className, std::string_view member)
{
    return Text(className) + "." + Text(member);
}

std::span<const Member<Method>> methodsOf(const std::type_info& type, std::string_view name)
{
    const auto& methods = ClassLayout::of(type).methods;
    const auto found = methods.find(name);
    return found == methods.end() ? std::span<const Member<Method>>() : found->second;
}

const Member<Field>* fieldOf(const std::type_info& type, std::string_view name)
{
    const auto& fields = ClassLayout::of(type).fields;
    const auto found = fields.find(name);
    return found == fields.end() ? nullptr : &found->second;
}

// Where a member is looked up: in the object, or in the plain struct that it holds if it is a box.
struct Target {
    const std::type_info* type;
    void* start;

    explicit Target(Object& object) : type(&typeid(object)), start(dynamic_cast<void*>(&object))
    {
        // A box counts as the struct inside it only if that struct is registered. Otherwise
        // members are looked up in the box itself.
        auto* box = dynamic_cast<AnyBoxed*>(&object);
        if (box && Registry::find(box->type().info)) {
            type = &box->type().info;
            start = box->address();
        }
    }
    // For an unregistered class this is the first registered one among its bases. There must be at
    // least one.
    const Class& known() const { return *ClassLayout::of(*type).parts.front().type; }
};

bool isInteger(Kind kind)
{
    // Relies on the order of Kind, in which the integers stand together.
    return kind >= Kind::Int32 && kind <= Kind::UInt64;
}

bool isNumber(Kind kind)
{
    return isInteger(kind) || kind == Kind::Float || kind == Kind::Double;
}

bool isWhole(const Value& number)
{
    return std::fmod(number.to<double>(), 1) == 0;
}

// Turns a list into a map with the keys 1 to n. A script's table with these keys comes as a list,
// even where a map is wanted.
Value toMap(const Value& value)
{
    if (!value.is<ValueList>())
        return value;
    ValueMap entries;
    for (const Value& item : value.exact<ValueList>())
        entries.set(entries.size() + 1, item);
    return entries;
}

// Returns the box of one of the client's own lists, or null for any other value.
Ref<AnyBoxed> boxedList(const Value& value)
{
    const Ref<AnyBoxed> box = value.is<Ref<AnyBoxed>>() ? value.exact<Ref<AnyBoxed>>() : nullptr;
    return box && box->type().list ? box : nullptr;
}

bool isList(const Value& value)
{
    return value.is<ValueList>() || boxedList(value);
}

// Returns None if the list is empty.
Value firstItem(const Value& list)
{
    if (const Ref<AnyBoxed> box = boxedList(list)) {
        const ListType& type = *box->type().list;
        return type.size(box->address()) > 0 ? type.get(box->address(), 0) : Value();
    }
    const auto items = list.exact<ValueList>();
    return items.empty() ? Value() : items[0];
}

// Returns how well a value suits a parameter, from 0 (not at all) to 4 (exactly). A list is judged
// by its first item.
int suits(const Parameter& parameter, const Value& value)
{
    const Kind wanted = parameter.kind, given = value.kind();
    // A parameter of kind None takes anything, but with the lowest mark, so that an overload with
    // exactly the right kind wins.
    if (wanted == Kind::None)
        return 1;
    if (wanted == Kind::List && isList(value)) {
        const Value first = firstItem(value);
        // Without a first item to judge, the list gets 4. A Double of 3.0 for Int32 items gives 1,
        // which is raised to 2, so that a list parameter still beats a map.
        const int one = first ? suits({parameter.item, parameter.pointer}, first) : 4;
        return one == 0 ? 0 : std::max(one, 2);  // a map, which a list can become, gets 1
    }
    if (wanted == Kind::Reference && given == Kind::Reference) {
        const auto object = value.to<Ref<Object>>();
        return !object ? 3 : isKindOf(*object, *parameter.pointer) ? 4 : 0;
    }
    if (wanted == given)
        return 4;
    if (isInteger(wanted) && isInteger(given))
        return 3;
    // An integer for a Float or Double gets 2. The other way round, 3.0 gets 1 and 2.5 gets 0, as
    // it would lose its fraction.
    if (isNumber(wanted) && isNumber(given))
        return !isInteger(wanted) ? 2 : isWhole(value) ? 1 : 0;
    const bool becomesRecord = wanted == Kind::Reference && given == Kind::Map;
    if (becomesRecord || (wanted == Kind::Map && given == Kind::List))
        return 1;
    if (given != Kind::None)
        return 0;
    // Only None is left here. The kinds from Stream on take it as a null, Text takes it as a last
    // resort, and the others refuse it.
    return wanted >= Kind::Stream ? 3 : wanted == Kind::Text ? 1 : 0;
}

// Returns the method that the arguments suit best, and among equals that of the most derived class.
// Only methods that take all arguments are compared, or if there are none, those that take the most
// of them.
const Member<Method>* choose(std::span<const Member<Method>> methods,
                             std::span<const Value> arguments)
{
    // With 3 arguments and methods that take 1, 2 and 4, `count` becomes 2, and the third argument
    // has no say in the choice. If every method needs more, it stays -1 and the result is null.
    int count = -1;
    for (const auto& [owner, method, offset] : methods)
        if (const int takes = method->signature->parameters; takes <= int(arguments.size()))
            count = std::max(count, takes);

    const Member<Method>* best = nullptr;
    int bestMatch = -1;
    for (const Member<Method>& candidate : methods) {
        const Signature& signature = *candidate.entry->signature;
        if (signature.parameters != count)
            continue;
        // A single method is taken without judging its arguments. As bestMatch starts at -1, even
        // a match of 0 can be chosen, and `>` keeps the earlier one among equals.
        const int match = methods.size() == 1 ? 1 : signature.match(arguments);
        if (match > bestMatch) {
            best = &candidate;
            bestMatch = match;
        }
    }
    return best;
}

// Calls the method that the arguments suit best. `object` is where an object of the class begins,
// or null for a call without an object.
Value invoke(std::string_view className, std::span<const Member<Method>> methods, void* object,
             std::string_view name, std::span<const Value> arguments)
{
    if (methods.empty())
        throw NameFault("no method " + described(className, name));
    const Member<Method>* chosen = choose(methods, arguments);
    if (!chosen)
        throw NameFault(described(className, name) + " needs more than " +
                        std::to_string(arguments.size()) + " arguments");
    const Method& method = *chosen->entry;
    if (!object && !method.isStatic)
        throw NoneFault(described(className, name) + " needs an object");
    // The method expects the part of the object that belongs to its own class, so the owner's
    // offset is added.
    void* const self = object ? static_cast<char*>(object) + chosen->offset : nullptr;
    const Signature& signature = *method.signature;
    const auto count = size_t(signature.parameters);
    std::vector<Value> fitting;
    // If the last parameter is a list, the caller may also give its items one by one.
    if (count > 0 && signature.parameter[count - 1].kind == Kind::List && arguments[count - 1] &&
        !isList(arguments[count - 1])) {
        // For the parameters Text and List, the arguments "a", 1, 2, 3 become "a" and the list 1,
        // 2, 3. This has to happen before the extra arguments are cut off below.
        ValueList items;
        for (const Value& item : arguments.subspan(count - 1))
            items.add(item);
        fitting.assign(arguments.begin(), arguments.begin() + ptrdiff_t(count));
        fitting.back() = items;
    }
    arguments = arguments.first(count);
    for (size_t i = 0; i < arguments.size(); ++i)
        if (signature.parameter[i].kind == Kind::Map && arguments[i].is<ValueList>()) {
            // The caller's values are copied only when one has to change. `fitting` may already
            // hold the collected list.
            if (fitting.empty())
                fitting.assign(arguments.begin(), arguments.end());
            fitting[i] = toMap(arguments[i]);
        }
    return signature.call(method.codeFor(self), self, fitting.empty() ? arguments : fitting,
                          nullptr);
}

Text setterOf(std::string_view property)
{
    Text name = "set" + Text(property);
    name[3] = char(std::toupper(name[3]));
    return name;
}

Value readField(std::string_view className, const Member<Field>& member, void* object)
{
    const Type& type = member.entry->type();
    if (!type.get)
        throw KindFault(described(className, member.entry->name) + " can't be read by name");
    return type.get(member.entry->address(static_cast<char*>(object) + member.offset));
}

void writeField(std::string_view className, const Member<Field>& member, void* object,
                const Value& value)
{
    const Type& type = member.entry->type();
    if (!type.set || member.entry->isConstant)
        throw KindFault(described(className, member.entry->name) + " can't be written by name");
    type.set(member.entry->address(static_cast<char*>(object) + member.offset),
             type.map ? toMap(value) : value);
}

// Makes a record without a constructor of its own, such as a message, and fills its fields in their
// order. Some fields have two names, but take only one value.
Ref<Object> fillInTurn(const Class& type, std::span<const Value> values)
{
    const Ref<Object> record = type.create();
    // `filled` is the offset last written. With fields at 0, 0 and 4 and two values, the first
    // value goes to the first field, its second name is passed over, and the other value goes to
    // 4. The names of one field must therefore stand side by side. Values left over are dropped,
    // and fields left over stay as `create` made them.
    ptrdiff_t filled = -1;
    for (const Field& field : type.fields)
        if (!values.empty() && field.offset != filled) {
            Registry::set(*record, field.name, values.front());
            values = values.subspan(1);
            filled = field.offset;
        }
    return record;
}

[[noreturn]] void throwUnmakable(const Class& type)
{
    throw NameFault("a " + Text(type.name) + " can't be made by name");
}

// Makes an object with a constructor that takes arguments. The constructor runs on bare memory, or
// for a plain struct in its box.
Ref<Object> construct(const Class& type, std::span<const Value> arguments)
{
    if (type.methods.empty())
        return fillInTurn(type, arguments);
    // The lookup also gives the constructors of bases, which would set up only a part of the
    // object.
    std::vector<Member<Method>> constructors;
    for (const Member<Method>& constructor : Registry::methods(type, ".ctor"))
        if (constructor.owner == &type)
            constructors.push_back(constructor);

    const ClassLayout& layout = ClassLayout::of(*type.info);
    const auto object = std::ranges::find(
        layout.parts, typeid(Object), [](const auto& part) -> auto& { return *part.type->info; });
    // Without Object among its parts the type is a plain struct. `create` makes its box, and the
    // constructor runs on the struct inside.
    if (object == layout.parts.end()) {
        if (!type.create)
            throwUnmakable(type);
        Ref<Object> box = type.create();
        invoke(type.name, constructors, box.as<AnyBoxed>()->address(), ".ctor", arguments);
        return box;
    }
    void* const memory = operator new(type.size);
    try {
        invoke(type.name, constructors, memory, ".ctor", arguments);
    } catch (...) {
        // If no constructor could be called or it threw, there is no object, so the memory is
        // given back without a destructor.
        operator delete(memory, type.size);
        throw;
    }
    // The reference needs the address of the Object part, which may lie further on than the start
    // of the memory.
    return Ref<Object>::adopt(
        reinterpret_cast<Object*>(static_cast<char*>(memory) + object->offset));
}

}

int Signature::match(std::span<const Value> arguments) const
{
    // Starts at 1 so that a method without parameters differs from 0, which means unsuited. Two
    // exact arguments give 1 + 4 + 4 = 9.
    int total = 1;
    for (int i = 0; i < parameters; ++i) {
        const int one = suits(parameter[i], arguments[size_t(i)]);
        if (one == 0)
            return 0;
        total += one;
    }
    return total;
}

bool isEmptyList(const Value& value)
{
    const Ref<AnyBoxed> box = boxedList(value);
    return box && box->type().list->size(box->address()) == 0;
}

Value callByName(Object& owner, const Text& method, std::span<const Value> arguments)
{
    return Registry::call(owner, method, arguments);
}

void* Method::codeFor(void* self) const
{
    struct AnyClass {};
    if (!dispatch || !self)
        return code;
    // `dispatch` leads to the bytes of a pointer to a member function. GCC can turn such a pointer
    // and an object into a plain code address. For a virtual method it reads the vtable at `self`,
    // so an override is found, and `self` must be the part that the method belongs to. Without an
    // object there is no vtable to read, and `code` has to do.
    void (AnyClass::*pointer)();
    std::memcpy(&pointer, dispatch, sizeof pointer);
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wpmf-conversions"
    return reinterpret_cast<void*>(static_cast<AnyClass*>(self)->*pointer);
#pragma GCC diagnostic pop
}

namespace Registry {

Ref<Object> create(std::string_view className, std::span<const Value> arguments)
{
    const Class& type = existing(className);
    // Without `create` an object can still be made by a constructor, which needs a known size,
    // methods and at least one argument.
    if (!type.create && (type.size == 0 || type.methods.empty() || arguments.empty()))
        throwUnmakable(type);
    return arguments.empty() ? type.create() : construct(type, arguments);
}

Value call(Object& object, std::string_view method, std::span<const Value> arguments)
{
    const Target target(object);
    return invoke(target.known().name, methodsOf(*target.type, method), target.start, method,
                  arguments);
}

Value callStatic(std::string_view className, std::string_view method,
                 std::span<const Value> arguments)
{
    return invoke(className, methods(existing(className), method), nullptr, method, arguments);
}

Value get(Object& object, std::string_view name)
{
    const Target target(object);
    if (const Member<Field>* found = fieldOf(*target.type, name))
        return readField(target.known().name, *found, target.start);
    // A field goes before a method of the same name, which is called without arguments.
    return call(object, name);
}

void set(Object& object, std::string_view name, const Value& value)
{
    const Target target(object);
    if (const Member<Field>* found = fieldOf(*target.type, name))
        writeField(target.known().name, *found, target.start, value);
    else
        call(object, setterOf(name), {&value, 1});
}

Value getStatic(std::string_view className, std::string_view name)
{
    const Class& type = existing(className);
    // Constants go before fields and methods. A value such as 5 is given as Int32, while
    // 3000000000 doesn't fit and keeps its own type.
    for (const Constant& constant : type.constants)
        if (constant.name == name)
            return std::in_range<int32_t>(constant.value) ? Value(int32_t(constant.value))
                                                          : Value(constant.value);
    const Member<Field>* found = field(type, name);
    return found && found->entry->isStatic ? readField(className, *found, nullptr)
                                           : callStatic(className, name);
}

void setStatic(std::string_view className, std::string_view name, const Value& value)
{
    const Class& type = existing(className);
    const Text setter = setterOf(name);
    const Member<Field>* found = field(type, name);
    // Here a static setter goes before the field, unlike in `set`, so that the work it does isn't
    // passed by.
    const bool isPlain = std::ranges::none_of(
        methods(type, setter), [](const auto& method) { return method.entry->isStatic; });
    if (isPlain && found && found->entry->isStatic)
        writeField(className, *found, nullptr, value);
    else
        callStatic(className, setter, {&value, 1});
}

bool has(std::string_view className)
{
    return find(className);
}

bool has(std::string_view className, std::string_view method)
{
    const Class* type = find(className);
    return type && !methods(*type, method).empty();
}

bool has(const Object& object, std::string_view method)
{
    return !methodsOf(*Target(const_cast<Object&>(object)).type, method).empty();
}

const Class* find(std::string_view className)
{
    // Tries the name as given, then within "engine", and then today's name for a former one. That
    // name takes the same steps, so a class renamed twice is found, but the table must not lead in
    // a circle.
    const auto& classes = entries().byName;
    auto found = classes.find(className);
    if (found == classes.end())
        found = classes.find("engine." + Text(className));
    if (found != classes.end())
        return found->second;
    const Text now = FormerNames::classNow(className);
    return now.empty() ? nullptr : find(now);
}

const Class* find(const std::type_info& info)
{
    return findByTypeName(info.name());
}

const Class& classOf(const Object& object)
{
    return Target(const_cast<Object&>(object)).known();
}

std::span<const Class* const> classes()
{
    return entries().all;
}

std::span<const Class* const> bases(const Class& type)
{
    return ClassLayout::of(*type.info).bases;
}

std::span<const Member<Method>> methods(const Class& type, std::string_view name)
{
    return methodsOf(*type.info, name);
}

const Member<Field>* field(const Class& type, std::string_view name)
{
    return fieldOf(*type.info, name);
}

void add(std::span<const Class> classes)
{
    Entries& entries = rawEntries();
    for (const Class& type : classes) {
        // A second class of the same name throws, and those entered before it stay.
        if (!entries.byName.try_emplace(type.name, &type).second)
            throw NameFault("there are two classes named " + Text(type.name));
        entries.byType.emplace(type.info->name(), &type);
        entries.all.push_back(&type);
    }
    // Layouts built so far may lack the new classes, for instance as bases.
    ClassLayout::forgetAll();
}

}

Ref<Object> makeRecord(const std::type_info& pointer, const ValueMap& fields)
{
    const Class* known = findByTypeName(pointer.name() + 1);
    if (!known || !known->create)
        throw KindFault("a map is no " + typeName(pointer));
    const Ref<Object> record = known->create();
    // Keys without a field and entries without a value are passed over, so those fields stay as
    // `create` made them.
    for (const auto& entry : fields)
        if (entry.value && Registry::field(*known, entry.key.to<Text>()))
            Registry::set(*record, entry.key.to<Text>(), entry.value);
    return record;
}

}
