#include "net/answer_time.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

using testing::Contains, testing::Not, testing::SizeIs;

namespace {

// The veteran pays for steps of his growth on a line whose answers come late.
struct SlowLine : Playing {
    const Text pleaseWait = "正在处理，请稍候";

    struct Deed {
        int32_t function;
        Lines way;  // widgets to tap before the button is there
        const char* button;
        const char* system;
        int32_t request;
    };
};

}

TEST_F(SlowLine, WhoPressesAgainBeforeTheAnswerPaysOnce)
{
    for (const int32_t material :
         {8801, 8811, 8781, 8791, 8301, 8302, 5004, 8401, 8402, 8911, 7652})
        give(material, 200);
    for (const Deed& deed : std::vector<Deed>{
             {1346, {}, "active_go", "GodsSystem", 101},
             {1140, {}, "gold_btn", "godhoodsystem", 101},
             {134401, {}, "dragongodpanel/active_btn", "DragonGod", 101},
             {1097, {}, "build_btn", "GodEquip", 200},
             {102903, {}, "upgrade_btn", "GodEquip", 605},
             {1336, {"peiYang_btn"}, "oneKeyGive_btn", "BeautySystem", 102},
             {1027, {"runeitem/生命符文"}, "levelup_btn", "talent", 104},
             {1240, {}, "starveinpanel/up_btn", "StarPulse", 101},
             {1046, {}, "onekey_btn", "alchemy", 200},
         }) {
        SystemOpenUtil::OpenPanel(deed.function);
        frames(30);
        for (const Text& step : deed.way) {
            tap(step);
            frames(10);
        }
        requests();
        server->latency = 3;
        const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
        tap(deed.button);
        pass(0.2);
        tap(deed.button);
        EXPECT_THAT(texts(notices), Not(Contains(pleaseWait)));
        pass(2);
        give(19011, 1);  // an item comes meanwhile, which isn't the answer
        for (int again = 0; again < 2; ++again)
            tap(deed.button);
        EXPECT_THAT(requests(deed.system, deed.request), SizeIs(1)) << deed.button;
        EXPECT_THAT(texts(notices), Contains(pleaseWait).Times(1)) << deed.button;
        pass(4);
        server->latency = 0;
        UIManager::CloseAll();
        frames(30);
    }
}

// Before its first answers a page would show zeros instead of names, and its buttons would do
// nothing. So it stays out of reach until then.
TEST_F(SlowLine, APageComesIntoReachWithItsAnswers)
{
    const struct {
        int32_t function;
        const char* button;
    } pages[] = {{1240, "starveinpanel/up_btn"}, {1097, "build_btn"}, {10000, "LingQuButton"}};
    for (const auto& [function, button] : pages) {
        for (const double delay : {0.5, 2.0}) {
            SCOPED_TRACE(testing::Message() << button << " after " << delay);
            server->latency = delay;
            // The client learns the delay from the answers to its pings, which takes some time.
            pass(3 + 2 * delay);
            EXPECT_NEAR(AnswerTime::seconds(), delay, 0.25);
            SystemOpenUtil::OpenPanel(function);
            pass(delay - 0.2);
            EXPECT_FALSE(sandbox::Finger::reachable(button));
            EXPECT_FALSE(sandbox::Finger::reachable("littlechat/ChatButton")) << "behind the page";
            pass(0.7);
            EXPECT_TRUE(sandbox::Finger::reachable(button));
            UIManager::CloseAll();
        }

        server->latency = 0;
        pass(5);
        SystemOpenUtil::OpenPanel(function);
        frames(3);
        EXPECT_TRUE(sandbox::Finger::reachable(button));
        UIManager::CloseAll();
    }
}

// The automatic advance sends its last request without material, and the server's refusal ends it.
TEST_F(SlowLine, WhatGoesOnByItselfEndsWithTheServersWord)
{
    constexpr int32_t advancing = 123501, herb = 8201;
    auto& belongings = part<sandbox::BelongingsServer>();
    const auto& own = session().role->state<sandbox::Belongings>();
    for (int32_t position = 0; position < own.bagSize(); ++position)
        if (own.at(position))
            belongings.put(session(), position, nullptr);
    give(herb, 5);
    SystemOpenUtil::OpenPanel(advancing);
    pass(1);
    server->latency = 0.5;
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    tap("mountadvancepanel/auto_btn");
    EXPECT_TRUE(until([] { return bool(shown("进阶材料不足")); }, 10));
    EXPECT_THAT(texts(notices), Not(Contains(pleaseWait)));
    EXPECT_EQ(read("mountadvancepanel/auto_lbl"), "自动进阶");
}
