#include "world/scene/display_ground.h"

List<int32_t> DisplayGround::mBlockKeyList;
List<Ref<MapBlockItemData>> DisplayGround::mBlockList;
