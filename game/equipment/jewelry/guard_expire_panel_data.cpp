/*
 * Fills the panel that offers a guard for sale and passes the purchase on. Init chooses title and
 * texts by the kind of guard, shows its name and model, and ends with SetPrice, which looks for a
 * shop entry. That entry decides whether the buy button appears, and BuyClick depends on it.
 */
#include "equipment/jewelry/guard_expire_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/number_in.h"
#include "economy/purchase/purchase.h"
#include "engine/widgets/label.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/shop_itemDB.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"

void GuardExpirePanelData::Init(const Value& param)
{
    itemId = numberIn(param);
    const bool isExpGuard = InterMsg::InterItemDef::IsExpGuardEquip(itemId);
    showCommonPicture(title_tex, isExpGuard ? "img_yzgmjm_wz2" : "img_yzgmjm_wz1");
    // The tip marks its line breaks with a bar, so "a|b" becomes two lines.
    desc_lbl->setText(
        replaceAll(Global::GetTip(isExpGuard ? "Guard_Exp" : "Guard_Reduce"), "|", "\n"));
    if (const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(itemId)) {
        content_lbl->setText(Global::GetTip("Guard_buy_tip1", row->_name));
        showModel(row->_avatar_id);
    }
    SetPrice();
}

void GuardExpirePanelData::SetUI() {}

void GuardExpirePanelData::SetPrice()
{
    // The first shop entry that sells this item type is taken, even if others follow.
    for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
        if (goods->_itemid == itemId) {
            offer = goods;
            break;
        }
    buy_btn->setActive(bool(offer));
    priceIcon_spr->node()->setActive(bool(offer));
    // Without an offer, or without a table row for its currency, money is null and the price stays
    // empty.
    const Ref<itemdefDB> money = offer ? JsonDB::Get_itemdefDB(offer->_moneyid) : nullptr;
    price_lbl->setText(
        money ? Global::GetTip("Guard_buy_tip", std::to_string(offer->_price) + money->_name) : "");
    if (offer)
        priceIcon_spr->setSpriteName(std::to_string(offer->_moneyid));
}

void GuardExpirePanelData::showModel(int32_t model)
{
    constexpr int32_t ownPlace = 10092;
    const Ref<UI3DModel> place = UI3DModelMgr::instance()->Pool(model_spr->node());
    place->LoadOtherModel(modelOn(model_spr, ownPlace, model));
}

void GuardExpirePanelData::BuyClick()
{
    // Dereferences the offer, so it must only be reached through the button, which SetPrice hides
    // when there is none. The panel then closes without waiting for a result.
    Purchase::inShop(*offer, 1, offer->_price);
    CloseClick();
}

void GuardExpirePanelData::CloseClick()
{
    UIManager::Close("guardexpirepanel");
}
