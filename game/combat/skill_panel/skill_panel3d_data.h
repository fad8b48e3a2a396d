#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace engine {
class Grid;
class Sprite;
}
namespace InterMsg {
struct InterSkill;
}
namespace SkillUpgrade {
struct Skillupgrade;
}
class SkillPanelItem3DData;
struct skilldefDB;

namespace LogicLibrary {

// Passes the server's answers about practice on to the skill page.
class SkillPanel3DLogic : public ModelBase {
public:
    static constexpr const char* PracticeSkill_Data = "SkillPanel3DLogic_PracticeSkill_Data";
    static constexpr const char* OneKeyPracticeSkill_Data =
        "SkillPanel3DLogic_OneKeyPracticeSkill_Data";

    void UpdatePracticeSkillData(const Ref<SkillUpgrade::Skillupgrade>& answer);
    void UpdateOneKeyPracticeSkillData(const Ref<SkillUpgrade::Skillupgrade>& answer);
};

}

// The page with the skills of the hero's job. Practice turns his spirit power into a skill's
// experience, and enough experience into its next level.
class SkillPanel3DData : public CustomBehavior {
public:
    enum BarMove { AtOnce, Animated };

    void ClickSkillItem(const Ref<SkillPanelItem3DData>& item, BarMove type);
    void ClickPractice();
    void ClickOneKeyPractice();
    void Click_btn_GotoChallenge();

    void Recieve_PracticeSkillData(const Ref<SkillUpgrade::Skillupgrade>& answer);
    void Recieve_OneKeyPracticeSkillData();
    void freshItems();
    void Recieve_OnSkillChange(const Value& change);

    static Ref<InterMsg::InterSkill> GetInterSkill(int32_t skillID);  // none unless it is learnt
    static int32_t GetNowSkillLevel(int32_t skillID);                 // -1 unless it is learnt
    static int32_t TransformVipLevelCost(int32_t input);
    static Text GetSkillIcon(int32_t skillID);

    List<Ref<Grid>> skillParentsGridList;  // one for each row
    Ref<SkillPanelItem3DData> itemBlueprint;
    Ref<Node> obj_selectEffect;
    Ref<Label> label_SkillName, label_SkillEffect, label_SkillExplain;
    Ref<Label> label_SkillUp, label_SkillNextDesp, label_SkillUpTip;
    Ref<Node> obj_UpMessage;
    Ref<Label> label_RoleLeveLNum, label_Schedule, label_HaveNum, label_DeleNum;
    Ref<Node> bar_shedule, mBarEffect;
    Ref<Sprite> btn_Practice, btn_OneKeyPractice, sprite_PracticeRedPoint;
    Ref<Node> mGotoChallengeBtn;
    Ref<Node> mYimanjiObj, mWeikaiqiObj;  // for the highest level, and for a skill not learnt yet

protected:
    void onCreate() override;

private:
    void makeItems(const Text& layout);
    Ref<SkillPanelItem3DData> firstChoice() const;
    void FreshPanel(BarMove type);
    void showMeans();
    void showLocked(const skilldefDB& now);
    void showLearnt(const skilldefDB& now, BarMove type);
    void showPractice(const skilldefDB& now, BarMove type);
    void showHighestLevel();
    void setBar(float share);
    Routine PlayExpChangeAnimation(int32_t from, int32_t to);  // percent; past 100 it begins anew
    void SendMsg(int32_t msgId, const Text& data);

    List<Ref<SkillPanelItem3DData>> itemDataList;
    Ref<SkillPanelItem3DData> curSelectItemData;
    bool isMaxLevel = false;
    DeedSlot practising;
    RoutineSlot expChangeCor{this};
};
