/*
 * Spends the bag's items for the hero and refills his potions from the shop. For health and mana
 * alike, drinkOrBuy first tries a potion from the bag and orders one only when none there may be
 * drunk. The controller's frame time spaces the drinks, and a slot for each kind keeps a second
 * order from going out while one is awaited. The lists of potions to buy are built from the item
 * definitions and kept.
 */
#include "combat/auto_combat/item_user.h"

#include "combat/auto_combat/hook_controller.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/string_helper.h"
#include "messages/shopsystem.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/setting3d_static.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"
#include "tables/shop_itemDB.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

namespace {

constexpr int32_t giftBox = 9, healthPotion = 11, manaPotion = 12;  // sub-types of items

ItemUser::Definitions highestLevelFirst(const ItemUser::Definitions& potions)
{
    potions.sort(
        [](const auto& a, const auto& b) { return a->DB->_need_level > b->DB->_need_level; });
    return potions;
}

// Whether the hero may drink a potion. He needs its level, and some maps forbid some potions.
bool mayDrink(const itemdefDB& potion)
{
    // The map's _di holds item ids parted by '|': "12|34" forbids 12 and 34 but not 123, since
    // whole ids are compared. Without a map row nothing is forbidden.
    const Ref<mapinfoDB> map = world::mapRow();
    return potion._need_level <= world::self()->mLevel &&
           !(map &&
             StringHelper::SplitString(map->_di, '|').contains(std::to_string(potion._item_id)));
}

Ref<InterItem> heldPotion(int32_t subType)
{
    // The first match in the order of mItems is taken, whatever its level; the sorting by level
    // only matters for buying.
    for (const auto& entry : world::self()->mItems) {
        const Ref<InterItemDef> kind = InterClient::mItemDesp2.get(entry.value->mTypeID);
        if (kind && kind->DB->_sub_type == subType &&
            InterItemDef::IsPosInBag(entry.value->mPosition) && mayDrink(*kind->DB))
            return entry.value;
    }
    return nullptr;
}

bool buyFirstAffordable(const ItemUser::Definitions& potions)
{
    constexpr int32_t buy = 101;
    for (const Ref<InterItemDef>& potion : potions) {
        // Goes from the highest level down and skips what the hero can't pay or may not drink.
        // With 200 gold and offers at 300 and 150, the second is ordered. A price equal to his
        // gold is still paid.
        const Ref<shop_itemDB> offer = DisplayGround::GetShopItem(potion->DB->_item_id);
        if (!offer || offer->_price > world::self()->mGold || !mayDrink(*potion->DB))
            continue;
        const auto order = make<shopsystem::C2S_ReqBuyItem>();
        order->nid = offer->_id;
        order->nshopid = offer->_shopid;
        order->nitemid = offer->_itemid;
        order->nbuynum = 1;
        Global::SendLuaMsg("shop", buy, order);
        return true;
    }
    return false;
}

}

ItemUser::ItemUser(const Ref<HookController>& owner) : controller(owner) {}

void ItemUser::UseItem(const Ref<InterItem>& it, int32_t useCount, int32_t systemID)
{
    const Ref<InterItemDef> definition = InterClient::TryGetItemDesp(it->mTypeID);
    // An item without a definition isn't used, and a gift box isn't opened while the bag is full.
    if (definition && !(definition->DB->_sub_type == giftBox && CheckFuncHelper::checkBagFull()))
        Global::mInterClient->BagUseItem(it->mPosition, it->mTypeID, useCount, systemID, 0);
}

void ItemUser::AutoUseQuickHpItem()
{
    drinkOrBuy(healthPotion, mSpecialAutoHPLowTick, orderingHealth, GetAllHpItem());
}

void ItemUser::AutoUseQuickMpItem()
{
    drinkOrBuy(manaPotion, mSpecialAutoMPLowTick, orderingMana, GetAllMpItem());
}

// Drinks a potion of the bag, or buys one. A bought potion is drunk when the hero's health or mana
// is checked again.
void ItemUser::drinkOrBuy(int32_t subType, uint32_t& lastTime, DeedSlot& ordering,
                          const Definitions& potions)
{
    constexpr uint32_t pause = 5000;
    // Compares in milliseconds: after a drink at 10000, 15000 is still refused and 15001 is
    // allowed. The unsigned difference stays right when the clock wraps. Buying is held back by
    // the same pause.
    if (controller->mNowTime - lastTime <= pause)
        return;
    if (const Ref<InterItem> potion = heldPotion(subType)) {
        MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "2003");
        UseItem(potion, 1, 0);
        lastTime = controller->mNowTime;
        // Drinking counts as the answer to an order. Ordering leaves lastTime alone, so a potion
        // that arrives needn't wait another five seconds.
        ordering.answered();
    } else if (Setting3DStatic::autoBuy && !CheckFuncHelper::checkBagFull() &&
               !ordering.isAwaited() && buyFirstAffordable(potions))
        ordering.ask();
}

ItemUser::Definitions ItemUser::GetAllHpItem()
{
    // An empty result isn't kept as final: the next call searches the definitions again.
    if (cacheHpItemList.empty())
        cacheHpItemList = highestLevelFirst(GetAllSubTypeItemDef(healthPotion));
    return cacheHpItemList;
}

ItemUser::Definitions ItemUser::GetAllMpItem()
{
    if (cacheMpItemList.empty())
        cacheMpItemList = highestLevelFirst(GetAllSubTypeItemDef(manaPotion));
    return cacheMpItemList;
}

ItemUser::Definitions ItemUser::GetAllSubTypeItemDef(int32_t subType)
{
    const Definitions found = InterClient::mItemDesp2.values();
    found.removeIf([&](const Ref<InterItemDef>& kind) { return kind->DB->_sub_type != subType; });
    return found;
}
