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

// A source to write, which enters the classes of some headers.
struct Source {
    std::string output;
    std::vector<std::string> headers;  // named as in an include
    std::vector<Class> classes;
};

// Reads the headers of all sources at once, as the compiler with these arguments would, and fills
// in their classes. Returns every file that was read.
std::vector<std::string> read(std::vector<Source>& sources,
                              const std::vector<std::string>& arguments);

// The text of the source. Its function register_<name of the output> enters the classes.
std::string write(const Source& source);

}
