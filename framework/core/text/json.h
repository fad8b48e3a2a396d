#pragma once

#include "engine/names.h"

// JSON as values: an object is a map with text keys, an array a list, a whole number the smallest
// integer that holds it.
using JsonData = Value;

JsonData parseJson(std::string_view text);        // a damaged text is a Fault
JsonData parseJsonObject(std::string_view text);  // for web replies: none if the text is no object
Text writeJson(const Value& value);               // a record becomes an object with its fields

// Reads members of a JSON object that have the expected type.
class JsonCastHelper {
public:
    static Text JsonDataGetString(const JsonData& data, const Text& key);
    static bool JsonDataGetBool(const JsonData& data, const Text& key);
    static int32_t JsonDataGetInt(const JsonData& data, const Text& key);
    static bool JsonDataContainsKey(const JsonData& data, const Text& key);
};

// Reads members of a JSON object whatever their type is: web services often send a number as a
// text.
class BQJsonUtil {
public:
    static Text GetStringSafe(const JsonData& jd, const Text& key, const Text& optResult);
    static Text GetString(const JsonData& jd, const Text& key);
    static int32_t GetInt(const JsonData& jd, const Text& key, int32_t optResult = 0);
    static int32_t GetIntSafe(const JsonData& jd, const Text& key);
    static int64_t GetLong(const JsonData& jd, const Text& key);
    static float GetFloat(const JsonData& jd, const Text& key);

    // Reads the member `key` in the row `id` of the extra table `json`.
    static int32_t GetJsonInt(const Text& json, const Text& id, const Text& key);
    static Text GetJsonString(const Text& json, const Text& id, const Text& key);

    static inline Map<Text, Map<Text, JsonData>> otherJson;
};

// Writes records as JSON and reads them back, by the names of their fields.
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
