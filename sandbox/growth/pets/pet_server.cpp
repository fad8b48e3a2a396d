/*
 * Keeps the player's pets on the server: it gives and hatches them, raises their levels and stars,
 * sends one out and lets one lend its skill. Requests arrive at the methods registered in onOpen,
 * which check the wish, take the price if there is one, change the Kennel and only then tell the
 * client. A pet's strength isn't stored with it; PetStrength calculates it from level, stars and
 * worn pieces whenever it's needed. The summed power in FeaturePowers is stored, however, so a
 * change of strength has to go through tellStrength or enterPower.
 */
#include "sandbox/growth/pets/pet_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "messages/Slave.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/buff_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/growth/pets/pet_bonds_server.h"
#include "sandbox/growth/pets/pet_equipment_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/DBVector3.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_feedDB.h"
#include "tables/pet_levelDB.h"
#include "tables/pet_skillDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

namespace {

constexpr int32_t petWindow = 38;
// The values are sent to the client as they are, so Out has to stay 2.
enum PetState { Resting = 1, Out };

const pet_baseDB& petRow(int32_t pet)
{
    return *JsonDB::Get_pet_baseDB(pet);
}

// Returns what the pet's next training costs. Once its star is full, this is the price of the next
// star.
DBVector2 trainingPrice(int32_t pet, const Kennel::Pet& held)
{
    const pet_feedDB& star = *JsonDB::Get_pet_feedDB(held.stars);
    const bool isFull = held.training >= star._exp;
    // An entry holds pet, item and amount: (1, 11213, 2) asks two of item 11213 for pet 1. Without
    // an entry the key stays 0, which callers take as no price.
    for (const DBVector3& price : isFull ? star._up_quality_condition_fix : star._condition)
        if (price._value_x == pet)
            return {price._value_y, price._value_z};
    return {};
}

bool isAtTop(const pet_levelDB& row, const Kennel::Pet& held)
{
    // The last level can still be fed until its points are full.
    return row._next_id == 0 && held.experience >= row._exp;
}

bool isAtTop(const pet_feedDB& row, const Kennel::Pet& held)
{
    return row._next_quality == 0 && held.training >= row._exp;
}

// Returns whether the player can raise the pet. One meal brings few points, so he must have many.
bool canGrow(const Role& role, int32_t pet, const Kennel::Pet& held)
{
    constexpr int32_t worthALook = 25;
    const pet_levelDB& level = *JsonDB::Get_pet_levelDB(held.level);
    // A full level that needs a break asks for its own items, and these only once. Ordinary meals
    // are worth a hint only from 25 times their price on, so with a price of 1 the player needs 25
    // meals.
    const bool breaks = level._need_break == 1 && held.experience >= level._exp;
    const DBVector2 meal = breaks ? level._break_consume : level._consume;
    const DBVector2 training = trainingPrice(pet, held);
    const Belongings& own = role.state<Belongings>();
    return (!isAtTop(level, held) &&
            own.count(meal._key) >= meal._value * (breaks ? 1 : worthALook)) ||
           (!isAtTop(*JsonDB::Get_pet_feedDB(held.stars), held) && training._key != 0 &&
            own.count(training._key) >= training._value);
}

PetStrength::Attributes gained(const PetStrength::Attributes& before,
                               const PetStrength::Attributes& after)
{
    PetStrength::Attributes gains;
    // Only attributes that have risen are kept, and one that wasn't there before counts from 0.
    // From {1: 100, 2: 50} to {1: 110, 2: 50, 3: 5} the gains are {1: 10, 3: 5}.
    for (const auto& [type, value] : after)
        if (const auto had = before.find(type); had == before.end() || value > had->second)
            gains[type] = value - (had == before.end() ? 0 : had->second);
    return gains;
}

int32_t mainSkillOf(int32_t pet)
{
    constexpr int32_t main = 1;
    for (const auto& [key, row, _] : JsonDB::pet_skillDBDict)
        if (row->_belong_pet_id == pet && row->_skill_type == main)
            return row->_real_skill_id;
    return 0;
}

void enterPower(const Role& role)
{
    // The sum over all pets is built anew and replaces the old one, so calling this twice changes
    // nothing.
    int64_t power = 0;
    for (const auto& [id, pet] : role.state<Kennel>().pets)
        power += PetStrength(role, id).power();
    role.state<FeaturePowers>().byFeature["pets"] = power;
}

// Returns the pet's skills at their present levels, which rise with its stars.
std::map<int32_t, int32_t> skillsOf(int32_t pet, const Kennel::Pet& held)
{
    std::map<int32_t, int32_t> skills;
    // A skill can have several rows, one for each level with the stars it needs. If levels 1, 2
    // and 3 need 1, 3 and 5 stars, a pet with 4 stars has level 2. Taking the maximum makes the
    // order of the rows irrelevant.
    for (const auto& [key, row, _] : JsonDB::pet_skillDBDict)
        if (row->_belong_pet_id == pet && held.stars >= BQUtil::ParseInt(row->_condition))
            skills[row->_real_skill_id] = std::max(skills[row->_real_skill_id], row->_level);
    return skills;
}

int32_t givenByPets(const Role& role, Bonus kind)
{
    // Passive skills of all the player's pets count, whether or not a pet is out.
    int32_t percent = 0;
    for (const auto& [id, pet] : role.state<Kennel>().pets)
        for (const auto& [skill, level] : skillsOf(id, pet))
            percent += BuffServer::passive(skill, level, kind);
    return percent;
}

}

