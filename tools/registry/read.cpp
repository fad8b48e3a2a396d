/*
 * Parses the headers of all sources as one translation unit with libclang and turns their
 * declarations into plain descriptions. read() makes a small file of includes in memory, finds the
 * include name of each file that was read, and lets Reader walk the namespaces and classes from
 * the top. The functions before Reader decide by canonical type names what scripts can hold, copy
 * or pass; Reader leaves out what fails them. Cursors and types belong to the translation unit, so
 * the walk must end before that is disposed, while the results are strings and numbers of their
 * own.
 */
#include "tools/registry/classes.h"

#include <clang-c/Index.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <stdexcept>

namespace registry {
namespace {

// Takes over the string and frees it, so a CXString may be passed here once. A null string becomes
// empty.
std::string text(CXString string)
{
    const char* characters = clang_getCString(string);
    std::string result = characters ? characters : "";
    clang_disposeString(string);
    return result;
}

// Visits direct children only; who wants to go deeper calls it again. The function travels through
// libclang as a plain pointer, and a visit can't be stopped early, which is why callers gather
// their answer in a variable.
void forEachChild(CXCursor parent, const std::function<void(CXCursor)>& visit)
{
    clang_visitChildren(
        parent,
        [](CXCursor child, CXCursor, CXClientData data) {
            (*static_cast<const std::function<void(CXCursor)>*>(data))(child);
            return CXChildVisit_Continue;
        },
        const_cast<std::function<void(CXCursor)>*>(&visit));
}

std::string nameOf(CXCursor cursor)
{
    return text(clang_getCursorSpelling(cursor));
}

// Aliases are resolved and namespaces spelled out, so types can be compared by the text of their
// names.
std::string canonical(CXType type)
{
    return text(clang_getTypeSpelling(clang_getCanonicalType(type)));
}

// The canonical name without "const", which isn't part of what a value can do.
std::string plainName(CXType type)
{
    // This takes off a leading const even if it belongs to what a pointer points to: "const char
    // *" becomes "char *", which isValue counts on.
    const std::string name = canonical(type);
    return name.starts_with("const ") ? name.substr(6) : name;
}

// Turns away operators, conversions and the descriptions that libclang may give to things without
// a name. Bytes from 0x80 on belong to UTF-8 letters. The parameter is unsigned because isalnum
// isn't defined for negative characters.
bool isIdentifier(const std::string& name)
{
    return !name.empty() && std::ranges::all_of(name, [](unsigned char character) {
        return std::isalnum(character) || character == '_' || character >= 0x80;
    });
}

// Forward declarations and specializations of templates don't count. For a class that is no
// template, the number of arguments is -1.
bool isClass(CXCursor cursor)
{
    return (cursor.kind == CXCursor_ClassDecl || cursor.kind == CXCursor_StructDecl) &&
           clang_isCursorDefinition(cursor) &&
           clang_Type_getNumTemplateArguments(clang_getCursorType(cursor)) <= 0 &&
           isIdentifier(nameOf(cursor)) && !clang_Cursor_isAnonymous(cursor);
}

// What a template's instance is derived from stands with the template.
CXCursor baseOf(CXCursor specifier)
{
    const CXCursor type =
        clang_getTypeDeclaration(clang_getCanonicalType(clang_getCursorType(specifier)));
    const CXCursor pattern = clang_getSpecializedCursorTemplate(type);
    return clang_getCursorDefinition(clang_Cursor_isNull(pattern) ? type : pattern);
}

// True for engine::Object itself and for what reaches it through bases at any depth.
bool isDerivedFromObject(CXCursor type)
{
    bool found = canonical(clang_getCursorType(type)) == "engine::Object";
    forEachChild(type, [&](CXCursor child) {
        if (child.kind == CXCursor_CXXBaseSpecifier)
            found = found || isDerivedFromObject(baseOf(child));
    });
    return found;
}

// Compares beginnings, so "std::unique_ptr<" covers that template with whatever arguments.
bool isAnyOf(const std::string& type, std::initializer_list<const char*> beginnings)
{
    return std::ranges::any_of(beginnings, [&](const char* one) { return type.starts_with(one); });
}

bool isOfLibrary(CXCursor declaration)
{
    return clang_Location_isInSystemHeader(clang_getCursorLocation(declaration));
}

// The language takes a list of things that can't be copied for one that can; so look at its items,
// and at the fields of plain classes. Those of other libraries are left to the code that uses them.
bool canCopy(CXType declared)
{
    // Answers by type name, shared by all calls.
    static std::map<std::string, bool> known;
    const CXType type = clang_getCanonicalType(declared);
    if (type.kind == CXType_ConstantArray)
        return canCopy(clang_getArrayElementType(type));
    if (type.kind != CXType_Record)
        return true;
    const std::string name = plainName(type);
    // Answered before the arguments are looked at: a Ref copies even if what it refers to can't be
    // copied.
    if (isAnyOf(name, {"engine::Ref<", "engine::Callback<"}))
        return true;
    if (isAnyOf(name, {"std::unique_ptr<", "std::atomic<", "std::mutex", "std::thread",
                       "std::type_info"}))
        return false;
    // Copyable or not, classes from system headers outside std are refused.
    if (!isAnyOf(name, {"std::"}) && isOfLibrary(clang_getTypeDeclaration(type)))
        return false;
    // The entry is made before the class is looked into, so that a class that contains itself
    // comes to an end. For a Node with a field std::vector<Node>, the inner question about Node
    // finds this provisional true.
    const auto [answer, isNew] = known.try_emplace(name, true);
    if (!isNew)
        return answer->second;
    bool copies = true;
    // This is what refuses std::vector<std::unique_ptr<X>>. An argument that is no type, such as
    // the 4 in std::array<int, 4>, has an invalid type here and changes nothing.
    for (int i = 0; i < clang_Type_getNumTemplateArguments(type); ++i)
        copies = copies && canCopy(clang_Type_getTemplateArgumentAsType(type, unsigned(i)));
    const CXCursor declaration = clang_getTypeDeclaration(type);
    copies = copies && !clang_CXXRecord_isAbstract(declaration);
    // For std the arguments have decided already; its inner fields would say nothing useful.
    if (!isAnyOf(name, {"std::"}))
        forEachChild(declaration, [&](CXCursor child) {
            if (child.kind == CXCursor_FieldDecl || child.kind == CXCursor_CXXBaseSpecifier)
                copies = copies && canCopy(clang_getCursorType(child));
            else if (clang_CXXConstructor_isCopyConstructor(child))
                copies = copies && clang_getCursorAvailability(child) == CXAvailability_Available;
        });
    return known[name] = copies;
}

// Whether scripts can read a field of the type, and templates hand it on. The rest is an object's
// own business.
bool isValue(CXType declared)
{
    const CXType type = clang_getCanonicalType(declared);
    const std::string name = plainName(type);
    // "const char *" passes as well, since plainName has cut its const.
    if (type.kind == CXType_Pointer || type.kind == CXType_MemberPointer)
        return isAnyOf(name, {"char *"});
    if (type.kind == CXType_ConstantArray)
        return isValue(clang_getArrayElementType(type));
    // Getting past this list isn't enough: an optional of something that can't be copied still
    // fails in canCopy below.
    if (isAnyOf(name, {"std::"}) &&
        !isAnyOf(name, {"std::basic_string<char>", "std::vector<unsigned char>", "std::optional<",
                        "std::array<"}))
        return false;
    return canCopy(type);
}

// Of what the client is built on, scripts and templates meet objects and plain data; the rest is
// machinery.
bool isMachinery(CXCursor type, const std::string& name)
{
    // Names have dots here, as scripts see them, and not the colons of the C++ type.
    if (!isAnyOf(name, {"engine.", "protocol.", "reflect."}) || isDerivedFromObject(type))
        return false;
    // The first pass finds out whether there are fields at all, the second whether each is public
    // and a value. Two public ints make plain data; one private field more, or no field, makes
    // machinery.
    bool isData = false;
    forEachChild(type, [&](CXCursor child) {
        if (child.kind == CXCursor_FieldDecl)
            isData = true;
    });
    forEachChild(type, [&](CXCursor child) {
        if (child.kind == CXCursor_FieldDecl)
            isData = isData && clang_getCXXAccessSpecifier(child) == CX_CXXPublic &&
                     isValue(clang_getCursorType(child));
    });
    return !isData;
}

// Whether a value of the type can be made of, and into, what scripts pass around.
bool canPass(CXType declared)
{
    // Three cases follow: values, then references, then pointers. A pointer to an int fails, but a
    // reference to one passes.
    const CXType type = clang_getCanonicalType(declared);
    if (type.kind != CXType_Pointer && type.kind != CXType_LValueReference)
        return type.kind != CXType_RValueReference && type.kind != CXType_MemberPointer &&
               !canonical(type).starts_with("std::initializer_list<") && canCopy(type);
    const CXType target = clang_getPointeeType(type);
    // A template that nothing has used yet has no size either, but is no unknown type.
    const bool isKnown =
        clang_Type_getSizeOf(target) >= 0 || clang_Type_getNumTemplateArguments(target) > 0;
    if (type.kind == CXType_LValueReference)
        return target.kind != CXType_Pointer && isKnown &&
               (canCopy(target) || isDerivedFromObject(clang_getTypeDeclaration(target)));
    // Besides texts, pointers may lead to objects only.
    return (target.kind == CXType_Char_S && clang_isConstQualifiedType(target)) ||
           (target.kind == CXType_Record && isDerivedFromObject(clang_getTypeDeclaration(target)));
}

// A constructor has a symbol for making a base, then one for making a whole object.
std::string symbolOf(CXCursor constructor)
{
    CXStringSet* symbols = clang_Cursor_getCXXManglings(constructor);
    // Copied before the set is freed. Taking the last one works for a set with a single symbol
    // too.
    const std::string whole = clang_getCString(symbols->Strings[symbols->Count - 1]);
    clang_disposeStringSet(symbols);
    return whole;
}

// Walks the declarations and adds what it finds to the source whose header they stand in. Made for
// one walk: the members below gather state during it and are never cleared.
class Reader {
public:
    // `headers` has the name of each file in an include.
    Reader(std::vector<Source>& sources, const std::map<CXFile, std::string>& headers)
        : headers_(headers)
    {
        // If two sources name the same header, emplace keeps the first, and the classes go there.
        for (Source& source : sources)
            for (const std::string& header : source.headers)
                sources_.emplace(header, &source);
    }

