/*
 * Checks the page that enchants gems set in worn pieces, and the small bars that show those gems
 * beside the pieces. Tests write gems into the server's state, open the page and compare its
 * labels, or silence the server and send results and records themselves to control their order. A
 * result only reports an attempt, while a record carries the gems as they now are. The page must
 * keep the player's choice when either comes late.
 */
#include "engine/widgets/widget.h"
#include "equipment/enchant/enchant_panel.h"
#include "equipment/gems/equip_gem_bar.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "tables/StoneEnchantDB.h"
#include "tests/equipment/at_the_smith.h"

using namespace StoneInlay;

namespace {

struct Enchanting : AtTheSmith {
    static constexpr int32_t enchanting = 1288, dust = 7103, crystal = 7104, charm = 7105;
    static constexpr int32_t red1 = 7150, red3 = 7170, red4 = 7180, red5 = 7190;
    static constexpr int32_t attackGems = 1000, failed = 0;

    sandbox::Gems& gems() const { return session().role->state<sandbox::Gems>(); }
    // Sends the outcome of one attempt on attack gems. The default operation, 2, is enchanting; 1
    // is polishing, which the page has to ignore.
    void tellResult(int32_t outcome, int32_t level, int32_t experience, int32_t operation = 2)
    {
        const auto result = make<Msg_S2C_StoneBurnishOrEnchantResult>();
        result->nOperType = operation;
        result->nStoneType = attackGems;
        result->nResult = outcome;
        result->nCurLevel = level;
        result->nEnchantExp = experience;
        replyToWindow(17, 3, result);
    }
    static float bar() { return shown<EquipGemEnchantPanelData>()->progress_spr->fillAmount(); }
};

TEST_F(Enchanting, SpendsTheChosenMaterialOnTheGemThatIsShown)
{
    // Hole 1 has a gem that cannot be enchanted and hole 2 is empty, so the page starts with hole
    // 3: level 1, experience 36 and a bonus of 2550 to the chance.
    gems().holes[weapon] = {{{red3}, {}, {red4, 0, 1, 36, 2550}}};
    StoneEnchantDB& step = row(JsonDB::StoneEnchantDBDict, 10000001);
    step._consume = {DBVector3{dust, 2, 3050}, DBVector3{charm, 3, 9000}};
    give(dust, 2);
    give(charm, 2);
    visit(enchanting);
    EXPECT_EQ(read("hole1/level_lbl") + ' ' + read("hole3/level_lbl"), "不可附魔 附魔1级");
    // The chance is in hundredths of a percent. Whole percents give 25 + 30 = 55, whereas 2550 +
    // 3050 added first would give 56.
    EXPECT_EQ(read("successRate_lbl") + ' ' + read("exp_lbl"), "成功率：55% 36/120");
    EXPECT_EQ(read("nextAttrNum_lbl"), "60\n1.00%\n");
    // 36 of 120 points fill 0.3 of the bar.
    EXPECT_FLOAT_EQ(bar(), 0.3f);

    silenceServer();
    press("material_grid/2/rate_lbl");
    // 25 + 90 is over a hundred, so the label stops at 100%.
    EXPECT_EQ(read("successRate_lbl"), "成功率：100%");
    press("operate_btn");
    const auto attempt = sent<Msg_C2S_StoneEnchant>("stone_inlay", 107);
    // The hole and the material both count from 1. The attempt is sent although he has two charms
    // and needs three.
    EXPECT_EQ(std::tuple(attempt->nPos, attempt->nStonePos, attempt->nFlag, attempt->nConsumeIndex),
              std::tuple(-4, 3, 0, 2));
    EXPECT_TRUE(shown("matitemtip/附魔神符")) << "one of three is lacking";
}

TEST_F(Enchanting, AFailureMovesTheBarAndASuccessFloatsTheGain)
{
    gems().holes[weapon] = {{{red4, 0, 1, 36}}};
    give(dust, 2);
    visit(enchanting);
    silenceServer();
    tellResult(failed, 1, 60, 1);
    pass(1);
    EXPECT_FLOAT_EQ(bar(), 0.3f) << "that was a polish";
    tellResult(failed, 1, 60);
    // The bar glides to 60 / 120 = 0.5, so after 0.2 seconds it must be somewhere between.
    pass(0.2);
    EXPECT_GT(bar(), 0.3f);
    EXPECT_LT(bar(), 0.5f);
    pass(1);
    EXPECT_FLOAT_EQ(bar(), 0.5f);

    tellResult(failed, 1, 120);
    tellResult(1, 2, 0);
    EXPECT_EQ(read("deltaAttr_lbl"), "+30\n+0.50%\n");
    gems().holes[weapon] = {{{red4, 0, 2}}};
    // The success has shown the gain; this record then brings level 2, whose bar starts at 0 of
    // 140.
    replyToWindow(17, 1, gems().record(weapon, 0));
    pass(1);
    EXPECT_FLOAT_EQ(bar(), 0);
    EXPECT_EQ(read("exp_lbl"), "0/140");
}

TEST_F(Enchanting, AnotherMaterialTakesThePlaceOfOneThatIsUsedUp)
{
    gems().holes[weapon] = {{{red4}}};
    give(crystal, 1);
    give(charm, 1);
    visit(enchanting);
    EXPECT_EQ(read("successRate_lbl"), "成功率：70%");
    // The crystal lay at position 0, so the charm at position 1 takes over. Once that is gone too,
    // there is nothing to change to and the charm stays chosen.
    put(0, nullptr);
    EXPECT_EQ(read("successRate_lbl"), "成功率：100%");
    put(1, nullptr);
    EXPECT_EQ(read("successRate_lbl"), "成功率：100%");
}

TEST_F(Enchanting, TheTopLevelAndAMissingRowShowAsSuchAndTakeNothing)
{
    // Level 5 is the last one, and 99 has no row in the table. Nine charms are at hand, so a lack
    // of material is not what stops the requests.
    gems().holes[weapon] = {{{red5, 0, 5}, {red5, 0, 99}}};
    give(charm, 9);
    visit(enchanting);
    EXPECT_EQ(read("successRate_lbl") + ' ' + read("exp_lbl"), "已附魔至最高等级 已满级");
    press("operate_btn");
    press("hole2/hole_btn");
    EXPECT_EQ(read("successRate_lbl"), "该功能暂未开放");
    press("operate_btn");
    EXPECT_TRUE(requests("stone_inlay", 107).empty());
    errors();
}

TEST_F(Enchanting, StaysWhereItIsWhenTheRecordNamesJewelryOrAnotherPosition)
{
    gems().holes[robe] = {{{7380, 0, 1}}};
    // The server names a necklace as the last position, which this page does not show, so it has
    // to start with the weapon.
    gems().lastPosition = -40;
    put(0, red1);
    visit(enchanting);
    EXPECT_EQ(read("curEquipPosName_lbl"), "武器宝石");
    silenceServer();
    press("hole2/hole_btn");
    press("-6/bg_btn");
    EXPECT_EQ(read("curLevel_lbl"), "当前附魔等级：1");
    // This record is for the necklace and must not replace the robe that is on display.
    replyToWindow(17, 1, gems().record(-40, 0));
    EXPECT_EQ(read("curLevel_lbl"), "当前附魔等级：1");
    EXPECT_EQ(requests("stone_inlay", 101).size(), 1);
}

TEST_F(Enchanting, ALateRecordLeavesTheChosenPositionAndASecondTapPaysNothing)
{
    gems().holes[weapon] = {{{red4, 0, 1}}};
    gems().holes[robe] = {{{7380, 0, 1}}};
    give(dust, 9);
    visit(enchanting);
    silenceServer();
    press("-6/bg_btn");
    // The weapon's record arrives after the robe was chosen. The two taps then follow each other
    // with no answer between them, and the attempt must name the robe.
    replyToWindow(17, 1, gems().record(weapon, 0));
    tap("operate_btn");
    press("operate_btn");
    EXPECT_EQ(sent<Msg_C2S_StoneEnchant>("stone_inlay", 107)->nPos, robe);
}

TEST_F(Enchanting, AnAttemptNeedsAMaterialOfTheLevelThatIsShown)
{
    gems().holes[weapon] = {{{red4, 0, 1}}};
    give(dust, 9);
    visit(enchanting);
    silenceServer();
    // The row's key joins the gem type and the level: 1000 and 2 give 10000002. With no material
    // listed for level 2, the dust chosen at level 1 must not be sent.
    row(JsonDB::StoneEnchantDBDict, 10000002)._consume.clear();
    gems().holes[weapon] = {{{red4, 0, 2}}};
    replyToWindow(17, 1, gems().record(weapon, 0));
    press("operate_btn");
    EXPECT_TRUE(requests("stone_inlay", 107).empty());
}

TEST_F(Enchanting, GemsStandBesideEachWornPieceAndFollowTheirChanges)
{
    constexpr int32_t bag = 1041, stranger = 77;
    visit(bag);
    const auto bar = shown<EquipGemBar>();
    EXPECT_FALSE(bar->spriteEffect1->node()->active());
    gems().holes[weapon] = {{{red1}, {}, {}, {red5}}};
    part<sandbox::GemServer>().tell(session(), weapon);
    frames();
    EXPECT_EQ(bar->spriteEffect1->spriteName() + ' ' + bar->spriteEffect4->spriteName(),
              "Blue3 Red3");

    const auto other = make<InterMsg::InterGhost>();
    other->mGhostJob = 102;
    const auto inlaid = make<InterMsg::EquipGemInfo>();
    inlaid->mHoldItemId1 = red3;
    // Another player's gems are filed under job * 100 minus the position, here 102 * 100 + 4 =
    // 10204.
    other->mEquipGemInfoDic.set(other->mGhostJob * 100 - weapon, inlaid);
    Global::mInterClient->mMap->mMiniGhosts.set(stranger, other);
    bar->SetTargetID(stranger);
    EXPECT_EQ(bar->spriteEffect1->spriteName(), "Yellow3");
    // The stranger has no fourth gem, so what the hero's own gem drew there has to be cleared.
    EXPECT_FALSE(bar->spriteEffect4->node()->active());
    EXPECT_FALSE(bar->texture4->mainTexture());
}

}
