/*
 * Tests the cells and the tip of growth skills, and the rules that decide whether a skill can be
 * raised or a break-through made. In the tests of the page the sandbox server stays silent: the
 * test opens the page, tells it a stage and then a list of skills, and reads the texts or the
 * requests that result. The later tests ask the system logics directly, and take items from the
 * role's bag to make a condition fail.
 */
#include "config/json_db.h"
#include "core/model_manager.h"
#include "growth/skills/wing_skill_tip_data.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/equipped_system_logics.h"
#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "tables/itemdefDB.h"
#include "tables/playerSystemSkillDB.h"
#include "tests/growth/growth_pages.h"
#include "world/scene/display_ground.h"

using namespace LogicLibrary;
using InterMsg::InterSkill;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Passive skills of the array: 41 is learned from its first grade on, 42 from its second.
struct GrowthSkillCells : GrowthPages {
    static constexpr int32_t sharp = 41, firm = 42, sword = 7101;

    // Plays the server's answer on window 3, message 12. Each triple is id, level and type, and
    // the list keeps the order given, so a test can shuffle skills or leave them out.
    void tellSkills(std::initializer_list<std::array<int32_t, 3>> skills) const
    {
        const auto list = make<funcsystem::S_C_SystemSkillInfo>();
        for (const auto& [id, level, type] : skills) {
            list->skillList.add(make<funcsystem::S_C_SystemSkill>());
            list->skillList.back()->nSkillTypeID = id;
            list->skillList.back()->nLevel = level;
            list->skillList.back()->nType = type;
        }
        list->Size = list->skillList.size();
        replyToWindow(3, 12, list);
    }
    static Lines levels()
    {
        Lines texts;
        for (const Ref<Node>& cell : sandbox::Finger::allShown("growthskillcell"))
            texts.push_back(read(cell->find("phase_go")));
        return texts;
    }
};

}

TEST_F(GrowthSkillCells, FollowTheirOwnSkillsOnly)
{
    openUnanswered(Array);
    tell(30000200, 0, 60);
    EXPECT_EQ(levels().size(), 4);
    // Skills 7102 and 44 come at level 3, and neither may reach the first two cells, which show
    // the sword at 2 and the sharp one at 1. The last two cells are left open.
    tellSkills({{sword, 2, 1}, {sharp, 1, 2}, {7102, 3, 1}, {44, 3, 2}});
    EXPECT_THAT(levels(), ElementsAre("Lv.2", "Lv.1", testing::_, testing::_));
}

TEST_F(GrowthSkillCells, TheTipStaysWithItsSkillAndAsksOnce)
{
    openUnanswered(Array);
    tell(30000200, 0, 60);
    // Level 0 is told explicitly here, and reads as not yet active.
    tellSkills({{sharp, 0, 2}, {firm, 1, 2}});
    tap("passiveSkillItem_grid/growthskillcell");
    EXPECT_EQ(read("skillLevel_label"), "未激活");
    tap("raise_btn");
    // The second tap comes before any answer, so it must not ask again.
    tap("raise_btn");
    EXPECT_EQ(sent<funcsystem::C_S_UpgradeSkill>("matrix", 108)->nSkillTypeID, sharp);
    // The order is reversed and both levels rise. A tip that remembered a place in the list
    // instead of the id would now show the firm skill.
    tellSkills({{firm, 2, 2}, {sharp, 1, 2}});
    EXPECT_EQ(read("skillName_label"), "锋锐");
    EXPECT_EQ(read("skillLevel_label"), "Lv.1");
    // The list lacks the open skill, and the tip must keep its name rather than move to the one
    // that is left.
    tellSkills({{firm, 2, 2}});
    EXPECT_EQ(read("skillName_label"), "锋锐");
    tellSkills({{sharp, 3, 2}});
    EXPECT_TRUE(shown("maxLevel_go"));
    EXPECT_FALSE(shown("raise_btn"));
}

TEST_F(GrowthSkillCells, OneThatWasNeverToldOfCanBeRaisedAgainAtOnce)
{
    openUnanswered(Array);
    tell(30000200, 0, 60);
    tap("passiveSkillItem_grid/growthskillcell");
    tap("raise_btn");
    EXPECT_EQ(requests("matrix", 108).size(), 1);
    // The answer to the first request. requests() hands out what was recorded and forgets it, so
    // the 1 below counts a new request, not the old one.
    tellSkills({{sharp, 1, 2}});
    pass(0.5);
    tap("raise_btn");
    EXPECT_EQ(requests("matrix", 108).size(), 1);
}

