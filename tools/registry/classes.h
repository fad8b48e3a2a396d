#pragma once

#include <cstdint>
#include <string>
#include <vector>

// What the registry tells about the classes of some headers.
namespace registry {

struct Field {
    std::string name;
    bool isStatic = false;
    bool isConstant = false;
    bool isValue = true;  // can be read, written and copied
};

struct Parameter {
    std::string type;
    bool hasDefault = false;
};

struct Method {
    std::string name;  // empty for a constructor
    std::string result;
    std::vector<Parameter> parameters;
    std::string symbol;       // of a constructor, which has no address in the language
    bool isInHeader = false;  // the body, which becomes part of its callers and can't be patched
    bool isStatic = false;
    bool isConst = false;
    bool isVirtual = false;
    bool isOverloaded = false;  // its address needs the types spelled out
};

struct Constant {
    std::string name;
    int64_t value;
};

struct Class {
    std::string name;  // "LogicLibrary.GuideManagerLogic"
    std::string type;  // "LogicLibrary::GuideManagerLogic"
    bool isEnum = false;
    bool canBeMade = false;  // without arguments, as far as these headers tell
    std::vector<Field> fields;
    std::vector<Method> methods;
    std::vector<Constant> constants;
};

struct Headers {
    std::vector<Class> classes;
    std::vector<std::string> included;  // every file that was read
};

// Reads headers, named from the root, as the compiler with these arguments would.
Headers read(const std::vector<std::string>& headers, const std::vector<std::string>& arguments);

// The source that enters the classes into the registry.
std::string write(const Headers& content, const std::vector<std::string>& headers,
                  const std::string& function);

}
