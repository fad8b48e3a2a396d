#pragma once

#include "engine/reflection/type.h"

#include <span>
#include <string_view>

// The client's classes by name. The build reads the headers and writes the entries: nobody
// registers anything by hand.
namespace engine {

// Receives the calls of a method that a script has replaced.
class Replacement {
public:
    virtual ~Replacement() = default;
    // `self` is the object as the method's own class sees it, none for a static method.
    virtual Value called(void* self, std::span<const Value> arguments) = 0;
};

struct Parameter {
    Kind kind;                      // None takes any value
    const std::type_info* pointer;  // of a reference: the type of a pointer to what it refers to
    bool isOptional = false;
    Kind item = Kind::None;  // of a list's items; `pointer` is theirs, too
};

// How functions of one shape are called with values; methods of the same shape share it.
struct Signature {
    int parameters;
    const Parameter* parameter;
    Value (*call)(void* code, void* self, std::span<const Value> arguments);
    // A function of this shape that hands its call to `arrivingAt`. Null where a script's result
    // can't be returned.
    void* standIn;

    // How well the arguments suit: 0 not at all, more for exact kinds.
    int match(std::span<const Value> arguments) const;
};

// Whoever leads a call to a stand-in says here first, on the same thread, whom it is for. Its place
// is the same distance from each thread's pointer.
[[gnu::tls_model("initial-exec")]] extern constinit thread_local Replacement* arrivingAt;

struct Method {
    const char* name;  // ".ctor" for a constructor
    const Signature* signature;
    void* code;   // the function itself; null where it is only declared
    void* entry;  // where a patch hooks in: null for a body that stands in a header
    const void* dispatch = nullptr;  // of a virtual one: its member pointer
    bool isStatic = false;
    bool isShort = false;  // leaves out parameters of the entry before it, which have defaults

    // What runs for an object: the body of its own class, where the method is virtual.
    void* codeFor(void* self) const;
};

struct Field {
    const char* name;
    const Type& (*type)();
    ptrdiff_t offset;
    void* shared = nullptr;  // a static field's place
    bool isStatic = false;
    bool isConstant = false;

    void* address(void* self) const
    {
        return isStatic ? shared : static_cast<char*>(self) + offset;
    }
};

struct Constant {
    const char* name;
    int64_t value;
};

// A class, a plain struct, or an enumeration with its constants.
struct Class {
    const char* name;  // as scripts and messages write it: "LogicLibrary.GuideManagerLogic"
    const std::type_info* info;  // null while its methods are still to be written
    Ref<Object> (*create)();     // null for what can't be made without arguments
    size_t size;
    std::span<const Field> fields;
    std::span<const Method> methods;
    std::span<const Constant> constants;
};

// A member as an object's class has it: its own or that of a base.
template<class T>
struct Member {
    const Class* owner;
    const T* entry;
    ptrdiff_t offset;  // from the start of the object to its part of the owner's class
};

namespace Registry {

// These throw a NameFault for a name that is not there.
Ref<Object> create(std::string_view className, std::span<const Value> arguments = {});

// Runs the method that the arguments suit best, the most derived one first, private ones too.
Value call(Object& object, std::string_view method, std::span<const Value> arguments = {});
Value callStatic(std::string_view className, std::string_view method,
                 std::span<const Value> arguments = {});

// Fields by name; where there is none, the property x() and setX().
Value get(Object& object, std::string_view field);
void set(Object& object, std::string_view field, const Value& value);
Value getStatic(std::string_view className, std::string_view field);
void setStatic(std::string_view className, std::string_view field, const Value& value);

bool has(std::string_view className);
bool has(std::string_view className, std::string_view method);
bool has(const Object& object, std::string_view method);

// For those who walk the entries: templates, layouts, scripts, patches. Classes of the engine are
// found without "engine." too.
const Class* find(std::string_view className);
const Class* find(const std::type_info& info);
const Class& classOf(const Object& object);  // the nearest registered one
std::span<const Class* const> classes();
std::span<const Class* const> bases(const Class& type);  // all of them, nearest first

// The methods and fields of a name, the class's own first.
std::span<const Member<Method>> methods(const Class& type, std::string_view name);
const Member<Field>* field(const Class& type, std::string_view name);

// What a copy of a template takes over, and what a scene object lets go when it is gone.
void copyFields(Object& to, const Object& from, const CopyScope& scope);
void clearFields(Object& object);

// Takes over a table of entries. The generated code calls it.
void add(std::span<const Class> classes);

}

}
