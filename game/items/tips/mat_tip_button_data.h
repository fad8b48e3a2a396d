/*
 * Declares the two halves of a tip button: a component with the widgets, and the logic that holds
 * its action.
 */
#pragma once

#include "ui/dialog/tip_param.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
}
namespace LogicLibrary {
class MatTipButtonLogic;
}

// One button beside an item's tip.
class MatTipButtonData : public CustomBehavior {
public:
    // Just passes the tap on; the action runs in MatTipButtonLogic::OnClick.
    void OnClick();

    Ref<Sprite> mButtonBG;
    Ref<Label> mButtonFont;
    // Set in onCreate, so it is null before that.
    Ref<LogicLibrary::MatTipButtonLogic> mLogic;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class MatTipButtonLogic : public ViewLogic<MatTipButtonData> {
public:
    MatTipButtonLogic();

    void InitButton(const Ref<ButtonParam>& param);
    void ClearButton();
    void OnClick();

    // Empty from ClearButton until the next InitButton.
    ButtonParam::ButtonCallBack callBack;
    bool isCloseTip = false;  // whether the tip closes after the action

private:
    void bind() override;
    void OnDestroy();
};

}
