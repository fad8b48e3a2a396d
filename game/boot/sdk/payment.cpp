/*
 * Sells recharge grades for money, for another currency or for cash points. The SDK_Pay that takes
 * a key finds the grade and chooses the way; purchases for money meet in the other SDK_Pay, which
 * builds the order. From there the order goes straight to the channel, or first to the web-pay
 * service, whose answer either opens a web page or leads back to the channel. lastWebPay holds the
 * one purchase whose answer still counts. Prices come from the table as whole numbers, and
 * GetRealAmount turns them into the amounts used for orders and lookups.
 */
#include "assets/config.h"
#include "assets/net_load_data.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/sdk/web_pay_info.h"
#include "boot/update/game_http_manager.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/query.h"
#include "core/text/string_helper.h"
#include "core/time/timers.h"
#include "device/channel_agent.h"
#include "device/device_tool.h"
#include "messages/CashPoint.h"
#include "messages/RechargePanelNamespace.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/RechargeGradeDB.h"
#include "ui/dialog/system_dialog.h"

#include <fmt/format.h>

using Orvel::ChannelUserInfo;

// The switches in the global config are texts, and only exactly "1" turns one on.
static bool isOn(const Text& flag)
{
    return Global::GetGlobalConfig(flag) == "1";
}

// Before there is a client with a main character the result is 0, so cash points then cover no
// positive price.
static int32_t cashPoints()
{
    const Ref<InterClient>& client = Global::mInterClient;
    return client && client->mMainCharacter ? client->mMainCharacter->mCashPoint : 0;
}

// The points must cover the whole amount, since there is no part payment: 100 points cover a price
// of 100 but not one of 100.5. Recharge types listed in NotUseCashPoint are left out however many
// points there are.
static bool cashPointsCover(int32_t rechargeType, float amount)
{
    return isOn("CashOpenFlag") && amount <= float(cashPoints()) &&
           !TableText::entries(Global::GetGlobalConfig("NotUseCashPoint"))
                .contains(std::to_string(rechargeType));
}

// Without a client there is no server to forbid anything, and the answer is false.
static bool serverForbidsPayment()
{
    return Global::mInterClient && Global::mInterClient->mServerPayType == 100;
}

// Without a list of switches, or with a "gamewp" that doesn't equal true, the purchase goes
// straight to the channel.
static bool asksWebPayFirst()
{
    const JsonData switches = GameHttpManager::_instance()->switch_listJson;
    return switches.is<ValueMap>() && switches.exact<ValueMap>().get("gamewp") == Value(true);
}

// Returns what the init reply says about this channel's products, or an empty text.
static Text payInfo(const Text& key)
{
    return BQJsonUtil::GetString(GameHttpManager::_instance()->pay_infoJson, key);
}

// Returns 6.48 where the float holds 6.4800000191, since a channel may cut the amount to cents.
static double asWritten(float amount)
{
    // The detour through text does the rounding: textOf writes the short form, and the double is
    // read from that. Converted directly, a float of 19.99 would become 19.9899997711, which cut
    // to cents is 19.98.
    return StringExpand::BQToDouble(textOf(amount));
}

// The amount is passed apart from the purchase because the channel may have its own amount for a
// price. The log shows the purchase's own.
static void payThroughChannel(const WebPayCallInfo& purchase, double amount)
{
    LoggerHelper::Debug(fmt::format("[SDKPay] orderID={},product_id={},amount={}",
                                    purchase.order_id, purchase.product_id,
                                    textOf(purchase.amount)));
    Orvel::ChannelAgent::Pay(purchase.user_info, purchase.order_id, purchase.product_id, amount);
}

