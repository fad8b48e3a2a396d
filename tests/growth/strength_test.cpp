/*
 * Checks how a hero's power, attributes and health follow from what he has grown, with the local
 * server answering. The server keeps a power for each feature; together they make the hero's
 * total, with which his health, attack and defence grow, and BonusServer adds percentages. The
 * tests either change the role's state directly and have the server tell it again, or send a
 * request as the client would and measure the gain. A change made directly stays unknown to the
 * client until it is told, and frames() lets the news arrive.
 */
#include "core/global.h"
#include "equipment/common/equip_pos.h"
#include "messages/AllTargetSpace.h"
#include "messages/DragonGod.h"
#include "messages/GodPowerEquip.h"
#include "messages/GodSkill.h"
#include "messages/Wing.h"
#include "messages/funcsystem.h"
#include "messages/genius.h"
#include "protocol/records/ghost.h"
#include "sandbox/activities/offers/timed_offer_server.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/growth/artifacts/treasure_box_server.h"
#include "sandbox/growth/dragon_gods/dragon_god_server.h"
#include "sandbox/growth/god_skills/god_skill_server.h"
#include "sandbox/growth/gods/gods_server.h"
#include "sandbox/growth/innate_skills/innate_skill_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/growth/spirit_pets/spirit_pet_server.h"
#include "sandbox/growth/talismans/talisman_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/land.h"
#include "tables/DragonGodBallSuitDB.h"
#include "tables/GodPowerEquipSuitDB.h"
#include "tables/pet_baseDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/attribute_lines.h"

using sandbox::Bonus, sandbox::BonusServer, sandbox::FeaturePowers, sandbox::CharacterServer,
    sandbox::HealthServer, sandbox::Kennel;
using testing::ElementsAre;

namespace {

// How growing strengthens a hero of the local world, a veteran whose pets have no stars yet.
struct Strength : Playing {
    // Entering with nobody leaves time to prepare the role. The stars have to go before he enters,
    // since they would already bring bonuses that the tests mean to win one by one.
    Strength() : Playing(Nobody)
    {
        const sandbox::Role role = createRole(Veteran);
        for (auto& [id, pet] : role.state<Kennel>().pets)
            pet.stars = 0;
        enterAs(role);
    }
    void gain(int64_t power) const
    {
        // The power piles up under a single entry, so a later call adds to the earlier ones. A
        // negative amount takes some away, and 0 merely has the server work out and tell the
        // attributes anew.
        session().role->state<FeaturePowers>().byFeature["of the test"] += power;
        part<CharacterServer>().tellAttributes(session());
        frames();
    }
    // Full health, attack and defence, in the order in which the tests list their numbers.
    std::vector<int64_t> body() const { return {hero().mMaxHp, hero().power, hero().denfence}; }

    // Returns the power that the hero gains by a request.
    int64_t gainBy(const char* system, int32_t number, const Value& wish) const
    {
        // The total counts everything that changes in these frames, so whatever a test has
        // prepared must be told beforehand, or it would pass for a gain of this request.
        const int64_t before = hero().mAllce;
        Global::SendLuaMsg(system, number, wish);
        frames();
        return hero().mAllce - before;
    }
};

// Builds a request with one field filled. The message type follows from the pointer to the field,
// so the caller names it once: about(&genius::C_S_Genius_Upgrade::nBuffTypeID, 71) makes a
// genius::C_S_Genius_Upgrade. Further fields are set on the result.
template<class Message>
Ref<Message> about(int32_t Message::* field, int32_t id)
{
    const auto wish = make<Message>();
    (*wish).*field = id;
    return wish;
}

}

TEST_F(Strength, TwiceThePowerMakesTheVeteranTwiceAsStrong)
{
    EXPECT_THAT(body(), ElementsAre(30900, 3040, 1500)) << "as his level does";
    gain(hero().mAllce);
    EXPECT_THAT(body(), ElementsAre(61800, 6080, 3000));
    EXPECT_EQ(hero().mHp, 61800);

    // Of 61800 this leaves 11800. The total has doubled by now, so half of it is what was gained,
    // and losing it lowers the full health by 30900. That is more than he has left, and his health
    // stops at 1.
    part<HealthServer>().hurt(session(), 50000, {});
    gain(-hero().mAllce / 2);
    EXPECT_THAT(body(), ElementsAre(30900, 3040, 1500));
    EXPECT_EQ(hero().mHp, 1) << "nobody dies of taking something off";
}

TEST_F(Strength, APromiseInPercentRaisesWhatItNames)
{
    gain(hero().mAllce);
    part<BonusServer>().add([](const sandbox::Role&, Bonus kind) {
        return kind == Bonus::Health    ? 10
               : kind == Bonus::Attack  ? 20
               : kind == Bonus::Defence ? 30
                                        : 0;
    });
    // Adding a bonus tells the client nothing, hence this call. The doubled 61800, 6080 and 3000
    // grow by 10, 20 and 30 percent to 67980, 7296 and 3900; three different shares would show a
    // mix-up.
    gain(0);
    EXPECT_THAT(body(), ElementsAre(67980, 7296, 3900));
}

