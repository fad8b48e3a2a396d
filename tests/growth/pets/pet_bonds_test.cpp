/*
 * Checks the pages of bonds between pets: fetters, which belong to a race and rise by steps, and
 * soul skills, which need pets and material. The tests tell the server's replies themselves and
 * read titles, buttons and requests. Much depends on which race is chosen at the moment a reply
 * comes, as the replies built here set no race beside the star and its pets.
 */
#include "growth/pets/bonds/pet_fetter_items.h"
#include "growth/pets/bonds/slave_skill_panel_data.h"
#include "messages/SlaveSoulSkill.h"
#include "tables/pet_fetterDB.h"
#include "tests/growth/pets/pet_pages.h"
#include "tests/kit/moved_lists.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct PetBondPages : PetPages {
    static constexpr int32_t soul = 11216;

    PetBondPages() : PetPages(Beginner) {}
    static Ref<Slave::FetterStarNode> fetter(int32_t star, int32_t level, std::vector<int32_t> pets)
    {
        const auto node = make<Slave::FetterStarNode>();
        node->nStar = star;
        node->nLevel = level;
        for (const int32_t pet : pets) {
            node->slaveList.add(make<Slave::FetterSlaveNode>());
            node->slaveList.back()->nID = pet;
            node->slaveList.back()->nState = 2;
        }
        return node;
    }
    // Sends a race with a single fetter. The red points go by the place of the race in the list,
    // and an empty list says nothing of them.
    void tellFetters(const Ref<Slave::FetterStarNode>& fetter, List<int32_t> redPoints = {}) const
    {
        const auto reply = make<Slave::S_C_Fetter_Race_Data_Res>();
        reply->info = make<Slave::RaceNode>();
        reply->info->starList.add(fetter);
        reply->nRedPoint = redPoints;
        tell(13, reply);
    }
    static Lines titles()
    {
        Lines lines;
        for (const auto& row : findNode("UI")->allBelow<PetFetterRightItemData>())
            lines.push_back(read(row->title_lbl->node()) + read(row->level_lbl->node()));
        return lines;
    }
    void tellSkill(int32_t level) const
    {
        const auto panel = make<SlaveSoulSkill::S_C_SoulSkillPanel>();
        panel->list.add(make<SlaveSoulSkill::SkillData>());
        panel->list[0]->nSkillId = 901;
        panel->list[0]->nSkillLv = level;
        replyToWindow(1008, 1, panel);
    }
};

}

TEST_F(PetBondPages, ALateRaceDoesntTakeTheChosenOnesPlace)
{
    openPage(Fetters);
    tap("petfetterpanel/玄甲");
    EXPECT_EQ(sent<Slave::C_S_Get_Fetter_Race_Data>("slave", 109)->nRaceType, 2);
    // This answers for the race shown before, as its foxes tell. It must be dropped, and the page
    // stays empty until the pets of the chosen race arrive.
    tellFetters(fetter(1, 0, {Fox, SnowFox}));
    EXPECT_THAT(titles(), IsEmpty());
    tellFetters(fetter(1, 0, {Turtle, 4}));
    EXPECT_THAT(titles(), ElementsAre("玄甲双璧0级"));
    tellFetters(fetter(1, 2, {Turtle, 4}));
    EXPECT_THAT(titles(), ElementsAre("玄甲双璧2级"));
}

TEST_F(PetBondPages, OneThatTheTableLacksIsntMistakenForThatOfAnotherRace)
{
    openPage(Fetters);
    tellFetters(fetter(1, 1, {Fox, SnowFox}));
    tap("petfetterpanel/玄甲");
    // No fetter of the table has star 9. It must give one error and no button, instead of leaving
    // the foxes' fetter there to be raised.
    tellFetters(fetter(9, 1, {Turtle, 4}));
    EXPECT_EQ(errors().size(), 1);
    EXPECT_FALSE(shown("petfetterpanel/升级"));
}

TEST_F(PetBondPages, OnlyAnAcceptedStepRaisesItsFetter)
{
    openPage(Fetters);
    tellFetters(fetter(1, 1, {Fox, SnowFox}));
    for (int i = 0; i < 2; ++i)
        tap("petfetterpanel/升级");
    const auto request = sent<Slave::C_S_Fetter_Upgrade>("slave", 110);
    EXPECT_EQ(request->nRaceType, 1);
    EXPECT_EQ(request->nStar, 1);

    const auto result = make<Slave::S_C_Fetter_Upgrade_Res>();
    result->nRaceType = 1;
    result->data = fetter(1, 5, {Fox, SnowFox});
    // The error code is still 0 here, which is no success: the title stays at level 1 although the
    // data says 5. With code 1 the same data is taken over.
    tell(14, result);
    EXPECT_THAT(titles(), ElementsAre("双狐同心1级"));
    result->nErrCode = 1;
    tell(14, result);
    EXPECT_THAT(titles(), ElementsAre("双狐同心5级"));
    EXPECT_EQ(shown("petfetterpanel/升级"), nullptr) << "the top level";
}

