/*
 * Answers what the gods window asks for: winning a god, raising him, placing him in a slot and
 * turning into him. The role's Gods state holds everything; the handlers change it and send back
 * descriptions made afresh from it. A deed of growth is priced by costOf, paid for, applied by
 * grow and followed by new fight power. A transformation begins in transform, runs down in onTick
 * and finishes in endForm, or in onLeave when the player goes.
 */
#include "sandbox/growth/gods/gods_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "growth/gods/gods_system_panel_logic.h"
#include "messages/GodsSystem.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/map_server.h"
#include "tables/GodsSystemDB.h"
#include "tables/GodsSystem_levelDB.h"
#include "tables/GodsSystem_starDB.h"
#include "tables/skilldefDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

namespace {

using Logic = LogicLibrary::GodsSystemPanelLogic;

// The second argument of replyToWindow tells the answers apart: 1 is the list, 2 a deed of growth,
// 3 the slots, 4 a transformation, 5 the slots on entering and 6 the change of body.
constexpr int32_t godsWindow = 1022;

Logic::God describe(const Role& role, int32_t id)
{
    const auto god = make<GodsSystem::GodsData>();
    god->nId = id;
    const auto& won = role.state<Gods>().won;
    const auto growth = won.find(id);
    if (growth == won.end())
        return god;
    god->nState = 1;
    god->nStar = growth->second.star;
    god->nStep = growth->second.step;
    god->nLevel = growth->second.level;
    god->nExp = growth->second.experience;
    AttributeSum gains;
    // The rows are found through the god himself, so his star, step and level have to be filled in
    // before this.
    gains.add(Logic::starOf(god)->_attributr);
    gains.add(Logic::levelOf(god)->_attributr);
    god->attr = listOf(gains.byCode(), &GodsSystem::KeyVal::nKey, &GodsSystem::KeyVal::nVal);
    god->nCE = gains.fightPower();
    return god;
}

// Sums up all won gods anew instead of adding a difference, so calling it twice does no harm.
void enterGodsPower(const Role& role)
{
    int64_t power = 0;
    for (const auto& [id, growth] : role.state<Gods>().won)
        power += describe(role, id)->nCE;
    role.state<FeaturePowers>().byFeature["gods"] = power;
}

// Each god has two gifts for the player: the first (8011, 8021, ...) protects him, and the second
// makes his blows stronger.
int32_t givenByGods(const Role& role, Bonus kind)
{
    // 8011 % 10 is 1, so that gift counts as protection; any other last digit counts as damage. A
    // bonus of a third kind matches neither and gets 0.
    int32_t percent = 0;
    for (const auto& [id, growth] : role.state<Gods>().won)
        for (const auto& [gift, level] :
             TableText::pairs(Logic::levelOf(describe(role, id))->_skill_level))
            if (kind == (gift % 10 == 1 ? Bonus::Protection : Bonus::Damage))
                percent += BQUtil::ParseInt(Skills::rowOf(gift, level)->_t_dec);
    return percent;
}

// Returns the price of a deed, or nothing if it is already done or can't be done yet.
std::optional<Text> costOf(int32_t deed, const GodsSystemDB& row, const Logic::God& god)
{
    const GodsSystem_levelDB& level = *Logic::levelOf(god);
    if (deed == Logic::Activate && !Logic::IsActiveGods(god))
        return row._consume;
    if (deed == Logic::RaiseStar && !Logic::IsMaxStar(god))
        return Logic::starOf(god)->_consume;
    // The row of the present level decides which of the two deeds is open: with _can_break 1 only
    // the break-through has a price, otherwise only the phase. Without a next level neither has
    // one.
    if (deed == (level._can_break == 1 ? Logic::BreakThrough : Logic::RaisePhase) &&
        Logic::nextLevelOf(god))
        return level._consume;
    return {};
}

// Winning a god needs no branch here, because the caller's won[id] has already added a growth of
// zeroes.
void grow(Gods::Growth& growth, int32_t deed, const Logic::God& before)
{
    const GodsSystem_levelDB& level = *Logic::levelOf(before);
    if (deed == Logic::RaiseStar)
        ++growth.star;
    else if (deed == Logic::RaisePhase)
        growth.experience += level._add_exp;
    if (deed == Logic::BreakThrough ||
        (deed == Logic::RaisePhase && growth.experience >= level._need_exp)) {
        const Ref<GodsSystem_levelDB> next = Logic::nextLevelOf(before);
        // Only the star is carried over. If 100 experience is needed and 90 + 30 = 120 is reached,
        // the next level starts at 0 and the extra 20 are dropped.
        growth = {.star = growth.star, .step = next->_step, .level = next->_level};
    }
}

// The slot must be open, because at() throws otherwise. formSlot keeps its number after the form
// ends, so form has to be tested as well.
Logic::Slot describeSlot(const Gods& gods, int32_t place)
{
    const auto told = make<GodsSystem::BattleData>();
    const Gods::Slot& slot = gods.slots.at(place);
    told->nPosId = place;
    told->nGodsId = slot.god;
    told->nState = gods.form > 0 && gods.formSlot == place;
    told->nCdTime = slot.readyAt;
    return told;
}

void tellSlots(Session& session, int32_t deed, std::initializer_list<int32_t> places)
{
    const auto result = make<GodsSystem::S_C_ReqBattle>();
    result->nType = deed;
    for (const int32_t place : places)
        result->battleNode.add(describeSlot(session.role->state<Gods>(), place));
    session.replyToWindow(godsWindow, 3, result);
}

}

