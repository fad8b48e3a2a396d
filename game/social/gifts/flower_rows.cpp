/*
 * Fills the two kinds of rows for giving flowers: one for a flower, one for a receiver. A row
 * keeps the object it was filled with and hands it to its owner through a callback, given or
 * chosen, so the owner decides what a press leads to. Friendship, intimacy and love are looked up
 * during SetData, and a later change shows only when the row is filled again.
 */
#include "social/gifts/flower_rows.h"

#include "core/global.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "main_screen/controller/friend_requests.h"
#include "messages/CommonSpace.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "social/friends/contacts.h"
#include "social/player_card/person.h"
#include "tables/flower_systemDB.h"

using LogicLibrary::FlowerMember;

void FlowerItemData::SetData(const Ref<flower_systemDB>& flower)
{
    // A null flower leaves the row with its earlier content, and GiveClick goes on handing out the
    // earlier flower.
    if (!flower)
        return;
    flowerDB = flower;
    node()->setName(flower->_name);
    name_lbl->setText(itemName(flower->_item_id));
    showItem(item_tf, flower->_item_id, 0,
             [](ItemParam& icon) { icon.ShowNumInBag = icon.freshNum = true; });
}

void FlowerItemData::GiveClick()
{
    given(flowerDB);
}

void FlowerMemberItemData::SetData(const Ref<FlowerMember>& receiver)
{
    if (!receiver)
        return;
    member = receiver;
    const int64_t role = receiver->role();
    const ValueMap known = Contacts::relations().get(role);
    const bool isFriend = Contacts::number(known, "title") == Contacts::friends;
    const int32_t love = Contacts::number(known, "loveValue").value_or(0);
    const bool isSpouse = role == Global::mInterClient->mMainCharacter->mMarryRoleID;

    node()->setName(receiver->facade->strRoleName);
    showPerson({icon_spr, iconQuality_spr, name_lbl, level_lbl}, Person::of(*receiver->facade));
    offline_go->setActive(!receiver->isOnline);
    addFriend_btn->setActive(!isFriend);
    friend_go->setActive(isFriend);
    intimacy_lbl->setText(std::to_string(Contacts::number(known, "intimacy").value_or(0)));
    // A missing love value was read as 0, so it doesn't hide the mark of a spouse who is a friend;
    // a negative one such as -1 does.
    marry_go->setActive(isFriend && isSpouse && love >= 0);
    love_lbl->setText(std::to_string(love));
}

void FlowerMemberItemData::IconClick()
{
    Person::of(*member->facade).openCard();
}

void FlowerMemberItemData::AddFriendClick()
{
    ModelManager::Get<FriendRequests>()->send(member->role());
}

void FlowerMemberItemData::BgClick()
{
    chosen(member);
}
