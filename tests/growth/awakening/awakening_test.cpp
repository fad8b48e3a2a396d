/*
 * Drives the awakening panel from outside: a test feeds it a server message through tell, then
 * reads labels, taps buttons and counts the requests that went out. The fixture silences the
 * server before it opens the panel, so what is shown follows from the told level and the player's
 * own level. The reward panel is opened directly.
 */
#include "config/json_db.h"
#include "growth/awakening/awake_panel_data.h"
#include "messages/AwakeSysSpace.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/awakenDB.h"
#include "tests/kit/guides.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using testing::IsEmpty;

namespace {

// The veteran's panel of awakenings, before a server that says only what the test says.
struct AwakeningPanel : Playing {
    AwakeningPanel()
    {
        silenceServer();
        SystemOpenUtil::OpenPanel(1137);
        frames();
    }
    void tell(int32_t level, int32_t bossState = 0, int32_t state = 0) const
    {
        const auto data = make<AwakeSysSpace::AwakeData>();
        data->nLv = level;
        data->nFBState = bossState;
        data->nState = state;
        replyToWindow(77, 1, data);
    }
};

}

TEST_F(AwakeningPanel, ShowsTheWayFromTheFirstStepToTheLast)
{
    tell(0);
    EXPECT_EQ(read("suggestPower_lbl"), row(JsonDB::awakenDBDict, 1)._need_power);
    EXPECT_EQ(read("levelName_lbl"), "");
    EXPECT_TRUE(shown("arrow_go"));
    tell(3);
    EXPECT_TRUE(shown("maxLvTip_go"));
    EXPECT_FALSE(shown("arrow_go"));
    EXPECT_FALSE(shown("limit_go"));
    EXPECT_FALSE(shown("awakeRedPoint_go")) << "there is no guardian any more";
    tell(77);
    EXPECT_EQ(read("levelName_lbl"), "三转") << "an unknown level changes nothing";
}

TEST_F(AwakeningPanel, ChallengesTheGuardianOnlyWithTheLevelForIt)
{
    // The same record is told at 299 and at 300, so the player's own level alone decides whether
    // the tap brings up the question.
    world::self()->mLevel = 299;
    tell(2);
    EXPECT_FALSE(shown("awakeRedPoint_go"));
    tap("awake_btn");
    frames();
    EXPECT_FALSE(shown("确定"));

    world::self()->mLevel = 300;
    tell(2);
    EXPECT_TRUE(shown("awakeRedPoint_go"));
    tap("awake_btn");
    frames();
    EXPECT_THAT(requests("Awake", 102), IsEmpty());
    tap("确定");
    EXPECT_EQ(requests("Awake", 102).size(), 1);
    EXPECT_FALSE(UIManager::IsPanelDisplay("awakepanel"));
}

TEST_F(AwakeningPanel, GoesOnWithTheGuideThatOpensIt)
{
    // The fixture has already opened the panel, and here the guide is to open it, so it is closed
    // first.
    SystemOpenUtil::ClosePanel(0);
    const auto guide = beginGuide("113701|113702", 1137);
    pass(1);
    tell(2);
    pass(1.5);
    EXPECT_EQ(guide->guideStep, 113702);
    tap(shown("awake_btn"));
    frames();
    EXPECT_FALSE(guide->isGuiding);
    EXPECT_TRUE(shown("确定"));
}

TEST_F(AwakeningPanel, TheRewardLeadsOutOnce)
{
    UIManager::Open("awakerewardpanel", ValueMap{{"time", 3}});
    frames();
    tell(2);
    EXPECT_TRUE(shown("awakerewardpanel/title_go"));
    pass(2);
    EXPECT_TRUE(UIManager::IsPanelDisplay("awakerewardpanel"));
    tap("awakerewardpanel/离开");
    // Leaving by hand sends one flight. The three seconds after it outlast the time of 3 given
    // above, so a countdown still running would show as a second request.
    pass(3);
    EXPECT_EQ(requests(Id::cReqFly).size(), 1);
}
