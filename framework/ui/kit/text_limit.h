#pragma once

#include "engine/names.h"

namespace engine {
class TextInput;
}

// Cuts what the player writes to the length that the server takes, with a notice that names it, and
// gives how many characters are left. For the `changed` event of an input without a
// `characterLimit` of its own, which would cut without a word.
int32_t limitText(const Ref<TextInput>& input, int32_t limit, const Text& noticeKey = {});
