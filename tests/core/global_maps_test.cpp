#include "core/event_bus.h"
#include "core/event_ids.h"
#include "core/string_helper.h"
#include "tables/mondefDB.h"
#include "tests/core/global_test.h"

namespace {

TEST_F(GlobalTest, WhatAMapShowsFollowsFromItsId)
{
    using G = Global;
    struct {
        const char* id;
        bool (*test)();
        bool answer;
    } const cases[] = {
        {"dqz#3", G::NeedHidePlayerHead, true},
        {"dqz#3", G::NeedHideMonsterLevel, true},
        {"lxmk6", G::NeedSetEnemyNameRedColorMaps, true},
        {"lxmk7", G::NeedSetEnemyNameRedColorMaps, false},
        {"crosswar", G::NeedShowCrossServerFlag, true},
        {"supremeboss6", G::NeedShowRelive, true},
        {"wjjjc", G::NeedShowEnemyNameMap, true},
        {"xianlingfb", G::NeedRotationMap, true},
        {"", G::NeedRotationMap, false},
        {"kfrw", G::IsShowSingleTaskTag, true},
        {"kfrw#2", G::IsShowSingleTaskTag, false},
    };
    for (const auto& [id, test, answer] : cases) {
        map->mMap_ID = id;
        EXPECT_EQ(test(), answer) << id;
    }
    map->mMap_ID = "dqz#3";
    EXPECT_EQ(Global::GetMapID(), "dqz");
    map->mMiniGhosts.set(0xFFFFFFF0u, self);
    EXPECT_EQ(Global::GetMiniPlayer(0xFFFFFFF0u), self);

    client->mMap = nullptr;
    EXPECT_FALSE(Global::NeedHidePlayerHead());
    EXPECT_FALSE(Global::IsInMag(""));
    EXPECT_FALSE(Global::GetMiniPlayer(1));
    Global::mInterClient = nullptr;
    EXPECT_EQ(Global::GetMapID(), "");
    EXPECT_EQ(Global::GetTeamSetKey(), "group");
    EXPECT_FALSE(Global::IsMainPlayerInBodyChanging());
}

TEST_F(GlobalTest, ServerAreasCountFromOne)
{
    const std::pair<int32_t, int32_t> cases[] = {
        {3300, 3300}, {3301, 1}, {3600, 300}, {3601, 1}, {3900, 300}, {3901, 3901},
    };
    for (const auto& [area, shown] : cases)
        EXPECT_EQ(Global::GetServerAreaChange(area), shown) << area;
}

TEST_F(GlobalTest, SettingsAndTablesDecideWhatIsShown)
{
    setting("CURRENT_WING_TASK_ID", "101|none|103");
    EXPECT_TRUE(Global::NeedNowShowPanelTask(103));
    EXPECT_FALSE(Global::NeedNowShowPanelTask(0));

    row(JsonDB::mondefDBDict, 7)._tpeffect_type = 2;
    row(JsonDB::mondefDBDict, 8)._tpeffect_type = -1;
    EXPECT_EQ(Global::GetPlantIDByName(7), 2);
    EXPECT_EQ(Global::GetPlantIDByName(8), 0);
    EXPECT_EQ(Global::GetPlantIDByName(9), 0);
}

TEST_F(GlobalTest, RidingTogetherEndsOnceThePlayerConfirms)
{
    tips({"TIP_CANCEL_DOUBLE_MOUNT", "TIP_CANCEL_DOUBLE_SAUAN"});
    tip("G_10456", "with {0}");
    tip("S_H_10527", "【.*】");
    ValueMap dialog;
    const EventHandler open =
        Callback<Value>([&](const Value& param) { dialog = param.to<ValueMap>(); });
    MsgDispatch::AddListener(LocalMsgType::PUBCONFIRMWINDOWS, open);
    Global::CancelDoubleMountBox(2);
    EXPECT_EQ(dialog.at("Text"), Value("<TIP_CANCEL_DOUBLE_SAUAN>"));
    Global::CancelDoubleMountBox(0);
    EXPECT_EQ(dialog.at("Text"), Value("<TIP_CANCEL_DOUBLE_MOUNT>"));
    EXPECT_EQ(dialog.at("nCountDown"), Value(10));
    EXPECT_EQ(dialog.at("countDownButton"), Value("Left"));
    EXPECT_TRUE(dialog.at("RCallBack").to<Callback<>>());
    MsgDispatch::RemoveListener(LocalMsgType::PUBCONFIRMWINDOWS, open);

    EXPECT_EQ(Global::GetDoubleMountModeName(1, "【一服】李白(12)"), "with 李白");
}

TEST_F(GlobalTest, ShortNamesLoseTheirServer)
{
    tip("S_H_10527", "【.*】");
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},     {"【一服】李白", "李白"}, {"李白(12)", "李白"}, {"李白(a)", "李白(a)"},
        {"【】", ""}, {"】(", "】("},
    };
    for (const auto& [name, shortName] : cases)
        EXPECT_EQ(StringHelper::GetShortName(name), shortName);
}

}
