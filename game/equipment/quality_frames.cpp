/*
 * Turns a quality into the code of a frame, and puts the frame with that code on a sprite or
 * removes the sprite's effects.
 */
#include "engine/widgets/widget.h"
#include "equipment/equip_util.h"
#include "world/map/display_map.h"

Text EquipUtil::GetEffectColor(int32_t quality)
{
    static constexpr struct {
        int32_t quality;
        const char* code;
        // Being a reference, this follows later changes of the setting, although the table is
        // built only once.
        const bool& isOn;
    } frames[] = {
        {1, "6", DisplayMap::mBlueEffectFlag},   {2, "2", DisplayMap::mPurpleEffectFlag},
        {3, "3", DisplayMap::mGoldenEffectFlag}, {4, "1", DisplayMap::mOrangeEffectFlag},
        {5, "5", DisplayMap::mRedEffectFlag},    {6, "7", DisplayMap::mPinkEffectFlag},
    };
    for (const auto& frame : frames)
        if (frame.quality == quality && frame.isOn)
            return frame.code;
    // Qualities outside 1 to 6 and those whose effect is switched off share this code.
    return "4";
}

void EquipUtil::AddItemEffect(const Ref<Sprite>& sprite, const Text& effectColor, int32_t size)
{
    if (effectColor.empty() || effectColor == "0") {
        for (const Ref<Node>& effect : sprite->node()->children())
            destroy(effect);
        return;
    }
    sprite->node()->setActive(true);
    sprite->setSize(size, size);
    sprite->setSpriteName("head_kuang0" + effectColor);
}
