/*
 * Translates layer names into numbers and bit masks by a fixed table. layerMask() looks up each
 * name through layerNumber(), so an unknown name throws NameFault in both.
 */
#include "engine/base/fault.h"
#include "engine/scene/node.h"

namespace engine {

namespace {
// The number is also a bit position in a 32-bit mask, so it must stay within 0 to 31.
struct Layer {
    int number;
    std::string_view name;
};
}

static constexpr Layer layers[] = {
    {0, "Default"}, {8, "Map"},          {9, "Quill"},  // Quill is the layer of the interface
    {10, "Game"},   {11, "MapCollider"}, {12, "DIE"},      {13, "Npc"},         {14, "UIMODE"},
    {15, "Effect"}, {16, "QuillTOP"},    {17, "MODEREF"},  {18, "EffectYinJi"}, {19, "MASKEFFECT"},
    {21, "Story"},  {23, "BodyShadow"},  {25, "NoShadow"}, {28, "Temporary"},
};

int layerNumber(std::string_view name)
{
    for (const Layer& layer : layers)
        if (layer.name == name)
            return layer.number;
    throw NameFault("no layer " + Text(name));
}

uint32_t layerMask(std::initializer_list<std::string_view> names)
{
    uint32_t mask = 0;
    for (const std::string_view name : names)
        mask |= 1u << layerNumber(name);
    return mask;
}

}
