#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
class TextureWidget;
}
namespace InterMsg {
struct InterCharacter;
}
struct itemdefDB;

// What the bodies of the item tip have in common.
namespace tipLines {

inline constexpr const char* unlitStar = "img_heisexx1";
inline constexpr const char *valueColor = "[d57222]", *gainColor = "[43ba27]";

const InterMsg::InterCharacter& hero();

Text attribute(int32_t code, int64_t value, const Text& color = valueColor);  // "name: value"
// Writes a line for each attribute.
Text attributes(const List<int32_t>& codes, const List<int64_t>& values);
Text amount(int32_t code, int64_t value);
Text join(const List<Text>& lines);
Text ofGodHood(const itemdefDB& row, int32_t level);  // the description of that level

bool isMaterial(int32_t typeId);  // also true for boxes and the food of god-hoods
bool isGodHood(int32_t typeId);   // false for the food of god-hoods

// A holy device or a god soldier, which have titles of their own and no power line.
enum class Relic { None, HolyDevice, GodSoldier };
Relic relicOf(int32_t typeId);

void clearPicture(const Ref<Sprite>& frame, const Ref<TextureWidget>& icon,
                  const Ref<Node>& effects);

}
