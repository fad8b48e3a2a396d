/*
 * Checks what the client knows of the pets apart from their windows: the dictionary of PetData,
 * the sum of their attributes, the order of the list, the comparison of pieces and the skills lent
 * to the combat pad. PetState tells the messages itself before a silent server. PetsOfTheVeteran
 * instead sends requests and lets the sandbox server answer, so it follows a lent skill all the
 * way to the hero.
 */
#include "main_screen/combat_pad/combat_pad.h"
#include "protocol/records/item.h"
#include "protocol/records/skill.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_feedDB.h"
#include "tests/growth/pets/pet_pages.h"

using LogicLibrary::PetData;
using LogicLibrary::PetSystemLogic;
using testing::ElementsAre;

namespace {

struct PetState : PetPages {
    PetState() : PetPages(Beginner) {}
    // Skill 0 takes the loan back: the state then becomes false together with the type.
    static Ref<Slave::S_C_SlaveBattleSkillState> lent(int32_t pet, int32_t skill)
    {
        const auto state = make<Slave::S_C_SlaveBattleSkillState>();
        state->nSlaveID = pet;
        state->nSkillState = skill != 0;
        state->nSkillBattleTypeID = skill;
        return state;
    }
    static Ref<InterMsg::InterItem> pieceIn(int32_t position, int32_t type)
    {
        const auto piece = make<InterMsg::InterItem>();
        piece->mPosition = position;
        piece->mTypeID = type;
        return piece;
    }
};

// The pets of the veteran, whose requests the local server answers.
struct PetsOfTheVeteran : Playing {};

}

TEST_F(PetState, ANewListKeepsThePetsThatPanelsHold)
{
    keep({{Fox, {3}}});
    // Held across the next lists as a panel would hold it. The object must be filled anew and not
    // replaced, or the panel would go on showing old values.
    const Ref<PetData> fox = pet(Fox);
    keep({{Fox, {7}}, {Turtle, {2}}});
    EXPECT_EQ(fox->state().nLevel, 7);
    EXPECT_EQ(pet(Fox), fox);
    EXPECT_TRUE(pet(Turtle)->isOwned());
    // The fox is missing from this list, so it is no longer owned, but the object that is held
    // must remain usable.
    keep({{Turtle, {2}}});
    EXPECT_FALSE(fox->isOwned());
}

TEST_F(PetState, ARecordWithoutAStateIsLeftOut)
{
    const auto all = make<Slave::S_C_SendActSlaveInfo>();
    // Three records for two pets, and only the last one has a state. The empty record for pet 1
    // must not hide the full one after it, and pet 2 has none and stays unowned.
    for (const int32_t position : {2, 1, 1}) {
        all->slaveList.add(make<Slave::sSlaveInfo>());
        all->slaveList.back()->nPosition = position;
    }
    all->slaveList[2]->slaveExtraDataList = make<Slave::sSlaveExtraData>();
    all->slaveList[2]->slaveExtraDataList->nLevel = 4;
    logic()->InitAllPetData(all);
    EXPECT_EQ(pet(Fox)->state().nLevel, 4);
    EXPECT_FALSE(pet(Turtle)->isOwned());
}

TEST_F(PetState, TheSumFollowsEachChange)
{
    constexpr int32_t life = 1;
    keep({{Fox, {}}, {Turtle, {}}});
    const int64_t both = logic()->AllAtts_dic.at(life);
    // The same list told again must give the same sum; adding to the old sum would double it.
    keep({{Fox, {}}, {Turtle, {}}});
    EXPECT_EQ(logic()->AllAtts_dic.at(life), both);

    const auto change = make<Slave::S_C_SendSlaveAttrSum>();
    change->id = Turtle;
    change->slaveAttrAllList = sandbox::PetServer::attributesAsTold({{life, 50}});
    tell(18, change);
    // Only the share of the turtle is replaced: 300 remain from the fox and 50 are new.
    EXPECT_EQ(logic()->AllAtts_dic.at(life), 350);
}

TEST_F(PetState, LentSkillsStandOnThePadOnceEachAndStayThere)
{
    constexpr int32_t foxFire = 941, shield = 942, bite = 943;
    const auto pad = RotaryContrillers::_instance;
    // Reads the buttons afresh at each call; 0 is an empty one.
    const auto buttons = [&] {
        std::vector<int32_t> skills;
        for (int32_t i = 0; i < 3; ++i)
            skills.push_back(pad->ButtonTrans[RotaryContrillers::firstSoulButton + i]->ButtonID);
        return skills;
    };
    keep({{Fox, {}}, {Turtle, {}}});
    tell(12, lent(Fox, foxFire));
    tell(12, lent(Turtle, shield));
    EXPECT_THAT(buttons(), ElementsAre(foxFire, shield, 0));
    pad->loadSet();
    EXPECT_THAT(buttons(), ElementsAre(foxFire, shield, 0)) << "after a new level";
    EXPECT_TRUE(pad->soulSkillBtn->active());
    // A new skill of the fox takes the place of its old one. It must not move to the third button
    // or push the turtle's skill aside.
    tell(12, lent(Fox, bite));
    EXPECT_THAT(buttons(), ElementsAre(bite, shield, 0));
    tell(12, lent(Fox, 0));
    // With the last loan gone the pad has nothing to offer, so the button for these skills goes
    // too.
    tell(12, lent(Turtle, 0));
    EXPECT_THAT(buttons(), ElementsAre(0, 0, 0));
    EXPECT_FALSE(pad->soulSkillBtn->active());
}

