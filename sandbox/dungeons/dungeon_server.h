#pragma once

#include "sandbox/server/server_part.h"

namespace CommonSpace {
struct ItemNode;
}
namespace FuBenDisplayInfo {
struct ShowInfo;
}

namespace sandbox {

// Leads players to the maps of dungeons, bosses, battles and events, tells them there what the
// client shows beside the fight, and brings them home. What one has to do there is the business of
// another part.
class DungeonServer : public ServerPart {
public:
    using Items = List<Ref<CommonSpace::ItemNode>>;

    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    // On a line of his own, or on one that all share who name it. One who is inside already goes on
    // from there, and still comes home to where he began.
    void enter(Session& session, const Text& map, int32_t line = 0);
    bool isInside(const Session& session, std::string_view map = {}) const;  // that one, or any
    // Also when the player asks to leave. Who has come by another way goes to the village.
    void goHome(Session& session);

    // In the side panel: lines, as "击败山猪 1/2", or blocks with a title.
    static void tellAims(Session& session, const List<Text>& lines);
    static void tellAims(Session& session, const List<Ref<FuBenDisplayInfo::ShowInfo>>& blocks);
    static Ref<FuBenDisplayInfo::ShowInfo> aim(const Text& title, const Text& words);
    static Ref<FuBenDisplayInfo::ShowInfo> rewards(const Text& title, int32_t award);

    static void countDown(Session& session, int32_t seconds);  // over the screen, to the beginning
    static void tellTime(Session& session, int32_t seconds);   // below the map, to the end

    struct Result {
        enum Outcome { Lost, Won, ActivityOver, ChallengeOver } outcome;
        int32_t type = 0, id = 0;  // of the dungeon, as the client knows them
        Items items;               // what he has got
        int32_t seconds = 10;      // until the client asks to leave
    };
    void tellResult(Session& session, const Result& result);  // who then stays is led out

private:
    struct Visit {
        Text map = {}, homeMap;
        int32_t line = 0, homeLine, homeX, homeY;
        double secondsLeft = 0;  // once it is over
    };

    // For who was on the dungeon's own map before, or is in none.
    static Visit fromVillage();
    void raise(Session& fallen);

    std::map<int64_t, Visit> visits_;  // by role
    int32_t lastLine_ = 1000;          // of those that belong to one player
};

}
