#pragma once

#include "engine/names.h"

// Turn a text into bytes of a named character set, and back. Bytes that are no character become
// U+FFFD. An unknown character set is a Fault.
Bytes encodeText(std::string_view text, const Text& characterSet = "utf-8");
Text decodeText(std::span<const uint8_t> bytes, const Text& characterSet = "utf-8");

// Writes every byte as "%" and two digits, as the operator's web services expect it.
Text percentEncode(std::string_view text);

class Base64 {
public:
    // If the character set is unknown or the Base64 text damaged, these return the text as it was.
    static Text EncodeBase64(const Text& encode, const Text& source);
    static Text DecodeBase64(const Text& encode, const Text& result);
    static Text DecodeBase64(const Text& result);

    static Text EncodeBase64(const Text& source, bool urlEncode, bool base64);
};
