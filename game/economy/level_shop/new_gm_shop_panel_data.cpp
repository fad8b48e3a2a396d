/*
 * Runs the shop whose goods depend on the player's premium level. The first answer builds the
 * tabs, a chosen tab requests its goods, and the list is drawn from the config table together with
 * the remaining counts in goodNodeDic. curShop is the shop that was chosen and shownShop the one
 * whose goods have arrived; they differ while an answer is on its way, and buying everything waits
 * until they agree. Purchase results update the counts and redraw the visible rows.
 */
#include "economy/level_shop/new_gm_shop_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "guides/guide_manager_logic.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/NewGMShop.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/NewGMLevelCfgDB.h"
#include "tables/NewGMShopCfgDB.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/choice_tabs.h"
#include "ui/kit/questions.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;
using NewGMShop::LeftLabelNode;

namespace {

Text heldMoney(int32_t money)
{
    return StringHelper::GetMoneyShortNum(InterItemDef::GetItemNumInBag(money));
}

Text nameOfShop(const LeftLabelNode& node)
{
    const Ref<NewGMShopCfgDB> shop = JsonDB::NewGMShopCfgDBDict.get(node.nShopId);
    return shop ? shop->_name : "";
}

}

void NewGMShopItemData::InitData(const Ref<NewGMShopItemCfgDB>& goods,
                                 const Map<int32_t, int32_t>& told)
{
    shopItemDB = goods;
    // Goods the server hasn't mentioned count as untouched, and only a reported 0 means sold out.
    // With a _buyCount of 5 and no report, 5 are left; with a report of 0, the row is marked as
    // sold out.
    left_ = told.get(goods->_goodsId, goods->_buyCount);
    isSoldOut_ = told.has(goods->_goodsId) && left_ == 0;
    itemName_lbl->setText(itemName(goods->_itemId));
    zipCount_lbl->setText(goods->_zipCount > 1 ? fmt::format("x{}", goods->_zipCount) : "");
    showItem(itemParent_tf, goods->_itemId, goods->_buyCount, [&](ItemParam& icon) {
        icon.ShowComparNum = true;
        icon.mComparNum = left_;
    });
    if (const Ref<itemdefDB> money = JsonDB::Get_itemdefDB(goods->_buyNeedItemId))
        needMoney_spr->setSpriteName(std::to_string(money->_icon_id));
    needMoney_lbl->setText(std::to_string(goods->_buyNeedItemNum));
    hasSallOut_go->setActive(isSoldOut_);
}

void NewGMShopItemData::ItemClick()
{
    if (isSoldOut_)
        return Global::Alert("P&N_G_M_S_P&10", true);
    // The level is read from the panel at the click, so a change since the row was drawn is taken
    // into account.
    const int32_t level = node()->above<NewGMShopPanelData>()->premiumLevel();
    // Item 500 as goods 12, with 3 left and level 4, is sent as "500_12_3_0_1_4".
    MsgDispatch::SendMsg(
        LocalMsgType::BUYSELLITEM,
        fmt::format("{}_{}_{}_0_1_{}", shopItemDB->_itemId, shopItemDB->_goodsId, left_, level),
        true);
}

const Ref<NewGMShopItemCfgDB>& NewGMShopItemData::ShopItemDB() const
{
    return shopItemDB;
}

void NewGMShopPanelData::onCreate()
{
    listen(1016, 1, &NewGMShopPanelData::ParseLeftPanelData);
    listen(1016, 2, &NewGMShopPanelData::ParseShopData);
    listen(1016, 3, &NewGMShopPanelData::UpdateShopItem);
    listen(1016, 4, &NewGMShopPanelData::UpdateGMLevel);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &NewGMShopPanelData::GameMoneyChange);
}

void NewGMShopPanelData::onStart()
{
    GameMoneyChange();
    chooseType(curSelectType);
    Global::mInterClient->LuaMsg("NewGMShop", 100, "");
}

void NewGMShopPanelData::GameMoneyChange()
{
    xianyuNum_lbl->setText(heldMoney(InterItemDef::ITEM_DIAMOND_ID));
    yuanbaoNum_lbl->setText(heldMoney(InterItemDef::ITEM_DIAMOND_BIND_ID));
}

int32_t NewGMShopPanelData::premiumLevel() const
{
    return panelData ? panelData->nGMLevel : 0;
}

