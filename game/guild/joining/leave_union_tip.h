#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

// Asks for a word to be typed before something that can't be undone: leaving the guild, or giving
// up the account.
class LeaveUnionTipData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a LeaveUnionTipLogic::Kind
    void Sure_Click();
    void Cancel_Click();

    Ref<Node> mBG;
    Ref<Label> TipLabel;
    Ref<TextInput> mInput;

    Callback<int32_t> LogicInit;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class LeaveUnionTipLogic : public ViewLogic<LeaveUnionTipData> {
public:
    enum Kind : int32_t { LeaveGuild = 1, CancelAccount };

    LeaveUnionTipLogic();

    void Init(int32_t kind);
    void OnChange();
    void Sure_Click();
    void Cancel_Click();
    void Close();

    int32_t mType = 0;

private:
    void bind() override;
};

}
