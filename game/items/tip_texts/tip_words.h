#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}
class ClientState;

// What the builders of tip texts share.
namespace tipWords {

Text joinLines(std::initializer_list<Text> lines);  // "<br>" between those that aren't empty
Text inQualityColor(int32_t quality, const Text& name);
bool isOwn(const ClientState& client, int32_t target);
Ref<InterMsg::InterGhost> wearer(const ClientState& client, int32_t target);  // none out of sight
int32_t antiMagicPercent(const ClientState& client, int32_t antiMagic);       // whole hundreds

}
