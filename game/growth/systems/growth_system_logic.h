#pragma once

#include "core/model_manager.h"
#include "engine/base/math.h"
#include "protocol/records/skill.h"

namespace funcsystem {
struct funcsystem;
struct S_C_SystemSkillInfo;
struct SysAvatar;
struct SysMedicalInfo;
struct SysMedicalResult;
struct SystemAttNtfy;
}
struct PlayerSystemDef;
struct collect_fairyismDB;

// Returns the attributes in the notice. An attribute that occurs again ends the list.
Map<int32_t, int64_t> attributesOf(const funcsystem::SystemAttNtfy& notice);

namespace LogicLibrary {

// Passes on what the server tells about growth systems, as events under the logic's own name:
// "HorseSystemLogic_SYSTEM_DATE" and so on. Several systems share a logic, so a listener must check
// which system an event is about.
class GrowthSystemLogic : public ModelBase {
public:
    static Ref<GrowthSystemLogic> of(int32_t system);  // the system's logic, or none

    void UpdateSystemDate(const Ref<funcsystem::funcsystem>& data);
    void UpdateMedicalInfo(const Ref<funcsystem::SysMedicalInfo>& info);
    void OnMedicalResult(const Ref<funcsystem::SysMedicalResult>& result);
    void UpdateAutoStatus();  // the server refuses to go on advancing
    void UpdateRightDate(const Ref<funcsystem::SystemAttNtfy>& notice);
    void UpdateAvatar(const Ref<funcsystem::SysAvatar>& avatar);
    void UpdateSkillList(const Ref<funcsystem::S_C_SystemSkillInfo>& skills);
    void UpdateTime();

    // Whether the player can learn a skill (from level 0) or raise it by one level now.
    bool CheckCanUpgrade(int32_t skillID, int32_t skillLevel,
                         InterMsg::InterSkill::ESkillType skillType) const;

    // The stage that the server told last. It may be of any system that shares this logic.
    Ref<PlayerSystemDef> playerSystemDef;
    Map<int32_t, int64_t> attriDict;  // the attributes that the server told last

protected:
    explicit GrowthSystemLogic(const char* name) : name_(name) {}
    void tell(const char* news, const Value& param = {}) const;

    // Returns the number in the first condition of a stage's break-through, or 0 if there is none.
    static int32_t breakCondition(int32_t stage);
    bool unknownItemIsEnough = false;  // whether a skill can rise if its cost names no known item

private:
    const char* name_;
};

class FaZhenSystemLogic : public GrowthSystemLogic {
public:
    enum class EBreakFailType { None, DupNumFail, ItemNumFail };

    FaZhenSystemLogic() : GrowthSystemLogic("FaZhenSystemLogic") {}
    EBreakFailType CheckCanBreak(int32_t layerNum, int32_t dbKey) const;
    int32_t GetBreakLayerNum(int32_t dbKey) const;
    Vec2 GetBreakItem(int32_t dbKey) const;  // the item, and how many of it
};

class TraceSystemLogic : public GrowthSystemLogic {
public:
    static constexpr int32_t traceZeroID = 40100000;  // the step's stage before its first grade

    TraceSystemLogic() : GrowthSystemLogic("TraceSystemLogic") {}
    Vec2 GetBreakItem(int32_t dbKey) const;
    int32_t GetMaxBless(int32_t dbKey) const;

private:
    int32_t GetCollectFairyismID(int32_t dbKey) const;
    Ref<collect_fairyismDB> breakRow(int32_t stage) const;
};

class WingSystemLogic : public GrowthSystemLogic {
public:
    WingSystemLogic() : GrowthSystemLogic("WingSystemLogic") { unknownItemIsEnough = true; }
    bool CheckCanBreak(int32_t layerNum, int32_t dbKey) const;
    int32_t GetBreakLayerNum(int32_t dbKey) const;
};

}
