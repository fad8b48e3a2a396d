/*
 * Turns text into bytes of a named character set and back, and offers percent-encoding and Base64
 * on top. UTF-8 is handled without iconv; other sets go through convert, which writes a substitute
 * for what it can't map and throws if iconv doesn't know the set. The Base64 methods with a
 * character set catch that Fault and return their input instead.
 */
#include "core/text/encodings.h"

#include "engine/base/utf8.h"
#include "engine/reflection/registry.h"

#include <fmt/format.h>
#include <iconv.h>
#include <openssl/evp.h>

static bool isUtf8(std::string_view characterSet)
{
    // Only the given name is lowercased, so "UTF-8" matches, while "utf8" without the dash goes to
    // iconv.
    return std::ranges::equal(characterSet, std::string_view("utf-8"),
                              [](char a, char b) { return std::tolower(a) == b; });
}

// Writes `unknown` for damaged characters and those that the target character set lacks.
static Text convert(std::string_view text, const char* from, const char* to, const Text& unknown)
{
    const iconv_t converter = iconv_open(to, from);
    if (converter == iconv_t(-1))
        throw Fault(Text("no character set ") + from + " or " + to);
    const std::unique_ptr<void, int (*)(iconv_t)> closed(converter, iconv_close);
    Text result;
    char* source = const_cast<char*>(text.data());
    size_t left = text.size();
    // Each round converts as much as fits into `part`, and iconv moves `source` and `left` past
    // what it has read. E2BIG only means that `part` is full, so the next round goes on from
    // there. After another problem one byte is stepped over, without which the loop would meet the
    // same byte forever.
    while (left > 0) {
        std::array<char, 256> part;
        char* end = part.data();
        size_t room = part.size();
        const bool done = iconv(converter, &source, &left, &end, &room) != size_t(-1);
        // Read at once, since the append below may allocate and change errno.
        const int problem = errno;
        result.append(part.data(), end);
        if (!done && problem != E2BIG) {
            result += unknown;
            const size_t skipped = std::min<size_t>(left, 1);
            source += skipped;
            left -= skipped;
        }
    }
    return result;
}

Bytes encodeText(std::string_view text, const Text& characterSet)
{
    if (isUtf8(characterSet))
        return {text.begin(), text.end()};
    const Text encoded = convert(text, "utf-8", characterSet.c_str(), "?");
    return {encoded.begin(), encoded.end()};
}

Text decodeText(std::span<const uint8_t> bytes, const Text& characterSet)
{
    const std::string_view raw(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    if (!isUtf8(characterSet))
        return convert(raw, characterSet.c_str(), "utf-8", "\uFFFD");
    Text text;
    text.reserve(raw.size());
    // The text is rebuilt character by character rather than copied, so that damaged bytes are
    // replaced here too. nextCharacter moves `at` forward.
    for (size_t at = 0; at < raw.size();)
        appendCharacter(text, nextCharacter(raw, at));
    return text;
}

Text percentEncode(std::string_view text)
{
    Text encoded;
    // Letters and digits are encoded as well: "a/" gives "%61%2f".
    for (const char c : text)
        encoded += fmt::format("%{:02x}", uint8_t(c));
    return encoded;
}

static Text toBase64(std::span<const uint8_t> bytes)
{
    // Each started group of three bytes takes four characters, and EVP_EncodeBlock adds a zero at
    // the end. Four bytes need (4 + 2) / 3 * 4 + 1 = 9 places, of which the resize keeps 8.
    Text encoded((bytes.size() + 2) / 3 * 4 + 1, '\0');
    const int size = EVP_EncodeBlock(reinterpret_cast<uint8_t*>(encoded.data()), bytes.data(),
                                     int(bytes.size()));
    encoded.resize(size_t(size));
    return encoded;
}

Text Base64::EncodeBase64(const Text& encode, const Text& source)
{
    try {
        return toBase64(encodeText(source, encode));
    } catch (const Fault&) {
        return source;
    }
}

Text Base64::EncodeBase64(const Text& source, bool urlEncode, bool base64)
{
    // Base64 comes first, so that UrlEncode also gets its "+", "/" and "=".
    const Value result = base64 ? EncodeBase64("utf-8", source) : source;
    const Value encoded =
        urlEncode ? Registry::callStatic("GameSdkManager", "UrlEncode", {&result, 1}) : result;
    return encoded.to<Text>();
}

Text Base64::DecodeBase64(const Text& encode, const Text& result)
{
    const size_t filling = result.ends_with("==") ? 2 : result.ends_with('=') ? 1 : 0;
    Bytes bytes(result.size() / 4 * 3 + 3);
    // The library counts padding as decoded zero bytes: "aGk=" gives size 3 with filling 1, which
    // leaves the two bytes of "hi". For a text that it refuses it returns -1, which the signed
    // comparison below catches.
    const int size = EVP_DecodeBlock(bytes.data(), reinterpret_cast<const uint8_t*>(result.data()),
                                     int(result.size()));
    // The library also decodes damaged texts, such as one with a dash at its end or a "=" in its
    // middle. They are returned as they are.
    if (size < int(filling) || result.find('=') < result.size() - filling ||
        result.find('-') != Text::npos)
        return result;
    bytes.resize(size_t(size) - filling);
    try {
        return decodeText(bytes, encode);
    } catch (const Fault&) {
        return result;
    }
}

Text Base64::DecodeBase64(const Text& result)
{
    return DecodeBase64("utf-8", result);
}
