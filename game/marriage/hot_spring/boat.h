#pragma once

#include "engine/names.h"
#include "engine/widgets/widget.h"

class UI3DModel;
namespace Sauna {
struct BoatInfo;
}

// What both panels with boats need.
namespace boat {

bool isOwned(const Sauna::BoatInfo& boat);  // for good, or still
int32_t modelOf(int32_t id);                // 0 where a table lacks its row
Text timeLeft(int32_t seconds);
void show(const Ref<UI3DModel>& figure, const Ref<Sprite>& stand, int32_t system, int32_t model);

}
