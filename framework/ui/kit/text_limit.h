#pragma once

#include "engine/names.h"

namespace engine {
class TextInput;
}

// Cuts what the player writes to the length that the server takes, tells him that length in a
// notice, and returns how many characters the text has. It is for the `changed` event of an input
// without a `characterLimit` of its own, which would cut the text without a notice.
int32_t limitText(const Ref<TextInput>& input, int32_t limit, const Text& noticeKey = {});
