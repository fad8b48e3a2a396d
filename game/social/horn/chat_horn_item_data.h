#pragma once

#include "core/events/event_bus.h"
#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}

// The strip above the chat box that shows one line of the horn for a while.
class ChatHornItemData : public Component, public Listener {
public:
    static constexpr const char* ChangeAccountHide = "ChangeAccountHide_ChatHorn";

    void InitMsg(const ValueMap& line);
    void ClearData();
    void StateChange();  // makes way for the next line
    void UpdateCheckComplete();
    static Text GetSpace(const Text& serverName);

    Ref<Label> mMsgLab;
    Ref<Sprite> mTitleIcon, vipIcon_spr;
    bool mIfShowPanel = false;
    int32_t showTime = 10;  // seconds

protected:
    void onCreate() override;

private:
    // Places the marks of title and VIP. Returns the blanks that leave room for them in the text.
    Text placeMarks(const ValueMap& line);
};
