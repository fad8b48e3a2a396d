/*
 * Follows a purchase from SDK_Pay to where it ends: a call to the channel, a request to the game
 * server, a web page, or a refusal. The fixture sets up one grade, the settings and the tip texts;
 * each test then changes a setting, a price or a web reply and looks at what the channel, the
 * server and the player were given. Channel calls are used up as they are read, so every check
 * covers what came after the one before. Replies from the web arrive in later frames and have to
 * be waited for, while a direct payment is there when SDK_Pay returns. The last two tests send
 * gift codes and compare the notices shown.
 */
#include "core/text/encodings.h"
#include "core/text/md5.h"
#include "tables/RechargeGradeDB.h"
#include "tests/boot/channel_test.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Grade 5 sells "钻石" for 6, as recharge type 2.
struct Payment : ChannelTest {
    Payment()
    {
        RechargeGradeDB& grade = row(JsonDB::RechargeGradeDBDict, 5);
        grade._rechargeType = 2;
        grade._rechargePrice = 6;
        grade._goodsName = "钻石";
        grade._productId = "gems";
        setting("RECHARGE_PROPORTION", "10");
        setting("Money_Flag", "¥");
        tip("CashPointTips", "{0} of {1}");
        tip("ThirtPartyCoinBuyTips", "{0} for {1}");
        tip("ThirtPartyCoinName", "{0} coins");
    }
    // The price table is static, so a row left behind would change the prices of later tests.
    ~Payment() override { JsonDB::newJson.remove("RechargeNewPriceDB"); }

    static void reprice(const Text& hundredths)
    {
        // Columns are stored under keys that newJsonKeys maps from their names; a mapping that is
        // already there is kept.
        if (!JsonDB::newJsonKeys.has("rechargePrice"))
            JsonDB::newJsonKeys.set("rechargePrice", 1);
        // The row is found by the price, 6, and not by the grade, 5.
        JsonDB::newJson["RechargeNewPriceDB"]["6"][JsonDB::newJsonKeys.at("rechargePrice")] =
            hundredths;
    }
    // Returns order, product and amount of the payments asked of the channel since the last call.
    std::vector<Text> paid() const
    {
        std::vector<Text> payments;
        // pay[0], the long description of the buyer, is left out.
        for (const ValueList& pay : channel.take("pay"))
            payments.push_back(textOf(pay[1]) + " " + textOf(pay[2]) + " " + textOf(pay[3]));
        return payments;
    }
    Ref<TipParam> offer()
    {
        // Older dialogs are dropped first, so a null result means that this very attempt offered
        // nothing.
        seen->dialogs.clear();
        sdk->SDK_Pay(5);
        App::step(0.02);
        return seen->dialogs.empty() ? nullptr : seen->dialogs.back();
    }

    // The parts match the server 12, channel 7, recharge type 2, the user, the price 6, the role
    // and the time.
    const Text order = "12|7|2|ann|6|1234567|1700000000";
};

TEST_F(Payment, TellsTheChannelWhoBuysWhat)
{
    self->mGold = 900;
    self->mVip = 3;
    self->mGuildName = "天下";
    self->mCreatTime = 1600000000;
    self->mAllce = 8000;
    sdk->SDK_Pay(5);

    const ValueList pay = channel.take("pay").at(0);
    // Compared character by character, so the order of the fields, the quotes around some numbers
    // and the spacing all count. The 60 in ProductDesc is the price 6 times the
    // RECHARGE_PROPORTION of 10.
    EXPECT_EQ(pay[0].to<Text>(),
              R"({"ZoneID": 12, "ZoneName": "青云", "RoleID": 1234567, "RoleName": "Hero", )"
              R"("RoleLevel": 30, "Currency": 900, "Diamond": 50, "VIP": 3, "GuildName": "天下", )"
              R"("UserID": "ann", "CreateTime": "1600000000","ProductName": "钻石", )"
              R"("ProductDesc": "60钻石", "Ratio": "10", "RechargeType": "2", )"
              R"("ServerThisID": "1012", "Power": "8000"})");
    EXPECT_THAT(pay.view().subspan(1), ElementsAre(Value(order), Value("gems"), Value(6.0)));
}

