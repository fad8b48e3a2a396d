#pragma once

#include "engine/names.h"

// Texts as bytes of a named character set and back, UTF-8 for most. Bytes that make no character
// read as U+FFFD; an unknown set is a Fault.
Bytes encodeText(std::string_view text, const Text& characterSet = "utf-8");
Text decodeText(std::span<const uint8_t> bytes, const Text& characterSet = "utf-8");

// Every byte as "%" and two digits, as the operator's web services expect it.
Text percentEncode(std::string_view text);

class Base64 {
public:
    // The source itself where its characters or the Base64 text are damaged.
    static Text EncodeBase64(const Text& encode, const Text& source);
    static Text DecodeBase64(const Text& encode, const Text& result);
    static Text DecodeBase64(const Text& result);

    static Text EncodeBase64(const Text& source, bool urlEncode, bool base64);
};