    void readScope(CXCursor scope, const std::string& prefix)
    {
        forEachChild(scope, [&](CXCursor child) {
            // A child from any other header is passed over with everything in it. headerOf gives
            // an empty name for files outside the include folders.
            const auto source = sources_.find(headerOf(child));
            if (source == sources_.end())
                return;
            // Set anew for each child, before anything is read from it; the functions below add to
            // it.
            source_ = source->second;
            const std::string name = nameOf(child);
            if (child.kind == CXCursor_Namespace) {
                // Namespaces without a name and those called "detail" stay out, along with their
                // contents.
                if (isIdentifier(name) && name != "detail")
                    readScope(child, prefix + name + ".");
            } else if (isClass(child))
                readClass(child, prefix + name);
            else if (child.kind == CXCursor_EnumDecl && isIdentifier(name))
                readEnum(child, prefix + name);
        });
    }

private:
    // Goes by the file of the declaration. The handles can be compared, since they all come from
    // the same translation unit.
    std::string headerOf(CXCursor declaration) const
    {
        CXFile file;
        clang_getFileLocation(clang_getCursorLocation(declaration), &file, nullptr, nullptr,
                              nullptr);
        const auto header = headers_.find(file);
        return header == headers_.end() ? "" : header->second;
    }

    void readEnum(CXCursor cursor, const std::string& name)
    {
        // An enum may be declared ahead of its definition and would otherwise be entered twice.
        if (!clang_isCursorDefinition(cursor))
            return;
        Class type{.name = name, .type = canonical(clang_getCursorType(cursor)), .isEnum = true};
        readConstants(cursor, type);
        source_->classes.push_back(std::move(type));
    }