TEST_F(Payment, ShowsAndChargesThePriceOfTheTable)
{
    // A cell that is empty or no number falls back to the grade's own price of 6. Otherwise it
    // counts hundredths: 650 is 6.5, shown with two decimals.
    const std::tuple<const char*, const char*, double> prices[] = {
        {"", "¥6", 6}, {"abc", "¥6", 6}, {"650", "¥6.50", 6.5}, {"29", "¥0.29", 0.29}};
    for (const auto& [cell, label, amount] : prices) {
        reprice(cell);
        EXPECT_EQ(sdk->GetAmountShow(6), label);
        sdk->SDK_Pay(5);
        // Compared without tolerance. 0.29 is a touchy value: 0.29 * 100 is slightly below 29 in a
        // double, so cutting it to whole hundredths would lose one.
        EXPECT_EQ(channel.take("pay").at(0)[3].exact<double>(), amount);
    }
}

TEST_F(Payment, AChannelMayHaveProductsAndAmountsOfItsOwn)
{
    // Both entries are looked up by the table price: "6" gives the product, "amount_6" the amount
    // to charge.
    start->pay_infoJson = parseJson(R"({"6": "p6", "amount_6": "5.99"})");
    tip("Game_Pay_Product_Des_p6", "a handful");
    sdk->SDK_Pay(5, "gift");

    const ValueList pay = channel.take("pay").at(0);
    EXPECT_THAT(pay[0].to<Text>(),
                HasSubstr(R"("ProductName": "gift", "ProductDesc": "a handful")"));
    EXPECT_THAT(pay.view().subspan(2), ElementsAre(Value("p6"), Value(5.99)));
}

TEST_F(Payment, OffersCashPointsWhereTheyAreEnoughAndAllowed)
{
    setting("CashOpenFlag", "1");
    self->mCashPoint = 6;
    const Ref<TipParam> dialog = offer();
    EXPECT_EQ(dialog->Text, "6 of 6");
    // One button spends points through the game server and leaves the channel alone; the other
    // takes the usual road.
    dialog->RCallBack();
    EXPECT_THAT(seen->toServer, ElementsAre("CashPoint 102 [8,2]"));
    EXPECT_THAT(paid(), IsEmpty());
    dialog->LCallBack();
    EXPECT_THAT(paid(), ElementsAre(order + " gems 6"));

    // One point short, so there is no dialog and the payment goes straight to the channel.
    self->mCashPoint = 5;
    EXPECT_FALSE(offer());
    self->mCashPoint = 6;
    setting("NotUseCashPoint", "12|2");
    EXPECT_FALSE(offer());
    // Both attempts without an offer were paid directly; the payment before them was already taken
    // above.
    EXPECT_EQ(paid().size(), 2);
}

TEST_F(Payment, AnotherCurrencyTakesThePlaceOfAllOtherRoads)
{
    setting("OpenOtherMoneyFlag", "1");
    setting("CashOpenFlag", "1");
    // Far more points than the price of 6, so only the other currency can be what keeps the cash
    // point offer away.
    self->mCashPoint = 100;
    const Ref<TipParam> dialog = offer();
    EXPECT_EQ(dialog->Text, "6 for 钻石");
    EXPECT_EQ(sdk->GetAmountShow(6), "6 coins");
    dialog->RCallBack();
    EXPECT_THAT(seen->toServer, ElementsAre("vip 201 [8,5]"));
    EXPECT_THAT(paid(), IsEmpty());
}

TEST_F(Payment, NothingIsPaidForAnUnknownGradeOrWhileTheServerForbidsIt)
{
    allowError("RechargeGradeDB");
    tips({"G_S_M_10378"});
    sdk->SDK_Pay(99);
    client->mServerPayType = 100;
    offer();
    EXPECT_THAT(paid(), IsEmpty());
    EXPECT_THAT(seen->notices, ElementsAre("<G_S_M_10378>"));
    EXPECT_THAT(seen->log, HasSubstr("RechargeGradeDB充值档位表不存在 key   -->  99"));
}

