#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/scene/camera.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "ui/kit/effect_slot.h"
#include "ui/panels/view_logic.h"

namespace InterMsg {
struct InterGhost;
struct InterTask;
}
namespace Npc {
struct Button;
}
namespace TaskInfoSpace {
struct TaskStateEffect;
}
class NpcTalkItem;
class NpcTalkSelectItem;
struct npcdefDB;
struct taskdef_storyDB;

// The talk with an NPC, over the whole screen: his greeting, or the story of a task line by line.
class NpcTalkPanel : public BQBaseData {
public:
    void OnClickBg();      // shows the next line
    void OnButtonClick();  // ends the talk, and lets the task go on
    void OnClickJumpOver();
    void OnClickAutoBtn();
    bool IsPlayingTaskEffect() const;  // whether the effect for a taken or finished task plays

    static Ref<NpcTalkPanel> Instance;
    static bool isTalking();

    Ref<Node> objContent;  // shown during a talk
    Ref<Node> objNameTween, objDialogTween;
    Ref<Label> MainName, NpcName;
    Ref<Node> modelPoint, mainModelPoint;
    Ref<Sprite> mRenderCenter;
    Ref<Camera> npcCamera;
    Ref<NpcTalkItem> mNpcTalkItemBlueprint;
    Ref<Node> mNpcTalkItemParent;
    Ref<NpcTalkSelectItem> selectItemBlueprint;
    Ref<Grid> selectItemGrid;  // the options beside a greeting
    Ref<Node> SetPlay_go;      // the buttons for automatic play and for skipping a story
    Ref<Label> AutoBtnTip_lbl;
    Ref<Sprite> taskEffectParent;
    bool IsAutoPlay = false;
    bool isFading = false;  // the talk has ended, and the panel is fading out

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class NpcTalkPanelLogic : public ViewLogic<NpcTalkPanel> {
public:
    enum ButtonType { FUNCTION = 1, TASK = 2 };

    NpcTalkPanelLogic();

    void ShowNpcTalk(const ValueMap& talk);
    void ShowNextTalk();
    void LogicOnClickBg();
    void LogicOnButtonClick();
    void CloseNpcTalk();
    bool LogicIsPlayingTaskEffect() const;
    bool runsLinkOf(const Npc::Button& button);  // also ends the talk; false without a link
    void waitAnew();                             // begins a running wait for the next line anew

private:
    void bind() override;
    void OnS_C_NPCProtoTalk(const ValueMap& talk);
    bool beginTalk(const Ref<Stream>& buttons);
    void ShowStoryTalk(int32_t talkid);
    Ref<NpcTalkItem> addLine(bool isPlayers, const Text& words, int32_t id);
    void showOptions(const List<Ref<Npc::Button>>& offered);
    void TalkFinish(int32_t currentTalkID);
    void waitForNext();
    void showTaskEffect(const Ref<TaskInfoSpace::TaskStateEffect>& effect);
    void OnResetGameData();
    void endTalk();

    // npc_talk_stage.cpp: the picture of the speakers
    void PlayTweenShow();
    void PlayerTweenHide();
    void ShowNpcCamera(uint32_t sceneTempID, const InterMsg::InterGhost& ig,
                       const npcdefDB& npcConfig, bool showmain);
    void showModels(const InterMsg::InterGhost& npc, bool showmain);
    void OnGameCameraShow(bool isShown);
    void showSkillTips(bool shown);

    uint32_t npcID = 0;
    Text mCurrentNpcName;
    Ref<Npc::Button> selectMsg;  // the task's button, which is sent when the talk ends
    Ref<InterMsg::InterTask> currnetTask;
    Ref<taskdef_storyDB> mCurrnetStoryData;
    List<Ref<NpcTalkItem>> mTalkitemList;  // the lines of the story, the oldest first
    int32_t mCurrentTalkID = -1, mNextTalkID = -1;
    RoutineSlot condownAutoNextTalk{this};
    EffectSlot taskTaken{this}, taskFinished{this};
};

}