void GodsServer::onOpen()
{
    part<BonusServer>().add(&givenByGods);
    answer(Logic::systemName, 100, &GodsServer::list, Request::Form::Blank);
    answer(Logic::systemName, 101, &GodsServer::handle);
    answer(Logic::systemName, 102, &GodsServer::arrange);
    answer(Logic::systemName, 103, &GodsServer::transform);
}

void GodsServer::makeVeteran(Role& role)
{
    role.state<Gods>().won[1];
    enterGodsPower(role);
}

void GodsServer::onEnter(Session& session)
{
    Gods& gods = session.role->state<Gods>();
    const auto told = make<GodsSystem::S_C_OnEnterGodsState>();
    // Slots that cost nothing are opened here. The index leaves an open slot as it is, so a god
    // already placed there stays.
    for (const Logic::SlotCost& cost : Logic::slotCosts())
        if (cost.count == 0)
            gods.slots[cost.slot];
    for (const auto& [place, slot] : gods.slots)
        told->list.add(describeSlot(gods, place));
    session.replyToWindow(godsWindow, 5, told);
    tellForm(session);  // A player always comes back in his own body.
}

std::map<int32_t, int32_t> GodsServer::marksOf(const Role& role)
{
    const Belongings& own = role.state<Belongings>();
    bool canShine = false, canAdvance = false;
    for (const auto& [id, row, _] : JsonDB::GodsSystemDBDict) {
        const Logic::God god = describe(role, id);
        const bool isWon = Logic::IsActiveGods(god);
        // A god not yet won is judged by the price of winning him, a won one by the price of his
        // next star.
        canShine |= !Logic::IsMaxStar(god) &&
                    own.holds(isWon ? Logic::starOf(god)->_consume : row->_consume);
        const Ref<GodsSystem_levelDB> next = Logic::nextLevelOf(god);
        // The star test matches the one in handle, so a god who would be refused for his star
        // lights no mark.
        canAdvance |= isWon && next && god->nStar >= next->_need_star &&
                      own.holds(Logic::levelOf(god)->_consume);
    }
    return {{Logic::GodsSystemBase, canShine}, {Logic::GodsSystemAdvanced, canAdvance}};
}

void GodsServer::onLeave(Session& session)
{
    Gods& gods = session.role->state<Gods>();
    if (gods.form == 0)
        return;
    // Has to come before form is cleared, since teachSkills finds the god through it. Unlike
    // endForm, this sends no change of body and no slots.
    teachSkills(session, 0);
    gods.form = 0;
}

void GodsServer::onTick(double seconds)
{
    for (Session* const player : server().players()) {
        Gods& gods = player->role->state<Gods>();
        if (gods.form == 0)
            continue;
        gods.formLeft -= seconds;
        // The land is compared by address, so going to another map ends the form on the next tick.
        if (gods.formLeft <= 0 || HealthServer::isDead(*player->role) ||
            gods.formLand != &part<MapServer>().landOf(*player))
            endForm(*player);
    }
}

void GodsServer::list(Session& session)
{
    const auto told = make<GodsSystem::S_C_OpenGodsPanel>();
    for (const auto& [id, growth] : session.role->state<Gods>().won)
        told->godsList.add(describe(*session.role, id));
    session.replyToWindow(godsWindow, 1, told);
}

void GodsServer::handle(Session& session, const GodsSystem::C_S_GodsHandle& wish)
{
    const Ref<GodsSystemDB> row = JsonDB::GodsSystemDBDict.get(wish.nGodsId);
    if (!row)
        return;
    const Logic::God god = describe(*session.role, wish.nGodsId);
    if (wish.nType != Logic::Activate && !Logic::IsActiveGods(god))
        return session.refuse("还没有请到这位神祇");
    const std::optional<Text> cost = costOf(wish.nType, *row, god);
    if (!cost)
        return;
    // costOf gives a phase or a break-through a price only if there is a next level, so
    // nextLevelOf can be dereferenced here.
    if (wish.nType >= Logic::RaisePhase && god->nStar < Logic::nextLevelOf(god)->_need_star)
        return session.refuse("星级不足");
    // Payment is the last step that can refuse, so nothing is taken for a deed that isn't done.
    if (!take(session, *cost))
        return session.refuse("材料不足");
    grow(session.role->state<Gods>().won[wish.nGodsId], wish.nType, god);

    const auto result = make<GodsSystem::S_C_GodsHandle>();
    result->nType = wish.nType;
    result->singleData = describe(*session.role, wish.nGodsId);
    session.replyToWindow(godsWindow, 2, result);
    tellPower(session);
}

