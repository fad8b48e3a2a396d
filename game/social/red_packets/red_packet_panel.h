#pragma once

#include "core/custom_behavior.h"
#include "social/player_card/person.h"

namespace RedPacket {
struct sRedPacketPlayerInfo;
}

// Who gives it: a guild's member, the world, a player at an activity, or the activity itself.
namespace redPackets {
enum Kind : int32_t { OfGuild = 1, OfWorld, OfActivity, OfSystem };
}

// A panel of red packets. It ends with the map, the connection and the character.
class RedPacketPanel : public CustomBehavior {
public:
    void Close_Click();

protected:
    void onCreate() override;
    virtual void Close() = 0;

private:
    void DisConnect(int32_t state);
};

// The one player that a message tells of; somebody without a name if it tells of none.
Person playerOf(const List<Ref<RedPacket::sRedPacketPlayerInfo>>& players);
