#pragma once

#include "engine/names.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

namespace LogicLibrary {
class NpcTalkPanelLogic;
}
namespace Npc {
struct Button;
}

// One line of a talk, which types itself.
class NpcTalkItem : public Component {
public:
    // `event` gets the id when the line is written. isJump hurries it, isMain more so.
    void InitInfo(bool mainrole, const Text& name, const Text& desc, int32_t currentid,
                  const Callback<int32_t>& event, bool isJump, bool isMain);
    void NowFinish();

    Ref<Label> mShowName, mShowDesc;
    Ref<Sprite> mObj1, mObj2;  // the frames of the player and of the NPC
    int32_t mDescBgHeight = 0;

private:
    void TalkFinish();

    int32_t mCurrentId = 0;
    Callback<int32_t> finishEvent;
    bool mCharsAniFinish = false;
};

// One of an NPC's options as a row, for scripts that list them.
class NpcTalkSelectItem : public Component {
public:
    void Init(const Ref<Npc::Button>& button, const Ref<LogicLibrary::NpcTalkPanelLogic>& talk);
    bool IsTaskID(int32_t taskID) const;
    void OnItemClick();

    Ref<Label> labelName;

private:
    Ref<Npc::Button> btnMsg;
    Ref<LogicLibrary::NpcTalkPanelLogic> panelLogic;
};
