#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/effect_slot.h"

namespace TaskInfoSpace {
struct SystemOpenTaskState;
struct msg_s_c_task_systemOpen_info;
}
struct storyline_debris_taskDB;

// A piece of the jade that isn't inlaid yet, with what the player must do for it, and what it
// brings.
class debrisItemData : public Component {
public:
    enum State { Missing, Found, Inlaid };

    // The index chooses the row's icon, and counts from 1. With 0 the icon stays as it is.
    void SetData(const TaskInfoSpace::SystemOpenTaskState& piece, int32_t index);
    void GoClick();
    void SetNum(int32_t num, int32_t finishNum);

    Ref<Sprite> icon_spr, gobtn_btn, effParent_spr;
    Ref<Label> desp_lbl, finishNum_lbl, btnName_lbl;
    Ref<Grid> awardItem_tf;
    Ref<Node> redPoint_go;

private:
    void showLevel();
    void SetBtn(int32_t state);
    void SetAward(int32_t award);
    void CreatEff();

    int32_t mKey = 0, nState = Missing;
    Ref<storyline_debris_taskDB> DB;
    bool isSatisfy = false, lacksLevel = false;  // both are false if the tables tell no level
    DeedSlot inlaying;
    EffectSlot highlight{this};
};

// The broken jade of the storyline (仙途宝玉). The main task brings its pieces. While the panel is
// open, automatic tasking rests.
class StorylineDebrisPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the system that the pieces open; 1 is the storyline
    void setInfo(const Ref<TaskInfoSpace::msg_s_c_task_systemOpen_info>& progress);
    void OneKeyClick();
    void CloseClick();

    Ref<Sprite> oneKey_btn, close_btn;
    Ref<Label> downTip_lbl;
    Ref<Node> oneKey_redpoint_go;
    Ref<ScrollView> debrisItem_sv;
    Ref<Grid> itemParent_tf;
    Ref<debrisItemData> debrisItem_go;
    List<Ref<Sprite>> debrisList, debrisEffList;  // in the order of the pieces' keys

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void CreatItem();
    void showPiece(int32_t index, bool isInlaid);
    void showRow(const TaskInfoSpace::SystemOpenTaskState& piece, int32_t index);
    void SetDownTup(int32_t count);
    void InitGuide();
    Routine autoClose();

    int32_t mType = 1;
    Ref<TaskInfoSpace::msg_s_c_task_systemOpen_info> info;
    Map<int32_t, Ref<debrisItemData>> itemDic;
    DeedSlot inlaying;
};
