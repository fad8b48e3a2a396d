/*
 * Warns the player with an icon when a bag has fewer than six free slots, and opens the panel that
 * helps when the icon is clicked. The number at the end of an icon's node name ties it all
 * together: it selects the bag to check, the entry in the item counts and the panel to open. The
 * icons are collected once; later checks count the items anew and then show or hide each icon.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/list.h"
#include "items/equip_util.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/godhood_consumeDB.h"

using InterMsg::InterItemDef;

namespace {

constexpr int32_t mainBag = FunctionId::decomposition, petBag = FunctionId::pets,
                  godHoodBag = 1139;  // a bag has the number of its function
// A system bag with 115 items has 5 free slots and warns; with 114 it has 6 and doesn't.
constexpr int32_t systemBagSize = 120, fewestFreeSlots = 6;

// The bag of a growth system's equipment. An item counts for the first bag that has its position.
struct SystemBag {
    // Stands at the end of the icon's name and is also the key of this bag in
    // fourSystemsBagItemNum.
    int32_t button;
    bool (*has)(int32_t position);
    int32_t function;  // the function that breaks the equipment down
};
// clang-format off
constexpr SystemBag systemBags[] = {
    {100, EquipUtil::IsInWingEquipBag,   1234},
    {200, EquipUtil::IsInHorseEquipBag,  1235},
    {300, EquipUtil::IsInFazhenEquipBag, 1039},
    {410, EquipUtil::IsHunHuanEquipBag,  1334},
    {411, EquipUtil::IsHuDunEquipBag,    1335},
    {401, EquipUtil::IsInTraceEquipBag,  1146},
    {407, EquipUtil::IsInJadeEquipBag,   1270},
    {408, EquipUtil::IsInCloakEquipBag,  1271},
    {409, EquipUtil::IsInTrumpEquipBag,  1258},
};
// clang-format on

int32_t numberOfButton(const Node& button)
{
    // "icon_410" gives 410. Without an underscore, npos + 1 wraps round to 0 and the whole name is
    // parsed.
    return BQUtil::ParseInt(button.name().substr(button.name().rfind('_') + 1));
}

// Returns the bag that the item lies in, or 0 if it is none of those that are counted here.
int32_t countedBagOf(int32_t position, int32_t type)
{
    // The position is tested before the type, so an item in a system bag isn't counted for the
    // god-hood bag, whatever its type.
    for (const SystemBag& bag : systemBags)
        if (bag.has(position))
            return bag.button;
    return InterItemDef::IsGodHood(type) || InterItemDef::IsGodHoodMaterial(type) ? godHoodBag : 0;
}

void openMainBagsRemedy()
{
    constexpr int32_t recycling = 1008603;
    // With the setting at "1" the click leads to recycling, and does nothing while that function
    // isn't open.
    if (Global::GetGlobalConfig("IsShowRecycleTips") != "1")
        SystemOpenUtil::OpenPanel(mainBag);
    else if (isFunctionOpen(recycling))
        SystemOpenUtil::OpenPanel(recycling, "Prop");
}

}

void MainPanelIconNotify::findBagFullButtons()
{
    for (const Ref<Node>& icon : otherGrid->node()->children())
        if (const int32_t number = numberOfButton(*icon))
            activityTipsButtons.add({number, icon});
}

void MainPanelIconNotify::cNotifyItemChange(const ChangedItem& change)
{
    if (change.fromServer)
        RefreshBreakDownIcon();
}

void MainPanelIconNotify::RefreshBreakDownIcon()
{
    // Changes that arrive before the hero is fully in the game are ignored. OnEnterGameOver asks
    // for the check again, so they aren't lost.
    if (Global::mInterClient && Global::mInterClient->isEnterGameOver)
        checkFourSysEquipNumCor.request(1);
}

void MainPanelIconNotify::CheckFourSystemEquipNum()
{
    // CheckBagFull reads these counts, so they must be renewed before the loop.
    RefreshFourSystemBagNum();
    for (const ActivityTipsButtonSerializable& button : activityTipsButtons)
        show(button.buttonSceneNode, CheckBagFull(button.uid));
}

void MainPanelIconNotify::RefreshFourSystemBagNum()
{
    // A bag without items gets no entry, so old counts have to go first. Readers take a missing
    // entry as 0.
    fourSystemsBagItemNum.clear();
    for (const auto& item : Global::mInterClient->mMainCharacter->mItems)
        if (const int32_t bag = countedBagOf(item.key, item.value->mTypeID))
            fourSystemsBagItemNum.set(bag, fourSystemsBagItemNum.get(bag, 0) + 1);
}

// The main bag and the pet bag bring their own numbers and ignore the counted items. A number that
// belongs to no known bag has a count of 0, thus 120 free slots, and its icon stays hidden.
bool MainPanelIconNotify::CheckBagFull(int32_t uid)
{
    const int32_t counted = fourSystemsBagItemNum.get(uid, 0);
    switch (uid) {
    case mainBag: return InterItemDef::GetBagRemainCount() < fewestFreeSlots;
    case petBag:
        return InterItemDef::PetBagSize() - Global::mInterClient->PetItemDic.size() <
               fewestFreeSlots;
    case godHoodBag: {
        // The size of this bag comes from row 1 of the table; without that row there is no
        // warning. The subtraction is done in 64 bits, so a bag filled beyond its size gives a
        // negative number of free slots and warns.
        const Ref<godhood_consumeDB> rules = JsonDB::godhood_consumeDBDict.get(1);
        return rules && int64_t(rules->_bagnum) - counted < fewestFreeSlots;
    }
    default: return systemBagSize - counted < fewestFreeSlots;
    }
}

void MainPanelIconNotify::OnBreakDownIconClick(const Ref<Node>& button)
{
    constexpr int32_t breakDownTab = 1, petBreakDownTab = -4;
    const int32_t number = numberOfButton(*button);
    switch (number) {
    case mainBag: return openMainBagsRemedy();
    case petBag: return SystemOpenUtil::OpenPanel(petBag, petBreakDownTab);
    case godHoodBag: return SystemOpenUtil::OpenPanel(godHoodBag);
    }
    // The button's number isn't the number of the function: 410 opens function 1334 at tab 1. An
    // unknown number opens nothing.
    for (const SystemBag& bag : systemBags)
        if (bag.button == number)
            SystemOpenUtil::OpenPanel(bag.function, breakDownTab);
}
