#pragma once

#include "boot/loading/looping_bar.h"

// The bar on the login's background while the client connects and enters the world. Its template
// is "progressuipanel"; it is hidden until it is shown.
class ProgressUIPanel : public LoopingBar {
public:
    void ShowProgressUI();
    // Each call below 100 tells of the next stage; -1 begins anew.
    void UpdateProgress(int32_t value);
    void UpdateProgressText(const Value& param);  // anything shows a tip, none hides it

    Ref<Node> progressUI;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void readStageTexts();
    void PlayAni();

    List<Text> randomProgressStr{"", "", ""};  // the stages
    int32_t randomStrID = 0;                   // the next of them
    Text labelProgressStr, loadingPoint;       // the label's text and its dots
    float refreshTime = 1, curTime = 0;        // seconds from dot to dot, and since the last
};