// Chooses how a grade is paid. The other currency comes first if its flag is on, then cash points
// if they cover the price, and otherwise money. An unknown key ends in an error in the log.
void GameSdkManager::SDK_Pay(int32_t key, const Text& product_name)
{
    // Taken and cleared in one step, even if the method then returns early, so that the condition
    // counts for this purchase only. A purchase without a condition counts as offered at all
    // times.
    const IsOffered told = std::exchange(isStillOffered, nullptr);
    const IsOffered isOffered = told ? told : [] { return true; };
    const Ref<RechargeGradeDB> grade = JsonDB::Get_RechargeGradeDB(key);
    if (!grade) {
        LoggerHelper::Error(fmt::format("RechargeGradeDB充值档位表不存在 key   -->  {}", key));
        return;
    }
    const Text name = product_name.empty() ? grade->_goodsName : product_name;
    if (isOn("OpenOtherMoneyFlag"))
        offerOtherCurrency(key, grade->_rechargePrice, name, isOffered);
    else if (cashPointsCover(grade->_rechargeType, GetRealAmount(grade->_rechargePrice)))
        offerCashPoints(grade, name, isOffered);
    else
        payGrade(grade, name);
}

// Makes a dialog that checks its question again when the player agrees. By then there may be
// nothing to ask, since the offer was bought or the cash points are spent.
static Ref<TipParam> paymentQuestion(const QuestionNow& question)
{
    const auto dialog = make<TipParam>();
    // There must be something to ask at this moment. Only the later calls through questionNow may
    // return nothing.
    const std::optional<Question> asked = question();
    dialog->Text = asked->text;
    dialog->about = asked->about;
    dialog->questionNow = question;
    return dialog;
}

// Makes no order and calls no channel: if the player agrees, the server gets the grade's key and
// does the exchange. The text of the question is made once, and only isOffered is asked again
// later.
void GameSdkManager::offerOtherCurrency(int32_t key, int32_t price, const Text& name,
                                        const IsOffered& isOffered)
{
    const Text question = Global::GetTip("ThirtPartyCoinBuyTips", price, name);
    const auto dialog = paymentQuestion([=]() -> std::optional<Question> {
        return isOffered() ? std::optional(Question{question, {}}) : std::nullopt;
    });
    dialog->RCallBack = [key] {
        const auto request = make<RechargePanelNamespace::c_s_exchange_thirdCurrency>();
        request->exchangeTpye = key;
        Global::SendLuaMsg("vip", 201, request);
    };
    showDialog(dialog);
}

// Asks whether the player pays with cash points. The left button pays with money instead, and the
// cross pays nothing.
void GameSdkManager::offerCashPoints(const Ref<RechargeGradeDB>& grade, const Text& name,
                                     const IsOffered& isOffered)
{
    const float price = GetRealAmount(grade->_rechargePrice);
    // The text is built anew at each call and so shows the points that the player has at that
    // moment. The question lapses when the offer is gone or the points no longer cover the price.
    const auto dialog = paymentQuestion([=]() -> std::optional<Question> {
        if (!isOffered() || !cashPointsCover(grade->_rechargeType, price))
            return {};
        return Question{
            Global::GetTip("CashPointTips", price, StringHelper::GetMoneyShortNum(cashPoints())),
            {}};
    });
    dialog->RCallBack = [grade] {
        const auto request = make<CashPoint::C_S_UseCashPointRecharge>();
        request->nRechargeType = grade->_rechargeType;
        Global::SendLuaMsg("CashPoint", 102, request);
    };
    dialog->LButtonFont = "直接充值";
    // Only the offer is checked again here, since a payment with money needs no points.
    dialog->LCallBack = {this, [=, this] {
                             if (isOffered())
                                 payGrade(grade, name);
                         }};
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, dialog, true);
}

// Here the table's price becomes the real amount, with which the other SDK_Pay and all that
// follows it work.
void GameSdkManager::payGrade(const Ref<RechargeGradeDB>& grade, const Text& name)
{
    SDK_Pay(grade->_productId, GetRealAmount(grade->_rechargePrice), grade->_rechargeType, name);
}

