#pragma once

#include "sandbox/marriage/wedding/wedding_server.h"
#include "sandbox/world/land.h"

namespace WeddingParty {
struct C_S_SendFlower;
}
struct wedding_bookDB;
struct wedding_partyDB;

namespace sandbox {

// The party of a wedding: guests arrive, the couple bows, intruders disturb the banquet, and at
// last a carriage drives through the crowd.
class WeddingPartyServer : public ServerPart {
public:
    enum Stage : int32_t { Reception = 1, Ceremony, Banquet, Parade, Over };

    void onOpen() override;
    void onEnter(Session& session) override;
    // Guests also "kill" the tables that they empty.
    void onKill(Session& session, const Thing& thing) override;
    void onTick(double seconds) override;

    void begin(const Wedding& wedding);
    const Wedding* wedding() const;  // none while there is no party
    void goOn();                     // begins the next stage

    // Other parts report here what a guest does for the couple.
    void hearBarrage(Session& session, bool isColoured);
    void hearRedPacket(Session& session);
    void hearFlowers(Session& giver, const Role& receiver, int32_t flower, int32_t count);

private:
    static constexpr int32_t partyWindow = 103;

    struct Guest {
        Text name;
        int32_t score = 0;
        double walked = 0;  // seconds beside the carriage
        int32_t walkAwards = 0;
        int32_t experience = 0;
    };
    struct Party {
        Wedding wedding;
        Stage stage = Reception;
        double secondsLeft;
        double sinceNews = 0, sinceExperience = 0;
        int32_t mood = 0, chests = 0;
        std::map<int64_t, Guest> guests = {};
        bool isFurnished = false;
        std::vector<uint32_t> intruders = {};
        int32_t allIntruders = 0;
        uint32_t carriage = 0;
        size_t corner = 0;  // the number of the corner to which the carriage drives
        double carriageWaits = 0;
    };

    void enter(Session& session);
    void takeFlower(Session& session, const WeddingParty::C_S_SendFlower& gift);
    void honour(Session& session, int32_t points);
    void openChests();
    void congratulate(const Role& partner);
    void present(int64_t role, const Text& items, const Text& words);

    std::vector<Session*> guests();
    Land* ground();
    void furnish(Land& land);
    void sendIntruders(Land& land);
    int32_t secondsToIntruders() const;

    void passSecond();
    void tellProgress(Session& session);
    void tellRanking(Session& session, int32_t drinkGap = 0);
    void end();

    // wedding_parade.cpp: the parade.
    void drive(Land& land, double seconds);
    void accompany(Session& guest, const Thing& carriage);
    void tellCarriage(Session& session);
    void tellParade(Session& session);
    void tellParadeIcon(Session& session, bool isOn);

    static const wedding_partyDB& rules();
    static double lengthOf(Stage stage);
    static Text awardOf(int32_t id);  // the items of a row of common_front_award_showDB
    const wedding_bookDB& kind() const;

    std::optional<Party> party_;
};

}
