#pragma once

#include "ui/panels/view_logic.h"
#include "main_screen/icons/icons_manager_data.h"

namespace LogicLibrary {

// What the server tells the function icons.
class IconsManagerLogic : public ViewLogic<IconsManagerData> {
public:
    IconsManagerLogic();
    void CommonLuaMsg(const ValueMap& reply);

    bool NeedShow = false;  // the tip of the first recharge is wanted

private:
    void bind() override;
    Routine WaitNeedShow();
};

}
