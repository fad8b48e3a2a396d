#pragma once

#include "engine/names.h"

// The dialogue with an NPC.
class NpcTalkPanel : public Component {
public:
    void OnButtonClick();  // goes on, or ends it

    static Ref<NpcTalkPanel> Instance;  // while it is open
    Ref<Node> objContent;
};
