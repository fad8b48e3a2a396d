/*
 * Brings news about the player's own hero to the display: speed, health, power, money, new items
 * and the buttons of the combat pad. The handlers don't depend on each other's order, except that
 * InJinKu and Process_GameMoneyChange share CoinNum. Several of them first check the view or the
 * record they need and drop the news if it isn't there.
 */
#include "actors/hero/player3d_main.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "items/equip_util.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/mini_map/little_map_data.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "net/inter_client.h"
#include "net/item_details.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "protocol/records/slave.h"
#include "social/chat/chat_message.h"
#include "tables/itemdefDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

void UIMsgReceive::Process_MAP_LEAVE()
{
    panelDic.clear();
    isClickHandleCtrlMount = false;
}

void UIMsgReceive::OnAttributeChange(const Value& change)
{
    if (!change.is<ValueMap>() || !Global::mInterClient)
        return;
    const auto values = change.exact<ValueMap>();
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->SetMainMoveSpeed(values.at("walkSpeed").to<int32_t>());
    if (LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->UpdateHpMp();
    // Speed and health are refreshed by every change, but what follows is only for a change of
    // power.
    const auto oldPower = values.at("oldAllce").to<int64_t>();
    if (oldPower == values.at("newAllce").to<int64_t>())
        return;
    if (LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->UpdatePower();
    // A change from 0 to 5000 updates the number without the animation. One from 5000 to 5200
    // plays it too, provided that entering the game is over.
    const bool isFirst = oldPower == 0;  // the first value is no gain
    if (!isFirst && Global::mInterClient->isEnterGameOver)
        MsgDispatch::SendMsg(LocalMsgType::PLAY_POWER_UP_ANIMATION, change);
}

void UIMsgReceive::Process_GameMoneyChange(const ValueMap& change)
{
    constexpr const char* goldVault = "jkdb";
    if (_ChatMessage)
        _ChatMessage->GetMoneyMessage(change);
    // CoinNum adds up what is gained on this map. The sum is made in 64 bits, and a change without
    // "gold_change" adds 0.
    if (Global::GetMapID() == goldVault)
        CoinNum = int32_t(int64_t(CoinNum) + change.get("gold_change", 0).to<int32_t>());
}

// Starts the count to which Process_GameMoneyChange adds.
void UIMsgReceive::InJinKu()
{
    CoinNum = 0;
}

void UIMsgReceive::Process_ITEM_CHANGE(const Map<Text, int32_t>& change)
{
    // "show_flags" carries the number of items gained, which ends up behind the "x" of the
    // message. Without it nothing is shown.
    const int32_t gained = change.get("show_flags", 0);
    if (!_ChatMessage || !world::self() || change.get("clientmsg", 0) == 1 || gained < 1 ||
        change.get("bagType", 0) == BagType::GuildDepot)
        return;
    // The change names only a position in the bag, so the item has to be in mItems by now. An
    // empty position or an item without a definition gives no message.
    const Ref<InterMsg::InterItem> item = world::self()->mItems.get(change.at("position"));
    const auto kind = item ? InterClient::mItemDesp2.get(item->mTypeID) : nullptr;
    if (!kind)
        return;
    const auto tip = make<MessageTip>();
    tip->mType = MessageTip::MessageType::Get;
    tip->mMessage =
        fmt::format("{}     {}{}x{}", Global::GetTip("C_M_11287"),
                    EquipUtil::GetEffectLabelColor(kind->DB->_quality), kind->DB->_name, gained);
    tip->mId = kind->DB->_icon_id;
    _ChatMessage->AddtipMess(tip);
}

void UIMsgReceive::Process_FB_COUNT_DOWN(const ValueMap& countDown)
{
    // The button gets true once the time is used up: a limittime of 0 gives true, 5 gives false.
    if (littleMap && Global::IsInCrossServer())
        littleMap->SetLeaveServerBtnState(countDown.at("limittime").to<int32_t>() < 1);
}

void UIMsgReceive::OnAddRotary(const Value& param)
{
    AddRotary(param);
}

// Puts a skill on the combat pad for a feature. Only "Cover" replaces a skill that is there.
void UIMsgReceive::AddRotary(const Value& param)
{
    using Fields = Map<Text, int32_t>;
    if (!Rotary || !(param.is<Fields>() || param.is<ValueMap>()))
        return;
    const auto wish = param.to<Fields>();
    const int32_t position = wish.at("Button_Pos");
    // The position comes from outside, so it is checked before it serves as an index.
    if (position < 0 || position >= Rotary->ButtonTrans.size())
        return;
    const Ref<RotaryButton> button = Rotary->ButtonTrans[position];
    // A ButtonID of 0 marks a free place, which is filled whatever "Cover" says.
    if (button->ButtonID == 0 || wish.at("Cover") == 1)
        button->SetButton(wish.at("Type_Id"), wish.at("Button_Type"), position, wish.at("IconID"),
                          -1, wish.at("IsShow") == 1);
}

void UIMsgReceive::OnTabTarget(int32_t type)
{
    _DisplayGround->ChangeRangeTarget(type);
}

// Sorts a pet's skills by kind, and behind them its empty slots by the growth that opens them.
int32_t UIMsgReceive::SortSkill(const Ref<InterMsg::InterSlaveSkill>& left,
                                const Ref<InterMsg::InterSlaveSkill>& right)
{
    // Pairs are compared by their first part, and false comes before true. So a skill of type 9
    // (false, 9) stands ahead of an empty slot that needs growth 2 (true, 2).
    const auto rank = [](const InterMsg::InterSlaveSkill& skill) {
        const bool isEmpty = skill.nSkillID == 0;
        return std::pair(isEmpty, isEmpty ? skill.nNeedGrowth : skill.nSkillType);
    };
    // Gives 1, 0 or -1. Unlike a subtraction of the ranks this can't overflow, and equal ranks
    // give 0 in either order.
    return (rank(*left) > rank(*right)) - (rank(*left) < rank(*right));
}