// Each level adds a tenth of the attributes with which the pet was born, and each star adds a
// quarter.
PetStrength::PetStrength(const Role& role, int32_t pet)
{
    const Kennel::Pet& held = role.state<Kennel>().pets.at(pet);
    for (const DBVector2& born : TableText::pairs(petRow(pet)._base_attr)) {
        // At level 1 this is the born value itself, as (9 + 1) / 10 is 1. At level 12 with 2
        // stars, a born value of 100 gives 210 from the level and 50 from the stars. The product
        // is made in 64 bits, and fractions are cut off.
        fromLevel[born._key] = int64_t(born._value) * (9 + held.level) / 10;
        fromTraining[born._key] = int64_t(born._value) * held.stars / 4;
    }
    fromEquipment = PetEquipmentServer::attributesOf(role, pet);
}

PetStrength::Attributes PetStrength::all() const
{
    Attributes sum = fromLevel;
    for (const Attributes* share : {&fromTraining, &fromEquipment})
        for (const auto& [type, value] : *share)
            sum[type] += value;
    return sum;
}

int64_t PetStrength::power() const
{
    return AttributeSum(all()).fightPower();
}

List<Ref<Slave::sSlaveAttrInfo>> PetServer::attributesAsTold(const PetStrength::Attributes& values)
{
    return listOf(values, &Slave::sSlaveAttrInfo::nAttrKey, &Slave::sSlaveAttrInfo::nAttrValue);
}

void PetServer::onOpen()
{
    using Self = PetServer;
    part<BonusServer>().add(&givenByPets);
    answer("slave", 100, &Self::level);
    answer("slave", 101, &Self::train);
    answer("slave", 102, &Self::sendOut);
    answer("slave", 103, &Self::callBack);
    answer("slave", 108, &Self::lendSkill);
    answer("slave", 114, &Self::hatch);
    answer("slave", 115, &Self::tellAll);
}

void PetServer::makeVeteran(Role& role)
{
    Kennel& kennel = role.state<Kennel>();
    kennel.pets = {{firstPet, {12, 40, 2, 30}}, {2, {4, 10, 1, 0}}};
    kennel.out = firstPet;
    enterPower(role);
}

void PetServer::onEnter(Session& session)
{
    // The first pet has to be there before the power is summed and the list is sent. Calling this
    // again is harmless, as giveFirst does nothing for a player who has the pet.
    giveFirst(session);
    enterPower(*session.role);
    tellAll(session);
}

void PetServer::onLevelChange(Session& session)
{
    // Leaves at once if the player has the pet, so that later levels don't send the whole list
    // again.
    if (session.role->level < firstPetLevel ||
        session.role->state<Kennel>().pets.contains(firstPet))
        return;
    giveFirst(session);
    tellAll(session);
    tellStrength(session, firstPet);
}

// The first pet follows the player at once, and comes with some food.
void PetServer::giveFirst(Session& session)
{
    constexpr int32_t food = 11211, meals = 10;
    Kennel& kennel = session.role->state<Kennel>();
    // The level is tested first, since try_emplace would already add the pet. If the pet exists,
    // it's left as it is, and no food is given again.
    if (session.role->level < firstPetLevel || !kennel.pets.try_emplace(firstPet).second)
        return;
    kennel.out = firstPet;
    give(session, food, meals);
}

void PetServer::tellAll(Session& session)
{
    session.replyToWindow(petWindow, 1, describeAll(*session.role));
}

Ref<Slave::S_C_SendActSlaveInfo> PetServer::describeAll(const Role& role)
{
    const auto all = make<Slave::S_C_SendActSlaveInfo>();
    for (const auto& [id, pet] : role.state<Kennel>().pets)
        all->slaveList.add(describe(role, id));
    return all;
}

