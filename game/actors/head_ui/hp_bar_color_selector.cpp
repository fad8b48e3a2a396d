/*
 * Picks red or green for a figure's health bar. Select settles the cases that need no record,
 * finds the record that counts for the others, and leaves the attack mode to SelectImpl and
 * isSpared.
 */
#include "actors/head_ui/hp_bar_color_selector.h"

#include "actors/actor/player3d.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"
#include "world/scene/attack_mode.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;

namespace {

bool isSpared(const InterMsg::InterCharacter& self, const Ref<InterGhost>& other)
{
    switch (self.mAttackMode) {
    case AttackMode::peace: return true;
    case AttackMode::team: return DisplayGround::IsSameGroup(other);
    // Without the check for an empty name, two players who have no guild would count as guild
    // mates.
    case AttackMode::guild: return !self.mGuildName.empty() && self.mGuildName == other->mGuildName;
    case AttackMode::evil: return other->mPKState < 1 && other->mPKValue < AttackMode::evilFrom;
    case AttackMode::camp: return DisplayGround::IsSameTeamID(other);
    }
    // Any other attack mode spares nobody.
    return false;
}

}

HpBarColorSelector::HpBarColorSelector(const Ref<Player3D>& player) : player(player) {}

HPBarColor HpBarColorSelector::Select() const
{
    // This test comes first, so a main attacker is red even if the tests below would make it
    // green.
    if (player->isMainAttacker || player->mObjectType == InterGhost::GHOST_TYPE_MONSTER)
        return HPBarColor::Red;
    if (player->mIsMainSlave)
        return HPBarColor::Green;
    const Ref<InterGhost> record = world::record(player->mParam);
    const bool isPet = record && player->mObjectType == InterGhost::GHOST_TYPE_SLAVE;
    // A pet is judged by its owner's record. If that record isn't known, SelectImpl gets null and
    // the bar is red.
    return SelectImpl(isPet ? world::record(uint32_t(record->mOwnerID)) : record);
}

HPBarColor HpBarColorSelector::SelectImpl(const Ref<InterGhost>& record) const
{
    return record && world::self() && isSpared(*world::self(), record) ? HPBarColor::Green
                                                                       : HPBarColor::Red;
}
