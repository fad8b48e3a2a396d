#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

class IconsManagerData;

// The upper right corner of the main screen: the little map, with the function icons beside it and
// the arrow that folds them away.
class LittleMapData : public Component, public Listener {
public:
    void PickUpMapPanel();
    void ShowHideAllIcon(bool show);
    void SetLeaveServerBtnState(bool state);
    void RefreshNeedHelpButton();
    void NeedHelpButtonCountDown();  // his call for help is out

    Ref<Node> iconsManagerBlueprint;
    Ref<IconsManagerData> iconsManagerData;
    Ref<Node> pickArrow, pickUp_go, pickUpRedPoint;
    Ref<Node> leaveServer_btn, needHelp_btn;  // none in a layout without them
    bool ShowRightTop = true;

protected:
    void onCreate() override;
};
