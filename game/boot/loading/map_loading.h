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
struct UITextureParam;

// Loads one of the login's pictures at random. If the channel has a picture of that name, it is
// taken instead.
void loadAnyPicture(const Ref<TextureWidget>& widget,
                    const Callback<Ref<Texture>, Ref<UITextureParam>>& done = {});

// Covers the screen between two maps: a picture, a tip, and a bar that creeps forward until the
// world says that the new map is on show.
class MapLoading : public Component, public Listener {
public:
    static inline bool IsActiveLoading = false;  // some panels wait until it is false

    Ref<Node> mObj;                        // everything that is visible
    Ref<TextureWidget> defaultLoadingTex;  // stays loaded, and is seen until BG has its picture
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

    List<Text> randomProgressStr;  // the tips, which are shown in turn
    int32_t randomStrID = 0;       // index of the next tip
    RoutineHandle loadProgressCor, hiding;
};

class MapLoader : public Component {};  // empty; scripts use its name
