#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"
#include "ui/panels/view_logic.h"

// The panel where the leader sets the team's kind, its limits, and whether it admits players
// without asking him.
class TeamSetData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the settings as the server told them, or nothing
    void Gou_Click();
    void Cancel_Click();
    void Sure_Click();

    Ref<Node> mBG;
    Ref<TextInput> mLevel, mPower;  // until the player types, they show the limit that holds
    Ref<Node> Gou;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class TeamSetLogic : public ViewLogic<TeamSetData> {
public:
    TeamSetLogic();

    void BQUIInit(const ValueMap& settings);
    void SelectType(std::optional<int32_t> kind);
    void Group_GET_SET_INFO(int32_t kind);
    void Gou_Click();
    void Cancel_Click();
    void Sure_Click();
    void Close();

    int32_t groupType = 1;
    ValueMap teamSet = nullptr;

private:
    void bind() override;
    void learn(const ValueMap& settings);
};

}
