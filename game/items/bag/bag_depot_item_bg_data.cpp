/*
 * Places a slot on its page, finds out whether it is locked and asks the server to open it. The
 * view only sends messages, and the logic paired with it does the work. InitPos has to come first,
 * since until then the position is the largest int32 and belongs to neither bag nor depot. A tap
 * on a locked slot sends 101, the server's answer arrives in offer(), and the player's consent
 * sends 102.
 */
#include "items/bag/bag_depot_item_bg_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "messages/bagdepotsystem.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "ui/kit/questions.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

void BagDepotItemBGData::onCreate()
{
    pairWith("BagDepotItemBGLogic", "BagDepotItemBG_Awake");
}

void BagDepotItemBGData::onDestroy()
{
    tellLogic("BagDepotItemBG_OnDestroy");
}

void BagDepotItemBGData::InitPos(int32_t pos, bool isSell)
{
    // The view travels along as data, because the logic of every slot listens to this event and
    // has to tell whether the place is meant for its own view.
    MsgDispatch::SendMsg("BagDepotItemBG_InitPos",
                         ValueMap{{"data", Ref(this)}, {"pos", pos}, {"sell", isSell}}, true);
}

void BagDepotItemBGData::ExtendPos()
{
    tellLogic("BagDepotItemBG_ExtendPos");
}

void BagDepotItemBGData::DragStart()
{
    tellLogic("BagDepotItemBG_DragStart");
}

void BagDepotItemBGData::DragEnd()
{
    tellLogic("BagDepotItemBG_DragEnd");
}

namespace LogicLibrary {

BagDepotItemBGLogic::BagDepotItemBGLogic() : ViewLogic("BagDepotItemBG_Awake") {}

void BagDepotItemBGLogic::bind()
{
    listen("BagDepotItemBG_InitPos", &BagDepotItemBGLogic::InitPos);
    listenToView("BagDepotItemBG_ExtendPos", &BagDepotItemBGLogic::ExtendPos);
    listenToView("BagDepotItemBG_DragStart", &BagDepotItemBGLogic::DragStart);
    listenToView("BagDepotItemBG_DragEnd", &BagDepotItemBGLogic::DragEnd);
    listenToView("BagDepotItemBG_OnDestroy", &BagDepotItemBGLogic::OnDestroy);
    // This event reaches CheckLock without the conditions in checkBagSlot, so slots below 40 are
    // looked at as well.
    listen(LocalMsgType::BAGSLOTCHANGE, &BagDepotItemBGLogic::CheckLock);
    listen(100, 1, &BagDepotItemBGLogic::checkBagSlot);
    listen(100, 2, &BagDepotItemBGLogic::offer);
}

void BagDepotItemBGLogic::OnDestroy()
{
    unlistenAll();
}

void BagDepotItemBGLogic::InitPos(const ValueMap& place)
{
    if (place.get("data") != Value(Data))
        return;
    mPostion = place.at("pos").to<int32_t>();
    isSell = place.at("sell").to<bool>();
    Data->node()->setName(fmt::format("Pos{}", mPostion));
    SetPos();
    checkBagSlot();
}

void BagDepotItemBGLogic::SetPos()
{
    constexpr int32_t perPage = 20, columns = 5;
    constexpr float pitch = 108;
    // Pages lie side by side with five columns each, and depot positions are first counted from
    // the depot's beginning. Index 27 is on page 1, in column 1 * 5 + 2 = 7 and row 7 / 5 = 1, so
    // it stands at x 756 and y -108.
    const int32_t index = isOfDepot() ? mPostion - InterItemDef::ITEM_DEPOT_BEGIN : mPostion;
    Data->node()->setLocalPosition({pitch * float(index / perPage * columns + index % columns),
                                    -pitch * float(index % perPage / columns)});
}

void BagDepotItemBGLogic::checkBagSlot()
{
    constexpr int32_t alwaysOpen = 40;
    if (!isSell && isOfBag() && mPostion >= alwaysOpen)
        CheckLock();
}

void BagDepotItemBGLogic::CheckLock()
{
    constexpr int32_t lastForSale = 100;
    for (const Ref<Node>& part : {Data->mLockObj, Data->mLockTip, Data->mEffect})
        part->setActive(false);
    // Positions count from 0, so the number of open slots is itself the first locked position.
    // With 60 open slots, 60 to 100 are locked.
    isLocked = mPostion >= InterItemDef::GetBagSlotNum() && mPostion <= lastForSale;
}

void BagDepotItemBGLogic::ExtendPos()
{
    if (isLocked)
        Global::SendLuaMsg("bagdepot", 101, std::to_string(mPostion));
}

// The server's answer reaches all slots. Only the slot that it is about shows it.
void BagDepotItemBGLogic::offer(const Ref<bagdepotsystem::bagslotcost>& cost)
{
    if (cost->pos != mPostion)
        return;
    Text terms;
    // A wait of 3725 seconds is split into 1 hour, 2 minutes and 5 seconds. Terms that are zero
    // are left out of the question.
    if (const int32_t wait = cost->cooldown; wait > 0)
        terms = Global::GetTip("B_D_I_BGL_10606", twoDigits(wait / 3600),
                               twoDigits(wait % 3600 / 60), twoDigits(wait % 60));
    if (cost->diamond > 0)
        terms += Global::GetTip("B_D_I_BGL_10607", cost->diamond, cost->slotcount);
    if (cost->exp > 0)
        terms += Global::GetTip("B_D_I_BGL_10608", cost->exp);
    const Ref<TipParam> dialog = ask(terms, {this, &BagDepotItemBGLogic::unLocked});
    dialog->Width = 468;
    dialog->Height = 330;
}

void BagDepotItemBGLogic::unLocked()
{
    Global::SendLuaMsg("bagdepot", 102, std::to_string(mPostion));
}

void BagDepotItemBGLogic::DragStart()
{
    swipe.begin();
}

void BagDepotItemBGLogic::DragEnd()
{
    // isSell is asked first, because isOfBag() looks only at the position and can be true for such
    // a slot too. What swipe.end() returns completes the event's name.
    const Text panel = isSell        ? "EquipShop_"
                       : isOfBag()   ? "EquipBag_"
                       : isOfDepot() ? "EquipDepot_"
                                     : "";
    MsgDispatch::SendMsg(panel + swipe.end(), {}, true);
}

bool BagDepotItemBGLogic::isOfBag() const
{
    return mPostion >= 0 && mPostion < InterItemDef::ITEM_DEPOT_BEGIN;
}

bool BagDepotItemBGLogic::isOfDepot() const
{
    constexpr int32_t first = InterItemDef::ITEM_DEPOT_BEGIN, size = 100;
    return mPostion >= first && mPostion < first + size;
}

}