TEST_F(PetState, PetsStandInTheirOrder)
{
    keep({{Fox, {}}, {Turtle, {20}}, {SnowFox, {}}});
    pet(SnowFox)->sSlaveInfo->slaveExtraDataList->nState = 2;
    give(11204, 5);  // as many eggs as the fourth pet takes
    give(11205, 1);  // the fifth pet takes ten eggs
    const List<Ref<PetData>> pets = logic()->petDataDict.values();
    pets.sort([](const Ref<PetData>& one, const Ref<PetData>& other) {
        // The function compares by sign, while sort() wants to know whether the first comes before
        // the second, hence the test for less than 0.
        return PetSystemLogic::SortedPetInfoFunc(one, other) < 0;
    });
    std::vector<int32_t> ids;
    for (const Ref<PetData>& pet : pets)
        ids.push_back(pet->pet_baseDB->_id);
    // First comes the pet that can be hatched, then the owned ones: the one in state 2 and after
    // it the turtle of level 20 before the fox. Pet 5 has one egg of ten and stays behind with pet
    // 6.
    EXPECT_THAT(ids, ElementsAre(4, SnowFox, Turtle, Fox, 5, 6));
}

TEST_F(PetState, ABetterPieceIsOneThatMakesItStronger)
{
    constexpr int32_t claws = 150001, goldenClaws = 150003, collar = 151001, claw = 3301;
    constexpr int32_t foxClaws = 9001;
    keep({{Fox, {}}});
    const auto bag = client->PetItemDic;
    bag.set(8000, pieceIn(8000, claws));
    bag.set(8001, pieceIn(8001, collar));
    // The collar is in the bag too but is of another kind, so the claws are the answer. Measured
    // against their own power they are no gain, and nothing is found.
    EXPECT_EQ(logic()->CheckBetterEquip(0, claw), bag.at(8000));
    EXPECT_EQ(logic()->CheckBetterEquip(PetSystemLogic::powerOf(bag.at(8000)), claw), nullptr);
    EXPECT_TRUE(logic()->CheckLowEquip(Fox, bag.at(8000)));
    // The fox now wears the same claws. An equal piece is no longer better, but the golden ones
    // still are.
    hero().mItems.set(foxClaws, pieceIn(foxClaws, claws));
    EXPECT_FALSE(logic()->CheckLowEquip(Fox, bag.at(8000)));
    EXPECT_TRUE(logic()->CheckLowEquip(Fox, pieceIn(8002, goldenClaws)));
    // The fox has only its first place open. The turtle is not owned, so even its first is locked.
    EXPECT_FALSE(logic()->IsEquipHoleLock(Fox, 0));
    EXPECT_TRUE(logic()->IsEquipHoleLock(Fox, 1));
    EXPECT_TRUE(logic()->IsEquipHoleLock(Turtle, 0));
}

TEST_F(PetsOfTheVeteran, LendTheirSkillAtTheLevelOfTheirStars)
{
    constexpr int32_t foxFire = 941, fox = sandbox::PetServer::firstPet;
    const auto loan = make<Slave::C_S_ReqChangeBattleSkillState>();
    loan->nSlaveID = fox;
    loan->nSetState = 1;
    Global::SendLuaMsg("slave", 108, loan);
    frames();
    EXPECT_EQ(hero().mSkills.at(foxFire)->mLevel, 2);

    sandbox::Kennel::Pet& pet = session().role->state<sandbox::Kennel>().pets.at(fox);
    // Written straight into the state of the server: the training is already full for three stars,
    // so a single feeding brings the next star. The lent skill must then rise to level 3 without
    // being lent again.
    pet.stars = 3;
    pet.training = JsonDB::Get_pet_feedDB(pet.stars)->_exp;
    const auto meal = make<Slave::C_S_ReqSlaveFeed>();
    meal->nSlaveID = fox;
    meal->nFeedNum = 1;
    Global::SendLuaMsg("slave", 101, meal);
    frames();
    EXPECT_EQ(hero().mSkills.at(foxFire)->mLevel, 3);
}
