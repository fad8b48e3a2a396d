#pragma once

#include "engine/scene/node.h"

// The client's own classes use the engine's names without "engine::".
using namespace engine;