void NewGMShopPanelData::ParseLeftPanelData(const Ref<NewGMShop::S_C_PanelLeftLabelData>& shops)
{
    // The tabs are built only once. A later answer just renews the level, so the player's chosen
    // tab stays.
    const bool isFirst = shownRows(tagItem_grid).empty();
    panelData = shops;
    showLevel();
    if (!isFirst)
        return;
    const List<Ref<LeftLabelNode>> tabs = shops->data.clone();
    // The copy is sorted, which leaves the list in the stored message as it came. The first tab is
    // thus the shop with the lowest id.
    tabs.sort([](const auto& a, const auto& b) { return a->nShopId < b->nShopId; });
    showChoices(tagItem_grid, NewGMShopTag_pref, tabs, nameOfShop, this,
                &NewGMShopPanelData::ClickTag);
    tagItem_sv->resetPosition();
    chooseTab(tagItem_grid, 0);
}

void NewGMShopPanelData::UpdateGMLevel(const Ref<NewGMShop::S_C_GMExpOrGMLevelChange>& change)
{
    // Until the first answer there is nothing to update, and premiumLevel gives 0.
    if (!panelData)
        return;
    panelData->nGMLevel = change->nGMLevel;
    panelData->nGMLevelExp = change->nGMLevelExp;
    showLevel();
}

void NewGMShopPanelData::showLevel()
{
    const int32_t level = panelData->nGMLevel, experience = panelData->nGMLevelExp;
    const Ref<NewGMLevelCfgDB> row = JsonDB::NewGMLevelCfgDBDict.get(level);
    // A level is the highest if the table has a row for it but none for the next one.
    const bool isHighest = row && !JsonDB::NewGMLevelCfgDBDict.has(level + 1);
    const int32_t needed = row ? row->_needTotalExp : 0;
    gmLevel_lbl->setText(std::to_string(level));
    // With 30 of 120 points the bar is a quarter full. The highest level fills it, and a level
    // without a row, or one that needs 0 points, leaves it empty instead of dividing by zero.
    progress_spr->setFillAmount(isHighest ? 1 : needed > 0 ? float(experience) / float(needed) : 0);
    progress_lbl->setText(isHighest ? Global::GetTip("P_T_T_P_2")
                          : row     ? Global::GetTip("P&N_G_M_S_P&14", experience, needed)
                                    : "");
    showLock();
}

void NewGMShopPanelData::showLock()
{
    // The level arrives before the first tab is chosen, so there may be no shop yet. ClickTag
    // calls this again when there is one.
    if (!curShop)
        return;
    const Text forAll = Global::GetGlobalConfig("NEY_GM_SHOP_ONE_KEY_BUY_NEED_GM_LEVEL");
    const int32_t needed = forAll.empty() ? curShop->_needGMLevel : StringExpand::BQToInt(forAll);
    Global::SetGreyRecursively(onekeyBuy_btn, premiumLevel() < curShop->_needGMLevel);
    lockDesp_lbl->setText(premiumLevel() < needed ? Global::GetTip("P&N_G_M_S_P&5", needed) : "");
}

void NewGMShopPanelData::ClickTag(const Ref<LeftLabelNode>& shop)
{
    const Ref<NewGMShopCfgDB> chosen = JsonDB::Get_NewGMShopCfgDB(shop->nShopId);
    // A click on the tab that is already chosen sends no new request.
    if (!chosen || chosen == curShop)
        return;
    // Only the choice changes here. The old goods stay on screen, and shownShop keeps their shop,
    // until ParseShopData gets the answer.
    curShop = chosen;
    showLock();
    const auto request = make<NewGMShop::C_S_ReqShopData>();
    request->nShopId = shop->nShopId;
    requestEachDay(this, [request] { Global::SendLuaMsg("NewGMShop", 101, request); });
}

void NewGMShopPanelData::ParseShopData(const Ref<NewGMShop::S_C_ShopData>& shop)
{
    // If the player goes from shop 1 to shop 2 before the first answer comes, the goods of shop 1
    // are dropped here.
    if (!curShop || shop->nShopId != curShop->_shopId)
        return;
    shownShop = shop->nShopId;
    // The counts of the previous shop must go, or they would be mixed with the new ones.
    goodNodeDic.clear();
    for (const auto& goods : shop->list)
        goodNodeDic.set(goods->nGoodsId, goods->nRemainBuyCnt);
    ShowGoodItem();
    if (!hasAskedByItself(this))
        shopItem_sv->resetPosition();
}

void NewGMShopPanelData::UpdateShopItem(const Ref<NewGMShop::S_C_BuyResult>& bought)
{
    // The purchase is over even if another shop is on screen by now, so the slot is freed before
    // the shop is compared. Otherwise the next purchase would be held back.
    buying.answered();
    if (bought->nShopId != shownShop)
        return;
    // Only the goods in the result change; the others keep their counts.
    for (const auto& goods : bought->list)
        goodNodeDic.set(goods->nGoodsId, goods->nRemainBuyCnt);
    // Each row is filled again with its own goods, so the list isn't rebuilt.
    for (const auto& row : shownRows<NewGMShopItemData>(shopItem_grid))
        row->InitData(row->ShopItemDB(), goodNodeDic);
}

