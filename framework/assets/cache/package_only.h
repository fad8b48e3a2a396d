#pragma once

#include "engine/names.h"

// Lets the client load what its package holds, without the start-up and the update: for pictures
// of panels, and for tests. What was loaded or asked for before is forgotten.
void usePackageOnly();
void usePackagedTables();
Ref<Node> addInterface();  // adds only the scene's node "UI", which doesn't begin the start-up
