/*
 * Lets the hero collect what lies on the ground. CanPickUpItem chooses the nearest drop that he
 * may have and wants, and walkToDrop sends him there. PickUp and TryPickupItem ask the server for
 * drops in reach. While mIsPickUpItem is set no new drop is chosen, and ResetPickItem clears it
 * when the time for the walk is over. CheckItemExist lets him try again if a drop is still there.
 */
#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/hook_controller.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "protocol/records/map.h"
#include "protocol/records/notices.h"
#include "tables/itemdefDB.h"
#include "tasks/control/link.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;
using InterMsg::InterItemDef;

namespace {

constexpr int32_t armsReach = 2;  // cells

// Positions in mHookSelectedList, the settings of auto-combat.
enum PickUpSetting { Money = 0, Gems = 1, OtherItems = 7 };

// Without a hero, without auto-combat or with a list that is too short, the setting counts as on,
// so drops are taken by default.
bool isSetToPickUp(PickUpSetting setting)
{
    const Ref<HookController> autoCombat =
        DisplayMap::mTarget ? DisplayMap::mTarget->_hookController : nullptr;
    return !autoCombat || setting >= autoCombat->mHookSelectedList.size() ||
           autoCombat->mHookSelectedList[setting] != 0;
}

bool isOwnDrop(const InterGhost& thing)
{
    if (thing.mType != InterGhost::GHOST_TYPE_MAP_ITEM)
        return false;
    const Ref<MapItemOwner> group = Global::mInterClient->mMapItemOwnerIdDic.get(thing.mID);
    // Owner 0 means that anyone may take the drop. The group's id must be at least 1, or else a 0
    // on both sides would pass for a common group.
    return thing.mMapItemOwner == 0 || world::isSelf(uint32_t(thing.mMapItemOwner)) ||
           (group && group->_groupId >= 1 && group->_groupId == world::self()->mGroupID);
}

// The first kind that fits decides. takesAll overrides the settings for all kinds but drugs, which
// depend on mPickUpMedicine alone.
bool isWantedDrop(int32_t type, bool takesAll)
{
    constexpr int32_t purse = 1050;
    if (type == InterItemDef::ITEM_GOLD_ID || type == purse)
        return takesAll || isSetToPickUp(Money);
    if (InterItemDef::IsGemStone(type))
        return takesAll || isSetToPickUp(Gems);
    if (InterItemDef::IsEquip(type))
        return takesAll || !XmlDataParse::pickcheckSet(type);
    if (InterItemDef::IsDrug(type))
        return DisplayMap::mPickUpMedicine;
    return takesAll || isSetToPickUp(OtherItems);
}

List<Ref<InterGhost>> ownDrops()
{
    const List<Ref<InterGhost>> drops;
    for (const auto& entry : world::map()->mGhosts)
        if (isOwnDrop(*entry.value))
            drops.add(entry.value);
    return drops;
}

}

// Returns true if the hero is on his way to a drop, sets out for one or waits for one. UnCheckSet
// stands for takesAll in isWantedDrop.
bool XmlDataParse::CanPickUpItem(bool UnCheckSet)
{
    constexpr float farthest = 12;  // cells
    if (DisplayMap::mIsPickUpItem)
        return true;
    if (!DisplayMap::mTarget || !world::map())
        return false;
    const List<Ghost> drops = ownDrops();
    // The bag is checked only if there are drops. When it is full, only resources still count as
    // fitting.
    const bool isBagFull = !drops.empty() && CheckFuncHelper::checkBagFull();
    Ghost nearest;
    // Starting at the limit means that only drops nearer than 12 cells can win.
    float way = farthest;
    for (const Ghost& drop : drops) {
        const float cells = DisplayMap::mTarget->cellsTo(*drop);
        const bool fits = !isBagFull || InterItemDef::IsResourcesItem(drop->mMapItemType);
        if (cells >= farthest || !fits || !isWantedDrop(drop->mMapItemType, UnCheckSet))
            continue;
        if (drop->mID == DisplayMap::mPickUpItemID) {
            // The hero has asked for this drop, but the server hasn't granted it yet. Other drops
            // come first. If there are none, he waits for this one.
            DisplayMap::mPickUpItemID = 0;
            // The id was cleared just above, so a later call can choose the skipped drop like any
            // other.
            if (drops.size() > 1)
                continue;
            mLastPickUpItemID = drop->mID;
            // The check is scheduled only if the flag was still off, so repeated calls don't pile
            // up checks.
            if (!std::exchange(DisplayMap::mUpdatePos, true))
                callLater("CheckItemExist", 1);
            return true;
        }
        if (cells < way) {
            way = cells;
            nearest = drop;
        }
    }
    if (nearest)
        walkToDrop(*nearest);
    return bool(nearest);
}

