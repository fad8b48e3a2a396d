#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace WeddingParty {
struct S_C_WalkLeftPanel;
struct S_C_WalkPanel;
}

// A row of the rewards: what a guest gets who has followed the couple for some time.
class PatrolAwardItemData : public Component {
public:
    void show(int32_t seconds, int32_t award, bool isTaken);

    Ref<Label> time_lbl;
    Ref<Grid> item_grid;
    Ref<Node> hasGet_go;
};

// The panel of the parade that ends a wedding: whose wedding it is, and how long the player has
// followed the carriage.
class WeddingPatrolPanelData : public CustomBehavior {
public:
    void FollowClick();  // starts or stops following the carriage
    void CloseClick();

    Ref<Label> couple_lbl, countdown_lbl, walkTime_lbl, exp_lbl, follow_lbl;
    Ref<Grid> award_grid;
    Ref<PatrolAwardItemData> patrolAwardItem_pref;

protected:
    void onCreate() override;

private:
    void UpdatePatrolData(const Ref<WeddingParty::S_C_WalkPanel>& couple);
    void UpdatePatrolLeftData(const Ref<WeddingParty::S_C_WalkLeftPanel>& parade);
    static bool isFollowing();

    CountdownSlot end{this};
    AnswerSlot going;
};
