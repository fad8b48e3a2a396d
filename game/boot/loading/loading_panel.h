#pragma once

#include "boot/loading/looping_bar.h"

// The screen that a player sees from the start of the program until the login opens. Its line shows
// the text of each UPDATE_LOADING_TIP event.
class LoadingPanel : public LoopingBar {
public:
    static Text GetEnterGameWord();  // the text for the kind of server that the player enters
    static Text GetLoaingDes();      // a random tip for long waits

    // `param` is 0 while the client updates itself. Any other number means that the player enters a
    // server.
    void Init(const Value& param) override;
    void ShowProgressUI();
    void UpdateProgress(int32_t value);  // shows the number; -1 clears it and starts the bar again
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