// Returns true if the item should be left lying, which is why isWantedDrop negates it. With
// quality 2 and mPickUpBlue on, the result is false and the item is taken. An unknown item also
// gives false.
bool XmlDataParse::pickcheckSet(int32_t ItemType)
{
    const Ref<InterItemDef> item = InterClient::mItemDesp2.get(ItemType);
    if (!item)
        return false;
    switch (item->DB->_quality) {
    case 1: return !DisplayMap::mPickUpGreen;
    case 2: return !DisplayMap::mPickUpBlue;
    case 3: return !DisplayMap::mPickUpPurple;
    case 4:
    case 5: return !DisplayMap::mPickUpOrange;
    default: return !isSetToPickUp(OtherItems);
    }
}

// Asks for every drop within two cells on each axis, without looking at owner or settings. For x =
// 10 that is 8 to 12. The difference is taken in 64 bits, so it can't overflow.
void XmlDataParse::TryPickupItem(int32_t x, int32_t y)
{
    for (const auto& entry : world::map()->mGhosts)
        if (const InterGhost& drop = *entry.value; drop.mType == InterGhost::GHOST_TYPE_MAP_ITEM &&
                                                   std::abs(int64_t(drop.mX) - x) <= armsReach &&
                                                   std::abs(int64_t(drop.mY) - y) <= armsReach)
            Global::mInterClient->PickUp(drop.mID, drop.mX, drop.mY);
}

void XmlDataParse::PickUp(const Ref<DisplayPixesObject>& obj)
{
    if (DisplayMap::mIsCrossAuto)
        dropOrders();
    const int32_t x = obj->mLogicPositionX, y = obj->mLogicPositionY;
    const bool isInReach = DisplayMap::mTarget->isWithin(armsReach, x, y);
    // In reach there is nothing left to walk to, so the aim is cleared. Otherwise the drop becomes
    // the aim, and this call only starts the walk.
    aimAt("", isInReach ? 0 : obj->mParam);
    if (isInReach)
        Global::mInterClient->PickUp(obj->mParam, x, y);
    else
        DisplayMap::mTarget->AutoGotoLogic(x, y, 0);
}

// If the drop still lies there after a second, the hero may try again. The server may see him too
// far away from it, so it is told where he stands.
void XmlDataParse::CheckItemExist()
{
    // The drop is gone, so there is nothing to try again.
    if (!world::record(mLastPickUpItemID))
        return;
    aimAt("", 0);
    DisplayMap::mPickUpItemID = 0;
    if (const Ref<Player3DMain> hero = DisplayMap::mTarget)
        Global::mInterClient->MainPlayerLocalPosition(hero->mLogicPositionX, hero->mLogicPositionY,
                                                      hero->Direction());
}

// callLater and cancelCalls find this method by its name as text, so a new name must be changed
// there too.
void XmlDataParse::ResetPickItem()
{
    DisplayMap::mIsPickUpItem = false;
}

void XmlDataParse::walkToDrop(const InterGhost& drop)
{
    constexpr float secondsToArrive = 3;
    aimAt(drop.mName, drop.mID);
    DisplayMap::mIsPickUpItem = true;
    // An older timer must not end this walk early. One started two seconds before would clear the
    // flag after one second instead of three.
    cancelCalls("ResetPickItem");
    callLater("ResetPickItem", secondsToArrive);
    // A value below 1 lets the hero walk to the drop's own cell. Otherwise he goes to the point
    // that FindPointToGo returns.
    const Vec2 cell = DisplayMap::GetBlockLogic(drop.mX, drop.mY) < 1
                          ? Vec2{float(drop.mX), float(drop.mY)}
                          : DisplayMap::FindPointToGo(drop.mX, drop.mY);
    DisplayMap::mTarget->AutoGotoLogic(toInt(cell.x), toInt(cell.y), 0);
}
