/*
 * Passes questions about quality effects and item tags on to EquipUtil and EquipTagAdder, so that
 * callers need only ask_game.h.
 */
#include "core/ask_game.h"
#include "items/cells/equip_tag_adder.h"
#include "items/equip_util.h"

Text Game::qualityEffect(int32_t quality)
{
    return EquipUtil::GetEffectColor(quality);
}

void Game::showQualityEffect(const Ref<Sprite>& frame, const Text& colour, int32_t size)
{
    EquipUtil::AddItemEffect(frame, colour, size);
}

void Game::addItemTag(const Ref<Widget>& picture, int32_t typeId)
{
    EquipTagAdder::AddTag(picture, typeId);
}
