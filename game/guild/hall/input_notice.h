#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

// Lets the player type a line: the notice of his guild, or whatever the feature that opens this
// panel asks for.
class InputNoticeData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // an InputNoticeLogic::InitParam, or nothing
    void Face_Click();
    void Cancel_Click();
    void Sure_Click();

    Ref<Node> mBG;
    Ref<Label> FontNumLabel;
    Ref<TextInput> mInput;

    Callback<Value> LogicBQUIInit;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class InputNoticeLogic : public ViewLogic<InputNoticeData> {
public:
    enum Type : int32_t { GuildNotice = 1, Prompt };
    struct InitParam : Object {
        int32_t type = 0;
        // Only for a prompt.
        Text defaultText;  // the text to begin with
        int32_t maxNum = 50;
        // Gets whether the player has confirmed, and what he has typed.
        Callback<bool, Text> saveCallBack;
    };

    InputNoticeLogic();

    void BQUIInit(const Value& param);
    void OnChange();
    void Face_Click();
    void Cancel_Click();
    void Sure_Click();
    void Close();

    Ref<InitParam> initParam;
    int32_t maxInputNum = 50;
    Text begunWith;

private:
    void bind() override;
    void begin(const Text& text, const Text& hint);
    void saveNotice();
};

}
