/*
 * Drives the skill page from the player's side: it sets the practice points on the server, opens
 * the page, taps its buttons and compares labels, red points and sent commands. Values travel from
 * the sandbox or a hand-made reply into the hero's data and from there to the page, so frames must
 * pass before most results can be read. The skill tips and the announcement of an activated skill
 * are checked at the end.
 */
#include "combat/skill_panel/skill_panel3d_data.h"
#include "combat/skill_panel/skill_panel_item3d_data.h"
#include "combat/skill_tip/skill_tips_data.h"
#include "combat/skills/job_skill_def.h"
#include "engine/widgets/list.h"
#include "protocol/records/skill.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/jobskilldefDB.h"
#include "tests/combat/fighting.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

namespace {

// At level 6 the hero has learnt the skills 100 to 104, and not yet 105 and 106.
struct SkillPage : Fighting {
    static constexpr int32_t points = 19010;

    SkillPage() : Fighting(6) {}

    void openWith(int32_t practicePoints)
    {
        // Takes away the surplus so that practicePoints remain; the hero must own at least that
        // many to begin with.
        part<sandbox::BelongingsServer>().subtract(session(), points,
                                                   hero().mSkillPotential - practicePoints);
        frames();
        SystemOpenUtil::OpenPanel(103600);
        pass(1);
        page = shown<SkillPanel3DData>();
        // Throws away what opening the page has sent, so sent() later lists the test's own taps.
        requests();
    }

    Ref<SkillPanelItem3DData> item(int32_t skill) const
    {
        for (const auto& one : page->node()->allBelow<SkillPanelItem3DData>())
            if (one->GetSkillID() == skill)
                return one;
        // Null if the page has no cell for the skill; choose() uses the result unchecked, so it
        // needs a skill that is on the page.
        return nullptr;
    }

    void choose(int32_t skill) { tap(item(skill)->sprite_icon->node()); }
    float bar() const { return page->bar_shedule->localScale().x; }