Ref<Slave::sSlaveInfo> PetServer::describe(const Role& role, int32_t pet)
{
    const Kennel& kennel = role.state<Kennel>();
    const Kennel::Pet& held = kennel.pets.at(pet);
    // The shares are told one by one and as a sum, all from this one calculation, so they agree
    // with each other.
    const PetStrength strength(role, pet);
    const auto told = make<Slave::sSlaveInfo>();
    told->nPosition = petRow(pet)._position;
    told->slaveLevelAttrList = attributesAsTold(strength.fromLevel);
    told->slaveFeedAttrList = attributesAsTold(strength.fromTraining);
    told->slaveEquipAttrList = attributesAsTold(strength.fromEquipment);
    told->slaveAttrAllList = attributesAsTold(strength.all());
    told->slaveSkillList = listOf(skillsOf(pet, held), &Slave::sSlaveSkillInfo::nSkillID,
                                  &Slave::sSlaveSkillInfo::nSkillLevel);
    const auto state = make<Slave::sSlaveExtraData>();
    state->nID = pet;
    state->nName = petRow(pet)._name;
    state->nLevel = held.level;
    state->nExp = held.experience;
    state->nType = held.stars;
    state->nFeedValue = held.training;
    state->nState = kennel.out == pet ? Out : Resting;
    state->nCE = strength.power();
    state->nOpenEquipHoleInfo = openHoles(role, pet);
    state->nSkillBattleState = kennel.lendsSkill == pet;
    state->nSkillBattleTypeID = kennel.lendsSkill == pet ? mainSkillOf(pet) : 0;
    told->slaveExtraDataList = state;
    return told;
}

// A pet has one open hole, and another for every two levels.
Text PetServer::openHoles(const Role& role, int32_t pet)
{
    constexpr int32_t holes = 6, levelsEach = 2;
    // Level 3 opens 1 + 3 / 2 = 2 holes, and from level 10 on all six are open. The result lists
    // their positions, such as "101;102;", and PetEquipmentServer searches this text.
    const int32_t open = std::min(holes, 1 + role.state<Kennel>().pets.at(pet).level / levelsEach);
    Text places;
    for (int32_t hole = 1; hole <= open; ++hole)
        places += std::to_string(petRow(pet)._pet_equip_pos + hole) + ";";
    return places;
}

void PetServer::tellStrength(Session& session, int32_t pet)
{
    const PetStrength strength(*session.role, pet);
    const auto worn = make<Slave::S_C_SlaveEquipAttrChange>();
    worn->nSlaveID = pet;
    worn->slaveEquipAttrList = attributesAsTold(strength.fromEquipment);
    session.replyToWindow(petWindow, 9, worn);
    const auto sum = make<Slave::S_C_SendSlaveAttrSum>();
    sum->id = pet;
    sum->slaveAttrAllList = attributesAsTold(strength.all());
    session.replyToWindow(petWindow, 18, sum);
    const auto power = make<Slave::S_C_SlaveCEChange>();
    power->nSlaveID = pet;
    power->nCE = strength.power();
    session.replyToWindow(petWindow, 11, power);

    // The power is entered first, so that what tellAttributes sends can already count it.
    enterPower(*session.role);
    part<CharacterServer>().tellAttributes(session);
}

void PetServer::hatch(Session& session, const Slave::C_S_Slave_Active& wish)
{
    constexpr int32_t fromEggs = 2;
    const Ref<pet_baseDB> row = JsonDB::pet_baseDBDict.get(wish.slaveId);
    Kennel& kennel = session.role->state<Kennel>();
    if (!row || row->_act_way != fromEggs || kennel.pets.contains(row->_id))
        return;
    if (!take(session, row->_egg_id, row->_cost_egg_num))
        return session.refuse("灵宠蛋不足");
    // The mere access creates the pet with its starting values.
    kennel.pets[row->_id];
    const auto hatched = make<Slave::S_C_SendSingleSlaveInfo>();
    hatched->slaveList.add(describe(*session.role, row->_id));
    session.replyToWindow(petWindow, 6, hatched);
    tellStrength(session, row->_id);
}

