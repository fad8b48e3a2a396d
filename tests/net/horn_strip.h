#pragma once

#include "main_screen/controller/ui_msg_receive.h"

// Stands for the strip that shows horn messages, and remembers them.
class HornStrip : public Component {
public:
    List<ValueMap> shown;
    void InitMsg(const ValueMap& line) { shown.add(line); }
};

class HornQueue : public Component {
public:
    List<ValueMap> mLabaDataTb;
};

// Stands for the controller of the game. Its strip is made when the first horn message comes.
class HornController : public UIMsgReceive {
public:
    Ref<HornStrip> strip;
    Ref<HornQueue> _GamePanelController;

    Ref<HornStrip> GetChatHornItemData() { return strip; }
    void LoadChatHornItemData()
    {
        strip = Node::create("ChatHornItem", node())->add<HornStrip>();
        strip->node()->setActive(false);
    }

protected:
    void onCreate() override
    {
        UIMsgReceive::onCreate();
        _GamePanelController = node()->add<HornQueue>();
    }
};
