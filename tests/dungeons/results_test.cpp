/*
 * Opens the panels that end a dungeon or an activity and checks where they lead. The server is
 * silenced, so a test hands the result to the panel itself, then lets its time run out or presses
 * a button, and judges by the requests the client sends. A request to fly means that he leaves the
 * map, and an entry message means that he goes on to the next floor or tries again. The rows of
 * the tables are written by the tests, as the next floor and its limits are read from them.
 */
#include "dungeons/results/activity_reward_data.h"
#include "dungeons/results/dungeon_lost.h"
#include "dungeons/results/dungeon_won.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/copy.h"
#include "messages/copy_checkpoint.h"
#include "settings/functions/system_open_util.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/copy_common_configDB.h"
#include "tables/vipfuncDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "tests/kit/playing.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"

namespace {

struct DungeonResults : Playing {
    DungeonResults()
    {
        silenceServer();
        // The limits in the tests are set around this level: 45 is just enough and 46 just too
        // much.
        hero().mLevel = 45;
        hook = hear("hook");
    }
    static ValueMap result(int32_t type, int32_t id, int32_t seconds)
    {
        // Rewards are a flat list of types and counts in turn. Of these, 4001 with 5 is whole, 0
        // has no type and the last 4002 has no count, so one cell is to be shown.
        return {{"nCopyTypeID", type},
                {"nCopyID", id},
                {"time", seconds},
                {"rewards", List<int32_t>{4001, 5, 0, 3, 4002}}};
    }
    static void addFloor(int32_t id, int32_t layer, int32_t next, int32_t level)
    {
        copy_common_configDB& floor = row(JsonDB::copy_common_configDBDict, id);
        // The type is the id without its last four digits: 1130002 / 10000 = 113. A next id of 0
        // ends the row of floors.
        floor._type_id = id / 10000;
        floor._layer = layer;
        floor._max_layer = 3;
        floor._success_next_id = next;
        floor._limit_level = level;
    }
    // The tests count 1 and later 0 with no clearing between, so they rely on a call giving the
    // requests made since the last reading.
    size_t flights() { return requests(Id::cReqFly).size(); }

