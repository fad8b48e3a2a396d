/*
 * Turns the quality of an item into the frame, glow, card and label color that show it. The table
 * qualityFrames links the qualities 1 to 6 with a frame code and a flag that can switch the frame
 * off. AddItemEffect sets the frame and leaves the glow to AddQuaEffect, which finds the quality
 * again from the code, so a frame that is switched off gets no glow either.
 */
#include "engine/widgets/widget.h"
#include "items/equip_util.h"
#include "items/item_sprites.h"
#include "ui/color_format_helper.h"
#include "ui/widgets/frame_animation.h"
#include "world/map/display_map.h"

namespace {

// isOn is a reference, so a flag that changes while the game runs counts at the next lookup. The
// rows have to stay in order of quality from 1 on, because GetQualityBgSprName takes them by
// index.
constexpr struct QualityFrame {
    int32_t quality;
    const char* code;
    const bool& isOn;
} qualityFrames[] = {
    {1, "6", DisplayMap::mBlueEffectFlag},   {2, "2", DisplayMap::mPurpleEffectFlag},
    {3, "3", DisplayMap::mGoldenEffectFlag}, {4, "1", DisplayMap::mOrangeEffectFlag},
    {5, "5", DisplayMap::mRedEffectFlag},    {6, "7", DisplayMap::mPinkEffectFlag},
};
constexpr const char* plainFrame = "4";
constexpr int32_t firstGlowingQuality = 4;
constexpr float glowFrameTime = 0.1f;

void dropGlow(const Ref<Sprite>& frame)
{
    for (const Ref<Node>& glow : frame->node()->children())
        destroy(glow);
}

void startGlow(const Ref<Sprite>& sprite, const Text& code, int32_t size, int32_t lastFrame)
{
    auto animation = sprite->node()->component<BQFrameAnimation>();
    if (!animation) {
        animation = sprite->node()->add<BQFrameAnimation>();
        animation->spriteList = {sprite};
    }
    sprite->setSize(size, size);
    animation->ChangeAnimation(code + "_", 0, lastFrame, glowFrameTime);
}

}

// An unknown quality and one whose flag is off both get the plain frame: quality 5 gives "5" with
// the red flag on, otherwise "4".
Text EquipUtil::GetEffectColor(int32_t quality)
{
    for (const QualityFrame& frame : qualityFrames)
        if (frame.quality == quality && frame.isOn)
            return frame.code;
    return plainFrame;
}

// The plain code "4" isn't in the table, so it counts as quality 1, like an unknown code. The
// flags play no part here.
int32_t EquipUtil::GetItemQualite(const Text& code)
{
    for (const QualityFrame& frame : qualityFrames)
        if (frame.code == code)
            return frame.quality;
    return 1;
}

void EquipUtil::SetItemQua(const Ref<Sprite>& sprite, int32_t quality, int32_t size)
{
    if (!sprite)
        return;
    sprite->setSize(size, size);
    sprite->setSpriteName("head_kuang0" + GetEffectColor(quality));
}

void EquipUtil::SetItemEffect(const Ref<Sprite>& sprite, int32_t quality)
{
    if (!sprite)
        return;
    sprite->node()->setActive(quality >= firstGlowingQuality);
    if (quality < firstGlowingQuality)
        return;
    itemSprites::useAtlas(sprite);
    startGlow(sprite, GetEffectColor(quality), 79, 15);
}

void EquipUtil::AddItemEffect(const Ref<Sprite>& sprite, const Text& code, int32_t wid)
{
    if (!sprite)
        return;
    // Without a code only the glow goes; the frame keeps its sprite and size.
    if (code.empty() || code == "0")
        return dropGlow(sprite);
    sprite->node()->setActive(true);
    sprite->setSize(wid, wid);
    sprite->setSpriteName("head_kuang0" + code);
    AddQuaEffect(sprite, code);
}

void EquipUtil::AddItemEffect(const Ref<Sprite>& sprite, int32_t quality)
{
    AddItemEffect(sprite, GetEffectColor(quality), 68);
}

void EquipUtil::AddQuaEffect(const Ref<Sprite>& parent, const Text& code)
{
    if (!parent)
        return;
    // The sprite may have shown a better item before, whose glow has to go.
    if (GetItemQualite(code) < firstGlowingQuality)
        return dropGlow(parent);
    const Ref<Sprite> glow = itemSprites::childOf(parent, "(clone)qua_sprite");
    glow->setDepth(400);
    // Code "7" plays the frames of "6", while the sprite around it keeps its own code.
    startGlow(glow, code == "7" ? "6" : code, 82, 11);
}

// Goes by the quality alone: 2 gives "head_kuang02" even while its flag is off.
Text EquipUtil::GetQualityBgSprName(int32_t quality)
{
    const bool isKnown = quality >= 1 && quality <= 5;
    return Text("head_kuang0") + (isKnown ? qualityFrames[quality - 1].code : plainFrame);
}

Text EquipUtil::GetQualityBg(int32_t quality)
{
    constexpr const char* cards[] = {"img_kapailan", "img_kapaizi", "img_kapaicheng",
                                     "img_kapaihuong"};
    return quality >= 1 && quality <= 4 ? cards[quality - 1] : "";
}

int32_t EquipUtil::type2qua(int32_t type)
{
    constexpr int32_t qualities[] = {1, 3, 1, 5, 5, 3};
    return type >= 1 && type <= 6 ? qualities[type - 1] : 0;
}

Color EquipUtil::GetLabelColor(int32_t quality, bool light)
{
    return ColorFormatHelper::GetRBGColorByQuality(quality, light);
}

Text EquipUtil::GetEffectLabelColor(int32_t quality)
{
    return ColorFormatHelper::GetHexColorByQuality(quality, false);
}

int32_t EquipUtil::GetEffectLabelColorInt(int32_t quality)
{
    // The index is the quality, from 0 on. Values outside the list, negative ones too, get
    // 0xCB0A05.
    constexpr int32_t colors[] = {0xFFFFFF, 0x078707, 0x0264D2, 0xBB11C2, 0xFF5501};
    return quality >= 0 && quality <= 4 ? colors[quality] : 0xCB0A05;
}
