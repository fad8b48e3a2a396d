#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "settings/preview/function_picture.h"
#include "ui/kit/effect_slot.h"

// The preview on the main screen. It shows the function that opens next or, after the last one,
// that a reward is waiting.
class NewFunctionPreviewData : public CustomBehavior {
public:
    void OnLevelChange();        // shows all anew
    void OnPlayerLevelChange();  // only whether the preview is seen, and its red point
    void OnSetFunctionPreviewActive(bool active);
    void FreshRedPoint();
    void OnSlideOut();
    void OnClicked();
    void LoadDiEffect();

    Ref<level_noticeDB> GetNextPreview();  // none if the player has reached them all
    void SetObjContentState(bool shown);

    Ref<Node> objContent;  // the little map puts it among the icons
    Ref<Label> systemLabel, labelTitle;
    Ref<TextureWidget> iconMain;
    Ref<Sprite> modelTrans_spr, di_EffParent;
    Ref<Node> redPoint;

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;

private:
    void showRedPoint();

    bool show = true;         // false while another feature needs the room
    bool hasAward = false;    // all functions are reached, but not all rewards claimed
    int32_t locateIndex = 0;  // the level of the function that is shown
    FunctionPicture picture{UI3DModelMgr::NewFunctionPreviewSystem1, 0.2f};
    RoutineSlot firstLook{this};
    EffectSlot effect2{this};
};
