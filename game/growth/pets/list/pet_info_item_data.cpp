/*
 * Fills the card of one pet and turns taps on it into callbacks or a request to hatch. SetData
 * comes first, because the click handlers work on the pet that it stores. Whether the pet is owned
 * decides nearly everything: which half of the card is visible, the caption and what a tap does.
 */
#include "growth/pets/list/pet_info_item_data.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/string_helper.h"
#include "growth/pets/pet_grade.h"
#include "growth/pets/pet_rules.h"
#include "growth/pets/pet_system_logic.h"
#include "items/cells/item_cells.h"
#include "messages/Slave.h"
#include "protocol/records/item_def.h"
#include "tables/pet_baseDB.h"

using LogicLibrary::PetData;
using LogicLibrary::PetSystemLogic;

// These are values of _act_way in the pet table, so the numbers must agree with the data.
enum ActivationWay { WonElsewhere = 1, FromEggs };

void PetInfoItemData::SetData(const Ref<PetData>& petData)
{
    pet = petData;
    const pet_baseDB& row = *pet->pet_baseDB;
    showPetGrade(petInfoItemEffect_spr, row._quality);
    showPetPicture(icon_tex, row._iconID);
    Global::SetGrey(icon_tex, !pet->isOwned());
    tagBG_spr->setSpriteName(row._raceBGID);
    name_lbl->setText(row._name);
    redPoint_go->setActive(petRules::hasRedPoint(pet));

    const bool isOwned = pet->isOwned();
    eggs_go->setActive(!isOwned);
    power_lbl->node()->setActive(isOwned);
    level_lbl->node()->setActive(isOwned);
    infoFightStatus_go->setActive(isOwned && pet->state().nState == 2);
    showPetStars(starList, isOwned ? pet->state().nType : 0);
    // The caption is chosen by the same cases as the action in BgClick, so the two must change
    // together.
    button_lbl->setText(isOwned ? "培养" : row._act_way == FromEggs ? "孵化" : "获取");
    if (isOwned)
        showOwned();
    else
        showEggs();
    ready.show("jxxz_effect", button_btn, !isOwned && petRules::hasEggs(row));
}

void PetInfoItemData::showOwned()
{
    level_lbl->setText("Lv." + std::to_string(pet->state().nLevel));
    power_lbl->setText(StringHelper::GetShortNum(pet->state().nCE));
}

void PetInfoItemData::showEggs()
{
    const pet_baseDB& row = *pet->pet_baseDB;
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(row._egg_id);
    // With 15 of 60 eggs a quarter is filled, and 80 of 60 is held at 1. A cost of 0 leaves the
    // bar empty and avoids dividing by zero.
    needNum_spr->setFillAmount(
        row._cost_egg_num > 0 ? std::min(float(held) / float(row._cost_egg_num), 1.f) : 0);
    needNum_lbl->setText(heldAgainstNeeded(held, row._cost_egg_num));
}

void PetInfoItemData::SetSelectStatus(bool isSelect)
{
    selectObj_spr->node()->setActive(isSelect);
}

void PetInfoItemData::BgClick()
{
    Global::OpenCloseSound();
    if (pet->isOwned())
        opened(pet);
    else if (pet->pet_baseDB->_act_way == FromEggs)
        CheckUseItem();
    else
        tellWhereToWinIt();
}

void PetInfoItemData::BgClick2()
{
    Global::OpenCloseSound();
    // Choosing comes before opening, and happens for a pet that isn't owned, too. Unlike the
    // button, the picture doesn't hatch anything.
    selected(pet);
    if (pet->isOwned())
        opened(pet);
    else
        tellWhereToWinIt();
}

void PetInfoItemData::tellWhereToWinIt()
{
    // The tip is that of the pet's egg item. For a pet with another _act_way nothing is shown.
    if (pet->pet_baseDB->_act_way == WonElsewhere)
        Global::ShowItemTips(pet->pet_baseDB->_egg_id);
}

// Hatches the pet. If the player lacks eggs, he is told so and shown the way to more.
void PetInfoItemData::CheckUseItem()
{
    const pet_baseDB& row = *pet->pet_baseDB;
    // This only sends the command. The card keeps its look until SetData is called again.
    if (CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(row._egg_id, row._cost_egg_num, true, true))
        ModelManager::Get<PetSystemLogic>()->SendActiveCmd(row._id);
}
