#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// The strip above the chat box that shows one line of the horn for a while.
class ChatHornItemData : public Component {
public:
    void InitMsg(const ValueMap& line);  // "playerName" and "msg"
    void ClearData();
    void StateChange();  // makes way for the next line

    Ref<Label> mMsgLab;
    bool mIfShowPanel = false;
    int32_t showTime = 10;  // seconds
};
