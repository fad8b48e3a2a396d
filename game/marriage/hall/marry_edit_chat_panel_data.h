#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

namespace LogicLibrary {

enum class MarryChatType : int32_t { Flower, Concern };

}

// The player writes a line to everybody here. Its link lets others give him flowers or follow him.
class MarryEditChatPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a MarryChatType
    void OnInputChange();
    void SendClick();
    void Close();

    Ref<Label> title;
    Ref<TextInput> editorInput;
    int32_t characterLimit = 0;  // not set in the input, which would cut the text without a notice
    Ref<Label> fontNum_lbl;

protected:
    void onCreate() override;

private:
    LogicLibrary::MarryChatType chatType{};
    Text hrefStr;
};
