#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
class Widget;
}

// The small sprites that items get on their icons: glows, stars and tags.
namespace itemSprites {

void useAtlas(const Ref<Sprite>& sprite);
// Returns the child of that name, which is made if there is none.
Ref<Sprite> childOf(const Ref<Widget>& parent, const Text& name);

}
