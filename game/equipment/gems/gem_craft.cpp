/*
 * Describes the two crafts as data and small functions, so that GemCraftPage and GemHoleRow can
 * run the same code for both. The level and the power are pointers to members, applied to
 * whichever hole or record is at hand. The functions capture nothing, which lets them be stored as
 * plain function pointers, and they leave the rules to EquipGemLogic.
 */
#include "equipment/gems/gem_craft.h"

#include "equipment/gems/equip_gem_logic.h"
#include "messages/StoneInlay.h"
#include "tables/StoneBurnishDB.h"
#include "tables/StoneEnchantDB.h"

using LogicLibrary::EquipGemLogic;

static Ref<EquipGemLogic> rules()
{
    // Looked up on each call from within the functions below, so building the static crafts
    // doesn't need the model manager.
    return ModelManager::Get<EquipGemLogic>();
}

// Polishing takes every gem, so a hole is unfit only when it has none. That is why unfitHole can
// repeat the key of holeLevel: the row hides that label when there is no gem.
const GemCraft GemCraft::polishing{
    .operation = 1,
    .help = 168,
    .positions = gems::positions,
    .level = &gems::Hole::nBurnishLevel,
    .power = &gems::Record::nBurnishCE,
    .takes = [](int32_t gemType) { return gemType != 0; },
    .isAtTop = [](int32_t, int32_t level) { return rules()->IsMaxPolishLevel(level); },
    .canRaise =
        [](const gems::Hole& hole, int32_t stoneType) {
            return rules()->CanPolish(hole.nItemID, hole.nBurnishLevel, stoneType);
        },
    .attributes =
        [](int32_t stoneType, int32_t level) {
            const auto row = rules()->polishRow(stoneType, level);
            // A level without a row gives an empty list, which the page shows as blank labels.
            return row ? row->_attrib : List<DBVector2>();
        },
    .positionClick = "EquipGemPolishPosItemData_BgClick",
    .holeClick = "EquipGemPolishHoleItemData_HoleClick",
    .failureEffect = nullptr,
    .hint = "TIP_EQUIPGEMPOLISHPANEL_TIPS",
    .currentLevel = "TIP_EQUIPGEMPOLISH_CURLEVELTEXT",
    .nextLevel = "TIP_EQUIPGEMPOLISH_NEXTLEVELTEXT",
    .holeLevel = "TIP_EQUIPGEMPOLISH_HOLELVL",
    .unfitHole = "TIP_EQUIPGEMPOLISH_HOLELVL",
    .unfitNotice = "TIP_EQUIPGEMPOLISH_CANNOTCLICKTIPS",
    .nothingFits = "TIP_EQUIPGEMPOLISHINLAY_TIPS",
};

// Enchanting refuses gems of too low a phase, so an inlaid gem can be unfit here, and it gets a
// text of its own. The positions rely on the order of gems::positions: the jewelry must stay
// behind the first eight.
const GemCraft GemCraft::enchanting{
    .operation = 2,
    .help = 169,
    .positions = std::span(gems::positions).first<8>(),  // without the jewelry
    .level = &gems::Hole::nEnchantLevel,
    .power = &gems::Record::nEnchantCE,
    .takes = [](int32_t gemType) { return rules()->IsEnchantLimitEnough(gemType); },
    .isAtTop =
        [](int32_t stoneType, int32_t level) {
            const auto row = rules()->enchantRow(stoneType, level);
            // Only a row that names no next level counts as the top. A missing row doesn't.
            return row && row->_next_id == 0;
        },
    .canRaise =
        [](const gems::Hole& hole, int32_t stoneType) {
            return rules()->CanEnchant(hole.nItemID, hole.nEnchantLevel, stoneType);
        },
    .attributes =
        [](int32_t stoneType, int32_t level) {
            const auto row = rules()->enchantRow(stoneType, level);
            return row ? row->_attrib : List<DBVector2>();
        },
    .positionClick = "EquipGemEnchantPosItemData_BgClick",
    .holeClick = "EquipGemEnchantHoleItemData_HoleClick",
    .failureEffect = "baoshihuise_effect",
    .hint = "TIP_EQUIPGEMENCHANTPANEL_TIPS",
    .currentLevel = "TIP_EQUIPGEMENCHANT_CURLEVELTEXT",
    .nextLevel = "TIP_EQUIPGEMENCHANT_NEXTLEVELTEXT",
    .holeLevel = "TIP_EQUIPGEMENCHANT_HOLELVL",
    .unfitHole = "TIP_EQUIPGEMENCHANT_HOLETIP",
    .unfitNotice = "TIP_EQUIPGEMENCHANTPANEL_CANNOTCLICKTIPS",
    .nothingFits = "TIP_EQUIPGEMENCHANTPANEL_CANNOTOPERATETIPS",
};
