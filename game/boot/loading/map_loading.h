#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
class Texture;
class TextureWidget;
}

class AutoPointPointPoint;

// Covers the screen between two maps: a picture, a tip, and a bar that creeps forward until the
// world says that the new map is on show.
class MapLoading : public Component, public Listener {
public:
    static inline bool IsActiveLoading = false;  // panels wait meanwhile

    Ref<Node> mObj;                        // all that is seen
    Ref<TextureWidget> defaultLoadingTex;  // stays loaded, behind the one that is still to come
    Ref<TextureWidget> BG;
    Ref<Sprite> progressSpr;
    Ref<Node> effect;  // the glow at the bar's head
    Ref<Label> loading_lbl;
    Ref<AutoPointPointPoint> autoPointPointPoint;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override;

private:
    void fitScreen();
    void OnUpdateCheckComplete();
    void OpenMapLoading(int32_t isSameMapData);
    void MapLoadDown(const Ref<Texture>& tex);
    void ComputeUI(const Ref<Texture>& tex);
    void showNextTip();
    Routine LoadProgress();
    void QuitMapLoading();
    Routine DelayHide();

    List<Text> randomProgressStr;  // the tips, shown in turn
    int32_t randomStrID = 0;       // the next of them
    RoutineHandle loadProgressCor, hiding;
};

class MapLoader : public Component {};  // for scripts to fill
