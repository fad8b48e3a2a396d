/*
 * Fills a row of the spirit pet list from its table entry and state, and decides when its red
 * point is lit. The rule for that is static, so that the panel can use it for sorting and for its
 * buttons too.
 */
#include "growth/spirit_pets/spirit_pet_row.h"

#include "messages/spiritPet.h"
#include "protocol/records/item_def.h"
#include "tables/spirit_petDB.h"
#include "ui/kit/common_picture.h"

SpiritPetState stateOf(const Ref<spiritPet::SpiritPetInfo>& info)
{
    return info ? SpiritPetState(info->state) : SpiritPetState::Unknown;
}

bool LingChongItemData::canBeActivated(const spirit_petDB& pet, SpiritPetState state)
{
    const auto [card, needed] = pet._act_card_id;
    // Unknown is -1 and Locked is 0, so a pet without a record passes as well. If 10 cards are
    // needed, 10 are enough.
    return state <= SpiritPetState::Locked &&
           InterMsg::InterItemDef::GetItemNumInBag(card) >= needed;
}

void LingChongItemData::SetDbData(const Ref<spirit_petDB>& row, SpiritPetState now)
{
    mDB = row;
    state = now;
    _name->setText(mDB->_name);
    showItemPicture(IconTex, mDB->_icon_id);
    YiJiHuo_Tag->setActive(state == SpiritPetState::Active);
    HuanHua_Tag->setActive(state == SpiritPetState::Shown);
    Refreshhongdian();
}

void LingChongItemData::Refreshhongdian()
{
    _Hongdian->setActive(canBeActivated(*mDB, state));
}

void LingChongItemData::SetSelect(bool isChosen)
{
    select_go->setActive(isChosen);
}

void LingChongItemData::Click()
{
    chosen(mDB->_id);
}
