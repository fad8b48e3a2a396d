#pragma once

#include "engine/type.h"

#include <span>

// The client's classes by name. The build reads the headers and writes the entries: nobody
// registers anything by hand.
namespace engine {

struct Field {
    const char* name;
    const Type& (*type)();
    void* (*address)(void* self);  // self is none for a static field
    bool isStatic = false;
};

struct Method {
    const char* name;
    int least = 0, most = 0;  // how many arguments a call takes
    Value (*call)(void* self, std::span<const Value> arguments);
    void* (*entry)();  // where a patch hooks in; null where there is no body to patch
    bool isStatic = false;
};

struct Class;
struct BaseClass {
    const std::type_info& info;
    void* (*cast)(void* self);
};

struct Class {
    const char* name;  // as scripts and messages write it: "LogicLibrary.GuideManagerLogic"
    const std::type_info& info;
    Ref<Object> (*create)();  // null for what can't be made without arguments
    std::span<const BaseClass> bases;
    std::span<const Field> fields;
    std::span<const Method> methods;
};

namespace Registry {

// All of these throw a NameFault for a name that is not there.
Ref<Object> create(std::string_view className);
bool has(std::string_view className);
bool has(std::string_view className, std::string_view method);
bool has(const Object& object, std::string_view method);

// Runs the most derived method of that name, private ones too.
Value call(Object& object, std::string_view method, std::span<const Value> arguments = {});
Value callStatic(std::string_view className, std::string_view method,
                 std::span<const Value> arguments = {});

// Fields by name; where there is none, the property x() and setX().
Value get(Object& object, std::string_view field);
void set(Object& object, std::string_view field, const Value& value);
Value getStatic(std::string_view className, std::string_view field);
void setStatic(std::string_view className, std::string_view field, const Value& value);

// For those who walk the entries: templates, layouts, scripts, patches.
const Class* find(std::string_view className);
const Class* find(const std::type_info& info);
const Class& classOf(const Object& object);  // the nearest registered one
std::span<const Class* const> classes();

// Takes over the entries of a folder; the generated code calls it before the program starts its
// first frame.
void add(std::span<const Class> classes);

}

}
