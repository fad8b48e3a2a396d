/*
 * Converts between JSON text and the program's values, and reads members of parsed objects.
 * parseJson lets the library build a tree, which fromJson turns into maps, lists and plain values;
 * writeJson goes the other way through toJson, which also writes records and boxed containers with
 * the help of the registry. JsonCastHelper reads members by their type, while BQJsonUtil turns
 * them into text and parses that. The extra tables in otherJson have to be filled before
 * GetJsonInt and GetJsonString can find a row.
 */
#include "core/text/json.h"

#include "core/diagnostics/log.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/reflection/registry.h"

#include <nlohmann/json.hpp>

using nlohmann::ordered_json;

// Limits the recursion in both directions, so deeply nested input, or records that refer to each
// other in a circle, end in a Fault before they use up the stack.
static constexpr int deepest = 100;

static Value whole(int64_t number)
{
    // 5 becomes an Int32 and 3000000000 an Int64.
    return std::in_range<int32_t>(number) ? Value(int32_t(number)) : Value(number);
}

static Value fromJson(const ordered_json& json, int depth = 0)
{
    if (depth > deepest)
        throw Fault("JSON nested too deeply");
    switch (json.type()) {
    case ordered_json::value_t::object: {
        ValueMap members;
        for (const auto& [key, member] : json.items())
            members.set(key, fromJson(member, depth + 1));
        return members;
    }
    case ordered_json::value_t::array: {
        ValueList items;
        for (const ordered_json& item : json)
            items.add(fromJson(item, depth + 1));
        return items;
    }
    case ordered_json::value_t::string: return json.get<Text>();
    case ordered_json::value_t::boolean: return json.get<bool>();
    case ordered_json::value_t::number_integer: return whole(json.get<int64_t>());
    case ordered_json::value_t::number_unsigned: {
        const auto number = json.get<uint64_t>();
        // The library parses whole numbers without a minus as unsigned, so ordinary ones such as 7
        // come this way and still end as Int32. Only those above the range of int64_t stay UInt64.
        return std::in_range<int64_t>(number) ? whole(int64_t(number)) : Value(number);
    }
    case ordered_json::value_t::number_float: return json.get<double>();
    // JSON's null ends here and becomes an empty Value.
    default: return {};
    }
}

static ordered_json toJson(const Value& value, int depth = 0);

static ordered_json recordToJson(Object& record, int depth)
{
    ordered_json json = ordered_json::object();
    const Class& type = Registry::classOf(record);
    const auto addFields = [&](const Class& owner) {
        for (const Field& field : owner.fields)
            if (!field.isStatic)
                json[field.name] = toJson(Registry::get(record, field.name), depth + 1);
    };
    // The record's own fields come first, then those of its bases, and ordered_json keeps that
    // order in the text. Bases whose names start with "engine." are left out, so their fields
    // don't reach the JSON.
    addFields(type);
    for (const Class* base : Registry::bases(type))
        if (!Text(base->name).starts_with("engine."))
            addFields(*base);
    return json;
}

static ordered_json boxedToJson(AnyBoxed& boxed, int depth)
{
    const Type& type = boxed.type();
    void* const content = boxed.address();
    ordered_json json;
    // The content is read in place by its type: as a list, as a map, or as a registered type with
    // its fields. For other types `json` is never assigned and stays null.
    if (type.list) {
        json = ordered_json::array();
        for (int i = 0; i < type.list->size(content); ++i)
            json.push_back(toJson(type.list->get(content, i), depth + 1));
    } else if (type.map) {
        json = ordered_json::object();
        // JSON allows only text as a key, so a key such as the number 1 is written as "1".
        for (const Value& key : type.map->keys(content))
            json[textOf(key)] = toJson(type.map->get(content, key), depth + 1);
    } else if (const Class* known = Registry::find(type.info)) {
        for (const Field& field : known->fields)
            if (!field.isStatic)
                json[field.name] = toJson(field.type().get(field.address(content)), depth + 1);
    }
    return json;
}

static ordered_json toJson(const Value& value, int depth)
{
    if (depth > deepest)
        throw Fault("records nested too deeply for JSON");
    switch (value.kind()) {
    case Kind::None: return nullptr;
    case Kind::Bool: return value.exact<bool>();
    case Kind::Int32:
    case Kind::UInt32:
    case Kind::Int64: return value.to<int64_t>();
    case Kind::UInt64: return value.exact<uint64_t>();
    case Kind::Float:
    case Kind::Double: return value.to<double>();
    case Kind::Text: return value.exact<Text>();
    case Kind::Bytes: return value.exact<Bytes>();
    case Kind::List: {
        ordered_json json = ordered_json::array();
        for (const Value& item : value.exact<ValueList>())
            json.push_back(toJson(item, depth + 1));
        return json;
    }
    case Kind::Map: {
        ordered_json json = ordered_json::object();
        for (const auto& entry : value.exact<ValueMap>())
            json[textOf(entry.key)] = toJson(entry.value, depth + 1);
        return json;
    }
    default:
        const auto object = value.to<Ref<Object>>();
        // A box is an Object too, so it is looked for first; recordToJson would describe the box
        // instead of its content.
        const auto boxed = object.as<AnyBoxed>();
        return boxed ? boxedToJson(*boxed, depth) : recordToJson(*object, depth);
    }
}

