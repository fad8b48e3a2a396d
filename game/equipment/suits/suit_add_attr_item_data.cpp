/*
 * Keeps the data of one suit stage and redraws all its labels and its background whenever the
 * state changes.
 */
#include "equipment/suits/suit_add_attr_item_data.h"

#include "core/global.h"

#include <fmt/format.h>

void SuitAddAttrItemData::Init(int32_t pieces, const Text& attributes, int32_t state)
{
    title = pieces;
    desp = attributes;
    // Comes last, because it draws the panel from the title and desp set above.
    ChangeType(state);
}

void SuitAddAttrItemData::ChangeType(int32_t state)
{
    type = state;
    ShowPanel();
}

void SuitAddAttrItemData::ShowPanel()
{
    static constexpr struct {
        const char *sprite, *stateKey, *color;
        uint32_t outline;
    } looks[] = {
        {"img_mb_ydchong", "P&P_S_P&7", "[fef4e0]", 0x5F100F},
        {"img_mb_ydclv", "P&P_S_P&6", "[10D210]", 0x126608},
    };
    // Any state other than 0 takes the second look, so a state of 2 looks the same as 1.
    const auto& look = looks[type != 0];
    typeBg_spr->setSpriteName(look.sprite);
    type_lbl->setText(Global::GetTip(look.stateKey));
    type_lbl->setEffectColor(Color::fromHex(look.outline));
    title_lbl->setText(fmt::format("{}({}{})[-]", look.color, title, Global::GetTip("I_C_10251")));
    desp_lbl->setText(look.color + desp);
}
