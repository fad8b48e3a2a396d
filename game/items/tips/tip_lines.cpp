/*
 * Builds the short texts and answers the item type questions that tips share. Coloured lines are
 * made one attribute at a time and then joined by line breaks; nothing is stored between calls.
 */
#include "items/tips/tip_lines.h"

#include "core/global.h"
#include "engine/widgets/widget.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "ui/assets/ui_texture_manager.h"

#include <fmt/ranges.h>

using InterMsg::InterItemDef;

namespace tipLines {

// Both pointers are followed unchecked, so the client and its main character must exist before a
// call.
const InterMsg::InterCharacter& hero()
{
    return *Global::mInterClient->mMainCharacter;
}

Text attribute(int32_t code, int64_t value, const Text& color)
{
    return Global::GetAttributeNameWithSpace(code) + ": " + color + amount(code, value) + "[-]";
}

Text attributes(const List<int32_t>& codes, const List<int64_t>& values)
{
    List<Text> lines;
    // Codes and values pair up by index and the shorter list sets the end: 3 codes with 2 values
    // give 2 lines.
    for (int32_t i = 0; i < std::min(codes.size(), values.size()); ++i)
        lines.add(attribute(codes[i], values[i]));
    return join(lines);
}

Text amount(int32_t code, int64_t value)
{
    return Global::GetAttributeNum(code, float(value));
}

Text join(const List<Text>& lines)
{
    return fmt::to_string(fmt::join(lines.view(), "\n"));
}

bool isMaterial(int32_t typeId)
{
    return InterItemDef::IsMaterial(typeId) || InterItemDef::IsBaoXiang(typeId) ||
           InterItemDef::IsGodHoodMaterial(typeId);
}

bool isGodHood(int32_t typeId)
{
    return InterItemDef::IsGodHood(typeId) && !InterItemDef::IsGodHoodMaterial(typeId);
}

Relic relicOf(int32_t typeId)
{
    // Integer division drops the last four digits, so 100000 to 109999 give 10 and 110000 to
    // 119999 give 11.
    return typeId / 10000 == 10   ? Relic::HolyDevice
           : typeId / 10000 == 11 ? Relic::GodSoldier
                                  : Relic::None;
}

void clearPicture(const Ref<Sprite>& frame, const Ref<TextureWidget>& icon,
                  const Ref<Node>& effects)
{
    frame->setSpriteName("wupink_0");
    UITextureManager::Instance().ClearTexture(icon);
    for (const Ref<Node>& effect : effects->children())
        effect->setActive(false);
}

}
