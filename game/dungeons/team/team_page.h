#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"

namespace Zdfb {
struct NoGroupFlag;
}

// The base of the pages for team dungeons. Such a page shows the rewards, how often the player may
// still enter today, and how often he is still rewarded for helping others.
class TeamPage : public CustomBehavior {
public:
    virtual void TeamButtonClick() = 0;
    virtual void ChallengeButtonClick() = 0;

    Ref<Label> tip_lbl, todayCount_lbl, helpGiftCount_lbl;
    Ref<ScrollView> award_sv;
    Ref<Grid> awardGrid_grid;
    Ref<TextureWidget> scene_tex;  // the picture on a page with a single dungeon

protected:
    static void showCount(const Ref<Label>& label, int32_t left);
    void showCounts(int32_t entries, int32_t assists);
    void showAwards(const Rewards& awards);
    void showOnly(int32_t dungeonType, const char* picture);  // shows the single dungeon of a page

    // Opens the list of teams for this type of dungeon.
    static void findTeam(int32_t dungeonType, const Value& teamKind = {});

    // Asks the server to enter the dungeon with this id. In a team only the leader can enter, with
    // all others, and only if his level is high enough for that kind of team. A player who may not
    // enter is told why.
    void enter(int32_t dungeon, int32_t teamKind);

    // Takes the server's answer to a player who needs a team for the dungeon, and opens the team's
    // window.
    void takeLack(const Ref<Zdfb::NoGroupFlag>& answer);
    static constexpr int32_t teamWindow = 28;

    DeedSlot entering;
};
