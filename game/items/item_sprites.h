#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
class Widget;
}

// The sprites that items get as children: glows, stars and tags.
namespace itemSprites {

void useAtlas(const Ref<Sprite>& sprite);
Ref<Sprite> childOf(const Ref<Widget>& parent, const Text& name);  // made where there is none

}
