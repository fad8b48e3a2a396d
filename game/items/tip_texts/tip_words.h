#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}
class ClientState;

// What the builders of tip texts have in common.
namespace tipWords {

// Puts "<br>" between the lines that aren't empty.
Text joinLines(std::initializer_list<Text> lines);
Text inQualityColor(int32_t quality, const Text& name);
bool isOwn(const ClientState& client, int32_t target);
// Returns none if the player is out of sight.
Ref<InterMsg::InterGhost> wearer(const ClientState& client, int32_t target);
// Returns whole hundreds only.
int32_t antiMagicPercent(const ClientState& client, int32_t antiMagic);

}
