#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/top_left/left_top_controller_data.h"

#include "settings/functions/system_open_util.h"

Ref<LeftTopControllerData> LeftTopControllerData::Instance;

void IconButtonData::OnButtonClicked()
{
    SystemOpenUtil::OpenPanel(UID);
}

void IconsManagerData::onCreate()
{
    LoadLogic("IconsManagerLogic");
    MsgDispatch::SendMsg("IconsManagerData_Awake", Ref(this), true);
}
