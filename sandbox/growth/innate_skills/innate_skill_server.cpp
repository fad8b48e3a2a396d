/*
 * Unlocks innate skills by the floors climbed in the tower, raises them for a price, and turns
 * them into power and healing. The level of a skill is read through levelOf, because a skill that
 * was unlocked but not raised counts as level 1 without being stored so. A raise checks the
 * conditions, pays, stores the level and calls tellPower, which keeps this feature's entry in
 * FeaturePowers up to date.
 */
#include "sandbox/growth/innate_skills/innate_skill_server.h"

#include "dungeons/experience/experience_panel_logic.h"
#include "growth/innate_skills/innate_skill.h"
#include "messages/genius.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/growth/awakening/awake_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/land.h"
#include "tables/bufftriggerDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

static constexpr int32_t geniusWindow = 94;

static Ref<genius::GeniusNode> nodeOf(const Role& role, int32_t skill)
{
    const auto node = make<genius::GeniusNode>();
    node->nBuffTypeID = skill;
    node->nLevel = InnateSkillServer::levelOf(role, skill);
    return node;
}

// The client checks the same conditions before it lets the player raise a skill.
static bool mayRise(const Role& role, const InnateSkill& skill)
{
    // A condition names the awakening level and another skill with its level; skill 0 means that
    // there is no such skill. If the other must be at 3 and is at 2, or is still locked and so
    // counts as 0, the answer is no.
    const auto [rebirth, other, otherLevel] = skill.condition();
    return role.state<Awakening>().level >= rebirth &&
           (other == 0 || InnateSkillServer::levelOf(role, other) >= otherLevel);
}

void InnateSkillServer::onOpen()
{
    answer("genius", 100, &InnateSkillServer::list, Request::Form::Blank);
    answer("genius", 200, &InnateSkillServer::raise);
}

void InnateSkillServer::onEnter(Session& session)
{
    // The power depends on the climbed floors as well as on stored levels, so it is worked out
    // anew on entry.
    tellPower(session);
}

void InnateSkillServer::onKill(Session& session, const Thing& monster)
{
    // The skill's _param1 is a share of full health in ten-thousandths: with 200 and a full health
    // of 50000, a kill heals 50000 * 200 / 10000 = 1000. A locked skill has level 0 and heals
    // nothing.
    constexpr int32_t restoring = 78, whole = 10000;
    const InnateSkill skill{restoring, levelOf(*session.role, restoring)};
    // Gathered plants are reported here too.
    if (skill.level > 0 && monster.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER)
        part<HealthServer>().heal(
            session, Strength::fullHealth(*session.role) * skill.row()->_param1 / whole, 0);
}

int32_t InnateSkillServer::levelOf(const Role& role, int32_t skill)
{
    const auto& floors =
        role.state<FloorServer::Climbs>()[LogicLibrary::ExperiencePanelLogic::tower];
    // A skill's place in the list decides which floor unlocks it. After 5 floors, places 0 to 4
    // are open and place 5 is locked. An unknown skill has a negative place and counts as locked,
    // which also covers numbers that come from a request.
    const int32_t place = InnateSkill::all().indexOf(skill);
    if (place < 0 || place >= floors.ever)
        return 0;
    // The lookup creates an entry of 0 for a skill that was never raised, and the maximum turns
    // that into level 1.
    return std::max(role.state<InnateSkills>().levels[skill], 1);
}

bool InnateSkillServer::hasWork(const Role& role)
{
    return std::ranges::any_of(InnateSkill::all().view(), [&](int32_t type) {
        const InnateSkill skill{type, levelOf(role, type)};
        // Without a next row the skill is at its highest level. The price stands in the row of the
        // present level, as in raise, and an empty price means that the skill rises for free.
        if (skill.level < 1 || !skill.row(1) || !mayRise(role, skill))
            return false;
        const List<DBVector2> cost = skill.row()->_consume;
        return cost.empty() || role.state<Belongings>().count(cost[0]._key) >= cost[0]._value;
    });
}

void InnateSkillServer::list(Session& session)
{
    const auto list = make<genius::S_C_Get_Genius_List>();
    for (const int32_t skill : InnateSkill::all())
        if (levelOf(*session.role, skill) > 0)
            list->list.add(nodeOf(*session.role, skill));
    session.replyToWindow(geniusWindow, 0, list);
}

void InnateSkillServer::raise(Session& session, const genius::C_S_Genius_Upgrade& request)
{
    const Role& role = *session.role;
    const int32_t type = request.nBuffTypeID;
    const InnateSkill skill{type, levelOf(role, type)};
    const auto result = make<genius::S_C_Genius_Upgrade>();
    // Stands for failure until the new level is stored. The reply goes out on every path, so a
    // locked or fully raised skill gets this 1 without a message of refusal.
    result->nRet = 1;
    if (skill.level > 0 && skill.row(1)) {
        const List<DBVector2> cost = skill.row()->_consume;
        // Asked before paying, so that a skill held back by its conditions costs nothing.
        if (!mayRise(role, skill))
            session.refuse("条件未达成");
        else if (!cost.empty() && !part<MountServer>().pay(session, cost[0], request.bAutoBuy))
            session.refuse("悟道果不足");
        else {
            // Written from levelOf's answer instead of incrementing the stored value. A skill that
            // was never raised has 0 stored but counts as 1, so it must become 2; an increment
            // would store 1 and change nothing.
            role.state<InnateSkills>().levels[type] = skill.level + 1;
            result->nRet = 0;
            tellPower(session);
        }
    }
    // Read again after the raise, so the reply carries the new level on success and the old one
    // otherwise.
    result->info = nodeOf(role, type);
    session.replyToWindow(geniusWindow, 1, result);
}

// Adds up the present rows of the unlocked skills. The exchange stores the new power and yields
// the old one, so the attributes are told only when the power differs.
void InnateSkillServer::tellPower(Session& session)
{
    AttributeSum all;
    for (const int32_t type : InnateSkill::all())
        if (const InnateSkill skill{type, levelOf(*session.role, type)}; skill.level > 0)
            all.add(skill.row()->_attributecolumn);
    const int64_t power = all.fightPower();
    if (std::exchange(session.role->state<FeaturePowers>().byFeature["innate skills"], power) !=
        power)
        part<CharacterServer>().tellAttributes(session);
}

}
