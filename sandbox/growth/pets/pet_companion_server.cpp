/*
 * Keeps a thing on the map for the pet of each player who has one out. On every tick the stored
 * companion is compared with the owner's present land and pet; if either differs it is removed,
 * and a new one appears beside him. When a companion's wait has run out, it attacks the nearest
 * hunter of its owner, or else walks to a cell at his side. Cells are chosen as the owner sees
 * them, by the direction in views_, which onTick must set before any of them is looked for.
 */
#include "sandbox/growth/pets/pet_companion_server.h"

#include "config/json_db.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/marriage/hot_spring/hot_spring_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "sandbox/world/walking.h"
#include "tables/pet_baseDB.h"
#include "tables/skilldefDB.h"
#include "world/map/tools_dir_helper.h"

namespace sandbox {

// A distance in cells, as the owner sees it on his screen.
struct Offset {
    // A positive nearer is toward the viewer, against the direction in which he looks.
    int32_t right, nearer;
};

static std::pair<int32_t, int32_t> onMap(const Offset& seen, int32_t look)
{
    const int32_t side = ToolsDirHelper::NextDir(look, 2);
    // The cell is reached by steps along the side direction and steps against the look. Offset {2,
    // 1} is two steps to the side and one back toward the viewer.
    return {
        seen.right * ToolsDirHelper::NextX(0, side) - seen.nearer * ToolsDirHelper::NextX(0, look),
        seen.right * ToolsDirHelper::NextY(0, side) - seen.nearer * ToolsDirHelper::NextY(0, look)};
}

static Offset asSeen(int32_t x, int32_t y, int32_t look)
{
    const int32_t side = ToolsDirHelper::NextDir(look, 2);
    // Each part multiplies the distance by the step of one direction and adds up x and y. If a
    // step along the look is (0, -1), a cell 2 further down in y has a nearer of 2.
    return {x * ToolsDirHelper::NextX(0, side) + y * ToolsDirHelper::NextY(0, side),
            -x * ToolsDirHelper::NextX(0, look) - y * ToolsDirHelper::NextY(0, look)};
}

// Returns whether a pet in this cell would stand before an NPC, and take the taps that are meant
// for him.
static bool hidesNpc(const Land& land, int32_t x, int32_t y, int32_t look)
{
    return std::ranges::any_of(land.things, [=](const auto& entry) {
        const Thing& thing = entry.second;
        const auto [right, nearer] = asSeen(x - thing.x, y - thing.y, look);
        // This covers a block in front of the NPC, three cells wide and two deep. His own cell has
        // a nearer of 0 and isn't part of it.
        return thing.type == InterMsg::InterGhost::GHOST_TYPE_NPC && std::abs(right) <= 1 &&
               nearer > 0 && nearer <= 2;
    });
}

void PetCompanionServer::onLeave(Session& session)
{
    vanish(session.role->id);
    views_.erase(session.role->id);
}

// A pet doesn't travel from map to map. Wherever its owner is, it appears beside him, unless he is
// in a boat.
void PetCompanionServer::onTick(double seconds)
{
    for (Session* const owner : server().players()) {
        const Role& role = *owner->role;
        // In a boat the wanted pet is 0, so the checks below remove a companion and don't make a
        // new one.
        const int32_t pet = role.state<Bather>().isAfloat ? 0 : role.state<Kennel>().out;
        Land& land = part<MapServer>().landOf(*owner);
        // A new entry has no land, so the first tick fills it. After that the look changes only
        // with the land, not when the player turns round.
        if (View& view = views_[role.id]; view.land != &land)
            view = {&land, role.dir};
        if (const auto known = companions_.find(role.id);
            known != companions_.end() && (known->second.land != &land || known->second.pet != pet))
            vanish(role.id);
        if (pet == 0)
            continue;
        if (!companions_.contains(role.id))
            appear(*owner, land, pet);
        Companion& companion = companions_.at(role.id);
        companion.blowReady -= seconds;
        // act may erase this companion through vanish, so the reference must not be used after the
        // call.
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

uint32_t PetCompanionServer::ownerOf(uint32_t object) const
{
    // The map is keyed by owner, so the object is searched for among the values, pet by pet.
    const auto pet = std::ranges::find(companions_, object,
                                       [](const auto& entry) { return entry.second.thing; });
    return pet == companions_.end() ? object : uint32_t(pet->first);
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
                .isBusy = true};
    // The thing starts on its owner's cell and gets its place before it is added, so it is never
    // put on the map at the wrong one.
    std::tie(thing.x, thing.y) = cellBeside(role, land, thing);
    Thing& added = part<MapServer>().add(land, std::move(thing));
    // The message contains the thing's id, so it is built from the added thing.
    added.details =
        message(Id::cNotifySlaveAddInfo, added.id, Text("0"), int32_t(role.object()), row._quality);
    companions_[role.id] = {&land, added.id, pet};
}

void PetCompanionServer::vanish(int64_t role)
{
    if (const auto known = companions_.find(role); known != companions_.end()) {
        // The thing is removed from the land on which it was added, which may no longer be the
        // owner's. petOf and act look it up with at(), so it must stay there as long as its
        // companion entry exists.
        part<MapServer>().remove(*known->second.land, known->second.thing);
        companions_.erase(known);
    }
}

// A pet that has lost its owner vanishes, and then appears beside him again.
void PetCompanionServer::act(Session& owner, Companion& companion)
{
    constexpr int32_t leashCells = 10, percentOfHisPace = 113;
    constexpr double glance = 0.15;
    const Role& role = *owner.role;
    Thing& pet = companion.land->things.at(companion.thing);
    // The pace is read anew at each act, so the pet follows a change in its owner's. A pace of 400
    // gives steps of 452 milliseconds, slightly slower than his.
    pet.stepMilliseconds = MountServer::paceOf(role) * percentOfHisPace / 100;
    if (cellsBetween(pet.x, pet.y, role.x, role.y) > leashCells)
        return vanish(role.id);
    if (fight(owner, companion, pet))
        return;
    const auto [x, y] = cellBeside(role, *companion.land, pet);
    // The pet rests for at least 0.15 seconds, even if walkToward returns less.
    companion.wait = std::max(walkToward(part<MapServer>(), *companion.land, pet, x, y, 0), glance);
}

// Returns true while the pet is busy with a foe.
bool PetCompanionServer::fight(Session& owner, Companion& companion, Thing& pet)
{
    constexpr int32_t pounce = 600, share = 3;  // a blow has a third of the owner's attack
    constexpr int32_t plainLook = 1;
    constexpr double pause = 1.8, ofABlow = 0.6, glance = 0.15;
    const std::vector<Thing*> hunters =
        part<MonsterServer>().huntersOf(*companion.land, owner.role->object());
    if (hunters.empty())
        return false;
    // The nearest hunter is measured from the pet, not from the owner, and chosen again at each
    // act. The list must not be empty here, as min_element would then return its end.
    Thing& foe = **std::ranges::min_element(hunters, {}, [&](const Thing* hunter) {
        return cellsBetween(pet.x, pet.y, hunter->x, hunter->y);
    });
    // While the next blow isn't ready or the foe is out of reach, the pet goes to its striking
    // cell. Returning true keeps act from sending it back to its owner between blows.
    if (companion.blowReady > 0 || cellsBetween(pet.x, pet.y, foe.x, foe.y) > girthOf(foe)) {
        const auto [x, y] = cellAtFoe(*owner.role, *companion.land, pet, foe);
        companion.wait =
            std::max(walkToward(part<MapServer>(), *companion.land, pet, x, y, 0), glance);
        return true;
    }
    // Blows are at least 1.8 seconds apart. The pet stands still for the first 0.6 of them and may
    // move during the rest.
    companion.blowReady = pause;
    companion.wait = ofABlow;
    part<MapServer>().tellWatchers(pet.id,
                                   message(Id::cNotifyUseSkill, pet.id, pounce, foe.x, foe.y,
                                           foe.id, Skills::rowOf(pounce)->_id, plainLook));
    // The fighter is made from the owner, and only id, type and name are replaced by the pet's.
    Fighter attacker(owner);
    attacker.id = pet.id;
    attacker.type = pet.type;
    attacker.name = pet.name;
    // An attack of 90 gives a blow of 31. The added 1 leaves some damage even if the attack is 0.
    part<FightServer>().wound(*companion.land, Fighter(foe), attacker,
                              Strength::attack(*owner.role) / share + 1);
    return true;
}

// The pet stands at its owner's side if possible. Before or behind him, its name would lie over his
// head.
std::pair<int32_t, int32_t> PetCompanionServer::cellBeside(const Role& owner, const Land& land,
                                                           const Thing& pet) const
{
    const int32_t look = views_.at(owner.id).look;
    // The places are tried in order of preference, and the first free one wins. Those straight
    // before and behind the owner come last, and his own cell is what remains if none is free.
    for (const Offset& place :
         {Offset{2, 0}, {-2, 0}, {2, 1}, {-2, 1}, {2, -1}, {-2, -1}, {0, 1}, {0, -1}}) {
        const auto [right, down] = onMap(place, look);
        const int32_t x = owner.x + right, y = owner.y + down;
        if (mayStand(land, pet, x, y) && !hidesNpc(land, x, y, look))
            return {x, y};
    }
    return {owner.x, owner.y};
}

// Returns the cell from which the pet strikes. It is beside the foe, and far enough to the side
// that the pet's name doesn't cover its owner's.
std::pair<int32_t, int32_t> PetCompanionServer::cellAtFoe(const Role& owner, const Land& land,
                                                          const Thing& pet, const Thing& foe) const
{
    constexpr int32_t ofANameCells = 3;
    const int32_t look = views_.at(owner.id).look;
    const int32_t reach = girthOf(foe);
    std::pair best(pet.x, pet.y);
    std::pair leastWorth(0, 0);
    for (int32_t dir = 0; dir < ToolsDirHelper::DIR_NUMBER; ++dir) {
        const int32_t x = foe.x + reach * ToolsDirHelper::DIR_WALK_X[dir],
                      y = foe.y + reach * ToolsDirHelper::DIR_WALK_Y[dir];
        const int32_t aside = std::abs(asSeen(x - owner.x, y - owner.y, look).right);
        // Pairs compare by their first part, so distance to the side counts before a short way for
        // the pet. Beyond 3 cells it gains nothing more: 5 aside at a distance of 4 gives (3, -4)
        // and loses to 3 aside at a distance of 2, (3, -2). A cell with 0 aside can't exceed the
        // start value (0, 0), so the pet rather stays where it is.
        const std::pair worth(std::min(aside, ofANameCells), -cellsBetween(pet.x, pet.y, x, y));
        if (worth > leastWorth && mayStand(land, pet, x, y)) {
            leastWorth = worth;
            best = {x, y};
        }
    }
    return best;
}

bool PetCompanionServer::mayStand(const Land& land, const Thing& pet, int32_t x, int32_t y) const
{
    // The pet's own cell needs no test for room, so it can stay there. A player standing in the
    // cell rules it out in either case.
    return ((x == pet.x && y == pet.y) || hasRoom(land, pet, x, y)) &&
           std::ranges::none_of(part<MapServer>().playersOn(land), [=](const Session* player) {
               return player->role->x == x && player->role->y == y;
           });
}

}
