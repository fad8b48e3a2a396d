/*
 * Answers, for a fixed set of ids, whether an icon is red, by working it out from the client's own
 * state. A constant table pairs each id with a function that says yes or no, and OwnRedPoint::find
 * looks an id up in it; null means that the id has no rule here. Most rules read
 * Global::mInterClient or a logic object, so these must exist when a rule is run. The rules for
 * icon groups ask RedPointTipsData::CheckRedPoint about each shown icon, and that can lead back to
 * a group, so the groups being asked are kept in a list.
 */
#include "ui/red_points/own_red_points.h"

#include "core/global.h"
#include "core/model_manager.h"
#include "engine/widgets/list.h"
#include "equipment/fusion/material_system_logic.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_logic.h"
#include "main_screen/mini_map/little_map_data.h"
#include "messages/OnLineSendRechargeCard.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "ui/red_points/red_point_tips_data.h"

using InterMsg::InterItem;

namespace {

bool anyWorn(int32_t function, bool (*canBeImproved)(const Ref<InterItem>&))
{
    // A closed function ends the question before an item is looked up. What get gives is passed on
    // unchecked, so each canBeImproved has to cope with a slot that holds no item.
    if (!isFunctionOpen(function))
        return false;
    for (const int32_t position : {-4, -8, -6, -12, -10, -14, -18, -16})
        if (canBeImproved(Global::mInterClient->mMainCharacter->mItems.get(position)))
            return true;
    return false;
}

bool canAdvance(const Ref<InterItem>& piece)
{
    return RedPointTipsData::ShengJiePoint(piece, 0);
}

// The logic of the equipment notes this red point among those of the server.
bool hasSpiritToAppend()
{
    constexpr int32_t appending = 1289;
    // takeRedPoints and takeRedPoint fill this dictionary. A stored number lights the icon only
    // while function 1289 is open, and a number of 0 leaves it dark.
    return isFunctionOpen(appending) && Global::mInterClient->mRedPointDic.get(appending) > 0;
}

bool canSynthesise()
{
    const auto logic = ModelManager::Get<LogicLibrary::MaterialSystemLogic>();
    return logic->canMergeAny(logic->materialTypeId_NeedNum);
}

bool canFuse()
{
    const auto logic = ModelManager::Get<LogicLibrary::MaterialSystemLogic>();
    return isFunctionOpen(FunctionId::godEquipment) &&
           (logic->canFuseHeroEquip() || logic->canFusePetEquip());
}

// Returns whether an icon of the group is red. A group may hold its own icon, also by way of
// another group. So a group that is being asked already doesn't count as red.
bool anyIconIn(Ref<Grid> IconsManagerData::* group)
{
    // buildLittleMap sets littleMap while the main screen is built. Each link from here to the
    // grid may still be missing, and a group without a grid counts as not red.
    const Ref<LittleMapData> map = Global::uiMsgReceive ? Global::uiMsgReceive->littleMap : nullptr;
    const Ref<Grid> grid = map && map->iconsManagerData ? *map->iconsManagerData.*group : nullptr;
    if (!grid)
        return false;
    // A List shares its elements when it is copied, so add and remove below change
    // groupsAskedIfRed itself. That is how a nested call for the same grid can see that it is
    // being asked.
    const List<Ref<Grid>> beingAsked =
        map->iconsManagerData->GetLogic<LogicLibrary::IconsManagerLogic>()->groupsAskedIfRed;
    if (beingAsked.contains(grid))
        return false;
    bool isRed = false;
    beingAsked.add(grid);
    // The guard keeps a failing check from skipping the remove below. Otherwise the grid would
    // stay in the list, and the group would count as not red from then on. Hidden icons don't
    // count, and once one icon is red the rest are no longer checked.
    guard("the red points of an icon group", [&] {
        for (const Ref<Node>& child : grid->node()->children())
            if (const auto icon = child->component<IconButtonData>(); icon && child->active())
                isRed = isRed || RedPointTipsData::CheckRedPoint(icon->UID);
    });
    beingAsked.remove(grid);
    return isRed;
}

bool thirdGroupIsRed()
{
    const auto card = Global::mInterClient->rechargeCardMsg;
    // One of three reasons is enough, asked in this order. With nHide 0 and nCountDown 30 the card
    // doesn't light the group, so the tools function and then the icons of MergeGrid3 decide.
    return (card && card->nHide == 0 && card->nCountDown == 0) ||
           (isFunctionOpen(FunctionId::tools) &&
            RedPointTipsData::HasRedPoint(FunctionId::tools)) ||
           anyIconIn(&IconsManagerData::MergeGrid3);
}

// A new rule must go in at its place by ascending id, because find searches by halves. The entries
// hold functions and not answers, so a rule is worked out anew whenever it is run.
constexpr OwnRedPoint ownRedPoints[] = {
    {1047, canSynthesise},
    {1051, [] { return anyWorn(1051, canAdvance); }, true},
    {1052, [] { return anyWorn(1052, RedPointTipsData::ShengPinPoint); }, true},
    // These two are never red, whatever the server says.
    {1126, [] { return false; }},
    {1130, [] { return false; }},
    {1181, [] { return spiritEquipment()->CheckCanRefine(); }},
    {1202, [] { return anyWorn(1202, RedPointTipsData::RefinePoint); }, true},
    {1289, hasSpiritToAppend},
    {1301, canFuse},
    {9996, thirdGroupIsRed},
    {9997, [] { return anyIconIn(&IconsManagerData::MergeGrid2); }},
    {9998, [] { return anyIconIn(&IconsManagerData::MergeGrid1); }},
    {9999, [] { return anyIconIn(&IconsManagerData::SubGrid); }},
    {11801, [] { return spiritEquipment()->CheckCanUseRedPoint(); }},
    {11802, [] { return spiritEquipment()->CheckHasEnoughDecompose(); }},
};
// Equal ids would pass this check, but find would then return only the first of them.
static_assert(std::ranges::is_sorted(ownRedPoints, {}, &OwnRedPoint::id));

}

const OwnRedPoint* OwnRedPoint::find(int32_t id)
{
    // The search stops at the first id that isn't smaller. Asking for 1100 stops at 1126, which is
    // another id, so the answer is null. Asking for 12000 gives the end, which must be ruled out
    // before its id is read.
    const auto found = std::ranges::lower_bound(ownRedPoints, id, {}, &OwnRedPoint::id);
    return found != std::end(ownRedPoints) && found->id == id ? found : nullptr;
}