    ValueList hook;
};

TEST_F(DungeonResults, LeadOnWhereTheNextFloorIsOpenToHim)
{
    addFloor(1000001, 1, 1000002, 1);
    addFloor(1000002, 2, 1000003, 45);
    // Floor 2 asks for level 45, which he has, and floor 3 for 46. So floor 1 leads on, and floor
    // 2 shows the button with the tip about the level.
    addFloor(1000003, 3, 0, 46);
    addFloor(1130001, 1, 1130002, 1);
    addFloor(1130002, 2, 1130003, 1);
    addFloor(10000001, 1, 10000002, 1);
    addFloor(10000002, 2, 0, 1);
    row(JsonDB::checkpoints_copyDBDict, 5008)._next_id = 5009;
    row(JsonDB::checkpoints_copyDBDict, 5008)._section = 8;
    row(JsonDB::checkpoints_copyDBDict, 5009)._id = 5009;
    row(JsonDB::checkpoints_copyDBDict, 5009)._limit = "0;0;45";
    row(JsonDB::checkpoints_copyDBDict, 5009)._section = 9;
    // The last section points back, from section 9 to section 8, and must offer no next one.
    row(JsonDB::checkpoints_copyDBDict, 5009)._next_id = 5008;
    enum { None, Barred, Open };
    // None hides the button, Barred shows it with a tip, and Open lets it lead on. An empty
    // triesLeft leaves nParam1 out of the result, which isn't the same as 0: the first is open,
    // the second barred.
    const struct {
        int32_t type, id;
        std::optional<int32_t> triesLeft;
        int next;
        const char* tip;
    } cases[] = {
        {100, 1000001, {}, Open, ""},
        {100, 1000002, {}, Barred, "levelTip_lbl"},
        {100, 1000003, {}, None, "allTip_lbl"},
        {113, 1130001, 0, Barred, "numTip_lbl"},
        {113, 1130001, {}, Open, ""},
        {113, 1130002, 2, None, ""},  // the next floor has no row
        {353, 5008, {}, Open, ""},
        {353, 5009, {}, None, ""},
        {104, 1, {}, None, ""},
        {1000, 10000001, {}, None, ""},  // a dungeon for a team
    };
    for (const auto& [type, id, triesLeft, next, tip] : cases) {
        SCOPED_TRACE(std::to_string(type) + " " + std::to_string(id));
        ValueMap won = result(type, id, 100);
        if (triesLeft)
            won.set("nParam1", *triesLeft);
        const auto panel = open<FuBenWinData>("fubenwin", won);
        pass(3);
        EXPECT_EQ(panel->challengeNextButton_btn->active(), next != None);
        // All visible tips are joined, so two at once would fail the comparison as well as a wrong
        // one.
        Text shownTip;
        for (const char* one : {"levelTip_lbl", "numTip_lbl", "allTip_lbl"})
            if (shown(one))
                shownTip += one;
        EXPECT_EQ(shownTip, tip);
        // Empties the list of requests, so that the count below belongs to the click.
        requests();
        // Called directly, since the button is hidden in some cases. There, and where the next
        // floor is barred, the click must fly him out; where it is open, no flight may be sent.
        panel->ChallengeNextButtonClick();
        frames();
        EXPECT_EQ(flights(), next == Open ? 0u : 1u);
        EXPECT_FALSE(UIManager::IsPanelDisplay("fubenwin"));
    }
    // Floor 1130002 names 1130003, for which there is no row, and the error about it is expected.
    allowError("1130003");
}

TEST_F(DungeonResults, EndAQuestionThatIsStillOpen)
{
    addFloor(1000001, 1, 1000002, 1);
    const auto won = make<FuBenDisplayInfo::DisPlay>();
    won->mPass = 1;
    won->nCopyTypeID = 100;
    won->nCopyID = 1000001;
    // The result must close the open question whether or not the floor has an unlock.
    for (const int32_t unlocked : {0, 1}) {
        row(JsonDB::copy_common_configDBDict, 1000001)._unlock = unlocked;
        showDialog(make<TipParam>());
        frames();
        EXPECT_TRUE(CommTipData::isOpen());
        replyToWindow(36, 1, won);
        EXPECT_FALSE(CommTipData::isOpen()) << unlocked;
    }
}

TEST_F(DungeonResults, GoOnByThemselvesWhenTheTimeIsUp)
{
    addFloor(1000001, 1, 1000002, 1);
    addFloor(1000002, 2, 0, 45);
    ValueMap won = result(100, 1000001, 3);
    won.set("star", 2);
    const auto panel = open<FuBenWinData>("fubenwin", won);
    // Opening the panel sends the hook one false.
    EXPECT_EQ(taken<bool>(hook), std::vector{false});
    // Half a second is left of the 3, so the panel is still open and can be read.
    pass(2.5);
    EXPECT_EQ(panel->mItemParent->cells().size(), 1) << "only what has a type and a count";
    // The stars count from 0: with 2 of them, index 1 is lit and index 2 isn't.
    EXPECT_EQ(panel->mStars[1]->spriteName(), "img_jsslxj_xx");
    EXPECT_EQ(panel->mStars[2]->spriteName(), "img_jsslxj_xxwxz");
    // Now 3.5 seconds have passed, and without a click the panel must ask for layer 2 and send no
    // flight.
    pass(1);
    const auto entry = sent<copy::C_S_Enter_Copy>("copy", 101);
    EXPECT_EQ(entry->nCopyTypeID, 100);
    EXPECT_EQ(entry->nLayer, 2);
    EXPECT_EQ(flights(), 0u);
}

TEST_F(DungeonResults, LeadToTheNextSectionOnlyWhileAChallengeIsLeft)
{
    constexpr int32_t sections = 353, challengesADay = 10;
    const Ref<StorylineManager> storyline = StorylineManager::current();
    // Openings of panels are recorded in made, where the end of the test counts them.
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    client->mMap->mLastMap_ID = storyline->GetSectionMapID()[0];
    for (const int32_t left : {1, 0}) {
        SCOPED_TRACE(left);
        // Init makes the number of challenges unknown again, so the panel has to ask for it in
        // both rounds.
        storyline->Init();  // the server hasn't told yet how many challenges are left
        frames();
        requests();
        open<FuBenWinData>("fubenwin", result(sections, 1002, 2));
        EXPECT_EQ(requests("copy_checkpoint", 100).size(), 1);
        // The call takes the number used, not the number left: 9 leaves one challenge and 10
        // leaves none.
        storyline->SetChallengeAndSweepTimesData(challengesADay - left, 0, 0, 0);
        frames();
        EXPECT_EQ(bool(shown("numTip_lbl")), left == 0);
        // The panel had 2 seconds. With a challenge left it sends the entry and no flight, without
        // one it flies out.
        pass(2.2);
        EXPECT_EQ(requests("copy_checkpoint", 101).size(), left);
        EXPECT_EQ(flights(), 1 - left);

        // With left at 1 the first crossing opens nothing and the second opens the map. With 0
        // both open it, so the counts are 1 and 2.
        storyline->OnLeaveStorylineMap();
        EXPECT_EQ(opened->made.size(), 1 - left) << "the chapter map, unless the next one follows";
        storyline->OnLeaveStorylineMap();
        EXPECT_EQ(opened->made.size(), 2 - left) << "the next crossing brings it back";
        opened->made.clear();
    }
}

TEST_F(DungeonResults, OfferWhatHelpsAfterADefeat)
{
    // This type offers no second try. The button for growing stronger notes the panel to be opened
    // and leaves the map.
    open<FuBenFailData>("fubenfail", result(104, 3, 10));
    pass(2.5);
    EXPECT_FALSE(shown("challengeAgainButton_btn"));
    tap("gotoBeStrong_btn");
    frames();
    EXPECT_EQ(SystemOpenUtil::enterOpenUIID, 1295);
    EXPECT_EQ(flights(), 1u);

    open<FuBenFailData>("fubenfail", result(120, 1200003, 10));
    pass(2.5);
    tap("challengeAgainButton_btn");
    frames();
    // The new try starts from layer 1, though the id ends in 3, and he stays inside, so no flight
    // may be sent.
    EXPECT_EQ(sent<copy::C_S_Enter_Copy>("copy", 101)->nLayer, 1);
    EXPECT_EQ(flights(), 0u);

    open<FuBenFailData>("fubenfail", result(100, 1000001, 2));
    pass(2.2);
    EXPECT_EQ(flights(), 1u);
}

TEST_F(DungeonResults, GoWithTheirMap)
{
    // The map is left while the panel still has time. After 3 seconds, more than its 2, the panel
    // must be gone and its timer mustn't send a flight from the new map.
    const auto goesWithTheMap = [&](const char* panel) {
        frames(2);
        EXPECT_TRUE(UIManager::IsPanelDisplay(panel)) << panel;
        // The next floor has the same map file.
        client->mMap->mLastMapFile = client->mMap->mMapFile;
        MsgDispatch::SendMsg(Id::cNotifyMapLeave);
        pass(3);
        EXPECT_FALSE(UIManager::IsPanelDisplay(panel)) << panel;
        EXPECT_EQ(flights(), 0u) << panel;
    };
    open<FuBenWinData>("fubenwin", result(100, 1000001, 2));
    goesWithTheMap("fubenwin");
    open<FuBenFailData>("fubenfail", result(100, 1000001, 2));
    goesWithTheMap("fubenfail");
    open<ActivityRewardData>("activityrewardpanel", ValueMap{{"time", 2}});
    goesWithTheMap("activityrewardpanel");
}

TEST_F(DungeonResults, SettleAnActivityOnceAndLeaveItsMapOnlyWhereTheyShould)
{
    const auto settle = [](const ValueMap& result) {
        return open<ActivityRewardData>("activityrewardpanel", result);
    };
    // The count of 0 and the missing count leave one valid reward, 4002 with 4, which is enough to
    // hide the tip about an empty list.
    auto panel =
        settle({{"title", "img_diyiming2"}, {"rewards", List<int32_t>{4001, 0, 4002, 4, 4003}}});
    EXPECT_EQ(panel->title_spr->spriteName(), "word_er");
    EXPECT_TRUE(panel->rankBg_go->active());
    EXPECT_FALSE(shown("emptyTip_lbl"));
    EXPECT_FALSE(shown("titleWord_lbl"));
    tap("leaveButton_btn");
    frames();
    EXPECT_EQ(flights(), 1u);

    panel = settle({{"time", 5}, {"clickLeaveNeedSendMsg", false}, {"Type_TZ", 1}});
    EXPECT_EQ(panel->titleBg_spr->spriteName(), "img_tiaozhanjieshu");
    EXPECT_TRUE(shown("emptyTip_lbl"));
    EXPECT_EQ(read("leaveButton_btn") + read("time_lbl"), "确定5秒后关闭");
    tap("leaveButton_btn");
    frames();
    EXPECT_EQ(flights(), 0u) << "a sweep has no map to leave";

    // When the time runs out the panel closes in both cases, but the flag decides whether he also
    // flies out.
    for (const bool hasMap : {false, true}) {
        settle({{"time", 2}, {"clickLeaveNeedSendMsg", hasMap}});
        pass(2.2);
        EXPECT_FALSE(UIManager::IsPanelDisplay("activityrewardpanel"));
        EXPECT_EQ(flights(), hasMap ? 1u : 0u);
    }

    row(JsonDB::vipfuncDBDict, 1)._pass_times = 10;
    row(JsonDB::vipfuncDBDict, 2)._pass_times = 15;
    hero().mVip = 1;
    // The text must promise 1.5 times, from the 15 of row 2 and not the 10 of row 1, although mVip
    // is 1.
    settle({{"nCopyTypeID", 103}, {"time", 2}, {"rewards", List<int32_t>{4001, 1}}});
    EXPECT_THAT(read("otherScaleTip_lbl"), testing::HasSubstr("1.5倍"));
    pass(2.2);
    EXPECT_FALSE(UIManager::IsPanelDisplay("activityrewardpanel"));
    EXPECT_EQ(flights(), 0u) << "the experience dungeon keeps him";
}

}
