#pragma once

#include "engine/names.h"

// The MD5 digest of some bytes, as 32 lowercase hexadecimal digits. It signs requests to the
// operator's web services; it is no protection against anyone.
Text md5(std::string_view bytes);
bool isMd5(const Text& text);  // whether it has the form of one, in either case

namespace Encrypter {

class MMD5 {
public:
    // Takes a text of characters up to U+00FF, a byte each; a Fault for any other. All 32 digits
    // with the form 32, else the middle 16.
    static Text Encrypt(const Text& text, int form);
};

}
