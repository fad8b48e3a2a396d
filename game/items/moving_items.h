#pragma once

#include <cstdint>

// Whoever moves, puts on or takes off what lies at a place waits until it has changed there.
namespace movingItems {

bool ask(int32_t position);
bool isMoving(int32_t position);

}
