/*
 * Declares the server part that takes requests to challenge, sweep, buy, open chests and eat,
 * together with the record of progress that such requests need. Its hooks override those of
 * ServerPart, while hasChestToOpen works from a role alone, without a session.
 */
#pragma once

#include "messages/copy_checkpoint.h"
#include "sandbox/server/server_part.h"

#include <set>

struct checkpoints_copyDB;

namespace sandbox {

// The storyline (仙途): its sections, its chests and its meals.
class StorylineServer : public ServerPart {
public:
    struct Progress {
        std::map<int32_t, int32_t> stars;                     // by section
        std::set<std::pair<int32_t, int32_t>> claimedChests;  // chapter and index
        int32_t spent = 0, bought = 0, fromMeals = 0;         // today's challenges
        std::set<int32_t> mealsEaten;
        // The map is sorted by section, so its last key is the highest one: stars of {3: 2, 7: 1}
        // give 7, however few stars section 7 has. Without any section the answer is 0.
        int32_t furthest() const { return stars.empty() ? 0 : stars.rbegin()->first; }
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onTick(double seconds) override;

    static bool hasChestToOpen(const Role& role);

private:
    void tellChapter(Session& session, const copy_checkpoint::C_S_Get_Chapter_Info& request);
    void challenge(Session& session, const copy_checkpoint::C_S_Challenge& request);
    void win(Session& winner, const checkpoints_copyDB& section, double seconds);
    void buy(Session& session);
    void sweep(Session& session, const copy_checkpoint::C_S_Sweep& request);
    void openChest(Session& session, const copy_checkpoint::C_S_Get_Star_Award& request);
    void eat(Session& session);

    bool spendChallenge(Session& session);
    void tellCounts(Session& session);
    void tellMeal(Session& session, bool hasJustEaten);

    int32_t hour_ = -1;
};

}