JsonData parseJson(std::string_view text)
{
    try {
        return fromJson(ordered_json::parse(text));
    } catch (const ordered_json::exception& problem) {
        // Callers such as parseJsonObject catch Fault, so the library's own exceptions are turned
        // into one. The Fault for too deep nesting comes from fromJson and passes this handler by.
        throw Fault(problem.what());
    }
}

JsonData parseJsonObject(std::string_view text)
{
    try {
        const JsonData json = parseJson(text);
        return json.is<ValueMap>() ? json : JsonData();
    } catch (const Fault&) {
        return {};
    }
}

Text writeJson(const Value& value)
{
    // The -1 keeps everything on one line, and false leaves characters beyond ASCII unescaped.
    // With `replace`, invalid UTF-8 becomes U+FFFD, where the default handler would throw.
    return toJson(value).dump(-1, ' ', false, ordered_json::error_handler_t::replace);
}

Text JsonParse::toJson(const Value& menu)
{
    return writeJson(menu);
}

Text JsonCastHelper::JsonDataGetString(const JsonData& data, const Text& key)
{
    // Unlike JsonDataContainsKey, the three getters don't test whether `data` is an object, so the
    // caller must know that it is.
    const Value member = data.exact<ValueMap>().get(key);
    return member ? textOf(member) : "";
}

bool JsonCastHelper::JsonDataGetBool(const JsonData& data, const Text& key)
{
    // The default covers only a missing key; a member that exists has to be a real flag, not a
    // text such as "true".
    return data.exact<ValueMap>().get(key, false).exact<bool>();
}

int32_t JsonCastHelper::JsonDataGetInt(const JsonData& data, const Text& key)
{
    return data.exact<ValueMap>().get(key, 0).to<int32_t>();
}

bool JsonCastHelper::JsonDataContainsKey(const JsonData& data, const Text& key)
{
    return data.is<ValueMap>() && data.exact<ValueMap>().has(key);
}

Text BQJsonUtil::GetStringSafe(const JsonData& jd, const Text& key, const Text& optResult)
{
    // The number readers of this class all end up here. Since a value that is no object counts as
    // having no member, they can be given the empty result of parseJsonObject directly.
    const Value member = jd.is<ValueMap>() ? jd.exact<ValueMap>().get(key) : Value();
    return member ? textOf(member) : optResult;
}

Text BQJsonUtil::GetString(const JsonData& jd, const Text& key)
{
    return GetStringSafe(jd, key, "");
}

int32_t BQJsonUtil::GetInt(const JsonData& jd, const Text& key, int32_t optResult)
{
    // Through the text, 12 and "12" both give 12. A missing member gives an empty text, which
    // doesn't parse, so `optResult` comes back; the same happens for 1.5 and for numbers beyond 32
    // bits.
    return StringExpand::BQToInt(GetString(jd, key), optResult);
}

int32_t BQJsonUtil::GetIntSafe(const JsonData& jd, const Text& key)
{
    return GetInt(jd, key);
}

int64_t BQJsonUtil::GetLong(const JsonData& jd, const Text& key)
{
    return StringExpand::BQToInt64(GetString(jd, key));
}

float BQJsonUtil::GetFloat(const JsonData& jd, const Text& key)
{
    return StringExpand::BQToFloat(GetString(jd, key));
}

// Returns a row of an extra table, or none if a name is empty or unknown.
static JsonData extraRow(const Text& json, const Text& id, const Text& key)
{
    // An empty name is passed over silently, while an unknown table or row is logged. `key` is
    // only tested for being empty here; the callers read the member themselves.
    if (json.empty() || id.empty() || key.empty())
        return {};
    const Map<Text, JsonData>* table = BQJsonUtil::otherJson.find(json);
    const JsonData* row = table ? table->find(id) : nullptr;
    if (!table)
        LoggerHelper::Error("otherJson has no key: " + json);
    else if (!row)
        LoggerHelper::Error("otherJson[" + json + "] has no key: " + id);
    // After a failed search the empty value makes GetJsonInt return 0 and GetJsonString an empty
    // text.
    return row ? *row : JsonData();
}

int32_t BQJsonUtil::GetJsonInt(const Text& json, const Text& id, const Text& key)
{
    return GetInt(extraRow(json, id, key), key);
}

Text BQJsonUtil::GetJsonString(const Text& json, const Text& id, const Text& key)
{
    return GetString(extraRow(json, id, key), key);
}
