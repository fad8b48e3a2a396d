#include "sandbox/growth/pets/pet_companion_server.h"

#include "config/json_db.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/world/map_server.h"
#include "sandbox/world/walking.h"
#include "tables/pet_baseDB.h"
#include "tables/skilldefDB.h"

namespace sandbox {

void PetCompanionServer::onLeave(Session& session)
{
    vanish(session.role->id);
}

// It isn't led from map to map: wherever its owner is, it appears beside him.
void PetCompanionServer::onTick(double seconds)
{
    for (Session* const owner : server().players()) {
        const int32_t pet = owner->role->state<Kennel>().out;
        Land& land = part<MapServer>().landOf(*owner);
        if (const auto known = companions_.find(owner->role->id);
            known != companions_.end() && (known->second.land != &land || known->second.pet != pet))
            vanish(owner->role->id);
        if (pet == 0)
            continue;
        if (!companions_.contains(owner->role->id))
            appear(*owner, land, pet);
        Companion& companion = companions_.at(owner->role->id);
        companion.blowReady -= seconds;
        if ((companion.wait -= seconds) <= 0)
            act(*owner, companion);
    }
}

const Thing* PetCompanionServer::petOf(const Session& session) const
{
    const auto known = companions_.find(session.role->id);
    return known == companions_.end() ? nullptr
                                      : &known->second.land->things.at(known->second.thing);
}

void PetCompanionServer::appear(Session& session, Land& land, int32_t pet)
{
    const Role& role = *session.role;
    const pet_baseDB& row = *JsonDB::Get_pet_baseDB(pet);
    Thing thing{.type = InterMsg::InterGhost::GHOST_TYPE_SLAVE,
                .kind = pet,
                .name = row._name,
                .cloth = row._modelID,
                .nameHeight = 5,
                .x = role.x,
                .y = role.y,
                .dir = role.dir,
                .health = 1,
                .fullHealth = 1,
                .stepMilliseconds = 170,
                .isBusy = true};
    for (const auto& [x, y] : {std::pair(1, 1), {-1, 1}, {1, -1}, {-1, -1}, {1, 0}, {0, 1}})
        if (land.isFree(role.x + x, role.y + y))
            std::tie(thing.x, thing.y) = std::pair(role.x + x, role.y + y);
    Thing& added = part<MapServer>().add(land, std::move(thing));
    added.details =
        message(Id::cNotifySlaveAddInfo, added.id, Text("0"), int32_t(role.object()), row._quality);
    companions_[role.id] = {&land, added.id, pet};
}

void PetCompanionServer::vanish(int64_t role)
{
    if (const auto known = companions_.find(role); known != companions_.end()) {
        part<MapServer>().remove(*known->second.land, known->second.thing);
        companions_.erase(known);
    }
}

// One that has lost him appears beside him again.
void PetCompanionServer::act(Session& owner, Companion& companion)
{
    constexpr int32_t leashCells = 10, nearCells = 2;
    constexpr double glance = 0.15;
    const Role& role = *owner.role;
    Thing& pet = companion.land->things.at(companion.thing);
    const int32_t away = cellsBetween(pet.x, pet.y, role.x, role.y);
    if (away > leashCells)
        return vanish(role.id);
    if (strike(owner, companion, pet))
        return;
    companion.wait = glance;
    if (away > nearCells)
        companion.wait =
            std::max(walkToward(part<MapServer>(), *companion.land, pet, role.x, role.y), glance);
}

// True while it is busy with a foe.
bool PetCompanionServer::strike(Session& owner, Companion& companion, Thing& pet)
{
    constexpr int32_t pounce = 600, reach = 1, share = 3;  // of its owner's attack
    constexpr int32_t plainLook = 1;
    constexpr double pause = 1.8, ofABlow = 0.6;
    const std::vector<Thing*> hunters =
        part<MonsterServer>().huntersOf(*companion.land, owner.role->object());
    if (hunters.empty())
        return false;
    Thing& foe = **std::ranges::min_element(hunters, {}, [&](const Thing* hunter) {
        return cellsBetween(pet.x, pet.y, hunter->x, hunter->y);
    });
    if (cellsBetween(pet.x, pet.y, foe.x, foe.y) > reach) {
        companion.wait = walkToward(part<MapServer>(), *companion.land, pet, foe.x, foe.y);
        return companion.wait > 0;
    }
    if (companion.blowReady > 0)
        return false;
    companion.blowReady = pause;
    companion.wait = ofABlow;
    part<MapServer>().tellWatchers(pet.id,
                                   message(Id::cNotifyUseSkill, pet.id, pounce, foe.x, foe.y,
                                           foe.id, Skills::rowOf(pounce)->_id, plainLook));
    Fighter attacker(owner);
    attacker.id = pet.id;
    attacker.type = pet.type;
    attacker.name = pet.name;
    part<FightServer>().wound(*companion.land, Fighter(foe), attacker,
                              Character::attack(owner.role->level) / share + 1);
    return true;
}

}
