/*
 * Checks names by their length and characters, and wraps them in marks for notices.
 */
#include "sandbox/server/names.h"

namespace sandbox {

bool isFitName(const Text& name)
{
    constexpr size_t longest = 64;  // in bytes
    return !name.empty() && name.size() <= longest && name.find_first_of("[]#:") == Text::npos;
}

Text inNotice(const Text& name)
{
    return "[name]" + name + "[#]";
}

}
