#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "dungeons/experience/dungeon_ranking.h"
#include "dungeons/experience/pub_sweep_panel_data.h"

// The base of the pages for dungeons that are climbed anew each day. The player can sweep the
// floors that he has cleared before, and challenge the next one.
class ClimbPage : public CustomBehavior {
public:
    void SweepClick();      // offers a sweep, or tells why there is none
    void ChallengeClick();  // asks first whether the player would rather sweep

    Ref<Node> sweep_btn, sweepRedPoint_go, challenge_btn;
    Ref<Label> sweepName_lbl, sweepLayer_lbl;
    Ref<DungeonRanking> ranking;
    Ref<Node> sweepPanelTrans_tf;
    Ref<PubSweepPanelData> pubSweepPanel_pref;

protected:
    struct Progress {
        int32_t everCleared, clearedToday;
        std::optional<int32_t> sweepsLeft;  // below 0 if this dungeon has no sweeps
    };
    void showProgress(const Progress& progress, const Text& unit);
    PubSweepPanelData& sweepPanel();  // makes the panel when it is first needed

    // Returns whether the player may sweep here. If the parameter is true, he is told why not.
    virtual bool isSweepUnlocked(bool) const { return true; }
    virtual void offerSweep() = 0;
    virtual void enter() = 0;

    int32_t allMaxLayer = 0, todayMaxLayer = 0;

private:
    bool canSweep(bool needAlert) const;
    void enterOnce();

    bool hasProgress = false;  // whether the server has told the player's progress
    int32_t sweepParam = -1;
    DeedSlot entering;
    Ref<PubSweepPanelData> sweepPanelData;
};
