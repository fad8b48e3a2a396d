/*
 * Reads server JSON without failing on members that are missing or of another kind. Such values
 * turn into empty objects, empty text or a default, so lookups can be chained unchecked.
 */
#include "tasks/dialogue/json_fields.h"

#include "core/text/format_text.h"
#include "core/text/parse.h"

JsonFields::JsonFields(const Value& json)
    : members_(json.is<ValueMap>() ? json.exact<ValueMap>() : ValueMap())
{
}

bool JsonFields::has(const char* key) const
{
    return members_.has(key);
}

JsonFields JsonFields::operator[](const char* key) const
{
    return members_.get(key);
}

std::vector<JsonFields> JsonFields::all(const char* key) const
{
    const Value member = members_.get(key);
    std::vector<JsonFields> objects;
    // A single object counts as a list of one, and entries that aren't objects are dropped.
    for (const Value& one : member.is<ValueList>() ? member.exact<ValueList>() : ValueList{member})
        if (one.is<ValueMap>())
            objects.emplace_back(one);
    return objects;
}

Text JsonFields::text(const char* key) const
{
    const Value member = members_.get(key);
    return member.is<ValueMap>() || member.is<ValueList>() ? "" : textOf(member);
}

int32_t JsonFields::number(const char* key, int32_t missing) const
{
    // The default applies only if the key is absent, not if its text is no number.
    return has(key) ? BQUtil::ParseInt(text(key)) : missing;
}

int32_t JsonFields::pixels(const char* key, int32_t missing) const
{
    constexpr int32_t longest = 4096;
    // Keeps sizes from the server within bounds: -3 becomes 0 and 5000 becomes 4096.
    return std::clamp(number(key, missing), 0, longest);
}

Vec3 JsonFields::place() const
{
    return {float(number("x")), float(number("y"))};
}
