/*
 * Computes MD5 digests in hexadecimal and tells whether a text has the form of one.
 */
#include "core/text/md5.h"

#include "engine/base/utf8.h"

#include <fmt/ranges.h>
#include <openssl/evp.h>

Text md5(std::string_view bytes)
{
    std::array<uint8_t, 16> digest;
    // EVP_Digest returns 0 on failure; without this test the uninitialised array would be written
    // out as a digest.
    if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr))
        throw Fault("this system refuses MD5");
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

bool isMd5(const Text& text)
{
    return text.size() == 32 && text.find_first_not_of("0123456789abcdefABCDEF") == Text::npos;
}

Text Encrypter::MMD5::Encrypt(const Text& text, int form)
{
    Text bytes;
    for (size_t at = 0; at < text.size();) {
        const char32_t character = nextCharacter(text, at);
        if (character > 255)
            throw Fault("a character above U+00FF has no byte of its own");
        // "é" is two bytes in UTF-8 but enters the digest as the single byte E9.
        bytes += char(character);
    }
    const Text digits = md5(bytes);
    return form == 32 ? digits : digits.substr(8, 16);
}