    // Also serves enums without a name inside a class, whose constants then count as the class's
    // own.
    static void readConstants(CXCursor cursor, Class& type)
    {
        forEachChild(cursor, [&](CXCursor child) {
            if (child.kind == CXCursor_EnumConstantDecl)
                type.constants.push_back({nameOf(child), clang_getEnumConstantDeclValue(child)});
        });
    }

    void readClass(CXCursor cursor, const std::string& name)
    {
        // Leaves before readScope below, so classes nested in machinery aren't entered either.
        if (isMachinery(cursor, name))
            return;
        Class type{.name = name, .type = canonical(clang_getCursorType(cursor))};
        // An object can be made though it can't be copied; other classes have to be copyable.
        type.canBeMade = !clang_CXXRecord_isAbstract(cursor) &&
                         (isDerivedFromObject(cursor) || canCopy(clang_getCursorType(cursor)));
        readMembers(cursor, type);
        source_->classes.push_back(std::move(type));
        // Nested classes and enums follow their outer class in the list, as "Outer.Inner".
        // Template bases come before it, because readMembers enters them on its way.
        readScope(cursor, name + ".");
    }

    void readMembers(CXCursor cursor, Class& type)
    {
        forEachChild(cursor, [&](CXCursor child) {
            const std::string name = nameOf(child);
            switch (child.kind) {
            case CXCursor_CXXBaseSpecifier: readTemplateBase(child); break;
            case CXCursor_FieldDecl:
                // A bit field has no address, so no pointer to a member can reach it.
                if (isIdentifier(name) && !clang_Cursor_isBitField(child) && isHeld(child))
                    type.fields.push_back({name, false, isConstant(child), isValueField(child)});
                break;
            case CXCursor_VarDecl:
                if (isHeld(child))
                    type.fields.push_back({name, true, isConstant(child), isValueField(child)});
                break;
            case CXCursor_EnumDecl:
                // Enums with a name are left to readScope, which enters them as types of their
                // own.
                if (!isIdentifier(name) || clang_Cursor_isAnonymous(child))
                    readConstants(child, type);
                break;
            case CXCursor_CXXMethod:
            case CXCursor_Constructor: readMethod(child, type); break;
            // These can't be entered, but they share a name with methods that can, and make their
            // plain address ambiguous.
            case CXCursor_FunctionTemplate:
            case CXCursor_UsingDeclaration: hiddenOverloads_.insert(type.name + "." + name); break;
            default: break;
            }
        });
        // Has to wait until all members are known. With f(int) entered and f(int *) refused, the
        // list holds a single f, and only hiddenOverloads_ tells that its address needs the types.
        for (Method& method : type.methods)
            method.isOverloaded =
                std::ranges::count(type.methods, method.name, &Method::name) > 1 ||
                hiddenOverloads_.contains(type.name + "." + method.name);
    }