TEST_F(Payment, TheWebPayServiceChoosesBetweenChannelAndWebPage)
{
    allowError("Webpay request");
    const DeviceSpy page("com.orvel.android.GameWebView", false);
    start->switch_listJson = parseJson(R"({"gamewp": true})");
    start->pay_infoJson = parseJson(R"({"amount_6": "5.99"})");
    const auto payAnswered = [&](const Text& reply, const Text& line) {
        // Several replies below wait for the same line, so one left from the reply before would
        // end the wait too early.
        seen->log.clear();
        web.answer("/7/wp_type.php", reply);
        sdk->SDK_Pay(5);
        waitForLog(line);
    };

    payAnswered(R"({"ret": 0, "wptype": "0"})", "[SDKPay]");
    // After the service has answered, the table price of 6 is charged although pay_infoJson holds
    // 5.99.
    EXPECT_THAT(paid(), ElementsAre(order + " gems 6"));
    const Text data =
        "{amount:6,uid:ann,roleid:1234567,serverid:12,cpoid:" + order + ",rolename:Hero,userdata:}";
    EXPECT_THAT(asked("wp_type"),
                ElementsAre("/7/wp_type.php?channelId=7&agentId=3&pkg=2.1.0&data=" +
                            Base64::EncodeBase64(data, true, true) + "&device=phone%201"));

    // A wptype of 0 beside a bad ret must not start a payment; the empty check after the web page
    // covers these replies too.
    payAnswered(R"({"ret": 3, "msg": "closed", "wptype": 0})", "Webpay request error: closed");
    payAnswered(R"({"ret": "no", "wptype": 0})", "Webpay request error: ");
    payAnswered("<html>", "Webpay request error: ");
    payAnswered("", "Webpay request failed: ");
    EXPECT_THAT(page.methods(), IsEmpty());

    web.answer("/7/wp_type.php", R"({"ret": 0, "wptype": 1, "data": "https://shop/pay"})");
    sdk->SDK_Pay(5);
    waitFor([&] { return !page.methods().empty(); });
    EXPECT_EQ(page.take("open").at(0)[0], Value("https://shop/pay"));
    EXPECT_THAT(paid(), IsEmpty());

    // Only the boolean true switches the service on. With the text "true" the channel is called at
    // once, and with the amount 5.99.
    start->switch_listJson = parseJson(R"({"gamewp": "true"})");
    sdk->SDK_Pay(5);
    EXPECT_THAT(paid(), ElementsAre(order + " gems 5.99"));
}

TEST_F(Payment, WhoPressesAgainBeforeTheWebPayServiceAnswersPaysOnce)
{
    start->switch_listJson = parseJson(R"({"gamewp": true})");
    web.answer("/7/wp_type.php", R"({"ret": 0, "wptype": 0})");
    web.spoil("/7/wp_type.php", Trouble::Stalls, 2);
    sdk->SDK_Pay(5);
    sdk->SDK_Pay(5);
    web.mend();
    waitForLog("[SDKPay]");
    // Gives a second payment time to turn up before they are counted.
    for (int i = 0; i < 20; ++i)
        App::step(0.02);
    EXPECT_EQ(paid().size(), 1);
}

TEST_F(Payment, AGiftCodeIsGoodOnceForEachWhoMayHaveIt)
{
    // The same code is accepted once and refused the second time; the other two are refused for
    // reasons of their own.
    const std::pair<const char*, const char*> verdicts[] = {{"QINGYUN", "p_10201"},
                                                            {"QINGYUN", "p_10203"},
                                                            {"QINGYU", "p_10202"},
                                                            {"GAOSHOU", "p_10208"}};
    for (const auto& [code, key] : verdicts) {
        tips({key});
        seen->notices.clear();
        sdk->GetGiftBag(code);
        waitFor([&] { return !seen->notices.empty(); });
        EXPECT_THAT(seen->notices, ElementsAre(Text("<") + key + ">")) << code;
    }
    // Of the four attempts only the accepted one left something for the role.
    EXPECT_EQ(accounts.takePayments(self->roleID).size(), 1);
}

TEST_F(Payment, AGiftCodeIsSignedAsTypedAndItsVerdictShown)
{
    // A ret may be a number or a number in quotes. An unlisted code, a word, a missing field and
    // an empty reply share one general notice.
    const std::pair<const char*, const char*> verdicts[] = {
        {R"({"ret": 0})", "p_10201"},
        {R"({"ret": "2"})", "p_10202"},
        {R"({"ret": -10})", "p_10207"},
        {R"({"ret": 8})", "p_10200"},
        {R"({"ret": "no"})", "p_10200"},
        {"{}", "p_10200"},
        {"", "p_10200"},
    };
    for (const auto& [reply, key] : verdicts) {
        tips({key});
        seen->notices.clear();
        web.answer("/gift", reply);
        sdk->GetGiftBag("A&1");
        waitFor([&] { return !seen->notices.empty(); });
        EXPECT_THAT(seen->notices, ElementsAre(Text("<") + key + ">")) << reply;
    }
    // The card is escaped in the address, where a bare & would end the parameter, but the
    // signature is made over the plain "A&1".
    EXPECT_EQ(asked("/gift").at(0),
              "/gift?spid=7&server=12&user=ann&role=1234567&level=30&card=%41%26%31"
              "&time=1700000000&sign=" +
                  md5("712ann123456730A&11700000000the-gift-key"));
}

}
