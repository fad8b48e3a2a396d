#pragma once

#include "ui/buttons/button_call.h"
#include "ui/panels/view_logic.h"

// A ButtonMsg whose logic scripts can replace. Each click counts, however soon it comes.
class ButtonMsgData : public BQBaseData, public ButtonCall {
public:
    void onClick();
    void onPress(bool down);

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class ButtonMsgLogic : public ViewLogic<ButtonMsgData> {
public:
    ButtonMsgLogic();

    void OnClick(const Ref<ButtonMsgData>& view);
    void OnPress(const ValueMap& press);  // "this": the view, "param": whether it is down
    void OnDestroy(const Ref<ButtonMsgData>& view);
};

}
