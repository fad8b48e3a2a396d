#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// A function button of the lower right corner: seen while its function is open.
class DownCenterButtonData : public BQBaseData {
public:
    void Init(const Text& functionName, const Text& uid, const Ref<Grid>& parentGridD);
    void OnClick();

    void UpdateView();
    void OnNpcTalkWindow(const ValueMap& window);
    void RefreshUIOpen();
    void CallInvokeHandleUIDOpen();

    void OnUpdateRedPoint();  // within a second
    void BackLogin();

    // Its effect shows only with the function buttons.
    void SwitchRightDown(bool shown);
    void KeepShowingButtons();

    Ref<Node> redPoint;
    Ref<Label> name_lbl;
    Ref<Grid> parentGrid;
    Text functionName, UID;
    bool DownCenterButtonData_needUpdateBecomeStr = false;  // a script sets it to skip one request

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
