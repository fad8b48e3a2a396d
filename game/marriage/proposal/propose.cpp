/*
 * Opens a proposal only after both sides pass a check on their marriage state, the player's own
 * first. A refusal shows an alert or, for a status not named here, nothing.
 */
#include "marriage/proposal/propose.h"

#include "core/global.h"
#include "marriage/couple/marry_system_logic.h"
#include "messages/CommonSpace.h"
#include "protocol/records/character.h"
#include "social/player_card/person.h"
#include "world/map/current_map.h"

void proposeIfFree(const CommonSpace::PlayerFacadeInfo& player)
{
    using Logic = LogicLibrary::MarrySystemLogic;
    const int32_t own = world::self()->GetMarriageStatus();
    if (own == Logic::Married)
        return Global::Alert("ALERT_MARRY_GET_MARRIED_ALREADY", true);
    if (own != Logic::Single && own != Logic::Engaged && own != Logic::Divorced)
        return;
    // The partner's id is text here, so "0" means none.
    if (player.strParentRoleID != "0")  // the other player has a partner
        return Global::Alert("TIP_MARRYHALLPANELDATA_CANNOTPROPOSE", true);
    Person::of(player).openProposal();
}