void GodsServer::unlock(Session& session, int32_t slot)
{
    Gods& gods = session.role->state<Gods>();
    for (const Logic::SlotCost& cost : Logic::slotCosts()) {
        // A slot that is already open is passed over before take, so it isn't paid for twice.
        if (cost.slot != slot || gods.slots.contains(slot))
            continue;
        if (!take(session, cost.item, cost.count))
            return session.refuse("材料不足");
        gods.slots[slot];
        return tellSlots(session, Logic::Unlock, {slot});
    }
}

void GodsServer::arrange(Session& session, const GodsSystem::C_S_ReqBattle& wish)
{
    // Comes first because a closed slot isn't in the map yet, and the search below would miss it.
    if (wish.nType == Logic::Unlock)
        return unlock(session, wish.nPosId);
    Gods& gods = session.role->state<Gods>();
    const auto slot = gods.slots.find(wish.nPosId);
    if (slot == gods.slots.end())
        return;
    if (gods.form > 0)
        return session.refuse("化神时不能更换神祇");
    const bool isPlaced = std::ranges::any_of(
        gods.slots, [&](const auto& one) { return one.second.god == wish.nGodsId; });
    // Replaces whatever god the slot holds. readyAt stays with the slot, so the newcomer waits out
    // the same rest.
    if (wish.nType == Logic::Place && gods.won.contains(wish.nGodsId) && !isPlaced)
        slot->second.god = wish.nGodsId;
    else if (wish.nType == Logic::Remove && slot->second.god == wish.nGodsId)
        slot->second.god = 0;
    tellSlots(session, wish.nType, {wish.nPosId});
}

void GodsServer::transform(Session& session, const GodsSystem::C_S_ReqTransform& wish)
{
    Gods& gods = session.role->state<Gods>();
    const auto slot = gods.slots.find(wish.nPosId);
    const auto now = int32_t(Clock::unixSeconds());
    if (gods.form > 0 || slot == gods.slots.end() || slot->second.god == 0 ||
        slot->second.readyAt > now || HealthServer::isDead(*session.role))
        return;
    const Ref<GodsSystemDB> row = JsonDB::Get_GodsSystemDB(slot->second.god);
    gods.form = slot->second.god;
    gods.formSlot = wish.nPosId;
    gods.formLeft = row->_change_time;
    gods.formLand = &part<MapServer>().landOf(session);
    // The rest counts from the start of the form: at 1000, with a _change_time of 30 and a
    // _change_cd of 120, the form ends near 1030 and the slot is ready at 1120.
    slot->second.readyAt = now + row->_change_cd;
    const auto result = make<GodsSystem::S_C_ReqTransform>();
    result->battleNode = describeSlot(gods, wish.nPosId);
    session.replyToWindow(godsWindow, 4, result);
    teachSkills(session, 1);
    tellForm(session);
}

// The order matters: the skills go while form still names the god, tellForm then sends 0, and
// formSlot, which isn't cleared, tells which slot to describe as no longer in use.
void GodsServer::endForm(Session& session)
{
    Gods& gods = session.role->state<Gods>();
    teachSkills(session, 0);
    gods.form = 0;
    tellForm(session);
    tellSlots(session, 0, {gods.formSlot});
}

// Teaches the skills of the god's form that have buttons, because the combat pad only casts skills
// that the player has learnt. Level 0 takes them away.
void GodsServer::teachSkills(Session& session, int32_t level)
{
    for (const int32_t skill :
         JsonDB::Get_GodsSystemDB(session.role->state<Gods>().form)->_initative_id)
        if (Global::IsGodsSystemActiveSkill(skill))
            part<SkillServer>().teach(session, skill, level);
}

void GodsServer::tellForm(Session& session)
{
    const int32_t form = session.role->state<Gods>().form;
    const auto change = make<GodsSystem::S_C_UpDateGodsTransformState>();
    change->nSrcId = int32_t(session.role->object());
    change->nPlyTsformGodId = form;
    session.replyToWindow(godsWindow, 6, change);
    part<MapServer>().tellWatchers(session.role->object(),
                                   message(Id::cNotifyBodyChange, session.role->object(), form));
}

void GodsServer::tellPower(Session& session)
{
    enterGodsPower(*session.role);
    part<CharacterServer>().tellAttributes(session);
}

Ref<skilldefDB> GodsServer::skillOf(const Role& role, int32_t skill)
{
    const Gods& gods = role.state<Gods>();
    const Ref<GodsSystemDB> god = JsonDB::GodsSystemDBDict.get(gods.form);
    // Skill 9001, for example, is looked up in row 900101.
    return god && god->_initative_id.contains(skill) ? JsonDB::skilldefDBDict.get(skill * 100 + 1)
                                                     : nullptr;
}

}