void PetServer::level(Session& session, const Slave::C_S_ReqSlaveUpLevel& food)
{
    Kennel& kennel = session.role->state<Kennel>();
    if (!kennel.pets.contains(food.nSlaveID) || food.nUseNum < 1)
        return;
    Kennel::Pet& pet = kennel.pets.at(food.nSlaveID);
    // This stays the row of the old level, even after pet.level has changed below.
    const pet_levelDB& row = *JsonDB::Get_pet_levelDB(pet.level);
    const bool breaks = row._need_break == 1 && pet.experience >= row._exp;
    const DBVector2 price = breaks ? row._break_consume : row._consume;
    // Tested before take, so that a pet at the top costs the player nothing.
    if (isAtTop(row, pet))
        return session.refuse("灵宠已经满级");
    // A break has a single price, whatever number the client sends.
    if (!take(session, price._key, int64_t(price._value) * (breaks ? 1 : food.nUseNum)))
        return session.refuse("材料不足");

    const PetStrength::Attributes before = PetStrength(*session.role, food.nSlaveID).all();
    const int32_t oldLevel = pet.level;
    if (!breaks)
        pet.experience += row._add_exp * food.nUseNum;
    // A request raises the pet by one level at most, and points beyond it are carried over: 100
    // points and a meal of 10 fill a level of 110 and leave 0. If the level needs a break, feeding
    // stops at its limit, and the next request is the break.
    if (pet.experience >= row._exp && row._next_id != 0 && (breaks || row._need_break != 1)) {
        pet.experience -= row._exp;
        pet.level = row._next_id;
    } else
        pet.experience = std::min(pet.experience, row._exp);

    // Points alone change neither holes nor attributes, so these are only told after a rise.
    if (pet.level > oldLevel) {
        const auto holes = make<Slave::S_C_ResSlaveEquipHoleOpen>();
        holes->nSlaveID = food.nSlaveID;
        holes->nOpenEquipHoleInfo = openHoles(*session.role, food.nSlaveID);
        session.replyToWindow(petWindow, 5, holes);
        tellStrength(session, food.nSlaveID);
    }
    const PetStrength strength(*session.role, food.nSlaveID);
    const auto result = make<Slave::S_C_ResSlaveUpLevelResult>();
    result->nSlaveID = food.nSlaveID;
    result->nCurLevel = pet.level;
    result->nCurExp = pet.experience;
    result->nLevelUpFlag = pet.level > oldLevel;
    result->nCombatPower = strength.power();
    result->slaveLevelAddAttrList = attributesAsTold(gained(before, strength.all()));
    session.replyToWindow(petWindow, 2, result);
}

// Trains the pet as often as the player has chosen, but not beyond the end of its star.
void PetServer::train(Session& session, const Slave::C_S_ReqSlaveFeed& food)
{
    Kennel& kennel = session.role->state<Kennel>();
    if (!kennel.pets.contains(food.nSlaveID) || food.nFeedNum < 1)
        return;
    Kennel::Pet& pet = kennel.pets.at(food.nSlaveID);
    const pet_feedDB& row = *JsonDB::Get_pet_feedDB(pet.stars);
    const DBVector2 price = trainingPrice(food.nSlaveID, pet);
    if (isAtTop(row, pet) || price._key == 0)
        return session.refuse("灵宠已经满星");
    if (!take(session, price._key, price._value))
        return session.refuse("材料不足");

    const PetStrength::Attributes before = PetStrength(*session.role, food.nSlaveID).all();
    const int32_t oldStars = pet.stars;
    // Filling a star and rising to the next are separate requests. Here the star was already full,
    // so the price taken was that of the rise. A next star exists, or isAtTop would have ended the
    // request.
    if (pet.training >= row._exp) {
        pet.training = 0;
        pet.stars = row._next_quality;
    } else {
        pet.training += row._add_exp;
        // The first training is already paid, so counting starts at 1. take stands last in the
        // condition, so nothing is paid once the star is full: from 80 of 100 with 10 each, five
        // wished trainings cost only two. If the items run out, what was paid still counts.
        for (int32_t more = 1; more < food.nFeedNum && pet.training < row._exp &&
                               take(session, price._key, price._value);
             ++more)
            pet.training += row._add_exp;
        pet.training = std::min(pet.training, row._exp);
    }
    if (pet.stars > oldStars) {
        const auto skills = make<Slave::S_C_SlaveSkillChange>();
        skills->nSlaveID = food.nSlaveID;
        skills->slaveSkillList = describe(*session.role, food.nSlaveID)->slaveSkillList;
        session.replyToWindow(petWindow, 10, skills);
        // The player has been taught the skill at a fixed level, which has to follow the pet's
        // when its stars rise.
        if (kennel.lendsSkill == food.nSlaveID)
            teachLent(session);
        tellStrength(session, food.nSlaveID);
    }
    const PetStrength strength(*session.role, food.nSlaveID);
    const auto result = make<Slave::S_C_ResSlaveFeedResult>();
    result->nSlaveID = food.nSlaveID;
    result->nQuality = pet.stars;
    result->nCurFeedValue = pet.training;
    result->nCombatPower = strength.power();
    result->addFeedAttrList = attributesAsTold(gained(before, strength.all()));
    session.replyToWindow(petWindow, 3, result);
}

