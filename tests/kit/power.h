#pragma once

#include "core/events/event_bus.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"

// Gives the hero this fight power, and tells the client of it as a reply does.
inline void reachPower(InterMsg::InterCharacter& hero, int64_t power)
{
    const int64_t before = std::exchange(hero.mAllce, power);
    MsgDispatch::SendMsg(
        InterMsg::InterProtocol::cNotifyAttributeChange,
        ValueMap{{"oldAllce", before}, {"newAllce", power}, {"walkSpeed", hero.mWalkSpeed}}, true);
}
