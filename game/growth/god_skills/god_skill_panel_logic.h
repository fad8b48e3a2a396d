#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"
#include "ui/kit/attribute_lines.h"

namespace GodSkill {
struct Msg_S_C_GodSkill_Appearance_Type;
struct Msg_S2C_God_Notify_AdvanceNotice;
struct Msg_S2C_God_Notify_SendGodSkillAllInfo;
struct Msg_S2C_God_Notify_UpGodSkillSingleInfo;
struct Msg_S2C_SendTaskBarActiveNotice;
struct sGodSkillInfo;
struct SingleAppearanceInfo;
}
struct GodSkillDB;
struct godSkill_appearanceDB;

namespace LogicLibrary {

// Keeps the skills that the player has from the gods: passive ones that he learns, those of the
// holes that he practises, and one for each look. A request names the skill. The server's state
// names its row of GodSkillDB, which stands for the skill at its level.
class GodSkillPanelLogic : public ModelBase {
public:
    using Skill = Ref<GodSkill::sGodSkillInfo>;
    using Look = Ref<GodSkill::SingleAppearanceInfo>;

    static constexpr const char* ProtoName = "GodSkill";
    static constexpr const char* All_GodSkill_Data = "GodSkillPanelLogic_All_GodSkill_Data";
    static constexpr const char* UpGradeGodSkill_Data = "GodSkillPanelLogic_UpGradeGodSkill_Data";
    static constexpr const char* Update_Appear_Type = "GodSkillPanelLogic_Update_Appear_Type";
    static constexpr const char* NotifyAdvancePanel_Data =
        "GodSkillPanelLogic_NotifyAdvancePanle_Data";
    static constexpr const char* Auto_UpGrade_State = "GodSkillPanelLogic_Auto_UpGrade_State";
    static constexpr int32_t GodSkillTargetRedPointID = 1294;

    // Requests. Those that change something return false while the last answer is awaited.
    void Send_Get_All_GodSkillInfo();
    bool Send_Msg_C2S_God_Notify_practice(int32_t skill);
    bool Send_Learn_Passivekill(int32_t skill);
    bool Send_Msg_C2S_God_Notify_Break(int32_t skill);
    bool Send_Msg_C2S_GodSkill_Appearance_Upgrade(int32_t look);
    bool Send_Msg_C2S_GodSkill_Appearance_Wear(int32_t look);
    void Send_Request_NotifyAdvancePanelData();
    void Send_EnterNotifyCopy(int32_t step);

    void UpdateAllGodSkillData(const Ref<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>& all);
    void
    UpdateUpGradeGodSkillData(const Ref<GodSkill::Msg_S2C_God_Notify_UpGodSkillSingleInfo>& one);
    void UpdateNotifyAdvancePanelData(const Ref<GodSkill::Msg_S2C_God_Notify_AdvanceNotice>& steps);
    void
    UpdateSendTaskBarActiveNotice(const Ref<GodSkill::Msg_S2C_SendTaskBarActiveNotice>& notice);
    void UpdateAutoUpGradeState();
    void
    UpdateCurGodSkillAppearanceType(const Ref<GodSkill::Msg_S_C_GodSkill_Appearance_Type>& worn);

    int32_t levelOf(int32_t skill) const;  // 0 until it is learnt
    // Returns the row of a skill at its present level, or its first row while it isn't learnt.
    Ref<GodSkillDB> rowOf(int32_t skill) const;
    static Ref<GodSkillDB> nextOf(const Ref<GodSkillDB>& row);
    // Returns whether another skill or look is as high as the next level demands.
    bool meets(const GodSkillDB& row) const;
    Text demandOf(const GodSkillDB& row) const;  // the demand as a sentence
    Text shortDemandOf(const GodSkillDB& row) const;
    bool needsBreak(int32_t skill) const;
    // Returns the cost of the next level, or of the break-through before it.
    List<DBVector2> costOf(int32_t skill) const;
    bool canRaise(int32_t skill) const;
    int32_t stageOf(int32_t look) const;  // 0 while the look is locked
    static Ref<godSkill_appearanceDB> lookRow(int32_t look, int32_t stage);
    // Returns the stage above `stage`, with what it takes. Unlocking a look takes as much as its
    // second stage.
    static Ref<godSkill_appearanceDB> nextStage(int32_t look, int32_t stage);
    Map<int32_t, int64_t> attributes() const;  // all that holes, looks and the reached goal give
    int32_t bonus() const;                     // of all holes, in hundredths of a percent

    Map<int32_t, Skill> skills;  // by their ids
    Map<int32_t, Look> looks;    // by their types; type 1 is the plain one
    int32_t goal = 0;            // a row of TargetAttriDB, which all holes together have reached

private:
    void keep(const Skill& skill);
    template<class Request, class Field>
    static bool ask(DeedSlot& deed, int32_t number, Field Request::* field, int32_t value);

    DeedSlot raising, raisingLook, changingLook;
};

}
