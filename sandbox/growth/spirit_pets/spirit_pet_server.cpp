/*
 * Keeps which rings a role has, when they end and which one is worn, all in its SpiritPets state.
 * Requests activate a ring for cards or change the worn one, and the tick takes back those that
 * have ended. Every change is written to the state first and told afterwards, because describePet
 * reads the state when the message is built. Having a ring gives power and bonuses, while wearing
 * it only changes the look.
 */
#include "sandbox/growth/spirit_pets/spirit_pet_server.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "growth/spirit_pets/spirit_pet_row.h"
#include "messages/spiritPet.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/combat/buff_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/spirit_petDB.h"
#include "ui/kit/attribute_lines.h"

namespace sandbox {

static constexpr int32_t spiritPetWindow = 96;
// The values are sent as talk numbers, running from 1 to 5, so their order must stay as it is.
enum SpiritPetTalk { Everything = 1, LookChanged, Activated, ToldOfExpiry, Expired };

// Also works for a ring that the role lacks, which is then told as locked. The time left is filled
// in only for a ring that ends: an end of 1000 at second 400 gives 600. Locked and lasting rings
// keep the default.
static Ref<spiritPet::SpiritPetInfo> describePet(const Role& role, int32_t pet)
{
    const SpiritPets& own = role.state<SpiritPets>();
    const auto end = own.ends.find(pet);
    const auto info = make<spiritPet::SpiritPetInfo>();
    info->typeID = pet;
    info->state = int32_t(end == own.ends.end() ? SpiritPetState::Locked
                          : own.worn == pet     ? SpiritPetState::Shown
                                                : SpiritPetState::Active);
    if (end != own.ends.end() && end->second != 0)
        info->nTime = int32_t(end->second - Clock::unixSeconds());
    return info;
}

// Each ring of light helps as long as the player has it, worn or not.
static int32_t givenByRings(const Role& role, Bonus kind)
{
    constexpr int32_t onlyLevel = 1;
    int32_t percent = 0;
    for (const auto& [pet, end] : role.state<SpiritPets>().ends)
        percent +=
            BuffServer::passive(JsonDB::Get_spirit_petDB(pet)->_buff_type_id, onlyLevel, kind);
    return percent;
}

void SpiritPetServer::onOpen()
{
    part<BonusServer>().add(&givenByRings);
    answer("SpiritPet", 100, &SpiritPetServer::list, Request::Form::Blank);
    answer("SpiritPet", 200, &SpiritPetServer::activate);
    answer("SpiritPet", 300, &SpiritPetServer::changeLook);
}

void SpiritPetServer::onTick(double)
{
    const int64_t now = Clock::unixSeconds();
    for (Session* session : server().players())
        for (const auto& [pet, end] : session->role->state<SpiritPets>().ends)
            if (end != 0 && end <= now) {
                // takeBack erases the entry from the map that this loop walks, so the loop can't
                // go on after it.
                takeBack(*session, pet);
                break;  // Another one that has ended follows in the next frame.
            }
}

// True if there is a ring that the role doesn't have yet and for which it holds enough cards.
// Rings it already has don't count, however many cards are left.
bool SpiritPetServer::hasWork(const Role& role)
{
    return std::ranges::any_of(JsonDB::spirit_petDBDict.values().view(), [&](const auto& pet) {
        const auto [card, needed] = pet->_act_card_id;
        return !role.state<SpiritPets>().ends.contains(pet->_id) &&
               role.state<Belongings>().count(card) >= needed;
    });
}

void SpiritPetServer::takeBack(Session& session, int32_t pet)
{
    SpiritPets& own = session.role->state<SpiritPets>();
    // Erased first, so that the new power leaves the ring out and the client is told that it is
    // locked.
    own.ends.erase(pet);
    if (own.worn == pet)
        wear(session, 0);
    tellPower(session);
    tell(session, Expired, {pet});
    const auto notice = make<spiritPet::S_C_ExpireWindow>();
    notice->typeID = pet;
    session.replyToWindow(spiritPetWindow, ToldOfExpiry, notice);
}

// Tells of every ring in the table, including those that the role lacks.
void SpiritPetServer::list(Session& session)
{
    const List<int32_t> all;
    for (const auto& [pet, row, _] : JsonDB::spirit_petDBDict)
        all.add(pet);
    tell(session, Everything, all);
}

void SpiritPetServer::activate(Session& session, const spiritPet::C_S_ReqActivateSpiritPet& request)
{
    const auto row = JsonDB::spirit_petDBDict.get(request.typeID);
    SpiritPets& own = session.role->state<SpiritPets>();
    // A ring that is unknown or already owned is ignored before take, so it costs no cards and its
    // end is not moved.
    if (!row || own.ends.contains(row->_id))
        return;
    if (!take(session, row->_act_card_id._key, row->_act_card_id._value))
        return session.refuse("灵环卡不足");
    // A time of 0 in the table makes the ring last for good, and 0 is stored for that. Otherwise
    // 86400 seconds, activated at second 1000, end at 87400.
    own.ends[row->_id] = row->_act_time == 0 ? 0 : Clock::unixSeconds() + row->_act_time;
    tellPower(session);
    tell(session, Activated, {row->_id});
}

// Puts the ring on the player's pet instead of the old one, or takes it off if it is worn already.
void SpiritPetServer::changeLook(Session& session,
                                 const spiritPet::C_S_ReqChangeSpiritPetAppearance& request)
{
    SpiritPets& own = session.role->state<SpiritPets>();
    if (!own.ends.contains(request.typeID))
        return;
    // Remembered because wear overwrites it, and the old ring has to be told of too.
    const int32_t before = own.worn;
    wear(session, before == request.typeID ? 0 : request.typeID);
    const List<int32_t> changed{request.typeID};
    // Two rings change when one replaces another: going from 1 to 2 tells that 2 is shown and 1 is
    // merely active. Taking off 1 tells of 1 alone.
    if (before != 0 && before != request.typeID)
        changed.add(before);
    tell(session, LookChanged, changed);
}

// Doesn't check that the role has the ring, which is up to the caller. The number 0 has no row in
// the table, so it is turned into model 0 without a lookup.
void SpiritPetServer::wear(Session& session, int32_t pet)
{
    session.role->state<SpiritPets>().worn = pet;
    part<LooksServer>().show(session, Looks::SpiritPet,
                             pet == 0 ? 0 : JsonDB::Get_spirit_petDB(pet)->_model_id);
}

void SpiritPetServer::tell(Session& session, int32_t talk, const List<int32_t>& pets)
{
    const auto told = make<spiritPet::S_C_ActiveSpiritPetList>();
    for (const int32_t pet : pets)
        told->spiritPetList.add(describePet(*session.role, pet));
    session.replyToWindow(spiritPetWindow, talk, told);
}

// Sums up all rings that the role has, worn or not, so it must follow each change of ends. A
// change of the worn ring doesn't need it.
void SpiritPetServer::tellPower(Session& session)
{
    int64_t sum = 0;
    for (const auto& [pet, end] : session.role->state<SpiritPets>().ends)
        sum += Attributes(JsonDB::Get_spirit_petDB(pet)->_attribute).fightPower();
    session.role->state<FeaturePowers>().byFeature["spirit pets"] = sum;
    part<CharacterServer>().tellAttributes(session);
}

}
