#pragma once

#include "core/model_manager.h"

namespace SlaveSoulSkill {
struct S_C_SoulSkillPanel;
struct S_C_SoulSkillUpLevelResult;
}

namespace LogicLibrary {

// Passes on to the panels what the server tells about the hero's soul skills.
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
