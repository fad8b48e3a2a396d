#pragma once

#include "messages/FlowerSystem.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// What flowers have brought somebody, and how many he has given.
struct Flowers {
    struct Received {
        Ref<FlowerSystem::RecodeInfo> gift;
        int64_t time;  // in seconds since 1970
    };
    int32_t sumCharm = 0, weekCharm = 0;
    int32_t given = 0;  // to others, in single flowers
    int32_t floralValue = 0;
    int32_t phrase = 0;                          // of the flowers' language, in use
    List<Received> received;                     // the newest first
    std::map<int64_t, int32_t> intimacy;         // with each friend
    Ref<FlowerSystem::S_C_InformReceIcon> news;  // of the last gift, until he hears of it
};

// Carries flowers from one player to another, and lets those who got many speak their language.
class FlowerServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void makeVeteran(Role& role) override;

    // In the name of somebody who has no client.
    void giveFrom(const Role& giver, const Role& receiver, int32_t flower, int32_t count);

private:
    void nameGiver(FlowerSystem::RecodeInfo& gift) const;  // as he is called by now
    void tellNews(Session& session);
    void tellEvents(Session& session);
    void tellReceived(Session& session);
    void tellValue(Session& session);
    void tellLanguage(Session& session);
    void giveOf(Session& session, const FlowerSystem::C_S_ClickGiveButton& gift);
    void activate(Session& session, const FlowerSystem::C_S_Activate_Floral& wish);

    List<Ref<FlowerSystem::RecodeInfo>> events_;  // of everybody, the newest first
};

}
