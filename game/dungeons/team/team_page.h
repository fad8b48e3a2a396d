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

// A dungeon for several, in the dungeon window: what it gives, and how often today he may still
// enter it, or is rewarded for helping others.
class TeamPage : public CustomBehavior {
public:
    virtual void TeamButtonClick() = 0;
    virtual void ChallengeButtonClick() = 0;

    Ref<Label> tip_lbl, todayCount_lbl, helpGiftCount_lbl;
    Ref<ScrollView> award_sv;
    Ref<Grid> awardGrid_grid;
    Ref<TextureWidget> scene_tex;  // where there is but one dungeon of the kind

protected:
    static void showCount(const Ref<Label>& label, int32_t left);
    void showCounts(int32_t entries, int32_t assists);
    void showAwards(const Rewards& awards);
    void showOnly(int32_t dungeonType, const char* picture);  // that one dungeon

    // Opens the list of teams, which then knows for what dungeon he looks.
    static void findTeam(int32_t dungeonType, const Value& teamKind = {});

    // By its number among the dungeons of the team server. In a team its leader enters for all, and
    // only if he is high enough for that kind of team; who may not is told why.
    void enter(int32_t dungeon, int32_t teamKind);

    // Of the team server, to who needs others for it: leads to the teams.
    void takeLack(const Ref<Zdfb::NoGroupFlag>& answer);
    static constexpr int32_t teamWindow = 28;

    DeedSlot entering;
};
