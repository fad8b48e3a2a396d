/*
 * Checks the texts that float over actors: damage, healing, experience and buffs, and the fixed
 * lines with guild, couple and owner names. Most tests hand values to an actor's
 * playerTextManager, let frames pass and compare the labels that are in flight. Labels come from
 * FightLabelManager, which limits how many of a kind exist at once, so a test that leaves some
 * flying changes what the next step sees.
 */
#include "actors/overlay/player3d_text_manager.h"
#include "actors/overlay/player3d_title_manager.h"
#include "combat/damage_text/rising_text.h"
#include "engine/widgets/label.h"
#include "protocol/records/notices.h"
#include "tests/combat/fighting.h"

namespace {

using testing::ElementsAre;
using Kind = FightLabelManager::LabelType;

struct RisingTexts : Fighting {
    List<Ref<RisingText>> flying() const
    {
        const List<Ref<RisingText>> labels = root->allBelow<RisingText>();
        // A label scaled to 0 is still in the tree but cannot be seen, so it does not count as
        // flying.
        labels.removeIf(
            [](const Ref<RisingText>& label) { return label->node()->localScale().x == 0; });
        return labels;
    }
    Lines words() const
    {
        Lines lines;
        for (const Ref<RisingText>& label : flying())
            lines.push_back(label->labelQuill->text());
        // Sorting makes the result independent of the order of the labels in the tree; expected
        // lists have to be sorted as well.
        std::ranges::sort(lines);
        return lines;
    }
    Ref<RisingText> play(Kind kind) const
    {
        // Get() yields nothing once the kind is used up, and that empty result is passed on for
        // the caller to test.
        const Ref<RisingText> label = FightLabelManager::Instance->Get(kind);
        if (label) {
            label->node()->setParent(root);
            label->Play(false);
        }
        return label;
    }
};

TEST_F(RisingTexts, TellTheKindOfABlow)
{
    const Ref<Player3D> foe = dummy(32, 30), self = &me();
    // Flags are not plain bits: 21, 22 and 23 each name a text of their own although they contain
    // 1 or 2. Attacker type 504 outranks the critical flag and drops its prefix. A miss is told
    // when the hero struck or was struck, but not between others, and flag 4 shows nothing.
    const struct {
        Ref<Player3D> victim;
        uint32_t attacker;
        int32_t flags, attackerType;
        Kind kind;
        const char* text;
    } blows[] = {
        {foe, hero().mID, 0, 0, Kind::otherCutHp, "-42"},
        {self, 5, 0, 0, Kind::mainCutHp, "-42"},
        {foe, 5, 1, 0, Kind::shenSheng, "神圣-42"},
        {foe, 5, 2, 0, Kind::crit, "暴击-42"},
        {foe, 5, 8, 0, Kind::poJia, "破甲-42"},
        {foe, 5, 21, 0, Kind::soulDuanHunDmg, "断魂-42"},
        {foe, 5, 22, 0, Kind::soulLongYin, "龙吟-42"},
        {foe, 5, 23, 0, Kind::soulQieGeDmg, "切割-42"},
        {foe, 5, 2, 504, Kind::slave, "-42"},
        {self, 5, 32, 0, Kind::miss, "闪避"},
        {foe, hero().mID, 32, 0, Kind::miss, "闪避"},
        {foe, 5, 32, 0, {}, nullptr},
        {foe, 5, 4, 0, {}, nullptr},
    };
    for (const auto& blow : blows) {
        SCOPED_TRACE(blow.flags);
        blow.victim->playerTextManager->AddInjuryTextList(-42, blow.attacker, false, blow.flags,
                                                          blow.attackerType);
        ASSERT_EQ(words(), blow.text ? Lines{blow.text} : Lines{});
        if (blow.text) {
            EXPECT_EQ(flying()[0]->labelType, blow.kind);
        }
        // Long enough for the text to vanish, so the next blow starts with an empty queue and
        // appears at once.
        pass(1.1);
    }
}

TEST_F(RisingTexts, FollowOneAnotherAlsoAfterTheActorWasHidden)
{
    const Ref<Player3D> foe = dummy(32, 30);
    // Three blows in one frame are queued: the second text is out by frame 13 and the third by
    // frame 23, so they do not cover each other.
    for (const int64_t damage : {1, 2, 3})
        foe->playerTextManager->AddInjuryTextList(damage, 5, false, 0, 0);
    frames(8);
    EXPECT_THAT(words(), ElementsAre("1"));
    frames(5);
    EXPECT_THAT(words(), ElementsAre("1", "2"));
    frames(10);
    EXPECT_THAT(words(), ElementsAre("1", "2", "3"));

    // Hiding the actor must drop the old texts and leave the queue usable; 4 then shows without
    // any delay.
    foe->node()->setActive(false);
    pass(1);
    foe->node()->setActive(true);
    foe->playerTextManager->AddInjuryTextList(4, 5, false, 0, 0);
    EXPECT_THAT(words(), ElementsAre("4"));
}

TEST_F(RisingTexts, TellHealingExperienceAndBuffs)
{
    Player3DTextManager& texts = *me().playerTextManager;
    // A change of 0 health and a gain of 0 experience produce no text. The rate 1000 adds no
    // bracket, while 1005 adds "(+1%)".
    texts.AddHPChangeText(0);
    texts.AddHPChangeText(55);
    texts.AddExpText(0, 1000, "E");
    texts.AddExpText(120, 1005, "E");
    texts.AddExpText(130, 1000, "E");
    SkillBuffFlyPicture fury;
    fury.nTypeId = 1;
    texts.AddCombatUISkillFlyPicture(fury);
    texts.AddQuillSkillFlyPicture(fury);
    frames(12);
    EXPECT_THAT(words(),
                ElementsAre("+55", "战意", "战意", "经验+120[bdf029] (+1%)[-]", "经验+130"));
    pass(1.2);
    EXPECT_THAT(words(), ElementsAre());
}

TEST_F(RisingTexts, GainsOfExperienceKeepALineApart)
{
    me().playerTextManager->AddExpText(120, 1000, "E");
    me().playerTextManager->AddExpText(130, 1000, "E");
    frames(15);
    const List<Ref<RisingText>> gains = flying();
    ASSERT_EQ(gains.size(), 2);
    // Both gains start together, so their distance must be at least one label height to stay
    // readable.
    EXPECT_GE(std::abs(gains[0]->node()->localPosition().y - gains[1]->node()->localPosition().y),
              gains[0]->labelQuill->height());
}

TEST_F(RisingTexts, AreTenOfAKindHoweverTheyEnd)
{
    // One label is switched off in mid-flight, one is destroyed, and one ends properly before it
    // is switched off. All three must give their place back within a frame, or fewer than ten
    // could be played below.
    const Ref<RisingText> hidden = play(Kind::crit), destroyed = play(Kind::crit),
                          parked = play(Kind::crit);
    parked->EndStage();
    parked->node()->setActive(false);
    hidden->node()->setActive(false);
    destroy(destroyed->node());
    frames(1);

    for (int i = 0; i < 10; ++i)
        ASSERT_TRUE(play(Kind::crit));
    EXPECT_FALSE(play(Kind::crit));
    EXPECT_EQ(flying().size(), 10);
    // The limit holds per kind: a miss still plays while critical hits are used up.
    EXPECT_TRUE(play(Kind::miss));
}

TEST_F(RisingTexts, LinesOverAHeadKeepTheirFirstColourUntilTheyAreClosed)
{
    const auto titles = make<Player3DTitleManager>();
    titles->Init(&me());
    titles->ShowGuildName("青云", 0xff0000);
    // A second call changes the words but not the colour, so the label stays 0xff0000.
    titles->ShowGuildName("碧海", 0x00ff00);
    titles->ShowCoupleName("阿青", 0);
    titles->ShowPetOwnerName("云游");
    const Ref<Label> guild = titles->GetObjGuildName()->component<Label>();
    EXPECT_EQ(guild->text(), "碧海");
    EXPECT_EQ(guild->color(), Color::fromHex(0xff0000));

    titles->ClosewPetOwnerName();
    // Closing one line removes its key from headgearText and leaves the other two; Release() then
    // clears the rest and hides the labels.
    EXPECT_THAT(me().headgearText.keys().view(), ElementsAre("gangsName", "coupleName"));
    titles->Release();
    EXPECT_TRUE(me().headgearText.empty());
    EXPECT_FALSE(guild->node()->activeInTree());
}

}
