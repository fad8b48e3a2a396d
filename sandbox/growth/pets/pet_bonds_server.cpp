/*
 * Keeps two kinds of levels that depend on the pets a role holds: fetters, by race and star, and
 * soul skills. Raising either one looks up a table row, checks the pets, takes the cost and stores
 * the new level. Fetter levels then go into the role's fight power, while skill levels are passed
 * on to SkillServer. The first level of a skill is free and comes from learnSkills; raiseSkill
 * works only on skills already learned. The two public checks apply the same conditions without
 * changing anything.
 */
#include "sandbox/growth/pets/pet_bonds_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "messages/Slave.h"
#include "messages/SlaveSoulSkill.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_fetterDB.h"
#include "tables/pet_raceDB.h"
#include "tables/slave_soul_skillDB.h"
#include "tables/system_openDB.h"
#include "ui/kit/attribute_sum.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

constexpr int32_t fetterWindow = 38, skillWindow = 1008;
enum PetInFetter { Missing, TooFewStars, Ready };

int32_t fetterLevel(const Role& role, int32_t race, int32_t star)
{
    const auto& fetters = role.state<PetBonds>().fetters;
    const auto known = fetters.find({race, star});
    // A fetter that was never raised has no entry and counts as level 0.
    return known == fetters.end() ? 0 : known->second;
}

// The row passed in is that of level 1. The list of pets and the stars they need are read from it,
// whatever level the fetter has reached.
Ref<Slave::FetterStarNode> describe(const Role& role, const pet_fetterDB& first)
{
    const auto fetter = make<Slave::FetterStarNode>();
    fetter->nStar = first._star;
    fetter->nLevel = fetterLevel(role, first._race_type, first._star);
    for (const int32_t id : TableText::numbers(first._need_pet_info)) {
        const auto& pets = role.state<Kennel>().pets;
        const auto held = pets.find(id);
        const auto node = make<Slave::FetterSlaveNode>();
        node->nID = id;
        node->nQuality = held == pets.end() ? 0 : held->second.stars;
        // If _pet_feed_value is 3, a pet that isn't held is Missing, one with 2 stars has
        // TooFewStars, and one with 3 is Ready. nQuality holds the pet's stars here.
        node->nState = held == pets.end()                       ? Missing
                       : node->nQuality < first._pet_feed_value ? TooFewStars
                                                                : Ready;
        fetter->slaveList.add(node);
    }
    return fetter;
}

bool isReady(const Slave::FetterStarNode& fetter)
{
    // A fetter that lists no pets counts as ready, since all_of is true for an empty list.
    return std::ranges::all_of(fetter.slaveList.view(),
                               [](const auto& pet) { return pet->nState == Ready; });
}

// Returns the row of the fetter's next level, or null at the highest one.
Ref<pet_fetterDB> nextRow(const Role& role, int32_t race, int32_t star)
{
    return JsonDB::pet_fetterDBDict.get(
        TableKeys::petFetter(race, star, fetterLevel(role, race, star) + 1));
}

bool canRaise(const Role& role, const pet_fetterDB& first)
{
    const Ref<pet_fetterDB> next = nextRow(role, first._race_type, first._star);
    // The pets are judged by the row of level 1, but the cost comes from the next level's row.
    // That row is tested first because it is null at the highest level.
    return next && isReady(*describe(role, first)) &&
           role.state<Belongings>().holds(next->_levelup_cost);
}

Text lackFor(const Role& role, const pet_fetterDB& first)
{
    const auto pets = describe(role, first)->slaveList;
    const auto has = [&](PetInFetter state) {
        return std::ranges::any_of(pets.view(),
                                   [&](const auto& pet) { return pet->nState == state; });
    };
    // The hint about stars is given only if all the pets are there and one has too few. A missing
    // pet, a lack of materials or the highest level leads to the general text.
    return has(TooFewStars) && !has(Missing)
               ? fmt::format("每只灵宠需要达到{}星", first._pet_feed_value)
               : "灵宠或材料不足";
}

List<Ref<pet_fetterDB>> fettersOf(int32_t race)
{
    List<Ref<pet_fetterDB>> fetters;
    // The row of level 1 stands for its fetter. Without this condition the higher levels would
    // list the same fetter again.
    for (const auto& [key, row, _] : JsonDB::pet_fetterDBDict)
        if (row->_race_type == race && row->_fetter_level == 1)
            fetters.add(row);
    return fetters;
}