void PetServer::sendOut(Session& session, const Slave::C_S_ReqSlaveFollow& wish)
{
    if (session.role->state<Kennel>().pets.contains(wish.nSlaveID))
        setOut(session, wish.nSlaveID);
}

void PetServer::callBack(Session& session, const Slave::C_S_ReqSlaveRegain& wish)
{
    if (session.role->state<Kennel>().out == wish.nSlaveID)
        setOut(session, 0);
}

void PetServer::setOut(Session& session, int32_t pet)
{
    const int32_t before = std::exchange(session.role->state<Kennel>().out, pet);
    const auto tell = [&](int32_t id, int32_t state) {
        const auto change = make<Slave::S_C_ResSlaveStateChange>();
        change->nSlaveID = id;
        change->nState = state;
        session.replyToWindow(petWindow, 4, change);
    };
    // A pet that is sent out while it's already out isn't told to rest in between.
    if (before != 0 && before != pet)
        tell(before, Resting);
    if (pet != 0)
        tell(pet, Out);
}

// Only one pet lends its skill at a time. The player can cast it as long as it is lent.
void PetServer::lendSkill(Session& session, const Slave::C_S_ReqChangeBattleSkillState& wish)
{
    Kennel& kennel = session.role->state<Kennel>();
    if (!kennel.pets.contains(wish.nSlaveID))
        return;
    // State 1 makes this pet the lender, and any other value leaves none.
    const int32_t before =
        std::exchange(kennel.lendsSkill, wish.nSetState == 1 ? wish.nSlaveID : 0);
    if (before != 0 && before != kennel.lendsSkill) {
        // Level 0 takes the former lender's skill from the player, before another one is taught.
        part<SkillServer>().teach(session, mainSkillOf(before), 0);
        tellSkillState(session, before);
    }
    if (kennel.lendsSkill != 0)
        teachLent(session);
    tellSkillState(session, wish.nSlaveID);
}

// The lent skill has the level that it has for the pet.
void PetServer::teachLent(Session& session)
{
    const Kennel& kennel = session.role->state<Kennel>();
    // Both callers make sure that a pet of the player is lending. Its main skill has to be open at
    // its present stars, as at throws otherwise.
    const int32_t skill = mainSkillOf(kennel.lendsSkill);
    part<SkillServer>().teach(
        session, skill, skillsOf(kennel.lendsSkill, kennel.pets.at(kennel.lendsSkill)).at(skill));
}

void PetServer::tellSkillState(Session& session, int32_t pet)
{
    const bool isLent = session.role->state<Kennel>().lendsSkill == pet;
    const auto state = make<Slave::S_C_SlaveBattleSkillState>();
    state->nSlaveID = pet;
    state->nSkillState = isLent;
    state->nSkillBattleTypeID = isLent ? mainSkillOf(pet) : 0;
    session.replyToWindow(petWindow, 12, state);
}

std::map<int32_t, int32_t> PetServer::marksOf(const Role& role)
{
    constexpr int32_t pets = 1088, training = 1090, bonds = 1091, skills = 1239;
    const Belongings& belongings = role.state<Belongings>();
    const Kennel& kennel = role.state<Kennel>();
    // One mark stands for several kinds of work: training a worn piece, raising a pet, or hatching
    // one for which there are enough eggs.
    bool hasWork = PetEquipmentServer::isWorthTraining(role);
    for (const auto& [id, pet] : kennel.pets)
        hasWork |= canGrow(role, id, pet);
    // The 2 is the same way of getting a pet as fromEggs in hatch, so both have to agree.
    for (const auto& [id, row, _] : JsonDB::pet_baseDBDict)
        hasWork |= row->_act_way == 2 && !kennel.pets.contains(id) &&
                   belongings.count(row->_egg_id) >= row->_cost_egg_num;
    // The items are sorted by position, so the first one from petBag on tells whether the bag
    // holds anything. It may also lie beyond the bag's end, hence the second test.
    const auto firstPiece = belongings.items.lower_bound(Belongings::petBag);
    const bool hasPieces = firstPiece != belongings.items.end() &&
                           firstPiece->first < Belongings::petBag + Belongings::petBagSize &&
                           !kennel.pets.empty();
    return {{pets, hasWork},
            {training, hasPieces && PetEquipmentServer::wearsAny(role)},
            {bonds, PetBondsServer::canRaiseFetter(role)},
            {skills, PetBondsServer::canRaiseSkill(role)}};
}

}
