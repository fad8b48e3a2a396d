/*
 * Loads the stored choices of auto-combat and decides which potions it drinks. GetSettingData
 * fills the controller's list first and then copies parts of it to DisplayMap, so the order of its
 * steps matters. The potion ids are set once the hero exists, and checked again when the server
 * changes an item in the bag.
 */
#include "combat/auto_combat/hook_controller.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/platform/device.h"
#include "items/equip_util.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "settings/setting3d_static.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

// Returns a stored setting. One that was never stored is on, and is stored like that.
int32_t storedHookFlag(const Text& name)
{
    const Text key = HookController::KEY_PRE + name;
    if (!Settings::has(key))
        Settings::set(key, 1);
    return Settings::getInt(key);
}

// Returns the potion in use while the bag holds it, or else the best one that the bag holds.
int32_t potionToUse(int32_t inUse, const List<int32_t>& potions)
{
    const auto isHeld = [](int32_t potion) {
        return InterMsg::InterItemDef::GetItemNumInBag(potion) > 0;
    };
    // A potion in use isn't swapped for a better one that arrives later; passing 0 for it forces a
    // fresh choice.
    if (inUse != 0 && isHeld(inUse))
        return inUse;
    for (const int32_t potion : potions)
        if (isHeld(potion))
            return potion;
    // With none held the id is 0, which the next check takes as no potion in use.
    return 0;
}

}

List<int32_t> HookController::AllHPItemID{10042, 10057, 10056, 10046, 10045};
List<int32_t> HookController::AllMPItemID{10042, 10057, 10056, 10052, 10051};

void HookController::GetSettingData()
{
    using Map = DisplayMap;
    // The eight names fill places 0 to 7. The ninth place, which is for looking for targets, keeps
    // its value.
    int index = 0;
    for (const char* name :
         {"gold", "stone", "green", "blue", "purple", "orange", "medicine", "other"})
        mHookSelectedList[index++] = storedHookFlag(name);
    // Starts at "green": places 2 to 6 match the five mirrors in this order, so both lists must
    // change together.
    index = 2;
    for (bool* mirror : {&Map::mPickUpGreen, &Map::mPickUpBlue, &Map::mPickUpPurple,
                         &Map::mPickUpOrange, &Map::mPickUpMedicine})
        *mirror = CheckHookFlag(index++);
    index = 1;
    for (bool* allowed : {&Map::mSoulSkill1, &Map::mSoulSkill2, &Map::mSoulSkill3,
                          &Map::mSoulSkill4, &Map::mSoulSkill5, &Map::mSoulSkill6})
        *allowed = storedHookFlag("Soul" + std::to_string(index++)) == 1;
    Map::mAutoGodsSkill = storedHookFlag("autoGodsSkill") == 1;
    // The range is only renewed while auto-combat is on, so a change made while it is off doesn't
    // reach mHookRange here.
    if (Map::mAutoFightState == Map::hooking)
        Map::mHookRange = chosenRange();
}

int32_t HookController::chosenRange()
{
    // An empty entry in the global configuration gives the second argument instead.
    const auto configured = [](const char* key, int32_t otherwise) {
        const Text cells = Global::GetGlobalConfig(key);
        return cells.empty() ? otherwise : StringExpand::BQToInt(cells);
    };
    if (Setting3DStatic::rangeMap)
        return configured("HOOK_MAP_RANG", 1000);
    return Setting3DStatic::rangePoint ? 1 : configured("HOOK_SCREEN_RANG", 18);
}

void HookController::CloseHookUI()
{
    GetSettingData();
}

bool HookController::CheckHookFlag(int32_t index) const
{
    return mHookSelectedList[index] == 1;
}

Routine HookController::SetDefaultHPMP()
{
    // Looks once a second until both the hero and his record are there, as the bag can't be
    // searched before.
    while (!DisplayMap::mTarget || !world::self())
        co_await seconds(1);
    UseHPItemID = potionToUse(0, AllHPItemID);
    UseMPItemID = potionToUse(0, AllMPItemID);
}

void HookController::OnItemChange(const ChangedItem& change)
{
    if (Global::mInterClient && Global::mInterClient->isEnterGameOver && change.fromServer &&
        EquipUtil::IsItemInBag(change.position))
        CheckHPMPItem();
}

void HookController::CheckHPMPItem()
{
    UseHPItemID = potionToUse(UseHPItemID, AllHPItemID);
    UseMPItemID = potionToUse(UseMPItemID, AllMPItemID);
}
