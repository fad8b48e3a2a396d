/*
 * Works out, once per type, what the registry can do with an object of it: which methods and
 * fields go by which name, and which bytes to copy or clear. `build` collects the registered
 * classes among the type and its bases, adds their members, and then the former names, which need
 * the finished tables. The results stay in `layouts` until forgetAll empties it. Copying and
 * clearing then only run through the prepared lists.
 */
#include "engine/reflection/class_layout.h"

#include "engine/reflection/bases.h"
#include "engine/reflection/former_names.h"

#include <algorithm>
#include <cstring>
#include <memory>

namespace engine {
namespace {

std::unordered_map<const std::type_info*, std::unique_ptr<const ClassLayout>> layouts;

// Goes depth first, so a class comes before its own bases. Offsets add up: a base 16 bytes into a
// part that begins at 8 is entered at 24. An unregistered class is left out, but its bases are
// still visited.
void collectParts(ClassLayout& layout, const std::type_info& type, ptrdiff_t offset)
{
    if (const Class* found = Registry::find(type))
        layout.parts.push_back({found, offset});
    forEachBase(type, [&](const std::type_info& base, ptrdiff_t baseOffset) {
        collectParts(layout, base, offset + baseOffset);
    });
}

// The engine itself sets the fields of these classes, so copies of a template don't take them over.
bool isManagedByEngine(const Class& type)
{
    static constexpr std::string_view managed[] = {"engine.Object", "engine.Component",
                                                   "engine.Node"};
    return std::ranges::find(managed, type.name) != std::end(managed);
}

void addField(ClassLayout& layout, const Field& field, ptrdiff_t offset)
{
    const Type& type = field.type();
    if (type.clear)
        layout.cleared.push_back({offset, type.clear});
    if (!type.copy)
        return;
    // Plain fields that touch become one memcpy: 4 bytes at offset 8 and 4 at 12 make a run of 8
    // at 8. A gap, or a field with a copy function, starts a new entry.
    if (type.plainSize > 0 && !layout.copied.empty()) {
        ClassLayout::Copied& last = layout.copied.back();
        if (last.size > 0 && last.offset + ptrdiff_t(last.size) == offset) {
            last.size += type.plainSize;
            return;
        }
    }
    layout.copied.push_back({offset, type.plainSize, type.copy});
}

// The first entry under a name comes from the most derived class that has it. Unless that class is
// a base of `type`, the name counts as taken, so a method of a class derived from `type` blocks
// the former name too.
bool hasOwnMethod(const ClassLayout& layout, const Class& type, std::string_view name)
{
    const auto found = layout.methods.find(name);
    return found != layout.methods.end() &&
           !derivesFrom(*type.info, *found->second.front().owner->info);
}

// Makes methods and fields known by their former names, too, unless the class has something else of
// that name. A method that it only inherits comes second.
void addFormerNames(ClassLayout& layout)
{
    for (const auto& [part, offset] : layout.parts)
        for (const FormerMember* former : FormerNames::membersNowOf(part->name)) {
            const std::string_view name = former->name.substr(former->name.rfind('.') + 1);
            const std::string_view now = former->now.substr(former->now.rfind('.') + 1);
            if (hasOwnMethod(layout, *part, name) || layout.fields.contains(name))
                continue;
            if (const auto method = layout.methods.find(now); method != layout.methods.end()) {
                // A copy, because entering the new name may rehash the map and make `method`
                // invalid.
                const std::vector known = method->second;
                std::vector<Member<Method>>& named = layout.methods[name];
                // They go to the front because `choose` in the registry takes the first among
                // equals. The test keeps the same methods from being put there twice in a row.
                if (named.empty() || named.front().entry != known.front().entry)
                    named.insert(named.begin(), known.begin(), known.end());
            } else if (const auto field = layout.fields.find(now); field != layout.fields.end())
                layout.fields.emplace(name, Member<Field>(field->second));
        }
}

std::unique_ptr<const ClassLayout> build(const std::type_info& type)
{
    auto layout = std::make_unique<ClassLayout>();
    collectParts(*layout, type, 0);
    for (const auto& [part, offset] : layout->parts) {
        if (*part->info != type)
            layout->bases.push_back(part);
        for (const Method& method : part->methods)
            layout->methods[method.name].push_back({part, &method, offset});
        for (const Field& field : part->fields) {
            // try_emplace keeps the first field of a name, thus a derived class's field hides that
            // of its base.
            layout->fields.try_emplace(field.name, part, &field, offset);
            if (!field.isStatic && !field.isConstant && !isManagedByEngine(*part))
                addField(*layout, field, offset + field.offset);
        }
    }
    addFormerNames(*layout);
    return layout;
}

}

const ClassLayout& ClassLayout::of(const std::type_info& type)
{
    if (const auto known = layouts.find(&type); known != layouts.end())
        return *known->second;
    auto layout = build(type);  // the first build enters all classes, which empties `layouts`
    return *(layouts[&type] = std::move(layout));
}

void ClassLayout::forgetAll()
{
    layouts.clear();
}

namespace detail {

bool copyStruct(void* to, const void* from, const std::type_info& type, const CopyScope& scope)
{
    const ClassLayout& layout = ClassLayout::of(type);
    for (const auto& [offset, size, copy] : layout.copied) {
        char* const target = static_cast<char*>(to) + offset;
        const char* const source = static_cast<const char*>(from) + offset;
        if (size > 0)
            std::memcpy(target, source, size);
        else
            copy(target, source, scope);
    }
    return !layout.parts.empty();
}

bool copyReference(void* to, const void* from, const CopyScope& scope)
{
    // References look the same in memory, whatever their class is.
    const auto& original = *static_cast<const Ref<Object>*>(from);
    const Ref<Object> copy = original ? scope.copyOf(original) : nullptr;
    // A reference for which the scope gives no copy leaves the target as it was.
    if (original && !copy)
        return false;
    *static_cast<Ref<Object>*>(to) = copy;
    return true;
}

}

void Registry::copyFields(Object& to, const Object& from, const CopyScope& scope)
{
    // dynamic_cast to void* gives the start of the whole object, from which the offsets count. The
    // layout is that of `from`, so `to` must be laid out the same.
    detail::copyStruct(dynamic_cast<void*>(&to), dynamic_cast<const void*>(&from), typeid(from),
                       scope);
}

void Registry::clearFields(Object& object)
{
    char* const start = static_cast<char*>(dynamic_cast<void*>(&object));
    for (const auto& [offset, clear] : ClassLayout::of(typeid(object)).cleared)
        clear(start + offset);
}

}
