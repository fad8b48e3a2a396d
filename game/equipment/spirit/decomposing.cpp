/*
 * Decomposes spirit pieces, either one or a whole list in a single request. Both ways ask first if
 * a piece is valuable, and both check with ChosenPiece just before sending, because the bag can
 * change while the question is open.
 */
#include "core/global.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "items/chosen_piece.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"

namespace LogicLibrary {

bool SpiritEquipPanelLogic::CheckDecomposeNeedShowTip(int32_t quality, int32_t purify)
{
    // Quality 3 without purifying goes through unasked, while quality 4, or quality 3 purified
    // once, needs a confirmation.
    constexpr int32_t commonQuality = 3;
    return purify > 0 || quality > commonQuality;
}

static void confirmDecomposing(const Callback<>& decompose)
{
    ask(Global::GetTip("TIP_SPIRITEQUIP_DECOMPOSE"), decompose)->TextPivot = Pivot::Left;
}

void SpiritEquipPanelLogic::OneKeyDecomposeSpiritEquip(const List<Ref<InterItem>>& decomposeList,
                                                       const Callback<>& ClickDecomposeCallback)
{
    // Holds the callback by value, because it may run long after this method has returned, when
    // the player answers.
    const auto finish = [ClickDecomposeCallback] {
        if (ClickDecomposeCallback)
            ClickDecomposeCallback();
    };
    if (decomposeList.empty()) {
        Global::Alert(Global::GetTip("ALERT_SPIRITEQUIP_DECOMPOSE_NONE"), false);
        return finish();
    }
    // Sends a digit for each position of the bag, 1 for a piece to decompose. A piece that has
    // changed since the player saw it gets 0.
    const auto decompose = [this, seen = decomposeList.clone(), finish] {
        // With 5 slots and pieces at positions 1 and 3 the text becomes 01010. The lower limit of
        // 0 keeps a negative slot count from turning into a huge size.
        Text positions(size_t(std::max(InterItemDef::GetBagSlotNum(), 0)), '0');
        for (const Ref<InterItem>& piece : seen)
            if (isWithin(piece->mPosition, 0, int32_t(positions.size()) - 1) &&
                ChosenPiece(piece).held())
                positions[size_t(piece->mPosition)] = '1';
        // If no piece is left to decompose, nothing is sent, but the caller is still told.
        if (positions.find('1') != Text::npos)
            Global::mInterClient->OneKeyDecomposeEquip(0, positions);
        finish();
    };
    // One valuable piece is enough to ask about the whole list.
    const bool isValuable =
        std::ranges::any_of(decomposeList.view(), [this](const Ref<InterItem>& piece) {
            return CheckDecomposeNeedShowTip(piece->DB->_quality, piece->mPurifyLevel);
        });
    if (isValuable)
        confirmDecomposing(decompose);
    else
        decompose();
}

void SpiritEquipPanelLogic::DecomposeSpiritEquip(const Ref<InterItem>& piece)
{
    const auto decompose = [this, piece] {
        if (ChosenPiece(piece).held())
            Global::mInterClient->DecomposeEquip(piece->mPosition, piece->mTypeID);
    };
    if (CheckDecomposeNeedShowTip(piece->DB->_quality, piece->mPurifyLevel))
        confirmDecomposing(decompose);
    else
        decompose();
}

}
