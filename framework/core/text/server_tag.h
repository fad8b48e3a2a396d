#pragma once

#include "engine/names.h"

// Returns a name without the tag of its server: "听雨楼(1)" for "【3服】听雨楼(1)".
// StringHelper::GetShortName drops the number too.
Text withoutServerTag(const Text& name);
