#pragma once

#include "engine/names.h"

struct achievementDB;

// How far somebody has come, or must come: a number, or a level with its rebirths.
Text goalText(const achievementDB& goal, int64_t value);
