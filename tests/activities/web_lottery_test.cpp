/*
 * Tests the web lottery wheel against a local web service that gives prepared replies. Settings
 * lead the client to that service, a tap on the draw button sends the HTTP request, and the prize
 * itself is announced separately by an NPC talk message.
 */
#include "activities/web_lottery/lottery_service.h"
#include "activities/web_lottery/web_lottery.h"
#include "core/deployment.h"
#include "engine/platform/device.h"
#include "protocol/inter_protocol.h"
#include "sandbox/server/web_service.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

using ChouJiang::ChouJiangHelper;

namespace {

struct WebLottery : Playing {
    sandbox::WebService web{accounts};

    WebLottery()
    {
        const Text url = web.url();
        Settings::set("the_best_ip", url.substr(7, url.rfind(':') - 7));
        Settings::set("the_best_port", url.substr(url.rfind(':') + 1));
        UIManager::Open("choujiangpanel");
        frames();
        talk(1, "lotterywheel_3");
    }
    // Removes the settings so that they don't lead later tests to a service that is gone.
    ~WebLottery()
    {
        Settings::remove("the_best_ip");
        Settings::remove("the_best_port");
    }
    static void talk(int32_t talk, const Text& words)
    {
        MsgDispatch::SendMsg(InterMsg::InterProtocol::cResNPCTalkWindow,
                             ValueMap{{"windowid", 60}, {"talkid", talk}, {"msg", words}}, true);
    }
    // The reply is prepared before the tap. The result tells whether a new request arrived within
    // five seconds, which a dead button would fail.
    bool drawsFor(const Text& reply)
    {
        web.answer("/choujiang/cj.php", reply);
        const size_t before = web.requests("/choujiang/cj.php").size();
        tap("draw_btn");
        return until([&] { return web.requests("/choujiang/cj.php").size() > before; }, 5);
    }
};

TEST_F(WebLottery, ARefusalOrAnUnknownPrizeLeavesTheButtonAlive)
{
    // The characters & and = must arrive as part of the account and not split the query.
    DisplayMap::mLoginName = "a&zoneid=9";
    EXPECT_TRUE(drawsFor(R"({"code": 1})"));
    EXPECT_EQ(web.requests("/choujiang/cj.php").back().values.at("account"), "a&zoneid=9");
    pass(0.5);
    EXPECT_TRUE(drawsFor(R"({"code": 2, "id": 40})"));
    pass(0.5);
    requests();
    EXPECT_TRUE(drawsFor("no answer at all"));
    pass(0.5);
    EXPECT_EQ(requests(Id::cReqIconTalk).size(), 1) << "he may have won all the same";
    // Code and id are also accepted as strings.
    EXPECT_TRUE(drawsFor(R"({"code": "2", "id": "4"})"));
    pass(7);
    EXPECT_NEAR(shown<ChouJiangPanel>()->mPointer->localEuler().z, 360 - 90, 1);
    talk(10, "8001_5");
    EXPECT_TRUE(shown("恭喜获得"));
}

TEST_F(WebLottery, ItsPrizeIsPutAwayAndThenTheWheelIsLeft)
{
    talk(10, "8001_5");
    tap("确定");
    EXPECT_FALSE(shown("恭喜获得"));
    tap("choujiangpanel/close_btn");
    frames();
    EXPECT_FALSE(shown("choujiangpanel"));
}

TEST_F(WebLottery, TheSignatureCoversTheValuesInTheirOrder)
{
    deployment().lotteryKey = "key";
    // The values are joined without a mark between them, so moving a boundary changes nothing, but
    // changing the order does.
    EXPECT_EQ(ChouJiangHelper::sign({"ab", "c"}), ChouJiangHelper::sign({"a", "bc"}));
    EXPECT_NE(ChouJiangHelper::sign({"ab", "c"}), ChouJiangHelper::sign({"c", "ab"}));
    EXPECT_EQ(ChouJiangHelper::sign({"abc"}), "11E74C87D199C94FD4C02322B42391DD");
}

}
