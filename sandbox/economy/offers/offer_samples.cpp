/*
 * Opens the windows and list items of the paid offers one at a time, filled with invented data.
 * Each function enters the game first, because the windows need a player. List items get their
 * data straight from a call on their component. Most panels are opened by name and then receive a
 * made-up server reply, under the same window and message numbers that the sandbox servers use.
 */
#include "sandbox/economy/offers/offer_samples.h"

#include "config/json_db.h"
#include "economy/cards/cash_points.h"
#include "economy/fashion/super_fashion.h"
#include "economy/first_recharge/career_first_recharge.h"
#include "economy/recharge/daily_recharge.h"
#include "engine/widgets/label.h"
#include "messages/CashPoint.h"
#include "messages/CommonSpace.h"
#include "messages/FirstRecharge.h"
#include "messages/Misc.h"
#include "messages/PushPanelNamespace.h"
#include "messages/tehui.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

void PaidOfferSamples::schlday()
{
    WindowSamples::enterAs(80);
    // Sets the label directly, with the name that the server gives to the first day.
    open<schlDayData>("schlday")->day_lbl->setText("首日");
}

void PaidOfferSamples::schlreward()
{
    WindowSamples::enterAs(80);
    const auto item = make<CommonSpace::ItemNode>();
    item->nItemID = 20304;
    item->nCount = 1;
    open<schlRewardItemData>("schlreward")->InitData(item, "神兵", 0);
}

void PaidOfferSamples::mrczpanel()
{
    WindowSamples::enterAs(80);
    UIManager::Open("mrczpanel");
    // The reply is put off with soon(), since the panel has to be open before it can take one.
    soon([] {
        const auto info = make<FirstRecharge::DisplayInfo>();
        // These are the four daily sums of OfferServer, which also serve as the keys of the tiers.
        for (const int32_t sum : {1, 30, 98, 198}) {
            const auto tier = make<FirstRecharge::FirstRechargeInfo>();
            tier->JsonKey = sum;
            // Only the lowest tier gets 1, which OfferServer uses for a claimable award. The other
            // three show the state of a sum not yet paid.
            tier->nButton = sum == 1;
            for (const int32_t type : {4001, 5003, 5001, 19009}) {
                tier->listAwardInfo.add(make<FirstRecharge::AwardInfo>());
                tier->listAwardInfo.back()->nItem = type;
                // The sum doubles as the count, so the tiers show numbers of one, two and three
                // digits.
                tier->listAwardInfo.back()->nNum = sum;
            }
            info->listDisplay.add(tier);
        }
        tellReply(55, 1, info);
    });
}

void PaidOfferSamples::mrcztier()
{
    WindowSamples::enterAs(80);
    // Writes the caption straight into the label, so no tier data is needed.
    open<BtnItem>("mrcztier")->CL->setText("充值￥30");
}

void PaidOfferSamples::chaojishizhuangitem()
{
    WindowSamples::enterAs(80);
    // The item shows row 1 of the real table, so its look follows the configuration.
    open<ChaoJiShiZhuangItemData>("chaojishizhuangitem")
        ->InitData(JsonDB::Get_chaojishizhuangDB(1));
}

void PaidOfferSamples::cashpointtaskpanel()
{
    WindowSamples::enterAs(80);
    UIManager::Open("cashpointtaskpanel");
    soon([] {
        const auto data = make<CashPoint::S_C_GetPanel>();
        data->nCanTakeOut = 35;
        for (const int32_t task : {1, 2, 3, 4}) {
            data->taskList.add(make<CashPoint::TaskInfo>());
            data->taskList.back()->nTaskId = task;
            // Tasks 1 and 2 are done, 3 and 4 are open, so both states appear side by side.
            data->taskList.back()->nState = task < 3;
        }
        for (const char* name : {"云中鹤", "柳如烟"}) {
            data->recordList.add(make<CashPoint::TakeOutRecord>());
            data->recordList.back()->sName = name;
            data->recordList.back()->nNum = 50;
        }
        tellReply(1015, 1, data);
    });
}

void PaidOfferSamples::cashpointtask()
{
    WindowSamples::enterAs(80);
    const auto task = make<CashPoint::TaskInfo>();
    // Only the id is set. State and progress keep the defaults of the message.
    task->nTaskId = 1;
    open<CashPointTaskItemData>("cashpointtask")->InitData(task);
}

void PaidOfferSamples::shizhuangvip()
{
    constexpr int32_t spiritPet = 3, runOut = 2;
    WindowSamples::enterAs(80);
    // This window takes its message as an argument of Open(), so no reply has to follow.
    const auto news = make<PushPanelNamespace::PushModel>();
    news->nFunc = spiritPet;
    news->nType = runOut;
    UIManager::Open("shizhuangvip", news);
}

void PaidOfferSamples::bbflpanel()
{
    WindowSamples::enterAs(80);
    UIManager::Open("bbflpanel");
    soon([] {
        // The button state isn't set, so the panel shows what the default of the message means.
        const auto offer = make<tehui::TeHuiInfo>();
        offer->nID = 1;
        for (const int32_t type : {220000, 230000, 19009, 5002}) {
            offer->listLiBaoInfo.add(make<tehui::AwardInfo>());
            offer->listLiBaoInfo.back()->nItem = type;
            offer->listLiBaoInfo.back()->nNum = 1;
        }
        tellReply(60, 1, offer);
    });
}

void PaidOfferSamples::zsbjpanel()
{
    WindowSamples::enterAs(80);
    UIManager::Open("zsbjpanel");
    // An empty message is enough here, because the state of the package is its only field that
    // OfferServer fills.
    soon([] { tellReply(2009, 20, make<Misc::s_c_directLevelup_data>()); });
}