void GameSdkManager::SDK_Pay(const Text& product_id, float amount, int32_t RechargeType,
                             const Text& product_name)
{
    const Text name = product_name.empty() ? Global::GetTip("VIPW_I_3") : product_name;
    // The channel may know the product by an id of its own. From here on product has to be used in
    // place of product_id.
    const Text product = GetProductId(amount, product_id);
    LoggerHelper::Debug(fmt::format("SDK_Pay---->> product_id={},product_name={},amount={}",
                                    product, name, textOf(amount)));
    // Tested before an order is made, so that a forbidden purchase reaches neither the web-pay
    // service nor the channel.
    if (serverForbidsPayment())
        return Global::Alert("G_S_M_10378", true);

    const Ref<ChannelUserInfo> info = GetUserInfo(false);
    info->ProductName = name;
    info->ProductDesc = SetProductDesc(product, amount, name);
    info->RechargeType = RechargeType;
    PrintLog("[Pay]", info);

    const auto purchase = make<WebPayCallInfo>();
    purchase->user_info = info;
    // MakeOrderID reads the RechargeType from info, so it has to come after the assignment above.
    purchase->order_id = MakeOrderID(info, amount);
    purchase->product_id = product;
    purchase->amount = amount;
    if (asksWebPayFirst())
        askWebPay(purchase);
    else
        payThroughChannel(*purchase, GetAmount(amount));
}

// Asks the web-pay service who takes the money. lastWebPay is set before the request goes out,
// because the callback compares its purchase with it. A newer purchase takes its place and thereby
// makes the older answer void.
void GameSdkManager::askWebPay(const Ref<WebPayCallInfo>& purchase)
{
    const Text data = GetPayData(purchase->amount, purchase->order_id, purchase->user_info);
    purchase->payUrl = GetPayUrl(data);
    lastWebPay = purchase;
    LoggerHelper::Debug("[WebPay] data----->>" + data);
    LoggerHelper::Debug("[WebPay] url----->>" + urlForLog(purchase->payUrl));
    Global::netload->LoadUrl(purchase->payUrl, {this, &GameSdkManager::Web_Pay_Callback}, purchase);
}

void GameSdkManager::Web_Pay_Callback(const Value& retValue, const Value& param)
{
    const auto purchase = param.to<Ref<WebPayCallInfo>>();
    // Each press makes its own purchase object. After two quick presses for the same product, only
    // the second object matches, and the first answer is dropped.
    if (purchase != lastWebPay)
        return;  // the player has pressed again, and pays only once
    lastWebPay = nullptr;
    const Text text = textOf(retValue);
    if (text.empty())
        return LoggerHelper::Error("Webpay request failed: " + urlForLog(purchase->payUrl));

    const Ref<WebPayInfo> reply = ParseWebPayInfo(parseJsonObject(text));
    // A ret other than 0 ends the purchase with an entry in the log. Otherwise wptype decides
    // between the web page and the channel.
    if (reply->ret != 0) {
        LoggerHelper::Error("Webpay request error: " + reply->msg);
    } else if (reply->wptype != 0) {
        LoggerHelper::Debug("[WebPay]: open url: " + urlForLog(reply->data));
        Orvel::WebView::Open(reply->data);
    } else {
        PrintLog("[SDKPay]", purchase->user_info);
        payThroughChannel(*purchase, asWritten(purchase->amount));
    }
}

// The defaults are the initial values of WebPayInfo. A reply without "ret" therefore keeps -1 and
// counts as refused.
Ref<WebPayInfo> GameSdkManager::ParseWebPayInfo(const Value& json) const
{
    const auto info = make<WebPayInfo>();
    info->ret = BQJsonUtil::GetInt(json, "ret", info->ret);
    info->msg = BQJsonUtil::GetString(json, "msg");
    info->wptype = BQJsonUtil::GetInt(json, "wptype", info->wptype);
    info->data = BQJsonUtil::GetString(json, "data");
    return info;
}

