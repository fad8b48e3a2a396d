#pragma once

#include "engine/names.h"

// "【3服】听雨楼(1)" becomes "听雨楼(1)". StringHelper::GetShortName drops the number too.
Text withoutServerTag(const Text& name);