TEST_F(PetBondPages, AStepThatCostsNothingOnlyTakesThePets)
{
    row(JsonDB::pet_fetterDBDict, 10102)._levelup_cost = "";
    openPage(Fetters);
    const auto reply = make<Slave::S_C_Fetter_Upgrade_Res>();
    reply->nErrCode = 1;
    reply->nRaceType = 1;
    reply->data = fetter(1, 0, {Fox, SnowFox});
    tellFetters(reply->data);
    EXPECT_TRUE(shown("itemParent_tf"));
    EXPECT_FALSE(shown("jxxz_effect")) << "he has none of what it costs";
    // The same reply now carries level 1. The cost disappears and the effect appears, though he
    // was given nothing in between.
    reply->data = fetter(1, 1, {Fox, SnowFox});
    tell(14, reply);
    frames(30);
    EXPECT_FALSE(shown("itemParent_tf"));
    EXPECT_TRUE(shown("jxxz_effect"));
}

TEST_F(PetBondPages, OnlyAnotherFettersListsBeginAtTheirStart)
{
    openPage(Fetters);
    tellFetters(fetter(1, 1, {Fox, SnowFox}));
    const auto row = shown<PetFetterRightItemData>();
    const List<Ref<Grid>> lists{row->slaveItems_grid, row->attr_grid};
    // The lists are moved away from their start first, otherwise staying in place and going back
    // to the start would look the same.
    moveLists(lists);
    const auto ways = waysOf(lists);
    // Only the level differs, so the player keeps his place in both lists. Another race's fetter
    // sends them back to zero.
    tellFetters(fetter(1, 2, {Fox, SnowFox}));
    EXPECT_EQ(waysOf(lists), ways);
    tap("petfetterpanel/玄甲");
    tellFetters(fetter(1, 1, {Turtle, 4}));
    EXPECT_THAT(waysOf(lists), testing::Each(Vec2()));
}

TEST_F(PetBondPages, TheFirstLookGoesToARaceWhereSomethingCanBeDone)
{
    openPage(Fetters);
    // The third place is marked, so the page asks for race 3 by itself. It does so only once: the
    // marks of the next reply point to race 2, and nothing is sent.
    tellFetters(fetter(1, 0, {Fox, SnowFox}), {0, 0, 1});
    EXPECT_EQ(sent<Slave::C_S_Get_Fetter_Race_Data>("slave", 109)->nRaceType, 3);
    tellFetters(fetter(1, 0, {5, 6}), {0, 1, 0});
    EXPECT_THAT(sent(), IsEmpty());
    const auto isMarked = [](int32_t place) {
        return findNode("UI")
            ->allBelow<PetFetterLeftItemData>()[place]
            ->redPoint_spr->node()
            ->activeInTree();
    };
    // This list covers only the first place. The second keeps the mark from the reply before.
    tellFetters(fetter(1, 0, {5, 6}), {1});
    EXPECT_TRUE(isMarked(0));
    EXPECT_TRUE(isMarked(1)) << "of which nothing was said";
}

TEST_F(PetBondPages, ASoulSkillRisesWithPetsAndMaterial)
{
    // One pet of the two needed: the tap opens a dialog instead of sending.
    keep({{Fox, {1, 0, 3}}});
    openPage(SoulSkills);
    tellSkill(1);
    EXPECT_EQ(read("condition1_lbl"), "拥有灵宠 1/2");
    tap("upLevel_btn");
    frames();
    EXPECT_TRUE(shown("commtip/确定"));
    tap("commtip/取消");
    // Now the pets suffice but the material is lacking, so the tap still sends nothing. Only with
    // two souls does the request go out.
    keep({{Fox, {1, 0, 3}}, {Turtle, {}}});
    frames();
    tap("upLevel_btn");
    EXPECT_THAT(sent(), IsEmpty());
    give(soul, 2);
    frames();
    EXPECT_TRUE(shown("upLvRP_go"));
    for (int i = 0; i < 2; ++i)
        tap("upLevel_btn");
    EXPECT_EQ(sent<SlaveSoulSkill::C_S_SoulSkillUpLevel>("SlaveSoulSkill", 101)->nSkillId, 901);
    // Level 5 is the last one, so the button gives way to the note about it.
    tellSkill(5);
    EXPECT_TRUE(shown("maxLvTip_go"));
    EXPECT_EQ(shown("upLevel_btn"), nullptr);
}
