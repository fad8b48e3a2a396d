#pragma once

#include "engine/names.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"

// The greeting of a character that was just created. The main screen is hidden until it has faded.
class NewPlayerTipsData : public Component {
public:
    void MaskClick();
    void BeginClick();
    void CloseClick();
    virtual void PlayGradientAlpha();
    virtual void Close();

    Ref<Sprite> mask_btn, begin_btn;
    Ref<Panel> mPanel;
    int32_t autoCloseTime = 15;  // seconds

    static constexpr const char* panelName = "newplayertips";

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

    Routine WaitForCloseUI();

private:
    Routine ChangeAlpha();
};

namespace LogicLibrary {

class NewPlayerTipsLogic : public Object {};

}
