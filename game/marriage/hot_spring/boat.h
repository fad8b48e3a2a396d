#pragma once

#include "engine/names.h"
#include "engine/widgets/widget.h"

class UI3DModel;
namespace Sauna {
struct BoatInfo;
}

// What the side panel of the hot spring and the list of boats share.
namespace boat {

bool isOwned(const Sauna::BoatInfo& boat);  // for good, or for a time that isn't over
int32_t modelOf(int32_t id);                // 0 if the boat is missing in a table
Text timeLeft(int32_t seconds);
void show(const Ref<UI3DModel>& figure, const Ref<Sprite>& stand, int32_t system, int32_t model);

}
