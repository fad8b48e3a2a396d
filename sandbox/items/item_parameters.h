#pragma once

#include "sandbox/items/belongings_server.h"

// The numbers that an item carries beside its own fields, in groups by kind of equipment.
namespace sandbox::itemParameters {

enum Group { Spirit = 2, Pet = 3, GrowthSystem = 5, Excellent = 7 };

int32_t get(const Belongings::Item& item, Group group, int32_t key);  // 0 where it has none
void set(const Belongings::Item& item, Group group, int32_t key, int32_t number);

}
