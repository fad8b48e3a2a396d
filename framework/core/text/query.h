#pragma once

#include "engine/names.h"

// A value that is percent-encoded already, and goes into an address as it is.
struct UrlEncoded {
    Text text;
};

// One field of a query. No value can end the field or add another.
struct QueryField {
    QueryField(std::string_view name, const Value& value);  // value: a text or a number
    QueryField(std::string_view name, const UrlEncoded& value);

    Text text;  // name=value
};

// Returns the address with these fields added to its query:
//
//   withQuery(config::serverVerify, {{"plat_id", channel}, {"data", UrlEncoded{data}}})
Text withQuery(Text address, std::initializer_list<QueryField> fields);

// Writes all but letters, digits and "-._~" as "%" and two digits.
Text escapeForUrl(std::string_view value);

// What the log shows in the place of a secret.
inline constexpr char masked[] = "***";

// A web address as the log may show it: without its host, login data, signatures, keys, gift codes
// and chat lines. Other addresses stay as they are.
Text urlForLog(const Text& url);
