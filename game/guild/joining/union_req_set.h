#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"

// The rules for joining the own guild: the least level and fight power, and whether a player who
// has them is admitted at once.
class UnionReqSetData : public CustomBehavior {
public:
    void Gou_Click();
    void Cancel_Click();
    void Sure_Click();

    Ref<Node> mBG;
    Ref<TextInput> mLevel, mPower;
    Ref<Node> Gou;  // ticked if such players are admitted at once

protected:
    void onCreate() override;

private:
    void showRules();
    void Close();
};
