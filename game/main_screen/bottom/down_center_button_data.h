#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// A function button in the lower right corner. It is shown while its function is open.
class DownCenterButtonData : public BQBaseData {
public:
    void Init(const Text& functionName, const Text& uid, const Ref<Grid>& parentGridD);
    void OnClick();

    void UpdateView();
    void OnNpcTalkWindow(const ValueMap& window);
    void RefreshUIOpen();
    void CallInvokeHandleUIDOpen();

    void OnUpdateRedPoint();  // checks the red point within a second
    void BackLogin();

    // The button's effect is shown only while the function buttons are.
    void SwitchRightDown(bool shown);
    void KeepShowingButtons();

    Ref<Node> redPoint;
    Ref<Label> name_lbl;
    Ref<Grid> parentGrid;
    Text functionName, UID;
    // A script sets this to skip one refresh of the button "becomeStrongbutton".
    bool DownCenterButtonData_needUpdateBecomeStr = false;

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void HandleUIDOpen();
    void loadEffect();
    void checkRedPoint();

    Ref<Node> effectHolder;
    RefreshSlot openCheck{this, &DownCenterButtonData::CallInvokeHandleUIDOpen};
    RefreshSlot redPointCheck{this, &DownCenterButtonData::checkRedPoint};
};
