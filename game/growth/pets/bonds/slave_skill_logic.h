#pragma once

#include "core/model_manager.h"

namespace SlaveSoulSkill {
struct S_C_SoulSkillPanel;
struct S_C_SoulSkillUpLevelResult;
}

namespace LogicLibrary {

// Tells what the server says of the hero's soul skills.
class SlaveSkillLogic : public ModelBase {
public:
    static constexpr const char* ResSoulSkillPanel = "SlaveSkillLogic_ResSoulSkillPanel";
    static constexpr const char* ResSoulSkillUpLevelResult =
        "SlaveSkillLogic_ResSoulSkillUpLevelResult";

    void ResSoulSkillPanelFun(const Ref<SlaveSoulSkill::S_C_SoulSkillPanel>& skills);
    void
    ResSoulSkillUpLevelResultFun(const Ref<SlaveSoulSkill::S_C_SoulSkillUpLevelResult>& raised);
};

}
