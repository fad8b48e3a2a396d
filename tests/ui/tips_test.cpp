/*
 * Checks the skill tip panel and the short notice lines, with time moved on by hand. The skill
 * tests fill one shared SkillTipParam, open the panel with it and compare its labels, height and
 * buttons. The line tests step the clock in small pieces and look at where a label is and whether
 * it still exists. A Ref turns false once its object is destroyed, which is how the tests see that
 * a panel or line has gone.
 */
#include "boot/preload/net_loader_master.h"
#include "combat/skill_tip/pub_skill_tip_panel_data.h"
#include "combat/skill_tip_param.h"
#include "engine/assets/resource.h"
#include "engine/base/clock.h"
#include "engine/scene/scene.h"
#include "tests/kit/screen.h"
#include "ui/tips/notice_places.h"
#include "ui/tips/tips_label.h"

using InterMsg::InterSkill;
using testing::ElementsAre;

namespace {

class SkillTip : public Screen {
protected:
    SkillTip() { InterSource::NetLoaderMaster::SetDBGlobalDic(); }

    Ref<PubSkillTipPanelData> open(const Value& with)
    {
        // A panel that is still open would keep a second one of the same name from opening, so the
        // last row's panel has to go first.
        UIManager::CloseAll();
        UIManager::Open("pubskilltippanel", with);
        App::step(0.02);
        return root->below<PubSkillTipPanelData>();
    }
    // Returns the label's text, or nothing if the label is hidden.
    static Text seen(const Ref<Label>& label)
    {
        return label->node()->activeInTree() ? Label::strip(label->text()) : "";
    }

