#pragma once

#include "main_screen/controller/ui_msg_receive.h"

// Shows horn lines, and remembers which.
class HornStrip : public Component {
public:
    List<ValueMap> shown;
    void InitMsg(const ValueMap& line) { shown.add(line); }
};

class HornQueue : public Component {
public:
    List<ValueMap> mLabaDataTb;
};

// An in-game controller with a strip that is made when the first line comes.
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
