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

// A line of a talk. Its words appear letter by letter.
class NpcTalkItem : public Component {
public:
    // When all words have appeared, the event receives the line's id. They appear faster with
    // isJump, and faster still if isMain is set, too.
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

// A button beside an NPC's greeting, for one of the options that he offers.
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
