#include "social/chat/little_chat_panel_data.h"

#include "settings/functions/system_open_util.h"

void LittleChatPanelData::onCreate()
{
    Instance = this;
}

void LittleChatPanelData::OnClickTokenFuLiBtn()
{
    SystemOpenUtil::OpenPanel(133708);
}
