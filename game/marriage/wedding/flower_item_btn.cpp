/*
 * Lets a guest throw one flower, from his bag or bought for the occasion. The offer is worked out
 * from the bag and the shop table, the click shows it as a question, and a yes sends the request.
 * The stock is read anew at each step instead of being kept.
 */
#include "marriage/wedding/flower_item_btn.h"

#include "config/json_db.h"
#include "core/global.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/WeddingParty.h"
#include "protocol/records/item.h"
#include "tables/shop_itemDB.h"
#include "ui/kit/questions.h"

void FlowerItemBtnData::Init(int32_t flower, int32_t mood)
{
    itemId = flower;
    qifenValue = mood;
    showItem(item_tf, itemId, 0, [](ItemParam& icon) {
        icon.ShowNumInBag = icon.freshNum = true;
        icon.CanClick = false;
    });
}

void FlowerItemBtnData::ItemClick()
{
    if (!offer())
        return Global::Alert("W_T_P_4", true);
    // The question gets offer() itself and not its result, so the text can be worked out again.
    const auto question = ask([this] { return offer(); }, {this, &FlowerItemBtnData::give});
    question->Title = Global::GetTip("A_U_G_P_L_10119");
    question->TextPivot = Pivot::Left;
}

bool FlowerItemBtnData::isHeld() const
{
    return InterMsg::InterItemDef::GetItemNumInBag(itemId) > 0;
}

// Returns the question whether to give a flower that the player has, or whether to buy one. There
// is no question if he has none and it isn't sold.
std::optional<Question> FlowerItemBtnData::offer() const
{
    if (isHeld())
        return Question{Global::GetTip("W_T_P_2", itemName(itemId), qifenValue), {0}};
    // The first shop row with this item sets the price that is shown.
    for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
        if (goods->_itemid == itemId) {
            const Text price = std::to_string(goods->_price) + itemName(goods->_moneyid);
            return Question{Global::GetTip("W_T_P_3", price, itemName(itemId), qifenValue),
                            {price}};
        }
    return {};
}

void FlowerItemBtnData::give()
{
    const auto gift = make<WeddingParty::C_S_SendFlower>();
    gift->nFlowerItemId = itemId;
    gift->nCount = 1;
    // The bag is read again here: if the last flower has gone while the question was open, the
    // request asks to buy one.
    gift->nAutoBuy = !isHeld();
    Global::SendLuaMsg("WeddingParty", 105, gift);
}
