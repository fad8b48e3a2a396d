/*
 * Turns the class descriptions of a Source into the text of a C++ file that enters them in
 * engine::Registry. Each class gets a numbered namespace holding helper functions, then arrays of
 * its fields, methods and constants; a final array refers to these, and one register function
 * hands it over. Helpers and method entries are tied together by names built from class number,
 * method number and argument count, so both must be written from the same numbers.
 */
#include "tools/registry/classes.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>

namespace registry {
namespace {

std::string joined(const std::vector<Parameter>& parameters, size_t count)
{
    std::vector<std::string> types;
    for (size_t i = 0; i < count; ++i)
        types.push_back(parameters[i].type);
    return fmt::format("{}", fmt::join(types, ", "));
}

// A function in the place of one that has no address to take: for constructors that stand in
// headers, and for calls that leave out parameters with a default.
void writeWrapper(std::string& out, const Method& method, size_t count, const std::string& name)
{
    const bool isConstructor = method.name.empty();
    std::vector<std::string> parameters, arguments;
    // The object becomes an ordinary first parameter: raw memory for a constructor, a C for a
    // method. `int f(int, float)` cut to one argument becomes `int function0_2_1(C* self, int a0)
    // { return self->f(std::forward<int>(a0)); }`.
    if (!method.isStatic)
        parameters.push_back(isConstructor ? "void* self" : "C* self");
    for (size_t i = 0; i < count; ++i) {
        parameters.push_back(fmt::format("{} a{}", method.parameters[i].type, i));
        arguments.push_back(fmt::format("std::forward<{}>(a{})", method.parameters[i].type, i));
    }
    const std::string body = isConstructor     ? "::new (self) C"
                             : method.isStatic ? "return C::" + method.name
                                               : "return self->" + method.name;
    out += fmt::format("{} {}({}) {{ {}({}); }}\n", isConstructor ? "void" : method.result, name,
                       fmt::join(parameters, ", "), body, fmt::join(arguments, ", "));
}

std::string address(const Method& method)
{
    // The address of an overloaded name is ambiguous, so a cast picks one, as in `static_cast<int
    // (C::*)(int) const>(&C::f)`.
    if (!method.isOverloaded)
        return "&C::" + method.name;
    return fmt::format(
        "static_cast<{} ({}*)({}){}>(&C::{})", method.result,
        method.isStatic ? "" : "C::", joined(method.parameters, method.parameters.size()),
        method.isConst ? " const" : "", method.name);
}

std::string signature(const Method& method, size_t count)
{
    const std::string parameters = joined(method.parameters, count);
    if (method.name.empty())
        return fmt::format("&engine::signature<engine::AnyClass({})>", parameters);
    // decltype needs an unambiguous name and gives the full parameter list, so overloads and
    // shortened calls are spelled out below. A shortened instance method still reads as a member
    // there, though its wrapper takes the object as a plain parameter.
    if (count == method.parameters.size() && !method.isOverloaded)
        return fmt::format("&engine::signature<engine::ShapeOf<decltype(&C::{})>>", method.name);
    return fmt::format("&engine::signature<{} ({}*)({})>", method.result,
                       method.isStatic ? "" : "engine::AnyClass::", parameters);
}

// The shortest call that a method's defaults allow.
size_t leastArguments(const Method& method)
{
    // Only defaults at the end count: with three parameters, the last two defaulted, this goes 3,
    // 2, 1, and callers add forms for 1 and 2 arguments.
    size_t count = method.parameters.size();
    while (count > 0 && method.parameters[count - 1].hasDefault)
        --count;
    return count;
}

// A constructor with a source file is known by its symbol, since it has no address in the language.
void writeFunctions(std::string& out, const Method& method, const std::string& id)
{
    const size_t count = method.parameters.size();
    // Declaring the symbol as a char array with an asm label lets writeMethod take its address
    // without the constructor's type.
    if (method.name.empty() && method.isInHeader)
        writeWrapper(out, method, count, fmt::format("{}_{}", id, count));
    else if (method.name.empty())
        out += fmt::format("extern \"C\" char {}_{}[] asm(\"{}\");\n", id, count, method.symbol);
    // Defaults are filled in by the compiler at a call, so even a constructor with a symbol needs
    // a wrapper for each short form.
    for (size_t shorter = leastArguments(method); shorter < count; ++shorter)
        writeWrapper(out, method, shorter, fmt::format("{}_{}", id, shorter));
}

void writeMethod(std::string& out, const Method& method, const std::string& id)
{
    const size_t count = method.parameters.size();
    const std::string name = method.name.empty() ? ".ctor" : method.name;
    const std::string code =
        method.name.empty() ? fmt::format("&{}_{}", id, count) : address(method);
    // A virtual method also passes its pointer as a template argument, where it is not cast and
    // stays a pointer to member. fmt writes a bool as true or false, which is valid C++ as it
    // stands.
    out += fmt::format(
        "    {{\"{}\", {}, (void*){}, {}, {}, {}}},\n", name, signature(method, count), code,
        method.isInHeader ? "nullptr" : "(void*)" + code,
        method.isVirtual ? fmt::format("&engine::constant<{}>", code) : "nullptr", method.isStatic);
    // Must run over the same counts as the loop in writeFunctions, or an entry would name a
    // wrapper that was not written.
    for (size_t shorter = leastArguments(method); shorter < count; ++shorter)
        out += fmt::format("    {{\"{}\", {}, (void*)&{}_{}, nullptr, nullptr, {}, true}},\n", name,
                           signature(method, shorter), id, shorter, method.isStatic);
}

void writeField(std::string& out, const Field& field)
{
    const std::string type = fmt::format("engine::FieldType<decltype(C::{})>", field.name);
    out += fmt::format("    {{\"{}\", ", field.name);
    if (!field.isValue)
        out += fmt::format("&engine::hiddenTypeOf<{}>, ", type);
    else if (field.isStatic)  // it may have a description of its own, as the tables do
        out += fmt::format("&engine::typeOf<{}>, ", type);
    else
        out += fmt::format("&engine::FieldOf<{}>::type, ", type);
    // A static field has an address and no offset, an instance field the reverse.
    if (field.isStatic)
        out += fmt::format("0, (void*)&C::{}, true", field.name);
    else
        out += fmt::format("offsetof(C, {}), nullptr, false", field.name);
    out += field.isConstant ? ", true},\n" : "},\n";
}

// Names of an array that exists only where there is something in it.
std::string spanOf(size_t number, const char* array, bool isEmpty)
{
    // C++ has no arrays without elements, so writeClass leaves them out; the test for emptiness
    // must be the same in both places.
    return isEmpty ? "{}" : fmt::format("entries{}::{}", number, array);
}

void writeClass(std::string& out, const Class& type, size_t number)
{
    out += fmt::format("\nnamespace entries{} {{\nusing C = {};\n", number, type.type);
    // The functions have to precede the methods array, which takes their addresses.
    for (size_t i = 0; i < type.methods.size(); ++i)
        writeFunctions(out, type.methods[i], fmt::format("function{}_{}", number, i));
    if (!type.fields.empty()) {
        out += "const engine::Field fields[] = {\n";
        for (const Field& field : type.fields)
            writeField(out, field);
        out += "};\n";
    }
    if (!type.methods.empty()) {
        out += "const engine::Method methods[] = {\n";
        for (size_t i = 0; i < type.methods.size(); ++i)
            writeMethod(out, type.methods[i], fmt::format("function{}_{}", number, i));
        out += "};\n";
    }
    if (!type.constants.empty()) {
        out += "const engine::Constant constants[] = {\n";
        for (const Constant& constant : type.constants)
            out += fmt::format("    {{\"{}\", {}}},\n", constant.name, constant.value);
        out += "};\n";
    }
    out += "}\n";
}

}

std::string write(const Source& source)
{
    std::string out = "#include \"engine/reflection/signature.h\"\n";
    for (const std::string& header : source.headers)
        out += fmt::format("#include \"{}\"\n", header);
    // The unnamed namespace keeps entries0 and its like from clashing with those of other
    // generated sources. The register function stands outside it, so that other sources can call
    // it.
    out += "\nnamespace {\n";
    const std::vector<Class>& classes = source.classes;
    for (size_t i = 0; i < classes.size(); ++i)
        writeClass(out, classes[i], i);
    if (!classes.empty()) {
        out += "\nconst engine::Class classes[] = {\n";
        // Maker and size are two values of the entry, so a class that cannot be made must supply
        // two as well.
        for (size_t i = 0; i < classes.size(); ++i)
            out += fmt::format("    {{\"{}\", &typeid({}), {}, {}, {}, {}}},\n", classes[i].name,
                               classes[i].type,
                               classes[i].canBeMade
                                   ? fmt::format("engine::maker<{0}>, sizeof({0})", classes[i].type)
                                   : "nullptr, 0",
                               spanOf(i, "fields", classes[i].fields.empty()),
                               spanOf(i, "methods", classes[i].methods.empty()),
                               spanOf(i, "constants", classes[i].constants.empty()));
        out += "};\n";
    }
    // An output of `out/game.cpp` gives `register_game`, so the stem must fit into a C++ name.
    // Without classes the function is still written, with an empty body, and its callers link.
    out += fmt::format("\n}}\n\nvoid register_{}()\n{{\n{}}}\n",
                       std::filesystem::path(source.output).stem().string(),
                       classes.empty() ? "" : "    engine::Registry::add(classes);\n");
    return out;
}

}
