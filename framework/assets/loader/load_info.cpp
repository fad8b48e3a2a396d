/*
 * Takes over the settings that a request must have; the others keep their defaults.
 */
#include "assets/loader/load_info.h"

namespace BrindleEngine {

LoadInfo::LoadInfo(Text url, WWWEnum type, int32_t category)
    : Url(std::move(url)), Type(type), Category(category)
{
}

}
