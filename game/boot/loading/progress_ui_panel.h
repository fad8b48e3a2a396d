#pragma once

#include "boot/loading/looping_bar.h"

// The bar on the login's background that a player sees while the client connects and enters the
// world. Its template is "progressuipanel".
class ProgressUIPanel : public LoopingBar {
public:
    void ShowProgressUI();
    // Each call with a value from 1 to 99 shows the text of the next stage; -1 begins anew.
    void UpdateProgress(int32_t value);
    void UpdateProgressText(const Value& param);  // shows a random tip; none hides the line

    Ref<Node> progressUI;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void readStageTexts();
    void PlayAni();

    List<Text> randomProgressStr{"", "", ""};  // the texts of the stages
    int32_t randomStrID = 0;                   // index of the next stage
    Text labelProgressStr, loadingPoint;       // the label's text, and the dots behind it
    float refreshTime = 1, curTime = 0;        // seconds between two dots, and since the last one
};
