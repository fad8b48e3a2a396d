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
// Returns the share of the highest possible value in percent, cut to a multiple of 100.
int32_t antiMagicPercent(const ClientState& client, int32_t antiMagic);

}
