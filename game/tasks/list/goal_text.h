#pragma once

#include "engine/names.h"

struct achievementDB;

// Writes how far the player has come towards a goal, or how far he must come. That is a number, or
// a level with its rebirths.
Text goalText(const achievementDB& goal, int64_t value);
