#include "main_screen/bottom/down_controller_data.h"

#include "settings/functions/system_open_util.h"
#include "guides/guide_manager_logic.h"

void DownControllerData::onCreate()
{
    Instance = this;
}

void DownControllerData::ShowButtons(bool isShow)
{
    if (isShow || !ModelManager::Get<LogicLibrary::GuideManagerLogic>()->NeedLockRightDownSwitch())
        buttons->setActive(isShow);
}

void DownControllerData::SwitchButtons()
{
    ShowButtons(!buttons->active());
}

void DownControllerData::OnPet()
{
    SystemOpenUtil::OpenPanel(1087);
}

void DownControllerData::OnDuanZao()
{
    SystemOpenUtil::OpenPanel(1048);
}

void DownControllerData::OnFriend()
{
    SystemOpenUtil::OpenPanel(1055);
}
