/*
 * Opens the chat panel from a button and other panels from scripts or clicks, and makes the
 * component reachable through Instance, which holds the one created last.
 */
#include "social/chat/little_chat_panel_data.h"

#include "engine/widgets/events.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"

void LittleChatPanelData::onCreate()
{
    Instance = this;
    if (!hornHolder)
        hornHolder = node();
    if (ChatButton)
        ChatButton->events().click = {this, &LittleChatPanelData::OpenChatPanel};
}

void LittleChatPanelData::OpenChatPanel()
{
    openFeaturePanel("chatpanel");
}

void LittleChatPanelData::OnClickTokenFuLiBtn()
{
    SystemOpenUtil::OpenPanel(133708);
}
