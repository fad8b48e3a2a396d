#pragma once

#include "engine/names.h"

// The display of a character with what he wears, which UIMsgReceive copies from its blueprint.
class PubPlayerShowData : public Component {};