List<int32_t> marksByRace(const Role& role)
{
    List<int32_t> marks;
    // The marks follow the order of the race table, with 1 for a race in which some fetter can be
    // raised and 0 otherwise. canRaiseFetter looks for a 1 among them.
    for (const auto& [race, row, _] : JsonDB::pet_raceDBDict)
        marks.add(std::ranges::any_of(fettersOf(race).view(),
                                      [&](const auto& fetter) { return canRaise(role, *fetter); }));
    return marks;
}

void enterFetterPower(const Role& role)
{
    AttributeSum gains;
    // Only the row of the current level counts: a fetter at level 3 adds that row and not those of
    // levels 1 and 2. The sum starts from nothing and replaces the stored value, so repeated calls
    // don't add up.
    for (const auto& [fetter, level] : role.state<PetBonds>().fetters)
        if (const auto row = JsonDB::pet_fetterDBDict.get(
                TableKeys::petFetter(fetter.first, fetter.second, level)))
            gains.add(row->_attributr);
    role.state<FeaturePowers>().byFeature["fetters"] = gains.fightPower();
}

Ref<slave_soul_skillDB> skillRow(const Role& role, int32_t skill)
{
    const auto& skills = role.state<PetBonds>().skills;
    const auto known = skills.find(skill);
    const int32_t level = known == skills.end() ? 0 : known->second;
    // An unlearned skill is looked up at level 0, so it needs a row of that level to be learned at
    // all. Null means that the table has no row for the present level.
    for (const auto& [key, row, _] : JsonDB::slave_soul_skillDBDict)
        if (row->_skill_id == skill && row->_skill_level == level)
            return row;
    return nullptr;
}

bool hasPetsFor(const Role& role, const slave_soul_skillDB& row)
{
    int32_t pets = 0, stars = 0;
    // Only the first pair counts: its key is a race, or 0 for pets of any race, and its value is
    // how many are needed. The stars are summed over all pets, whatever their race. If 3 pets of
    // race 2 and 10 stars are needed, three such pets with 6 stars and a fourth of another race
    // with 4 are enough.
    const List<DBVector2> need = TableText::pairs(row._need_slave_num);
    for (const auto& [id, pet] : role.state<Kennel>().pets) {
        pets += need.empty() || need[0]._key == 0 ||
                JsonDB::Get_pet_baseDB(id)->_race_type == need[0]._key;
        stars += pet.stars;
    }
    return (need.empty() || pets >= need[0]._value) && stars >= row._need_slave_star;
}

std::set<int32_t> soulSkills()
{
    // The table has rows for several levels of a skill, and the set keeps each id once.
    std::set<int32_t> skills;
    for (const auto& [key, row, _] : JsonDB::slave_soul_skillDBDict)
        skills.insert(row->_skill_id);
    return skills;
}

}

void PetBondsServer::onOpen()
{
    using Self = PetBondsServer;
    answer("slave", 109, &Self::showFetters);
    answer("slave", 110, &Self::raiseFetter);
    answer("SlaveSoulSkill", 100, &Self::showSkills);
    answer("SlaveSoulSkill", 101, &Self::raiseSkill);
}

void PetBondsServer::onEnter(Session& session)
{
    // Level and pets may already suffice when the player enters, so he needn't wait for his next
    // level.
    onLevelChange(session);
}

void PetBondsServer::onLevelChange(Session& session)
{
    constexpr int32_t soulSkillPage = 1239;
    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(soulSkillPage);
    if (function && session.role->level >= function->_t_level_active)
        learnSkills(session);
}

bool PetBondsServer::canRaiseFetter(const Role& role)
{
    return marksByRace(role).contains(1);
}

bool PetBondsServer::canRaiseSkill(const Role& role)
{
    return std::ranges::any_of(soulSkills(), [&](int32_t skill) {
        const Ref<slave_soul_skillDB> row = skillRow(role, skill);
        // Level 0 is left to learnSkills, and a next level of 0 marks the highest one.
        return row && row->_skill_level > 0 && row->_skill_next_level > 0 &&
               hasPetsFor(role, *row) && role.state<Belongings>().holds(row->_consume);
    });
}

