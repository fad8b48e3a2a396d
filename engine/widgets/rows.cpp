/*
 * Destroys a row's template node together with the asset that holds it.
 */
#include "engine/widgets/rows.h"

namespace engine {

Row::~Row()
{
    destroyNow(node);
}

}
