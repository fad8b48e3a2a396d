/*
 * Decides how a chosen flower reaches the current member: at once, after a question about the
 * number, or after a confirmation. All three ways end in send, which builds the message for the
 * server. The callbacks capture the receiver at the moment of the click, so choosing somebody else
 * while a question is open doesn't redirect the gift. The number in the bag, however, is read
 * again when a question is built.
 */
#include "core/global.h"
#include "core/text/string_helper.h"
#include "items/item_name.h"
#include "messages/CommonSpace.h"
#include "messages/FlowerSystem.h"
#include "protocol/records/item_def.h"
#include "social/friends/contacts.h"
#include "social/gifts/flower_system_panel_data.h"
#include "tables/flower_systemDB.h"
#include "ui/kit/questions.h"

// Gives a flower to the chosen player. A friend gets it at once if the player holds one. Before a
// gift to a stranger, and before paying diamonds, the player is asked until he ticks "not again".
void FlowerSystemPanelData::OnFlowerItemSelect(const Ref<flower_systemDB>& flower)
{
    constexpr int32_t batchFlower = 1, batch = 20;
    if (!currentMem)
        return;
    const int64_t held = InterMsg::InterItemDef::GetItemNumInBag(flower->_item_id);
    // Somebody missing from the relations has no title, which never equals friends, so he is
    // treated as a stranger.
    const bool isFriend = Contacts::number(Contacts::relations().get(currentMem->role()),
                                           "title") == Contacts::friends;
    // A friend and flower 1 with 20 in the bag lead to the question about the number. With 19, or
    // with another flower, the code goes on and gives a single one.
    if (isFriend && flower->_id == batchFlower && held >= batch)
        return askHowMany(flower);

    const Callback<> sendOne{this,
                             [this, flower, receiver = currentMem] { send(flower, receiver, 1); }};
    // Past this line the receiver is a stranger or the bag holds none of this flower.
    if (held > 0 && isFriend)
        return sendOne();
    const auto question = [flower, isFriend, receiver = currentMem] {
        const Text item = itemName(flower->_item_id),
                   name = StringHelper::GetShortName(receiver->facade->strRoleName);
        const int32_t price = flower->_price._value;
        // A flower from the bag costs nothing, hence the 0. Otherwise the question carries the
        // price from the table.
        if (InterMsg::InterItemDef::GetItemNumInBag(flower->_item_id) > 0)
            return Question{Global::GetTip("TIP_FLOWER_BUY_NOT_FRIEND_ITEM", item, name), {0}};
        const Text key =
            isFriend ? "TIP_FLOWER_BUY_FRIEND_ITEM" : "TIP_FLOWER_BUY_NOT_FRIEND_NOT_ITEM";
        return Question{Global::GetTip(key, price, item, name), {price}};
    };
    // The two cases have separate "not again" flags, so silencing the question about strangers
    // doesn't silence the one about diamonds. The number held at the click decides which flag
    // applies.
    askWhile(this, held > 0 ? logic->isPopWindow : logic->asksForDiamonds, question, sendOne)
        ->GouFont = Global::GetTip("TIP_COMMON_NOT_LOGIN_SHOW");
}

void FlowerSystemPanelData::askHowMany(const Ref<flower_systemDB>& flower)
{
    constexpr int32_t some = 10;
    // A function instead of a number, so the bag is counted again at the answer. If 25 were held
    // when the question appeared and 24 are left, giving all sends 24.
    const auto held = [flower] {
        return InterMsg::InterItemDef::GetItemNumInBag(flower->_item_id);
    };
    const auto offer = [=] {
        return Question{
            Global::GetTip("TIP_FLOWER_BATCHUSEITEM", held(), itemName(flower->_item_id)),
            {held()}};
    };
    const Callback<> giveAll{this,
                             [=, this, receiver = currentMem] { send(flower, receiver, held()); }};
    const Callback<> giveSome{this,
                              [=, this, receiver = currentMem] { send(flower, receiver, some); }};
    const Ref<TipParam> question = ask(offer, giveAll, giveSome);
    question->Width = 550;
    question->LButtonFont = Global::GetTip("F_S_P_D_11378");
    question->RButtonFont = Global::GetTip("ZZDA_P_1");
}

void FlowerSystemPanelData::send(const Ref<flower_systemDB>& flower, const Member& receiver,
                                 int64_t count)
{
    // If this refuses, the gift is dropped without a message to the player.
    if (!giving.ask())
        return;
    const auto gift = make<FlowerSystem::C_S_ClickGiveButton>();
    gift->nFlowerType = flower->_id;
    gift->strTargetRoleId = receiver->facade->strRoleID;
    gift->nNum = int32_t(count);
    Global::SendLuaMsg("flower", 103, gift);
}
