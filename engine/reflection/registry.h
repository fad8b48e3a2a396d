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
    explicit Replacement(void* body) : body(body) {}
    virtual ~Replacement() = default;

    // Returns the result of the call, or nothing if the method's own body must answer it. `self` is
    // the part of the object that belongs to the method's own class, or null for a static method.
    // `variables` has the address of each argument.
    virtual std::optional<Value> called(void* self, std::span<const Value> arguments,
                                        void* const* variables) = 0;

    void* const body;  // the code of the method itself
};

struct Parameter {
    Kind kind;                      // None takes any value
    const std::type_info* pointer;  // for a reference, the type of a pointer to its class
    bool isOptional = false;
    Kind item = Kind::None;  // for a list, the kind of its items; `pointer` is then for them
};

// How to call a function with values. Methods with the same parameters and result share this.
struct Signature {
    int parameters;
    const Parameter* parameter;
    // `variables` may be null. Otherwise it has the address of a variable for each argument that is
    // passed by reference, and the function writes into these variables.
    Value (*call)(void* code, void* self, std::span<const Value> arguments, void* const* variables);
    // A function with the same parameters and result, which hands its call on to `arrivingAt`. Null
    // if the result can't be made from what a script returns.
    void* standIn;

    // Returns how well the arguments suit: 0 means not at all, and exact kinds count more than
    // others.
    int match(std::span<const Value> arguments) const;
};

// The replacement for which the next call of a stand-in on this thread is meant. The code that
// leads a call to a stand-in sets this first. It needs the variable at the same distance from the
// thread's pointer in every thread, which the model "initial-exec" gives.
[[gnu::tls_model("initial-exec")]] extern constinit thread_local Replacement* arrivingAt;

struct Method {
    const char* name;  // ".ctor" for a constructor
    const Signature* signature;
    void* code;   // the function itself
    void* entry;  // where a patch hooks in: null for a body that stands in a header
    const void* dispatch = nullptr;  // for a virtual method, its member pointer
    bool isStatic = false;
    bool isShort = false;  // the same method without its last parameters, which have defaults

    // Returns the code that runs for this object. For a virtual method, that is the body of the
    // object's own class.
    void* codeFor(void* self) const;
};

struct Field {
    const char* name;
    const Type& (*type)();
    ptrdiff_t offset;
    void* shared = nullptr;  // where a static field lies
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
    const std::type_info* info;
    Ref<Object> (*create)();  // null if it can't be made without arguments
    size_t size;              // 0 if it can't be made at all, such as an abstract class
    std::span<const Field> fields;
    std::span<const Method> methods;
    std::span<const Constant> constants;
};

// A method or a field as an object's class has it, of its own or from a base.
template<class T>
struct Member {
    const Class* owner;
    const T* entry;
    ptrdiff_t offset;  // from the start of the object to the part that belongs to `owner`
};

namespace Registry {

// These throw a NameFault for a name that is not there.
Ref<Object> create(std::string_view className, std::span<const Value> arguments = {});

// Calls the method that the arguments suit best, and among equals that of the most derived class.
// Private methods can be called, too.
Value call(Object& object, std::string_view method, std::span<const Value> arguments = {});
Value callStatic(std::string_view className, std::string_view method,
                 std::span<const Value> arguments = {});

// Read and write fields by name. Where there is no field "x", they call the methods x() and setX().
Value get(Object& object, std::string_view field);
void set(Object& object, std::string_view field, const Value& value);
Value getStatic(std::string_view className, std::string_view field);
void setStatic(std::string_view className, std::string_view field, const Value& value);

bool has(std::string_view className);
bool has(std::string_view className, std::string_view method);
bool has(const Object& object, std::string_view method);

// These give the entries themselves, for templates, layouts, scripts and patches. A class of the
// engine is also found without "engine." before its name.
const Class* find(std::string_view className);
const Class* find(const std::type_info& info);
const Class& classOf(const Object& object);  // its class, or the nearest base that has an entry
std::span<const Class* const> classes();
std::span<const Class* const> bases(const Class& type);  // all of them, nearest first

// Return the methods or the field of a name. Those of the class itself stand before those of its
// bases.
std::span<const Member<Method>> methods(const Class& type, std::string_view name);
const Member<Field>* field(const Class& type, std::string_view name);

// copyFields() copies what the copy of a template takes over. clearFields() empties the fields of a
// destroyed scene object, so that they keep nothing in memory.
void copyFields(Object& to, const Object& from, const CopyScope& scope);
void clearFields(Object& object);

// Adds a table of entries. The code that the build writes calls this.
void add(std::span<const Class> classes);

}

}