TEST_F(GrowthSkillCells, AnActiveOneComesWithItsGradeAlone)
{
    // Gives the active skill a cost in items, and even then no second condition may appear.
    row(JsonDB::playerSystemSkillDBDict, 1)._active_consume = {{8151, 1}};
    openUnanswered(Array);
    tap("activeSkillItem_transform/growthskillcell");
    EXPECT_TRUE(shown("condition1_label"));
    EXPECT_FALSE(shown("condition2_label"));
}

TEST_F(GrowthSkillCells, CanBeRaisedWithTheGradeAndTheMaterial)
{
    constexpr int32_t scroll = 8151, costless = 43;
    const auto array = ModelManager::Get<FaZhenSystemLogic>();
    const auto wing = ModelManager::Get<WingSystemLogic>();
    const auto can = [](const GrowthSystemLogic& logic, int32_t grade, int32_t skill,
                        int32_t level) {
        const auto stage = make<PlayerSystemDef>(1);
        stage->grade = grade;
        // Puts a fresh stage that has only a grade into the logic, so each question depends on its
        // own arguments and on the bag.
        const_cast<GrowthSystemLogic&>(logic).playerSystemDef = stage;
        return logic.CheckCanUpgrade(skill, level, InterSkill::Buff);
    };
    // The sharp skill can be learned at grade 1, but going from level 1 to 2 takes grade 2. At
    // level 3 even grade 9 doesn't help.
    EXPECT_TRUE(can(*array, 1, sharp, 0));
    EXPECT_FALSE(can(*array, 1, firm, 0)) << "from the second grade on";
    EXPECT_TRUE(can(*array, 2, sharp, 1));
    EXPECT_FALSE(can(*array, 1, sharp, 1));
    EXPECT_FALSE(can(*array, 9, sharp, 3)) << "the highest level";
    row(JsonDB::playerSystemSkillDBDict, 4)._active_consume.clear();
    EXPECT_FALSE(can(*array, 9, costless, 0)) << "a cost that is no item is lacking";
    EXPECT_TRUE(can(*wing, 9, costless, 0)) << "but not for wings";
    // Taking the scrolls away turns the answer to the first question above from true to false,
    // with grade and skill unchanged. The frames let the client's bag follow.
    ASSERT_TRUE(part<sandbox::BelongingsServer>().subtract(session(), scroll, 50));
    frames();
    EXPECT_FALSE(can(*array, 1, sharp, 0));
}

TEST_F(GrowthSkillCells, ABreakThroughIsHinderedByLayersBeforeItems)
{
    using enum FaZhenSystemLogic::EBreakFailType;
    constexpr int32_t stage = 30000104, twoStones = 8131;
    const auto array = ModelManager::Get<FaZhenSystemLogic>();
    // With one layer the layers are named as the reason, and with two nothing hinders.
    EXPECT_EQ(array->CheckCanBreak(1, stage), DupNumFail);
    EXPECT_EQ(array->CheckCanBreak(2, stage), None);
    // Leaves one of the fifty that are held, too few for the break-through, so the same question
    // now fails for the items.
    ASSERT_TRUE(part<sandbox::BelongingsServer>().subtract(session(), twoStones, 49));
    frames();
    EXPECT_EQ(array->CheckCanBreak(2, stage), ItemNumFail);
    // This stage passes with no layer and with the single stone that is left.
    EXPECT_EQ(array->CheckCanBreak(0, 30000100), None) << "no condition";
    EXPECT_EQ(ModelManager::Get<TraceSystemLogic>()->GetMaxBless(40100104), 60);
    EXPECT_EQ(ModelManager::Get<TraceSystemLogic>()->GetMaxBless(30000100), 0);
}

TEST_F(GrowthSkillCells, ScriptsCanAskAboutEquipment)
{
    const auto mount = ModelManager::Get<HorseSystemLogic>();
    // The third piece has the highest value, 900, but doesn't belong to the place asked about. The
    // answer must be the better of the other two, the one with 700.
    for (const auto& [type, value] : {std::pair{320123, 500}, {320124, 700}, {330125, 900}}) {
        defineItem(type)._combat_effectiveness = value;
        row(JsonDB::itemdefDBDict, type)._combat_effectiveness = value;
        const auto piece = make<InterMsg::InterItem>();
        piece->mTypeID = type;
        // Goes straight into the client's bag under its type as the key, without the server.
        Global::mInterClient->BagItemDic.set(type, piece);
    }
    EXPECT_EQ(mount->CheckBetterEquip(-84)->mTypeID, 320124);
    EXPECT_EQ(mount->GetEquipStar(345678, 7), 34007);
    EXPECT_TRUE(mount->CheckMaxLevel(999999, 0));
    EXPECT_EQ(mount->GetHorseTitleName(-86), "面甲");
    EXPECT_EQ(mount->GetHorseTitleName(-85), "");
}
