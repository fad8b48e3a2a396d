/*
 * Joins a row of the forge's lists to its logic by messages. The view passes on its creation, its
 * clicks and its position, and the logic looks up the piece worn there, draws it and announces the
 * choice to the rest of the forge. Changes from the server make the logic load the piece again, so
 * the view never holds an item itself. EquipChoice packs row and item for the messages that go
 * out.
 */
#include "equipment/window/equip_system_item_data.h"

#include "core/global.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "net/client_state.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"

void EquipSystemItemData::onCreate()
{
    pairWith("EquipSystemItemLogic", "EquipSystemItem_Awake");
}

void EquipSystemItemData::onDestroy()
{
    tellLogic("EquipSystemItem_OnDestroy");
}

void EquipSystemItemData::InitPos(int32_t pos)
{
    // This message is not bound to one logic, so the row sends itself along to be recognised.
    MsgDispatch::SendMsg("EquipSystemItem_InitPos", ValueMap{{"data", Ref(this)}, {"pos", pos}},
                         true);
}

void EquipSystemItemData::Equip_Click()
{
    tellLogic("EquipSystemItem_Equip_Click");
}

void EquipSystemItemData::BG_Click()
{
    tellLogic("BG_Click");
}

int32_t EquipSystemItemData::position() const
{
    // The position lives in the logic, so this works only once the two are paired.
    return GetLogic<LogicLibrary::EquipSystemItemLogic>()->mPostion;
}

void EquipSystemItemData::showName(const Text& name, const Text& secondLine)
{
    ItemInfo->setText(name);
    // The name moves up by 9 to make room for a second line, and returns to 0 without one.
    ItemInfo->node()->setLocalPosition({37, secondLine.empty() ? 0.f : 9.f});
    secondLine_lbl->setText(secondLine);
}

void EquipSystemItemData::showChosen(bool isChosen)
{
    SelectObj->setActive(isChosen);
    BG->setSpriteName(isChosen ? "btn_bkdi1" : "btn_bkdi2");
}

ItemBox EquipSystemItemData::box() const
{
    return {EquipQua, EquipICON, mLevelObj, mLevelLabel, star_go};
}

EquipChoice EquipChoice::fromValue(const Value& value)
{
    // The keys must be the same as in toMap, which writes what is read here.
    const auto map = value.to<ValueMap>();
    return {map.get("data").to<Ref<EquipSystemItemData>>(),
            map.get("interitem").to<Ref<InterMsg::InterItem>>()};
}

ValueMap EquipChoice::toMap() const
{
    return {{"data", row}, {"interitem", item}};
}

namespace LogicLibrary {

EquipSystemItemLogic::EquipSystemItemLogic() : ViewLogic("EquipSystemItem_Awake") {}

void EquipSystemItemLogic::bind()
{
    using Logic = EquipSystemItemLogic;
    listenToView("EquipSystemItem_OnDestroy", &Logic::OnDestroy);
    listenToView("EquipSystemItem_Equip_Click", &Logic::Equip_Click);
    listenToView("BG_Click", &Logic::BG_Click);
    listen("EquipSystemItem_InitPos", &Logic::InitPos);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Logic::Process_Item_Change);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &Logic::OnMoneyChange);
}

void EquipSystemItemLogic::InitPos(const ValueMap& request)
{
    // The logic of every row hears this message, and only the one whose view sent it may take the
    // position.
    if (request.get("data").to<Ref<EquipSystemItemData>>() != Data)
        return;
    mPostion = request.get("pos").to<int32_t>();
    Data->SelectObj->setActive(false);
    loadItem();
    FRESH_RED_POINT();
}

void EquipSystemItemLogic::loadItem()
{
    mInterItem = itemFace::heldAt(mPostion);
    // An empty slot has no definition either, so both fields are null together.
    mInterItemDef = mInterItem ? ClientState::TryGetItemDesp(mInterItem->mTypeID) : nullptr;
    // When the box has no piece to show, it is cleared, or the icon of the former piece would
    // remain.
    if (!Data->box().show(mInterItem))
        Data->box().clear("wupink_0");
}

void EquipSystemItemLogic::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    if (change.position == mPostion)
        loadItem();
    // A change in the bag can alter what the player can pay for, even if the worn piece is the
    // same.
    if (EquipUtil::IsItemInBag(change.position))
        FRESH_RED_POINT();
}

void EquipSystemItemLogic::OnMoneyChange()
{
    if (Data->uiType == 0 || Data->uiType == 1)
        FRESH_RED_POINT();
}

void EquipSystemItemLogic::FRESH_RED_POINT() {}

void EquipSystemItemLogic::Equip_Click()
{
    if (!mInterItem)
        return;
    // The row is chosen first and the tip comes after it. An empty slot ends above, as it has
    // nothing to show in a tip.
    BG_Click();
    MsgDispatch::SendMsg("MatItemTip_Show_Tip", EquipChoice{Data, mInterItem}.toMap(), true);
}

void EquipSystemItemLogic::BG_Click()
{
    // Sent for an empty slot too, with no item in it, so receivers must expect a null.
    MsgDispatch::SendMsg("EquipSystem_Select_Equip", EquipChoice{Data, mInterItem}.toMap());
}

void EquipSystemItemLogic::OnDestroy()
{
    unlistenAll();
}

}