void PetBondsServer::showFetters(Session& session, const Slave::C_S_Get_Fetter_Race_Data& wish)
{
    const auto fetters = make<Slave::S_C_Fetter_Race_Data_Res>();
    fetters->info = make<Slave::RaceNode>();
    for (const Ref<pet_fetterDB>& fetter : fettersOf(wish.nRaceType))
        fetters->info->starList.add(describe(*session.role, *fetter));
    // The marks cover all races, not only the one that was asked for.
    fetters->nRedPoint = marksByRace(*session.role);
    session.replyToWindow(fetterWindow, 13, fetters);
}

void PetBondsServer::raiseFetter(Session& session, const Slave::C_S_Fetter_Upgrade& wish)
{
    const Role& role = *session.role;
    const auto first =
        JsonDB::pet_fetterDBDict.get(TableKeys::petFetter(wish.nRaceType, wish.nStar, 1));
    if (!first)
        return;
    // The order matters: canRaise makes sure that nextRow isn't null, and nothing is taken before
    // it has agreed.
    const bool rises = canRaise(role, *first) &&
                       take(session, nextRow(role, wish.nRaceType, wish.nStar)->_levelup_cost);
    if (rises) {
        // The first raise creates the entry with 0 and makes it 1.
        ++role.state<PetBonds>().fetters[{wish.nRaceType, wish.nStar}];
        enterFetterPower(role);
        part<CharacterServer>().tellAttributes(session);
    } else
        session.refuse(lackFor(role, *first));
    // The result is also sent after a refusal, with the unchanged state. Contrary to its name,
    // nErrCode is 1 on success and 0 on failure.
    const auto result = make<Slave::S_C_Fetter_Upgrade_Res>();
    result->nErrCode = rises;
    result->nRaceType = wish.nRaceType;
    result->data = describe(role, *first);
    result->nRedPoint = marksByRace(role);
    session.replyToWindow(fetterWindow, 14, result);
}

void PetBondsServer::learnSkills(Session& session)
{
    for (const int32_t skill : soulSkills())
        if (const Ref<slave_soul_skillDB> row = skillRow(*session.role, skill);
            row && row->_skill_level == 0 && hasPetsFor(*session.role, *row)) {
            session.role->state<PetBonds>().skills[skill] = 1;
            part<SkillServer>().teach(session, skill, 1);
        }
}

void PetBondsServer::showSkills(Session& session)
{
    learnSkills(session);
    const auto panel = make<SlaveSoulSkill::S_C_SoulSkillPanel>();
    for (const int32_t skill : soulSkills()) {
        panel->list.add(make<SlaveSoulSkill::SkillData>());
        panel->list.back()->nSkillId = skill;
        // For an unlearned skill this adds an entry of 0, which skillRow treats like a missing
        // one.
        panel->list.back()->nSkillLv = session.role->state<PetBonds>().skills[skill];
    }
    session.replyToWindow(skillWindow, 1, panel);
}

void PetBondsServer::raiseSkill(Session& session, const SlaveSoulSkill::C_S_SoulSkillUpLevel& wish)
{
    const Ref<slave_soul_skillDB> row = skillRow(*session.role, wish.nSkillId);
    if (!row || row->_skill_level == 0 || row->_skill_next_level == 0)
        return;
    // The pets are checked before the cost is taken, so a player with too few of them loses no
    // materials.
    if (!hasPetsFor(*session.role, *row) || !take(session, row->_consume))
        return session.refuse("灵宠或材料不足");
    // The row still describes the old level, so the new one is read from _skill_next_level here
    // and below.
    session.role->state<PetBonds>().skills[wish.nSkillId] = row->_skill_next_level;
    part<SkillServer>().teach(session, wish.nSkillId, row->_skill_next_level);
    const auto result = make<SlaveSoulSkill::S_C_SoulSkillUpLevelResult>();
    result->list.add(make<SlaveSoulSkill::SkillData>());
    result->list.back()->nSkillId = wish.nSkillId;
    result->list.back()->nSkillLv = row->_skill_next_level;
    session.replyToWindow(skillWindow, 2, result);
}

}