    // Asks about the variable itself: a "const char *" field can be set, a "char *const" can't.
    static bool isConstant(CXCursor variable)
    {
        return clang_isConstQualifiedType(clang_getCanonicalType(clang_getCursorType(variable)));
    }

    static bool isValueField(CXCursor variable) { return isValue(clang_getCursorType(variable)); }

    // References have no place of their own, and parts that an object keeps to itself end with it.
    static bool isHeld(CXCursor variable)
    {
        // Searches the whole name, so a vector of unique_ptr is left out too. The test for '&'
        // covers both kinds of references.
        const std::string type = canonical(clang_getCursorType(variable));
        return !type.ends_with('&') && type.find("std::unique_ptr<") == std::string::npos;
    }

    void readMethod(CXCursor cursor, Class& type)
    {
        const bool isConstructor = cursor.kind == CXCursor_Constructor;
        const std::string name = isConstructor ? "" : nameOf(cursor);
        const CXType function = clang_getCursorType(cursor);
        const CXType result = clang_getCursorResultType(cursor);
        Method method{.name = name,
                      .result = canonical(result),
                      .symbol = isConstructor ? symbolOf(cursor) : "",
                      .isInHeader = clang_isCursorDefinition(cursor) ||
                                    clang_Cursor_isFunctionInlined(cursor),
                      .isStatic = bool(clang_CXXMethod_isStatic(cursor)),
                      .isConst = bool(clang_CXXMethod_isConst(cursor)),
                      .isVirtual = bool(clang_CXXMethod_isVirtual(cursor))};
        // Turns away operators, C-style variadic, pure virtual and deleted methods, those with &
        // or && behind the parameters, and those whose result can't be passed.
        bool usable = (isConstructor || isIdentifier(name)) &&
                      !clang_isFunctionTypeVariadic(function) &&
                      !clang_CXXMethod_isPureVirtual(cursor) &&
                      clang_getCursorAvailability(cursor) != CXAvailability_NotAvailable &&
                      clang_Type_getCXXRefQualifier(function) == CXRefQualifier_None &&
                      (isConstructor || result.kind == CXType_Void || canPass(result));
        // Leaving a parameter out takes a call, and only a derived class can call this constructor.
        const bool isOfAbstract =
            isConstructor && clang_CXXRecord_isAbstract(clang_getCursorSemanticParent(cursor));
        for (int i = 0; i < clang_Cursor_getNumArguments(cursor); ++i) {
            const CXCursor parameter = clang_Cursor_getArgument(cursor, unsigned(i));
            method.parameters.push_back({canonical(clang_getCursorType(parameter)),
                                         hasDefault(parameter) && !isOfAbstract});
            // The loop goes on after a parameter that can't be passed; the result only ever turns
            // from true to false.
            usable = usable && canPass(clang_getCursorType(parameter));
        }
        // These still count as overloads. Constructors have an empty name, so the entry "Name." in
        // hiddenOverloads_ marks the other constructors of the class as overloaded.
        if (isConstructor && (clang_CXXConstructor_isCopyConstructor(cursor) ||
                              clang_CXXConstructor_isMoveConstructor(cursor)))
            usable = false;
        if (usable) {
            // Only for methods that are entered, so that refused ones add no headers to the
            // source.
            includeWhatIsPassed(cursor);
            type.methods.push_back(std::move(method));
        } else
            hiddenOverloads_.insert(type.name + "." + name);
    }