void NewGMShopPanelData::Type1Click()
{
    chooseType(1);
}

void NewGMShopPanelData::Type2Click()
{
    chooseType(2);
}

void NewGMShopPanelData::chooseType(int32_t type)
{
    curSelectType = type;
    // Types 1 and 2 stand for the tabs at places 0 and 1.
    markTabs({type1_btn, type2_btn}, type - 1);
    helpDesp_lbl->setText(Global::GetTip(type == 1 ? "P&N_G_M_S_P&13" : "P&N_G_M_S_P&2"));
    ShowGoodItem();
    shopItem_sv->resetPosition();
}

void NewGMShopPanelData::ShowGoodItem()
{
    const List<Ref<NewGMShopItemCfgDB>> goods;
    // The filter uses shownShop rather than curShop, so the goods match the counts in goodNodeDic.
    for (const auto& [id, row, _] : JsonDB::NewGMShopItemCfgDBDict)
        if (row->_shopId == shownShop && row->_goodsType == curSelectType)
            goods.add(row);
    showRows(shopItem_grid, NewGMShopItem_pref, goods,
             [this](NewGMShopItemData& row, const Ref<NewGMShopItemCfgDB>& item) {
                 row.InitData(item, goodNodeDic);
             });
}

void NewGMShopPanelData::OnekeyBuyClick()
{
    if (!panelData || !curShop || curShop->_shopId != shownShop)
        return;  // the goods of the chosen shop haven't come yet
    const Text title = Global::GetTip("A_U_G_P_L_10119");
    if (premiumLevel() < curShop->_needGMLevel) {
        ask(Global::GetTip("P&N_G_M_S_P&7"), {this, &NewGMShopPanelData::GotoShenyuShopClick})
            ->Title = title;
        return;
    }
    // An empty text means that nothing in the list is left to pay for.
    const Text seen = costOfAll();
    if (seen.empty())
        return Global::Alert("P&N_G_M_S_P&9", true);
    // Shop and type are copied, so a yes buys what the question was about, even if the player has
    // changed tabs since.
    const int32_t shop = shownShop, type = curSelectType;
    const auto buy = [=, this] { OnekeyBuy(shop, type); };
    const auto question = [=, this]() -> std::optional<Question> {
        // While the same goods are in sight, the cost is worked out afresh, as some may have been
        // bought meanwhile. Otherwise the rows belong to something else, and the cost seen at the
        // click is used.
        const bool isInSight = shop == shownShop && type == curSelectType;
        const Text cost = isInSight ? costOfAll() : seen;
        if (cost.empty())
            return {};
        return Question{Global::GetTip("P&N_G_M_S_P&8", cost), {cost}};
    };
    // During a guide the purchase goes ahead without a question.
    if (ModelManager::Get<LogicLibrary::GuideManagerLogic>()->isGuiding)
        return buy();
    ask(question, {this, buy})->Title = title;
}

Text NewGMShopPanelData::costOfAll() const
{
    const Map<int32_t, int64_t> totals;  // by kind of money
    for (const auto& row : shownRows<NewGMShopItemData>(shopItem_grid)) {
        const NewGMShopItemCfgDB& goods = *row->ShopItemDB();
        // The product is taken in 64 bits: 3 pieces at 1,000,000,000 make 3,000,000,000, which
        // doesn't fit in 32.
        const int64_t cost = int64_t(row->left()) * goods._buyNeedItemNum;
        // Sold-out rows add no entry, so the text has no part with 0 and stays empty if everything
        // is sold out. Rows of 2 at 50 and 1 at 30 in the same money add up to 130.
        if (cost > 0)
            totals[goods._buyNeedItemId] += cost;
    }
    std::vector<Text> parts;
    for (const auto& [money, total, _] : totals) {
        const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(money);
        parts.push_back(std::to_string(total) + (item ? item->_name : ""));
    }
    return fmt::format("{}", fmt::join(parts, "、"));
}

void NewGMShopPanelData::OnekeyBuy(int32_t shop, int32_t type)
{
    // A second order is refused until UpdateShopItem has taken the answer to the first.
    if (!buying.ask())
        return;
    const auto order = make<NewGMShop::C_S_OneKeyBuy>();
    order->nShopId = shop;
    order->nGoodsType = type;
    Global::SendLuaMsg("NewGMShop", 103, order);
}

void NewGMShopPanelData::GotoShenyuShopClick()
{
    openRecharge();
}

void NewGMShopPanelData::CloseClick()
{
    UIManager::Close("newgmshoppanel");
}