TEST_F(Strength, TheStarsOfHisFirstPetRaiseHisAttack)
{
    constexpr int32_t fox = sandbox::PetServer::firstPet;
    // Otherwise the pet's own attributes, which grow with its stars, would raise his attack too.
    row(JsonDB::pet_baseDBDict, fox)._base_attr = "";
    const auto attackWith = [&](int32_t stars) {
        session().role->state<Kennel>().pets[fox].stars = stars;
        part<sandbox::PetServer>().tellStrength(session(), fox);
        frames();
        return hero().power;
    };
    // The two calls may run in either order, which does no harm as both set the stars and have
    // them told before they read the attack. Without the cast the whole numbers would divide to 1.
    // Attack is a whole number, so the ratio is only close to 1.09.
    EXPECT_NEAR(double(attackWith(4)) / attackWith(0), 1.09, 0.001);
}

TEST_F(Strength, FeaturesHelpInFightsAsTheirTextsSay)
{
    const sandbox::Role& role = *session().role;
    auto& rings = role.state<sandbox::SpiritPets>().ends;
    auto& pets = role.state<Kennel>().pets;
    auto& gods = role.state<sandbox::Gods>().won;
    auto& boxes = role.state<sandbox::TreasureBoxes>().levels;
    auto& godSkills = role.state<sandbox::GodSkillState>().skills;
    // Replaces whatever the role had of this dragon god, with the same number of stars at all four
    // places.
    const auto awaken = [&](int32_t dragon, int32_t stars) {
        role.state<sandbox::DragonGods>().byGod[dragon] = {
            .stars = {{1, stars}, {2, stars}, {3, stars}, {4, stars}}, .isAwake = true};
    };
    // The order matters, as nothing won is taken back. Naming a key such as gods[2] already
    // creates the entry, and that alone is the deed in some rows. Were the row that sets its step
    // moved up, the god would already be there when its protection is measured, and the difference
    // would be 0.
    const std::tuple<const char*, Bonus, int32_t, std::function<void()>> promises[] = {
        {"赤焰灵环", Bonus::DamageToMonsters, 5, [&] { rings[2]; }},
        {"霜月灵环", Bonus::Protection, 8, [&] { rings[3]; }},
        {"坚甲", Bonus::Protection, 4, [&] { pets[2].stars = 1; }},
        {"灵目", Bonus::Accuracy, 6, [&] { pets[5].stars = 3; }},
        {"静水", Bonus::Protection, 3, [&] { gods[2]; }},
        {"回澜", Bonus::Damage, 4, [&] { gods[2].step = 1; }},
        {"焚天", Bonus::Damage, 2, [&] { awaken(1, 2); }},
        {"覆海", Bonus::Protection, 3, [&] { awaken(2, 1); }},
        {"裂空", Bonus::DamageToMonsters, 4, [&] { awaken(3, 1); }},
        {"惊雷", Bonus::DamageToBosses, 25, [&] { awaken(4, 5); }},
        {"玄武守护", Bonus::Protection, 8, [&] { boxes[3] = 6; }},
        {"炽羽", Bonus::Damage, 6, [&] { godSkills[101].level = 2; }},
        {"沧月", Bonus::Protection, 20, [&] { godSkills[202].level = 2; }}};
    for (const auto& [promise, kind, percent, win] : promises) {
        // Measured afresh for each promise, so that what the earlier rows or the veteran himself
        // brought to the same kind cancels out.
        const int32_t before = part<BonusServer>().of(role, kind);
        win();
        EXPECT_EQ(part<BonusServer>().of(role, kind) - before, percent) << promise;
    }
}

TEST_F(Strength, TheVeteransPowerCountsAllThatHeHas)
{
    const auto& powers = session().role->state<FeaturePowers>().byFeature;
    // A feature without an entry counts as 0 here, so it fails under its own name instead of
    // ending the loop with an exception from at().
    for (const char* feature : {"alchemy", "amulet", "beauties", "dragon balls", "dragon gods",
                                "flowers", "gods", "talents"})
        EXPECT_GT(powers.contains(feature) ? powers.at(feature) : 0, 0) << feature;
}

