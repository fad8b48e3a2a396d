#pragma once

#include "engine/names.h"

class UIMsgReceive;

// Does nothing itself; scripts add their own work to it.
class windowGameControl : public Component {
public:
    static Ref<windowGameControl> Instance();
    void Init();

private:
    static inline Ref<windowGameControl> instance;
};

enum class PanelName { QUITOTHERPANEL };

class GamePanelOut : public Component {
public:
    void onClick();

    PanelName OutTarget = PanelName::QUITOTHERPANEL;
    Ref<UIMsgReceive> mUIMsgReceive;
};

// A sub-panel by the id of its function.
struct PanelNameBluprint {
    int32_t UID = 0;
    Ref<Node> Obj;
};
