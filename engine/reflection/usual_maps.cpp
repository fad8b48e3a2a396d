/*
 * Instantiates typeOf here for each type that USUAL_MAPS lists.
 */
#include "engine/reflection/field_types.h"

namespace engine {

#define DESCRIBE(...) template const Type& typeOf<__VA_ARGS__>();
USUAL_MAPS(DESCRIBE)
#undef DESCRIBE

}
