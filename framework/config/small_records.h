/*
 * A small object that holds two numbers, both 0 at first.
 */
#pragma once

#include "engine/names.h"

struct TypeLevelNumID : Object {
    int32_t Num = 0;
    int32_t TypeID = 0;
};
