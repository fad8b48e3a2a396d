#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

// At a bonfire: he warms himself, feeds the fire with charcoal, or pours water on it.
class Toast : public CustomBehavior {
public:
    void Init(const Value& param) override;  // with what the fire has said
    void setData(const Text& msg, uint32_t srcid);

    void kaohuo_click();  // the page for warming
    void jiatan_click();  // for charcoal
    void poshui_click();  // for water
    void start_click();   // begins to warm himself, or stops
    void sc_click();      // little, some or much charcoal
    void mc_click();
    void lc_click();
    void sb_click();  // little, some or much water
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

    uint32_t mtoast = 0;  // the fire
    bool isWarming = false;
    AnswerSlot asking;
    CountdownSlot limittime{this};
    RoutineSlot refreshing{this};
};
