/*
 * Runs the money bar of a tabbed window: it shows the player's amounts and answers the buttons for
 * getting more. ShowHuoBi decides whether the bar is visible and then refreshes it through
 * GameMoneyChange, which can also run by itself when an amount changes. The buttons read the menu
 * of the owning window, so bqFullShield and its curMenu must be set before they are used.
 */
#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/system_openDB.h"
#include "ui/kit/common_picture.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_window.h"

#include <fmt/format.h>

namespace {

constexpr int32_t ingots = 19009, otherCoin = 19034;  // the ids of their items
constexpr int32_t rechargeFunction = 1108;

// Returns none without a client or before there is a character, so callers must check it.
Ref<InterMsg::InterCharacter> player()
{
    return Global::mInterClient ? Global::mInterClient->mMainCharacter : nullptr;
}

}

void BqMenuController::initOtherCoin()
{
    isOpenThirtPartyCoin = Global::GetGlobalConfig("OpenOtherMoneyFlag") == "1";
    thirtPartyCoinGo->setActive(isOpenThirtPartyCoin);
    if (isOpenThirtPartyCoin)
        showItemPicture(tpcIconTex, std::to_string(otherCoin));
}

void BqMenuController::ShowHuoBi(const Ref<BqMenuItem>& bqMenuItem)
{
    // The bar is switched on before the amounts are updated, because GameMoneyChange passes over
    // labels under an inactive parent.
    coinBarObj->setActive(player() && bqMenuItem->ShowCoinBar);
    GameMoneyChange();
}

// Updates only the amounts that can be seen.
void BqMenuController::GameMoneyChange(const Value&)
{
    const Ref<InterMsg::InterCharacter> owner = player();
    if (!owner)
        return;
    const auto show = [](const Ref<Label>& label, int32_t amount) {
        if (label->node()->parent()->activeInTree())
            label->setText(StringHelper::GetMoneyShortNum(amount));
    };
    show(YinliangLab, owner->mGold);
    show(YuanbaoLab, owner->mDiamondBind);
    show(XianyuLab, owner->mDiamond);
    // mDiamondBind and mDiamond each feed two labels, and the visibility check skips those that
    // aren't on screen.
    show(Yuanbao4Lab, owner->mDiamondBind);
    show(Xianyu4Lab, owner->mDiamond);
    show(tpcIconNumLlb, owner->mThirtPartyCoin);
}

void BqMenuController::AddYinliang()
{
    showSources(InterMsg::InterItemDef::ITEM_GOLD_ID);
}

void BqMenuController::AddYuanbao()
{
    showSources(ingots);
}

void BqMenuController::AddXianyu()
{
    // Does nothing if this window's menu already has the recharge tab.
    if (!bqFullShield->curMenu->Contain(std::to_string(rechargeFunction)))
        Game::openFunction(rechargeFunction, 2);
}

// Shows the item's tip, which lists where the item comes from. If one of these sources is a tab of
// this very window, a notice names it instead.
void BqMenuController::showSources(int32_t itemId)
{
    const Ref<InterMsg::InterItemDef> item = InterClient::TryGetItemDesp(itemId);
    if (!item)
        return LoggerHelper::Error(fmt::format("不存在物品id：{}", itemId));
    // Entries are separated by '|', and the id is the part before '#': "1108#a|1239#b" gives 1108,
    // then 1239. The first source that is a tab here wins, and an unreadable id met before that
    // ends the search with an error and no tip.
    for (const Text& source : StringHelper::SplitString(item->DB->_button_name, '|')) {
        const int32_t uid = BQUtil::ParseInt(source.substr(0, source.find('#')), -1);
        if (uid < 0)
            return LoggerHelper::Error(fmt::format("{}物品来源格式错误", itemId));
        if (!bqFullShield->curMenu->Contain(Game::tabOfFunction(uid)))
            continue;
        const Ref<system_openDB> function = JsonDB::Get_system_openDB(uid);
        if (!function)
            return LoggerHelper::Error(fmt::format("功能开启表无uid：{}", uid));
        return Global::Alert("BqMenuController_come_from_tips", true, function->_t_system_name,
                             item->DB->_name);
    }
    // Reached only if none of the sources is a tab of this window.
    Global::ShowItemTips(itemId);
}
