#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

// The panel of a bonfire (篝火晚会), where the player warms himself, feeds the fire with charcoal,
// or pours water on it.
class Toast : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes what the fire has said
    void setData(const Text& msg, uint32_t srcid);

    void kaohuo_click();  // shows the page for warming
    void jiatan_click();  // shows the page for charcoal
    void poshui_click();  // shows the page for water
    void start_click();   // the player begins to warm himself, or stops
    void sc_click();      // these three add little, some or much charcoal
    void mc_click();
    void lc_click();
    void sb_click();  // these three pour little, some or much water
    void mb_click();
    void lb_click();
    void store_click();
    void CloseToast();

    Ref<Label> POINT, EXP, TIME;
    Ref<Sprite> KAOHUOButtonBG, JIATANButtonBG, POSHUIButtonBG, STARTButtonBG;
    Ref<Node> KAOHUOPanel, JIATANPanel, POSHUIPanel;

protected:
    void onCreate() override;
    void onStart() override;

private:
    enum Page { KAOHUO, JIATAN, POSHUI };

    void hear(const ValueMap& window);
    void ChangeTopBg(Page page);
    void say(const char* command);
    Routine refresh();

    uint32_t mtoast = 0;  // the fire's id on the map
    bool isWarming = false;
    AnswerSlot asking;
    CountdownSlot limittime{this};
    RoutineSlot refreshing{this};
};
