#pragma once

#include "sandbox/server/server_part.h"

namespace CommonSpace {
struct ItemNode;
}
namespace FuBenDisplayInfo {
struct ShowInfo;
}

namespace sandbox {

// Leads players to the maps of dungeons, bosses, battles and events, tells their clients what to
// show there beside the fight, and brings them home. Other parts decide what there is to do.
class DungeonServer : public ServerPart {
public:
    using Items = List<Ref<CommonSpace::ItemNode>>;

    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    // Leads the player to a map, on a line of his own, or together with all who name the same line.
    // If he comes from another dungeon, he later still goes home to where he was before the first
    // one. Returns false if his fight holds him where he is.
    bool enter(Session& session, const Text& map, int32_t line = 0);
    // Whether he is in a dungeon: on this map, or on any if none is named.
    bool isInside(const Session& session, std::string_view map = {}) const;
    // Leads the player home, also when he asks to leave. If he has come here by another way, he
    // goes to the village.
    void goHome(Session& session);

    // Marks the player's fight here as one that counts, because it has cost him something. Until he
    // is told the result or released, only goHome takes him out of it.
    void hold(const Session& session);
    void release(const Session& session);
    bool isHeld(const Session& session) const;
    // Whether his fight holds him, so that he can't go to this line of the map, or anywhere else if
    // none is named. If so, tells him to leave first.
    bool detains(Session& session, std::string_view map = {}, int32_t line = 0) const;

    // These show the player's aims in the side panel: lines such as "击败山猪 1/2", or blocks with
    // a title.
    static void tellAims(Session& session, const List<Text>& lines);
    static void tellAims(Session& session, const List<Ref<FuBenDisplayInfo::ShowInfo>>& blocks);
    static Ref<FuBenDisplayInfo::ShowInfo> aim(const Text& title, const Text& words);
    static Ref<FuBenDisplayInfo::ShowInfo> rewards(const Text& title, int32_t award);

    // Returns the items in row `id` of common_front_award_showDB, each with so many tenths of its
    // count. `award` gives them to the player, too.
    Items award(Session& session, int32_t id, int32_t tenths = 10);
    static Items itemsOf(int32_t id, int32_t tenths = 10);

    // Counts down to the beginning of the fight, large over the screen.
    static void countDown(Session& session, int32_t seconds);
    // The seconds to its end, below the map.
    static void tellTime(Session& session, int32_t seconds);

    struct Result {
        enum Outcome { Lost, Won, ActivityOver, ChallengeOver } outcome;
        int32_t type = 0, id = 0;  // the dungeon's type and id, as the client knows them
        Items items;               // the rewards that he has got
        int32_t seconds = 10;      // until the client asks to leave
    };
    void tellResult(Session& session, const Result& result);  // whoever stays after that is led out
    // Returns a function that tells a player he has lost in the dungeon of that type and id.
    std::function<void(Session&)> tellsLoss(int32_t type = 0, int32_t id = 0);

private:
    struct Visit {
        Text map = {}, homeMap;
        int32_t line = 0, homeLine, homeX, homeY;
        double secondsLeft = 0;  // until he is led out, after the result
        bool isHeld = false;
    };

    // The way home for a player who was on the dungeon's own map before, or who isn't in a dungeon.
    static Visit fromVillage();
    void raise(Session& fallen);

    std::map<int64_t, Visit> visits_;  // by role
    int32_t lastLine_ = 1000;          // the last line that was opened for a single player
};

}
