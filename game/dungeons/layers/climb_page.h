#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "dungeons/experience/dungeon_ranking.h"
#include "dungeons/experience/pub_sweep_panel_data.h"

// A dungeon that is climbed anew each day. Floors that were cleared before can be swept, the next
// one is challenged. Each dungeon derives its own page.
class ClimbPage : public CustomBehavior {
public:
    void SweepClick();      // offers it, or tells why not
    void ChallengeClick();  // asks first whether he would rather sweep

    Ref<Node> sweep_btn, sweepRedPoint_go, challenge_btn;
    Ref<Label> sweepName_lbl, sweepLayer_lbl;
    Ref<DungeonRanking> ranking;
    Ref<Node> sweepPanelTrans_tf;
    Ref<PubSweepPanelData> pubSweepPanel_pref;

protected:
    struct Progress {
        int32_t everCleared, clearedToday;
        std::optional<int32_t> sweepsLeft;  // below 0: there is no sweep
    };
    void showProgress(const Progress& progress, const Text& unit);
    PubSweepPanelData& sweepPanel();  // made at its first use

    virtual bool isSweepUnlocked(bool) const { return true; }  // tells the player why not, if true
    virtual void offerSweep() = 0;
    virtual void enter() = 0;

    int32_t allMaxLayer = 0, todayMaxLayer = 0;

private:
    bool canSweep(bool needAlert) const;
    void enterOnce();

    bool hasProgress = false;  // told by the server
    int32_t sweepParam = -1;
    DeedSlot entering;
    Ref<PubSweepPanelData> sweepPanelData;
};
