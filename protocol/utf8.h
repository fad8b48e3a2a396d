#pragma once

#include "engine/containers.h"

#include <string_view>

namespace protocol {

// The text, with U+FFFD in place of what is no UTF-8.
engine::Text validUtf8(std::string_view text);

}