// The table RechargeNewPrice may name another amount for a price, in hundredths.
float GameSdkManager::GetRealAmount(int32_t price) const
{
    const auto cell = Global::Get_newJsondb_value_byConfigName(
        "RechargeNewPrice", std::to_string(price), "rechargePrice");
    // A cell of "648" gives 6.48. Without a cell, a price of 6 becomes 600 hundredths and so 6
    // again. The fallback is multiplied in 64 bits, where no int32_t price can overflow.
    return float(double(BQUtil::ParseInt64(cell.value_or(""), price * int64_t(100))) / 100);
}

Text GameSdkManager::GetAmountShow(int32_t price) const
{
    const float amount = GetRealAmount(price);
    if (isOn("OpenOtherMoneyFlag"))
        return Global::GetTip("ThirtPartyCoinName", amount);
    // Whole amounts are shown without decimals and others with two, so 6 stays "6" while 6.5
    // becomes "6.50".
    const bool isWhole = amount == std::floor(amount);
    return Global::GetGlobalConfig("Money_Flag") + decimalText(amount, isWhole ? 0 : 2, 2);
}

// The channel's ids are filed under the amount as text, so an amount of 6.48 is looked up as
// "6.48". Without an entry the given id stays.
Text GameSdkManager::GetProductId(float amount, const Text& product_id) const
{
    const Text channelsOwn = payInfo(textOf(amount));
    return channelsOwn.empty() ? product_id : channelsOwn;
}

// The channel may also name another amount, under a key such as "amount_6.48". Otherwise the price
// is passed as written.
double GameSdkManager::GetAmount(float amount) const
{
    return StringExpand::BQToDouble(payInfo("amount_" + textOf(amount)), asWritten(amount));
}

// Few products have a text of their own; the others are described as "60钻石".
Text GameSdkManager::SetProductDesc(const Text& product_id, float amount,
                                    const Text& product_name) const
{
    // An entry that exists but is empty is treated like a missing one and gets the general
    // description.
    const Text key = "Game_Pay_Product_Des_" + product_id;
    if (const Text own = JsonDB::words_configDBDict.has(key) ? Global::GetTip(key) : "";
        !own.empty())
        return own;
    // With a proportion of 10, an amount of 6 gives "60", and the product's name follows it.
    const int32_t ratio = StringExpand::BQToInt(Global::GetGlobalConfig("RECHARGE_PROPORTION"));
    return textOf(float(ratio) * amount) + product_name;
}

// Joins zone, channel, recharge type, user, amount, role and time. The time at the end tells apart
// two orders in which the same role buys the same thing. login_user must be set.
Text GameSdkManager::MakeOrderID(const Ref<ChannelUserInfo>& user_info, float amount) const
{
    return fmt::format("{}|{}|{}|{}|{}|{}|{}", user_info->ZoneID, GetChannel(),
                       user_info->RechargeType, login_user->user_id, textOf(amount),
                       user_info->RoleID, TimerManager::GetCurrentTime());
}

// The text looks like JSON, but the service expects it without quotes.
Text GameSdkManager::GetPayData(float amount, const Text& order_id,
                                const Ref<ChannelUserInfo>& user_info) const
{
    // In a format string a doubled brace stands for a single one, so the text begins with
    // "{amount:" and ends with "userdata:}".
    return fmt::format("{{amount:{},uid:{},roleid:{},serverid:{},cpoid:{},rolename:{},userdata:}}",
                       textOf(amount), login_user->user_id, GetRoleID(), GetPlatServerID(),
                       order_id, user_info->RoleName);
}

// The values fill the address by position, so their order has to match its placeholders. The data
// is encoded by StringMiniB64, while the plain texts are escaped.
Text GameSdkManager::GetPayUrl(const Text& data) const
{
    const Text channel = escapeForUrl(GetChannel());
    const Value values[] = {channel,
                            channel,
                            escapeForUrl(Orvel::ChannelAgent::GetAgentID()),
                            escapeForUrl(GetVersion()),
                            StringMiniB64(data),
                            escapeForUrl(Orvel::DeviceTool::GetDeviceID())};
    return formatText(config::GetWebPayUrl(), values);
}
