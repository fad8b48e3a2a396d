#include "sandbox/server/names.h"

namespace sandbox {

bool isFitName(const Text& name)
{
    return !name.empty() && name.find_first_of("[]#") == Text::npos;
}

Text inNotice(const Text& name)
{
    return "[name]" + name + "[#]";
}

}
