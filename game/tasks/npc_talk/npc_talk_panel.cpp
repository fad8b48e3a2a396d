#include "tasks/npc_talk/npc_talk_panel.h"

Ref<NpcTalkPanel> NpcTalkPanel::Instance;

void NpcTalkPanel::OnButtonClick()
{
    objContent->setActive(false);
}