    Ref<SkillPanel3DData> page;
};

TEST_F(SkillPage, PracticeFillsTheBarAndRaisesTheSkill)
{
    openWith(160);
    EXPECT_EQ(read("label_SkillName"), "崩山击") << "the one before the first that is locked";
    EXPECT_FALSE(shown("sprite_PracticeRedPoint"));
    tap("btn_Practice");
    frames(30);
    EXPECT_EQ(sent(), Lines{"SkillUpgrade 100 104"});
    // All 160 points go in although 200 are needed, which leaves 40 lacking and the bar at 160/200
    // = 0.8.
    EXPECT_EQ(read("label_Schedule"), "160/200");
    EXPECT_EQ(read("label_DeleNum"), "40");
    EXPECT_NEAR(bar(), 0.8, 0.011);

    give(points, 45);
    tap("btn_Practice");
    // The bar first runs up towards full and drops to 0 afterwards, so the rise has to be caught
    // before the end state is checked.
    EXPECT_TRUE(until([&] { return bar() > 0.9f; }, 1));
    frames(30);
    EXPECT_EQ(bar(), 0);
    EXPECT_EQ(item(104)->label_skillLevel->text(), "2");
    EXPECT_EQ(read("label_Schedule"), "0/600");
    // 40 of the 45 new points complete the level, and 5 are left over.
    EXPECT_EQ(read("label_HaveNum"), "5");
    EXPECT_THAT(read("label_SkillExplain"), testing::HasSubstr("308%"));
    EXPECT_THAT(read("label_SkillNextDesp"), testing::HasSubstr("336%"));
}

TEST_F(SkillPage, APracticeThatANewRankHasMadeEnoughRaisesTheSkill)
{
    openWith(190);
    tap("btn_Practice");
    frames(30);
    EXPECT_EQ(read("label_Schedule"), "190/200");
    // With this VIP level a practice costs 180.
    session().role->state<sandbox::Character>().vipLevel = 2;
    // The 190 already practised now exceed the cost of 180, so this tap raises the skill without
    // further points.
    tap("btn_Practice");
    frames(30);
    EXPECT_EQ(item(104)->label_skillLevel->text(), "2");
}

TEST_F(SkillPage, TheRedPointKnowsTheDiscountAndTheLevel)
{
    hero().mVip = 2;
    reply(Id::cNotifySkillChange, 100, 2, 299);
    reply(Id::cNotifySkillChange, 104, 1, 1);
    // Skill 104 has 1 point and needs 180 with the discount, so 179 are just enough. Skill 103 has
    // none and is one short. The label still counts from the full price: 200 - 1 = 199.
    openWith(179);
    EXPECT_TRUE(shown("sprite_PracticeRedPoint"));
    EXPECT_EQ(read("label_DeleNum"), "199");
    EXPECT_FALSE(item(103)->redPoint->node()->active()) << "one point short";
    EXPECT_FALSE(item(100)->redPoint->node()->active()) << "needs level 20";
}

TEST_F(SkillPage, FollowsHisSpiritPowerAndHisLevel)
{
    reply(Id::cNotifySkillChange, 100, 2, 0);
    openWith(0);
    choose(100);
    // Kept for comparison: the text for the required level must change once the hero has reached
    // it.
    const Text lacksLevel = page->label_RoleLeveLNum->text();
    give(points, 1000);
    EXPECT_EQ(read("label_HaveNum"), "1000");
    // 1000 points alone do not light the red point, since the level is still missing.
    EXPECT_FALSE(shown("sprite_PracticeRedPoint"));
    reachLevel(20);
    EXPECT_TRUE(shown("sprite_PracticeRedPoint"));
    EXPECT_NE(page->label_RoleLeveLNum->text(), lacksLevel);
}

TEST_F(SkillPage, PractisingAllShowsWhatIsLeftForTheChosenOne)
{
    openWith(160);
    tap("btn_OneKeyPractice");
    frames();
    EXPECT_EQ(read("label_HaveNum"), "0");
}

TEST_F(SkillPage, RefusesWhatIsLockedOrAtItsHighest)
{
    reply(Id::cNotifySkillChange, 101, 3, 0);
    // One point is enough for practising all to be sent; with 0 it is refused, as the third tap
    // shows.
    openWith(1);
    silenceServer();
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    for (const int32_t skill : {101, 105}) {
        choose(skill);
        tap("btn_Practice");
    }
    EXPECT_EQ(read("label_SkillUpTip"), "角色达到8级时领悟");
    tap("btn_OneKeyPractice");
    // The first request has no answer yet, so this tap sends nothing and gives no notice.
    tap("btn_OneKeyPractice");
    hero().mSkillPotential = 0;
    tap("btn_OneKeyPractice");
    frames();
    // The list leaves out 101, which is at its highest level, and 105, which is not learnt.
    EXPECT_EQ(sent(), Lines{"SkillUpgrade 200 100;102;103;104;"});
    EXPECT_EQ(texts(notices), (Lines{"该技能已达最高等级", "该技能尚未领悟", "灵力不足"}));

    reply(Id::cNotifySkillChange, 105, 1, 7);
    // Read without a frame in between: the reply itself must refresh the chosen skill.
    EXPECT_EQ(read("label_Schedule"), "7/200");
    EXPECT_FALSE(shown("mWeikaiqiObj"));
}

TEST_F(SkillPage, BearsADamagedLayout)
{
    // "#" separates the grids and ";" the skills in them. The "x" and the empty entry are dropped,
    // so the first grid keeps 100 and 9999; the unknown 9999 gets a cell but no name.
    InterClient::jobSkillDefDic.at(100)->DB->_skill_type = "100;x;9999;#102#103#";
    openWith(1);
    EXPECT_EQ(page->skillParentsGridList[0]->cells().size(), 2);
    EXPECT_EQ(page->skillParentsGridList[1]->cells().size(), 1);
    choose(9999);
    EXPECT_EQ(read("label_SkillName"), "");
}

struct SkillTips : Playing {};

TEST_F(SkillTips, StandBesideTheirSlotAndPreferTheItemsWords)
{
    itemdefDB& book = row(JsonDB::itemdefDBDict, 1240);
    book._desp = "@2 and @1";
    book._need_level = 33;
    // The name and words passed here lose against the item's own. In its text "@2 and @1", each
    // number picks from the list {"a", "b"}, counted from 1, giving "b and a".
    Global::OpenSkillTips(1240, 0, 0, 0, {"a", "b"}, "name", "words");
    frames();
    EXPECT_EQ(read("skillName_lbl"), "还魂丹");
    EXPECT_EQ(read("skillLv_lbl"), "等级：33");
    EXPECT_EQ(read("skillDes_lbl"), "b and a");

    const struct {
        int32_t type, slot;
        float x, y;
    } places[] = {{1, 3, 214, -148}, {1, 5, 214, -148},   {2, 0, -90, -105},
                  {2, 3, 160, -105}, {2, 100, 160, -105}, {2, 104, 160, -10}};
    const auto tip = shown<SkillTipsData>();
    for (const auto& [type, slot, x, y] : places) {
        // The same open tip is moved each time, so every call has to set the whole position and
        // not rely on the last one. For type 2, slot 0 opens to the left, the others to the right,
        // and slot 104 sits higher.
        tip->SetPanel(1240, 1, {}, type, slot, "", "");
        EXPECT_EQ(tip->mObj_go->localPosition(), (Vec3{x, y, 0})) << type << " " << slot;
    }
}

TEST_F(SkillTips, AnActivatedSkillIsAnnouncedAndSomeAreTriedOut)
{
    for (const auto& [skill, tried] : {std::pair(402, 0), {405, 405}}) {
        reply(Id::cNotifySkillChange, skill, 1, 0);
        MsgDispatch::SendMsg(LocalMsgType::ADDACTIVATETIPS, skill, true);
        // Reads the tried skill and resets it to 0, so the next round cannot see an old value.
        // Skill 402 leaves it at 0, while 405 sets it.
        EXPECT_EQ(std::exchange(DisplayMap::mOneSkill, 0), tried);
        // The announcement stays for about 150 frames: still there at 142, gone 8 later.
        frames(142);
        EXPECT_TRUE(UIManager::IsPanelDisplay("activatetipspanel"));
        frames(8);
        EXPECT_FALSE(UIManager::IsPanelDisplay("activatetipspanel"));
    }
}

}