    // The header of a method may only declare what it takes or returns by reference.
    void includeWhatIsPassed(CXCursor method)
    {
        std::vector<CXType> types{clang_getCursorResultType(method)};
        for (int i = 0; i < clang_Cursor_getNumArguments(method); ++i)
            types.push_back(clang_getCursorType(clang_Cursor_getArgument(method, unsigned(i))));
        for (const CXType& type : types) {
            // A type passed by value has no pointee, so it ends up with no header and adds
            // nothing.
            const CXType target = clang_getPointeeType(clang_getCanonicalType(type));
            const std::string header = headerOf(clang_getTypeDeclaration(target));
            // Adding here is harmless to the walk: sources_ was filled in the constructor, so a
            // header added now brings no classes into the source.
            if (!header.empty() && !std::ranges::count(source_->headers, header))
                source_->headers.push_back(header);
        }
    }

    static bool hasDefault(CXCursor parameter)
    {
        bool found = false;
        forEachChild(parameter, [&](CXCursor child) {
            // The type of a parameter shows up as references to names, a default value as an
            // expression.
            found = found || clang_isExpression(child.kind) || clang_isUnexposed(child.kind);
        });
        return found;
    }

    // A class made of a template brings the template's members under its own name.
    void readTemplateBase(CXCursor base)
    {
        const CXCursor type =
            clang_getTypeDeclaration(clang_getCanonicalType(clang_getCursorType(base)));
        const CXCursor pattern = clang_getSpecializedCursorTemplate(type);
        // A base that is no template needs nothing here; if its header is listed, readScope enters
        // it.
        if (clang_Cursor_isNull(pattern))
            return;
        const std::string spelled = canonical(clang_getCursorType(base));
        // Many classes may share one instance, such as Base<int>. It is entered once, in the
        // source where the walk first meets it.
        if (spelled.starts_with("std::") || !seen_.insert(spelled).second)
            return;
        Class made{.name = spelled, .type = spelled};
        // Members are read from the template itself. This comes back here for the template's own
        // template bases.
        readMembers(clang_getCursorDefinition(pattern), made);
        // Types that depend on the template can't be spelled here.
        std::erase_if(made.methods, [](const Method& method) {
            // Constructors and overloads would need their parameter types written out, which may
            // name the template's parameters.
            return method.name.empty() || method.isOverloaded;
        });
        // The body of a template's method stands in a header wherever it was written, so this
        // doesn't depend on what readMethod found.
        for (Method& method : made.methods) {
            method.isInHeader = true;
            for (Parameter& parameter : method.parameters)
                parameter.hasDefault = false;
        }
        source_->classes.push_back(std::move(made));
    }

