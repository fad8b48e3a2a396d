#pragma once

#include "core/custom_behavior.h"
#include "social/player_card/person.h"

namespace RedPacket {
struct sRedPacketPlayerInfo;
}

// Who gives a red packet: a member of the guild, the world, a player at an activity, or the
// activity itself.
namespace redPackets {
enum Kind : int32_t { OfGuild = 1, OfWorld, OfActivity, OfSystem };
}

// The base of the panels for red packets. They close when the player leaves the map or his
// character, or loses the connection.
class RedPacketPanel : public CustomBehavior {
public:
    void Close_Click();

protected:
    void onCreate() override;
    virtual void Close() = 0;

private:
    void DisConnect(int32_t state);
};

// Returns the player whom a message holds in a list, or a person without a name if the list is
// empty.
Person playerOf(const List<Ref<RedPacket::sRedPacketPlayerInfo>>& players);
