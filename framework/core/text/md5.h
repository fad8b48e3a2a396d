#pragma once

#include "engine/names.h"

// The MD5 digest of some bytes, as 32 lowercase hexadecimal digits. It signs requests to the
// operator's web services; it is no protection against anyone.
Text md5(std::string_view bytes);
bool isMd5(const Text& text);  // whether the text looks like such a digest, in either case

namespace Encrypter {

class MMD5 {
public:
    // Returns all 32 digits if `form` is 32, else the middle 16. Each character of the text counts
    // as one byte, so one above U+00FF is a Fault.
    static Text Encrypt(const Text& text, int form);
};

}
