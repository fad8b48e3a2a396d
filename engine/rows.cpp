/*
 * Ties a node's life to its row, whose destructor destroys it.
 */
#include "engine/rows.h"

namespace engine {

Row::~Row()
{
    destroyNow(node);
}

}
