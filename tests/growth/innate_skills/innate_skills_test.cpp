/*
 * Plays the server to the innate skill page and checks which skill it selects, what it writes and
 * what it asks for. The fixture silences the server and opens the page; tell then delivers the
 * whole list and tellResult the outcome of one upgrade. Table rows that decide a selection are
 * changed before the list is told, because the choice is checked right after it.
 */
#include "config/json_db.h"
#include "messages/genius.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/buff_tlakDB.h"
#include "tables/bufftriggerDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"
#include "world/scene/display_ground.h"

using testing::IsEmpty;

namespace {

// The page of innate skills, before a silent server. The veteran holds fifty of the fruits that
// raise them.
struct InnateSkillsPage : Playing {
    InnateSkillsPage()
    {
        silenceServer();
        open<Component>("innateskillpanel");
    }
    static Ref<genius::GeniusNode> node(int32_t skill, int32_t level)
    {
        const auto told = make<genius::GeniusNode>();
        told->nBuffTypeID = skill;
        told->nLevel = level;
        return told;
    }
    void tell(const List<Ref<genius::GeniusNode>>& skills) const
    {
        const auto list = make<genius::S_C_Get_Genius_List>();
        list->list = skills;
        replyToWindow(94, 0, list);
    }
    void tellResult(int32_t verdict, const Ref<genius::GeniusNode>& skill) const
    {
        const auto result = make<genius::S_C_Genius_Upgrade>();
        result->nRet = verdict;
        result->info = skill;
        replyToWindow(94, 1, result);
    }
};

}

TEST_F(InnateSkillsPage, AnAnswerBelongsToItsSkillAndOnlySuccessRaisesIt)
{
    tell({node(71, 1), node(72, 1)});
    tap("btn_upgrade");
    tap("btn_upgrade");
    EXPECT_EQ(requests("genius", 200).size(), 1);
    tap("slot2/frame");
    // Skill 72 is selected when the answer for 71 arrives: slot 1 rises to 2, while the name shown
    // stays that of 72 at its first level.
    tellResult(0, node(71, 2));
    EXPECT_EQ(read("slot1/level"), "2/5");
    EXPECT_EQ(read("innateSkillName"), "一阶金身");
    // Verdict 0 raised a skill above; with 1 the level 2 in the message must be ignored.
    tellResult(1, node(72, 2));
    EXPECT_EQ(read("innateSkillName"), "一阶金身");
}

TEST_F(InnateSkillsPage, ChoosesTheFirstThatCanRiseElseTheFirst)
{
    row(JsonDB::buff_tlakDBDict, 71)._if_open = {{99, 0}, {0, 0}};
    tell({node(71, 1), node(73, 2), node(9999, 1)});
    EXPECT_EQ(read("innateSkillName"), "二阶灵觉");
    // An empty list leaves the earlier selection standing.
    tell({});
    EXPECT_EQ(read("innateSkillName"), "二阶灵觉");
}

TEST_F(InnateSkillsPage, WithoutOneThatCanRiseBeginsWithTheFirstThatHeHas)
{
    // The condition holds 76 back, so no skill can rise. The page then falls back to 76, although
    // 9999 is listed before it.
    row(JsonDB::buff_tlakDBDict, 76)._if_open = {{99, 0}, {0, 0}};
    row(JsonDB::bufftriggerDBDict, 76002)._name = "不灭心";
    tell({node(9999, 1), node(76, 2)});
    EXPECT_EQ(read("innateSkillName"), "二阶  不灭心");
}

TEST_F(InnateSkillsPage, ConditionsHoldASkillBack)
{
    tell({node(71, 2), node(75, 1)});
    tap("slot5/frame");
    EXPECT_EQ(read("restrictDesc"), "需要剑心达到3阶");
    EXPECT_FALSE(shown("btn_upgrade/redPoint"));
    // Skill 75 waits for level 3 of 71. The answer concerns 71, yet the selected 75 must be
    // refreshed too.
    tellResult(0, node(71, 3));
    EXPECT_FALSE(shown("restrictDesc"));
    EXPECT_TRUE(shown("btn_upgrade/redPoint"));
}

TEST_F(InnateSkillsPage, TheThirteenthIsDraggedIntoSightAndRaised)
{
    // The fixture opened the page before these skills existed; it is closed here and opened again
    // once they are registered.
    UIManager::Close("innateskillpanel");
    for (const int32_t skill : {79, 80, 81, 82, 83}) {
        const auto level = make<bufftriggerDB>();
        level->_buff_level = 1;
        level->_name = "灵" + std::to_string(skill);
        DisplayGround::InnateSkillsTypeList.add(skill);
        // Levels 1 and 2 share one record, so both carry the same name and _buff_level 1.
        for (const int32_t step : {1, 2})
            DisplayGround::InnateSkillsDic.set(DisplayGround::bufftriggerKey(skill, step), level);
        row(JsonDB::buff_tlakDBDict, skill);
    }
    open<Component>("innateskillpanel");
    tell({node(71, 1), node(83, 1)});
    const Ref<Node> last = dragToLast("innateskill/frame", {0, 150});
    ASSERT_TRUE(last);
    tap(last);
    EXPECT_EQ(read("innateSkillName"), "一阶灵83");
    tap("btn_upgrade");
    EXPECT_EQ(sent<genius::C_S_Genius_Upgrade>("genius", 200)->nBuffTypeID, 83);
}
