#pragma once

#include "core/model_manager.h"
#include "protocol/records/skill.h"
#include "tables/DBVector2.h"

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

// The attributes that a notice names; what stands before a wrong entry.
Map<int32_t, int64_t> attributesOf(const funcsystem::SystemAttNtfy& notice);

namespace LogicLibrary {

// Tells on, under its own name, what the server says of growth systems: "HorseSystemLogic_" and
// SYSTEM_DATE, RIGHT_DATE and so on. Several systems share a receiver, and listeners choose.
class GrowthSystemLogic : public ModelBase {
public:
    static Ref<GrowthSystemLogic> of(int32_t system);  // the system's receiver, or none

    void UpdateSystemDate(const Ref<funcsystem::funcsystem>& data);
    void UpdateMedicalInfo(const Ref<funcsystem::SysMedicalInfo>& info);
    void OnMedicalResult(const Ref<funcsystem::SysMedicalResult>& result);
    void UpdateAutoStatus();  // advancing can't go on
    void UpdateRightDate(const Ref<funcsystem::SystemAttNtfy>& notice);
    void UpdateAvatar(const Ref<funcsystem::SysAvatar>& avatar);
    void UpdateSkillList(const Ref<funcsystem::S_C_SystemSkillInfo>& skills);
    void UpdateTime();

    // Whether a skill can be learned, at level 0, or raised by one level now.
    bool CheckCanUpgrade(int32_t skillID, int32_t skillLevel,
                         InterMsg::InterSkill::ESkillType skillType) const;

    Ref<PlayerSystemDef> playerSystemDef;  // the stage that was told last, of any system
    Map<int32_t, int64_t> attriDict;       // the attributes that were told last

protected:
    explicit GrowthSystemLogic(const char* name) : name_(name) {}
    void tell(const char* news, const Value& param = {}) const;

    // The number behind the first condition of a stage's break-through; 0 without one.
    static int32_t breakCondition(int32_t stage);
    bool unknownItemIsEnough = false;  // as the cost of a skill

private:
    const char* name_;
};

class FaZhenSystemLogic : public GrowthSystemLogic {
public:
    enum class EBreakFailType { None, DupNumFail, ItemNumFail };

    FaZhenSystemLogic() : GrowthSystemLogic("FaZhenSystemLogic") {}
    EBreakFailType CheckCanBreak(int32_t layerNum, int32_t dbKey) const;
    int32_t GetBreakLayerNum(int32_t dbKey) const;
    DBVector2 GetBreakItem(int32_t dbKey) const;
};

class TraceSystemLogic : public GrowthSystemLogic {
public:
    static constexpr int32_t traceZeroID = 40100000;  // the stage before the first grade

    TraceSystemLogic() : GrowthSystemLogic("TraceSystemLogic") {}
    DBVector2 GetBreakItem(int32_t dbKey) const;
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
