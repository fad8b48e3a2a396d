#pragma once

#include "boot/loading/looping_bar.h"

// The first thing that a player sees, until the login opens. Its line shows the text of each
// UPDATE_LOADING_TIP.
class LoadingPanel : public LoopingBar {
public:
    static Text GetEnterGameWord();  // by the kind of server that is entered
    static Text GetLoaingDes();      // one of the tips for long waits

    void Init(const Value& param) override;  // the type: 0 for the update
    void ShowProgressUI();
    void UpdateProgress(int32_t value);  // -1 begins anew
    void UpdateProgressText(const std::optional<Text>& text);

    static inline Text CREATE_WORLD_TEXT, CROSS_SERVER_TEXT, RETURN_SERVER_TEXT;

    Ref<Node> progressTran;

protected:
    void onCreate() override;

private:
    void UpdateLoadingTip(const Text& text);
    void PlayAni();

    int32_t loadingType = 0;
};
