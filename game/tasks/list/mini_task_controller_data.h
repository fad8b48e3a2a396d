#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "ui/panels/view_logic.h"

namespace AchieveSystem {
struct S_C_Achievepreview;
}
namespace LogicLibrary {
class MiniTaskControllerLogic;
}
class StorylineManager;

// The frame around the list of tasks: its two tabs, the button that slides it away, and above them
// the button of the storyline.
class MiniTaskControllerData : public BQBaseData {
public:
    Ref<LogicLibrary::MiniTaskControllerLogic> logic() const;

    void Arrow_Click();
    void OpenTask();
    void OpenTeam();
    void TaskItemPanelOffset();  // brings the tasks into sight
    void ClickGodSKillNotice();

    // storyline_button.cpp: the button of the storyline, which also leads to the goals and the jade
    void OnClickOpenAchievement();
    void OnClickDebrisBtn();
    void GoAchieve();
    void ResetDebrisBtn();
    void OnCheckOpenDebrisBtn();  // shows the button if the jade is open
    void OnRefreshDebrisProgress(const Ref<Stream>& schedule);

    static inline Ref<MiniTaskControllerData> Instance;

    Ref<Node> objContent;
    Ref<Node> mLeftTaskPanel;  // the part that slides away
    Ref<Node> mTaskShoufangButton, mTaskArrow;
    Ref<Node> godSkill_btn;  // shown while the server announces god skills
    Ref<Sprite> SpriteTask, SpriteTeam;
    Ref<Node> caption_go;  // takes the taps on maps without tabs
    Ref<Label> labelTask, labelTeam;
    Color tagSelectColor, tagUnSelectColor;
    Ref<Panel> taskItem;  // the part of the screen in which the list scrolls
    Ref<Grid> itemGrid;
    Ref<Node> zhiyinObj;

    Ref<Node> achieveOpen, storyline_go, debris_go, redPoint_Target;
    Ref<Label> achieveTitle, achieveDesc, systemName, storylineDownTip;
    Ref<TextureWidget> sectionPic;
    Ref<Sprite> modelSprite;
    bool mFinishDebris = false;

protected:
    void onCreate() override;
    void onStart() override;
    void onEnable() override;

private:
    void setUpStorylineButton();
    void showStorylineButton();
    void OnLevelUp();
    void beginStoryline();
    void OnCheckStorylineOpen();
    void OnStorylineManagerInitFinish();
    void OnInfoObjectChanges();
    void OnRefreshChallengeTimes();
    void OnUpdateRedPoint();
    void Recieve_TotalPageData(const Ref<AchieveSystem::S_C_Achievepreview>& preview);
    void ShowBtnType(int32_t page);
    void ShowTex(const Text& name);
    void ShowModel(int32_t modelId);

    Ref<StorylineManager> storylineManager;
    int32_t pageid = 0;  // the last page of goals that the server told of
};

namespace LogicLibrary {

class MiniTaskControllerLogic : public ViewLogic<MiniTaskControllerData> {
public:
    enum Tab { Tasks, Team };

    MiniTaskControllerLogic();

    void LogicOpenTask();
    void LogicOpenTeam();
    void LogicArrow_Click();
    void LogicTaskItemPanelOffset();
    void ChangeTaskMsgPos();  // places the list on the screen, once

    void Process_BLACK_BOARD_NOTIFY();
    int32_t GetTaskIndex() const;  // how many kinds of tasks he has: main, reward, guild
    void InitDefault();
    void CheckClicp();  // from now on keeps effects within the list

    Tab ShowState = Tasks;
    bool mHideTaskButton = false;  // the list has slid away
    bool isShowGodSkillNotice = false;

private:
    void bind() override;
    void showTab(Tab tab);
    bool teamTabIsTheTeams() const;
    void slide(bool out);
    void showSlidingParts(bool shown);
    void ActivityStateChange(bool shown);
    void leaveTheTeam();
    void SetTaskActive(bool shown);
    void cNotifyMapEnter();
    void BackLoginOrSelectCharacter();
    void ProcessGodSkillNotice(const Value& notice);

    bool isLaidOut = false;
    RoutineSlot clipping{this};
};

}
