/*
 * Tests small parts of panels: the power number, the globe, the reward item, the attribute rows
 * and the price row. Each test gives a part its values, lets frames or loads pass where needed,
 * and reads its labels, material or nodes. Power and globe change over many frames, so some tests
 * hide the panel or set a new value while a change is still running.
 */
#include "engine/assets/resource.h"
#include "engine/render/renderer.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "tests/kit/screen.h"
#include "tests/ui/hearer.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/rows/attribute_rows.h"
#include "ui/rows/price_row.h"
#include "ui/rows/pub_percentage.h"
#include "ui/rows/pub_power.h"
#include "ui/rows/reward_item.h"

namespace {

using Rows = Screen;

TEST_F(Rows, PowerShowsItsChangeForTwoSeconds)
{
    const auto power = Global::uiMsgReceive->AddPubPower(panel, 1000);
    const Ref<Label> change = power->add_lbl;
    EXPECT_EQ(change->text(), "");
    power->SetPower(1250, true);
    frames(45);
    EXPECT_EQ(change->text(), "[0EFF43]+250");
    EXPECT_EQ(change->alpha(), 1);
    // The change is fully visible after 45 frames, half faded after 75 and gone after 105.
    frames(30);
    EXPECT_NEAR(change->alpha(), 0.5, 0.05);

    // The change counts from the last power and not from the first: 1200 - 1250 = -50. It also
    // starts the time anew, so alpha is back at 1.
    power->SetPower(1200, true);
    frames(45);
    EXPECT_EQ(change->text(), "[F0451E]-50");
    EXPECT_EQ(change->alpha(), 1);
    frames(60);
    EXPECT_EQ(change->text(), "");
    EXPECT_EQ(power->powerLabel->text(), "1200");
}

TEST_F(Rows, GainedPowerFadesThoughItIsToldAgain)
{
    const auto power = Global::uiMsgReceive->AddPubPower(panel, 1000);
    power->SetPower(1030, true);
    frames(45);
    // The same power again must neither replace +30 by a change of 0 nor start the fade anew: 45
    // and 60 frames together still end it.
    power->SetPower(1030, true);
    EXPECT_EQ(power->add_lbl->text(), "[0EFF43]+30");
    frames(60);
    EXPECT_EQ(power->add_lbl->text(), "");

    power->SetPower(1060, true);
    // Hiding the tab ends the change for good, and telling the same power again doesn't bring it
    // back.
    panel->setActive(false);
    panel->setActive(true);
    power->SetPower(1060, true);
    EXPECT_EQ(power->add_lbl->text(), "") << "its tab was hidden while it faded";
}

TEST_F(Rows, PowerOnAHiddenTabIsThereWhenThatIsShown)
{
    panel->setActive(false);
    const auto power = Global::uiMsgReceive->AddPubPower(panel, 1000);
    power->SetPower(1250, true);
    panel->setActive(true);
    EXPECT_EQ(power->powerLabel->text(), "1250");
    EXPECT_EQ(power->add_lbl->text(), "");
}

TEST_F(Rows, GlobeFillsAlsoWhenItWasHiddenMeanwhile)
{
    const auto globe = show<PubPercentageData>("pubpercentage");
    globe->SetPercentageNum(50);
    // Parts go from 0 to 255 here and from 0 to 1 in the material, so 255 becomes 1.
    globe->SetHighColor(255, 0, 0, 255);
    frames(20);
    const auto liquid = globe->node()->findBelow("0_high")->component<Renderer>()->material();
    const Ref<Node> surface = globe->node()->findBelow("rippleParent");
    EXPECT_EQ(liquid->color("_node_1927"), (Color{1, 0, 0, 1}));
    EXPECT_LT(liquid->number("_height"), 0.2);
    // A new depth in the middle of the filling must not stop it or lose the material that the test
    // holds.
    globe->SetDepth(3);
    frames(120);
    // The height is not the plain share: 50 percent ends near 0.555.
    EXPECT_NEAR(liquid->number("_height"), 0.555, 0.01);
    EXPECT_NEAR(surface->localPosition().y, 0, 0.61);
    EXPECT_FLOAT_EQ(surface->localScale().x, 1.03f);

    globe->SetPercentageNum(100);
    frames(80);
    // A full globe has no surface to show.
    EXPECT_FALSE(surface->active());

    globe->SetPercentageNum(0);
    globe->SetPercentageNum(80);
    frames(20);
    // The rise towards 80 must be given up, or it would end above 0. The surface stays active at 0
    // but has no width.
    globe->SetPercentageNum(0);  // the globe is still filling
    frames(60);
    EXPECT_EQ(liquid->number("_height"), 0);
    EXPECT_TRUE(surface->active());
    EXPECT_EQ(surface->localScale(), Vec3(0, 1, 1));
}

TEST_F(Rows, RewardShortensLargeCounts)
{
    const auto reward = show<RewardItem>("rewarditem");
    // From 10000 on, counts are given in units of ten thousand (w), and large ones in units of a
    // hundred million (e): 250000000 / 100000000 = 2.5. A count of 0 leaves the label empty, while
    // text that is no number shows as 0.
    for (const auto& [count, shown] : {std::pair("9999", "9999"),
                                       {"10000", "1.0w"},
                                       {"12345", "1.2w"},
                                       {"250000000", "2.5e"},
                                       {"0", ""},
                                       {"many", "0"}}) {
        reward->AutoSetData(4001, count);
        EXPECT_EQ(reward->NumLab->text(), shown);
    }
}

TEST_F(Rows, RewardShowsTheItemThatItWasGivenLast)
{
    const ValueList tips = hear("MatItemTip_Show_Tip");
    const auto reward = show<RewardItem>("rewarditem");
    reward->AutoSetData(4001, "1");
    EXPECT_TRUE(reward->mLoading->active());
    load();
    reward->AutoSetData("data/i/4002", "中级经验丹", "2");
    // The unknown item must change nothing, so picture, frame and count stay those of 4002.
    reward->AutoSetData(999, "3");  // an item that the client doesn't know
    load();
    EXPECT_FALSE(reward->mLoading->active());
    EXPECT_EQ(reward->Img->mainTexture(), UITextureManager::Instance().texDic.at("data/i/4002"));
    EXPECT_EQ(reward->mEffectSP->spriteName(), "head_kuang03");
    EXPECT_EQ(reward->NumLab->text(), "2");

    tap(reward->Img->node());
    // After this the second tap must tell nothing, which is why only one tip is expected.
    reward->setEmpty();
    tap(reward->Img->node());
    ASSERT_EQ(tips.size(), 1);
    // No id was given for this item, so 4002 must have been found from its path or name.
    EXPECT_EQ(tips[0].to<ValueMap>().at("typeid"), Value(4002));
}

TEST_F(Rows, AttributeShowsWhatItGains)
{
    const auto row = show<CommonSingleAttrItemData>("commonsingleattritem");
    const auto critical = make<CommonAttrData>(7, 1250);
    row->InitData(critical, false, 1234, 0, true, "[00ff00]");
    // The value is in hundredths of a percent: 1250 / 100 = 12.50.
    EXPECT_THAT(row->attr_lbl->text(), testing::EndsWith("率 [d57222]12.50%"));
    // With the flag set, the gain is a percentage with one decimal, so 1234 gives 12.3%; the next
    // call leaves the flag out and gets the bare number.
    EXPECT_EQ(row->addAttr_lbl->text(), "[00ff00]12.3%");
    row->InitData(critical, false, 1234, 60);
    EXPECT_EQ(row->addAttr_lbl->text(), "1234");
    EXPECT_EQ(row->attr_lbl->width(), 60);
    row->InitData(critical);
    EXPECT_FALSE(row->addAttr_lbl->node()->active());

    const auto pair = show<CommonAttrItemData>("commonattritem");
    pair->InitData(critical, critical);
    // The row is used again with a text alone and no right half, so the values of the first call
    // must be wiped.
    pair->InitData(make<CommonAttrData>(Text("特效")), nullptr);
    EXPECT_EQ(Label::strip(pair->attrLeft_lbl->text()), "特效");
    for (const auto& label :
         {pair->attrLeftValue_lbl, pair->attrRight_lbl, pair->attrRightValue_lbl})
        EXPECT_EQ(label->text(), "");
}

TEST_F(Rows, PriceReachesATargetThatAsksForNothingElse)
{
    const auto row = show<Item>("pricerow");
    const auto shop = add<Hearer>();
    // Only the target is set, so the tap itself must find the Hearer on that node.
    row->target = shop->node();
    tap(row->node());
    EXPECT_THAT(shop->heard.view(), testing::ElementsAre("100"));
}

}