    const std::map<CXFile, std::string>& headers_;
    std::map<std::string, Source*> sources_;
    // Null until readScope finds the first child from a listed header.
    Source* source_ = nullptr;  // to which the class belongs that is being read
    // The first holds "Class.method" names that exist but weren't entered, the second the template
    // instances already dealt with.
    std::set<std::string> hiddenOverloads_, seen_;
};

// The files that were read.
std::vector<CXFile> filesOf(CXTranslationUnit unit)
{
    std::vector<CXFile> files;
    clang_getInclusions(
        unit,
        [](CXFile file, CXSourceLocation*, unsigned depth, CXClientData data) {
            // Depth 0 is the file of includes itself, which exists only in memory and must not
            // turn up as a dependency.
            if (depth > 0)
                static_cast<std::vector<CXFile>*>(data)->push_back(file);
        },
        &files);
    return files;
}

// Prints errors and leaves the decision to the caller; warnings are dropped.
void report(CXTranslationUnit unit)
{
    for (unsigned i = 0; i < clang_getNumDiagnostics(unit); ++i) {
        CXDiagnostic problem = clang_getDiagnostic(unit, i);
        if (clang_getDiagnosticSeverity(problem) >= CXDiagnostic_Error)
            std::fprintf(
                stderr, "%s\n",
                text(clang_formatDiagnostic(problem, CXDiagnostic_DisplaySourceLocation)).c_str());
        clang_disposeDiagnostic(problem);
    }
}

}

std::vector<std::string> read(std::vector<Source>& sources,
                              const std::vector<std::string>& arguments)
{
    std::string includes;
    for (const Source& source : sources)
        for (const std::string& header : source.headers)
            includes += "#include \"" + header + "\"\n";
    // Holds pointers into includes, which must stay unchanged until the parse is done.
    CXUnsavedFile file = {"registry.cpp", includes.c_str(), includes.size()};
    std::vector<const char*> flags;
    // Points into the strings of arguments, which therefore have to outlive the parse.
    for (const std::string& argument : arguments)
        flags.push_back(argument.c_str());

    CXIndex index = clang_createIndex(0, 0);
    CXTranslationUnit unit = nullptr;
    // Declarations are enough, so bodies are skipped. KeepGoing carries on after a fatal error
    // such as a missing include, so that the remaining headers are still read.
    if (clang_parseTranslationUnit2(index, file.Filename, flags.data(), int(flags.size()), &file, 1,
                                    CXTranslationUnit_SkipFunctionBodies |
                                        CXTranslationUnit_KeepGoing,
                                    &unit) != CXError_Success)
        throw std::runtime_error("the headers can't be read");
    report(unit);  // the compiler, which sees the headers next, decides whether they are wrong

    std::vector<std::string> included;
    std::map<CXFile, std::string> headers;
    for (const CXFile file : filesOf(unit)) {
        included.push_back(text(clang_getFileName(file)));
        for (const std::string& root : arguments)
            if (root.starts_with("-I") && included.back().starts_with(root.substr(2) + "/"))
                headers.emplace(file, included.back().substr(root.size() - 1));
    }
    // Must come before the unit is disposed, as each cursor and type in the walk points into it.
    Reader(sources, headers).readScope(clang_getTranslationUnitCursor(unit), "");
    clang_disposeTranslationUnit(unit);
    clang_disposeIndex(index);
    return included;
}

}
