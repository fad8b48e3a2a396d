#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class TextureWidget;
}

// Covers the game while it connects again; its template is "reconnectbar". If the bar gets full
// before somebody removes the panel, the player is told that the network is gone.
class LoadingPanelData : public CustomBehavior {
public:
    enum class MyType { ConnectAgainTips };

    void StartLoadProcess(int32_t Type, bool hide);

    static inline Ref<LoadingPanelData> Instance;

    MyType mType = MyType::ConnectAgainTips;
    Ref<Label> LoadingType;
    Ref<TextureWidget> mLoadTexture;
    Ref<TextureWidget> ProcessBar;  // invisible; its width counts the steps
    Ref<Node> tranProgress;         // the visible bar
    Ref<Node> objGuangProgress;     // the glow at the bar's head

protected:
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class LoadingPanelLogic : public Object, public Listener {
public:
    LoadingPanelLogic();

private:
    void Awake(const Ref<LoadingPanelData>& view);
    void StartLoadProcess(const ValueMap& request);
    void Update(const Ref<LoadingPanelData>& view);
    void OnDestroy(const Ref<LoadingPanelData>& view);

    void step();
    void giveUp();

    Ref<LoadingPanelData> loadingPanel;
    int32_t AddWidth = 0;
    float LoadTime = 0;  // seconds since the last step
    bool StartProcess = false;
    float camsize = 1;  // the interface's zoom before the panel opened
};

}
