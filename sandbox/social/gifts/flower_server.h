#pragma once

#include "messages/FlowerSystem.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// What a player has gained by the flowers that he got, and how many he has given.
struct Flowers {
    struct Received {
        Ref<FlowerSystem::RecodeInfo> gift;
        int64_t time;  // in seconds since 1970
    };
    int32_t sumCharm = 0, weekCharm = 0;
    int32_t given = 0;  // how many he has given; a bunch of 99 counts 99
    int32_t floralValue = 0;
    int32_t phrase = 0;       // the phrase that he uses of the language of flowers (花语)
    List<Received> received;  // the newest first
    std::map<int64_t, int32_t> intimacy;         // with each friend, by role id
    Ref<FlowerSystem::S_C_InformReceIcon> news;  // the last gift, until the player's client is told
};

// Carries flowers from one player to another. Those who get many can use the language of flowers
// (花语), which makes them stronger.
class FlowerServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void makeVeteran(Role& role) override;

    // Can also give in the name of a role that has no client.
    void giveFrom(const Role& giver, const Role& receiver, int32_t flower, int32_t count);

private:
    // Enters the giver's present name, since he may have changed it.
    void nameGiver(FlowerSystem::RecodeInfo& gift) const;
    void tellNews(Session& session);
    void tellEvents(Session& session);
    void tellReceived(Session& session);
    void tellValue(Session& session);
    void tellLanguage(Session& session);
    void giveOf(Session& session, const FlowerSystem::C_S_ClickGiveButton& gift);
    void activate(Session& session, const FlowerSystem::C_S_Activate_Floral& wish);

    // The latest gifts of all players, the newest first.
    List<Ref<FlowerSystem::RecodeInfo>> events_;
};

}
