#pragma once

#include "engine/names.h"

// JSON as values: an object is a map with text keys, an array a list, a whole number the smallest
// integer that holds it.
using JsonData = Value;

JsonData parseJson(std::string_view text);        // a Fault for a damaged one
JsonData parseJsonObject(std::string_view text);  // a web reply: none for all but an object
Text writeJson(const Value& value);               // records and structs as objects of their fields

// Members of an object, as JSON texts and web replies bring them.
class JsonCastHelper {
public:
    static Text JsonDataGetString(const JsonData& data, const Text& key);
    static bool JsonDataGetBool(const JsonData& data, const Text& key);
    static int32_t JsonDataGetInt(const JsonData& data, const Text& key);
    static bool JsonDataContainsKey(const JsonData& data, const Text& key);
};

// The same from whatever form the member has: a number may stand there as a text.
class BQJsonUtil {
public:
    static Text GetStringSafe(const JsonData& jd, const Text& key, const Text& optResult);
    static Text GetString(const JsonData& jd, const Text& key);
    static int32_t GetInt(const JsonData& jd, const Text& key, int32_t optResult = 0);
    static int32_t GetIntSafe(const JsonData& jd, const Text& key);
    static int64_t GetLong(const JsonData& jd, const Text& key);
    static float GetFloat(const JsonData& jd, const Text& key);

    // From the row `id` of the extra table `json`.
    static int32_t GetJsonInt(const Text& json, const Text& id, const Text& key);
    static Text GetJsonString(const Text& json, const Text& id, const Text& key);

    static inline Map<Text, Map<Text, JsonData>> otherJson;
};

// Records as JSON and back, by the names of their fields.
class JsonParse {
public:
    static Text toJson(const Value& menu);
    template<class T>
    static T Parse(const Text& json)
    {
        return parseJson(json).to<T>();
    }
};

// Lists as the stored settings keep them: {"Items":[...]}.
class JsonHelper {
public:
    static constexpr char DEFAULT_VALUE[] = R"({"Items":[]})";

    template<class T>
    static Text ToJson(const List<T>& array)
    {
        return writeJson(ValueMap{{"Items", array}});
    }
    template<class T>
    static List<T> FromJson(const Text& json)
    {
        return parseJson(json).to<ValueMap>().get("Items").template to<List<T>>();
    }
};