    const Ref<SkillTipParam> param = make<SkillTipParam>();
};

TEST_F(SkillTip, ShowsTheLevelAndWhatFollowsIt)
{
    const auto breath = [](const char* level, const char* damage) {
        return Text("[Lv.") + level + "]灵宠喷出烈焰，对目标附近的敌人造成" + damage +
               "%攻击的伤害。";
    };
    const auto shield = [](const char* level, const char* share) {
        return Text("[Lv.") + level + "]受到的伤害降低" + share + "%。";
    };
    const Text first = breath("1", "160"), second = breath("2", "190"), last = breath("3", "220");
    // Level 0 of the active skill 941 shows the text of level 1, while the buff 12 has a text of
    // its own for level 0. The buff shows its next level even where wantsNext is false; the active
    // skill doesn't. The height follows from this: 588 with a next text, 424 at level 0, otherwise
    // 320. The mark stands at the last level, 3 for the skill and 2 for the buff, and an unknown
    // id leaves the texts empty.
    const struct {
        InterSkill::ESkillType type;
        int32_t id, level;
        bool wantsNext;
        Text levelText, now, next;
        int height;
        bool isMarked, isUsable;
    } cases[] = {
        {InterSkill::Active, 941, 0, true, "未激活", first, "", 424, false, false},
        {InterSkill::Active, 941, 1, true, "LV1", first, second, 588, false, false},
        {InterSkill::Active, 941, 1, false, "LV1", first, "", 320, false, false},
        {InterSkill::Active, 941, 3, true, "LV3", last, "", 320, true, false},
        {InterSkill::Active, 9999, 0, true, "", "", "", 424, false, false},
        {InterSkill::Buff, 12, 0, true, "未激活", shield("0", "5"), "", 424, false, true},
        {InterSkill::Buff, 12, 1, false, "LV1", shield("1", "5"), shield("2", "8"), 588, false,
         true},
        {InterSkill::Buff, 12, 2, true, "LV2", shield("2", "8"), "", 320, true, false},
    };
    // Set for the whole table, so that the use button depends on type and level alone: it shows
    // for the buff at level 0 and nowhere else.
    param->callBack = [] {};
    for (const auto& row : cases) {
        // As row is a reference into the array, the difference is its index, and a failure names
        // the row.
        SCOPED_TRACE(&row - cases);
        param->skillType = row.type;
        param->skillID = row.id;
        param->skillLevel = row.level;
        param->showIsNextLvDesc = row.wantsNext;
        const auto view = open(param);
        EXPECT_EQ(seen(view->level_lbl), row.levelText);
        EXPECT_EQ(seen(view->desc_lbl), row.now);
        EXPECT_EQ(seen(view->nextDesc_lbl), row.next);
        EXPECT_EQ(view->bg_spr->height(), row.height);
        EXPECT_EQ(view->maxLevel_go->active(), row.isMarked);
        EXPECT_EQ(view->use_btn->node()->active(), row.isUsable);
        // Looks at the raw text, because seen() strips the markup in which these codes would
        // stand.
        EXPECT_THAT(view->desc_lbl->text(), testing::Not(testing::ContainsRegex("078707|66FF00")));
    }
}

TEST_F(SkillTip, ClosesItsConditionsUpAndStaysOpenWhenUsed)
{
    int uses = 0;
    param->skillType = InterSkill::Buff;
    param->skillID = 12;
    // The first condition is left unset, so the second has to move up to y = 0.
    param->condition2Text = "灵宠达到30级";
    param->callBack = [&] { ++uses; };
    const auto view = open(param);
    EXPECT_EQ(seen(view->title_lbl), "激活条件");
    EXPECT_EQ(seen(view->condition2_lbl), "灵宠达到30级");
    EXPECT_EQ(view->condition2_lbl->node()->localPosition().y, 0);
    // One tap on the button and one on the text must give a single use, and neither may close the
    // panel.
    tap(view->use_btn->node());
    tap(view->desc_lbl->node());
    EXPECT_EQ(uses, 1);
    ASSERT_TRUE(view);
    tap(view->close_btn->node());
    EXPECT_FALSE(view);

    EXPECT_EQ(seen(open(941)->name_lbl), "") << "a wrong parameter leaves it empty";
}

class TipLine : public Screen {};

TEST_F(TipLine, RisesForASecondAndStaysUntilItIsReadOrAnotherComes)
{
    const auto lasting = instantiate(builtin<Node>("tipslabel"), root)->component<TipsLabel>();
    const auto rising = instantiate(builtin<Node>("tipslabel"), root)->component<TipsLabel>();
    const auto fading = instantiate(builtin<Node>("tipslabel"), root)->component<TipsLabel>();
    // Signing out from the start, this line must be gone before the 75 steps are over.
    fading->startRoutine(fading->Signout());
    // 75 steps of 0.01 make 0.75 s, three quarters of the one second in which a line rises.
    for (int frame = 0; frame < 75; ++frame)
        App::step(0.01);
    const auto [from, to] = noticePlaces::gain(0);
    EXPECT_NEAR(rising->node()->localPosition().y, from.y + (to.y - from.y) * 0.75f, 3);
    EXPECT_FALSE(fading);
    // Shortens the life of the line: it is still there 0.1 s later but gone after 0.4 s. The
    // untouched one is there at 0.75 + 0.1 + 0.3 + 1 = 2.15 s and gone at 2.65 s.
    rising->makeRoom();
    pass(0.1);
    EXPECT_TRUE(rising);
    pass(0.3);
    EXPECT_FALSE(rising);
    pass(1);
    EXPECT_TRUE(lasting);
    pass(0.5);
    EXPECT_FALSE(lasting);
}

TEST_F(TipLine, EffectPlaysAndPausesAlsoWhileTheGameStands)
{
    const Ref<Node> node = Node::create("effect", root);
    const auto sprite = node->add<Sprite>();
    const auto effect = node->add<TipsEffectUV>();
    effect->mEffectSprites = {sprite};
    effect->mHead = "f";
    effect->mCount = 2;
    // The times lie just under whole steps of 0.1 s, so that rounding can't move a change to the
    // next step: 0.09 gives a new picture at each step, 0.39 ends the play after four and 0.29
    // ends the pause at the third.
    effect->mSpeed = 0.09f;
    effect->mEffectPlayTimeCount = 0.39f;
    effect->mDelay = true;
    effect->mDelayTime = 0.29f;
    Clock::setTimeScale(0);
    std::vector<Text> pictures;
    for (int frame = 0; frame < 8; ++frame) {
        App::step(0.1);
        pictures.push_back(sprite->enabled() ? sprite->spriteName() : "-");
    }
    Clock::setTimeScale(1);
    // The count of 2 is the last index, so three pictures take turns. Four steps show f0, f1, f2,
    // f0, two are hidden, and the play begins again at f0.
    EXPECT_THAT(pictures, ElementsAre("f0", "f1", "f2", "f0", "-", "-", "f0", "f1"));
}

}
