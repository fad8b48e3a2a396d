#pragma once

#include "engine/names.h"

// The hero's wish not to be asked a question again today; the device keeps it.
namespace notToday {

bool isChosen(const Text& question);
void choose(const Text& question, bool isChosen);

}