TEST_F(Strength, WhatHeLearnsAndReachesCountsAtOnce)
{
    constexpr int32_t flame = 1, plume = 101, innateSword = 71, sharpArray = 41, dragon = 1,
                      trigram = 21000;
    const sandbox::Role& role = *session().role;
    // These lines leave the veteran just short of several deeds: the dragon god sleeps, the
    // trigram has its 40 of both kinds but is not raised, and the reward of the road waits to be
    // claimed.
    role.state<sandbox::DragonGods>().byGod[dragon].isAwake = false;
    role.state<sandbox::Refining>().trigrams[trigram].experience = {{100, 40}, {200, 40}};
    role.state<sandbox::TimedOfferServer::Offers>().road = sandbox::TimedOfferServer::ToClaim;
    for (const int32_t position : EquipPos::inTheForge(8))
        sandbox::ForgeServer::strengthened(role.state<sandbox::Belongings>().at(position), 1);
    // Has the prepared state told now, or the first deed would be credited with what the
    // strengthened pieces bring.
    gain(0);
    const auto practice = about(&GodSkill::Msg_C2S_God_Notify_practice::nGodSkillID, flame);
    // What the practice gains is not looked at. It is done before the deeds so that it is not
    // counted as part of learning the passive skill.
    for (int times = 0; times < 2; ++times)
        gainBy("GodSkill", 101, practice);

    const auto raised = about(&Wing::C_S_ClickGossipLevel::nId, trigram);
    // A type of 2 raises the trigram; about() fills one field, so this one is set by hand.
    raised->nType = 2;
    const std::tuple<const char*, int32_t, Value> deeds[] = {
        {"GodSkill", 103,
         about(&GodSkill::Msg_C2S_God_Notify_LearnPassivekill::nGodSkillID, plume)},
        {"genius", 200, about(&genius::C_S_Genius_Upgrade::nBuffTypeID, innateSword)},
        {"matrix", 108, about(&funcsystem::C_S_UpgradeSkill::nSkillTypeID, sharpArray)},
        {"AllTarget", 102, about(&AllTargetSpace::Msg_C2S_AllTarget_Notify_Active::nType, 3)},
        {"DragonGod", 106, about(&DragonGod::C_S_ActDragonGod::nDragonGodId, dragon)},
        {"wing", 201, raised}};
    for (const auto& [system, number, wish] : deeds)
        EXPECT_GT(gainBy(system, number, wish), 0) << system << " " << number;

    // This request carries plain text and goes out by another way than SendLuaMsg, so gainBy()
    // can't send it and the gain is measured here.
    const int64_t before = hero().mAllce;
    Global::mInterClient->LuaMsg("misc", 117, "");
    frames();
    EXPECT_GT(hero().mAllce, before) << "the road to flying up";
}

TEST_F(Strength, TheLastPieceBringsItsSuitAsWell)
{
    constexpr int32_t staff = 400001, leggingsPlace = 18008, firstBall = 250101, ballBag = 24000;
    const auto put = [&](int32_t position, const sandbox::Belongings::Item& item) {
        part<sandbox::BelongingsServer>().put(session(), position, item);
    };
    int64_t won = 0;
    // With the place empty, a piece put on there brings its full worth and not just the difference
    // to an older one.
    put(leggingsPlace, nullptr);
    for (int32_t type = staff; type < staff + 8; ++type) {
        put(0, sandbox::Belongings::makeItem(type));
        // Overwritten in each round, so after the loop it holds the gain of the eighth piece
        // alone, the one that completes the suit.
        won = gainBy("GodPowerEquip", 103, about(&GodPowerEquip::C_S_DressEquip::nEquipId, type));
    }
    // A lower bound: the piece's basic attributes and the suit's fixed ones must be in the gain,
    // and anything else the piece brings may come on top.
    EXPECT_GE(won, Global::ComputeFightByAttri(Global::GetBasicAttribute(staff + 7)) +
                       Attributes(JsonDB::Get_GodPowerEquipSuitDB(1)->_fixedAttr).fightPower());

    const auto wish = about(&DragonGod::C_S_DressDragonGodBall::nDragonGodId, 1);
    // The request names the place in the bag and not the ball, so one message serves for all nine:
    // each new ball is laid at the same place before it is sent.
    wish->nBallPos = ballBag;
    for (int32_t type = firstBall; type < firstBall + 9; ++type) {
        put(ballBag, sandbox::Belongings::makeItem(type));
        won = gainBy("DragonGod", 103, wish);
    }
    // Here the sum is exact: the ninth ball's own power and that of the suit it completes.
    EXPECT_EQ(won, sandbox::Belongings::makeItem(firstBall + 8)->baseData->ce +
                       Attributes(JsonDB::Get_DragonGodBallSuitDB(1001)->_attr).fightPower());
}

TEST_F(Strength, AKillHealsHimByTheShareOfHisInnateSkill)
{
    part<HealthServer>().hurt(session(), 5000, {});
    // Of these two kills one may heal, by a hundredth of his full health. With 30900 that is 309,
    // so he ends at 30900 - 5000 + 309 = 26209; a second healing would show as another 309.
    for (const int32_t type :
         {InterMsg::InterGhost::GHOST_TYPE_MONSTER, InterMsg::InterGhost::GHOST_TYPE_PLANT})
        part<sandbox::InnateSkillServer>().onKill(session(), {.type = type});
    frames();
    EXPECT_EQ(hero().mHp, hero().mMaxHp - 5000 + hero().mMaxHp / 100);
}
