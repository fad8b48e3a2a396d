#pragma once

#include "core/custom_behavior.h"

namespace LogicLibrary {

// Empty. Scripts use its name.
class ChatSelectLogic : public Object {};

}

// Lets the player tick the channels that the chat box of the main screen shows.
class ChatSelectData : public BQBaseData {
public:
    void Show();  // shows the channels, or hides them again
    void OnCheck(const Text& name);
    void OnOk();
    void Save();
    void OnCancel();
    void Close();
    void ObjContentShow();
    void ObjContentHide();

    Ref<Node> objContent;
    Ref<Node> objGouWorld, objGouGuild, objGouTeam, objGouNear, objGouZhuBo, objGouSystem;

protected:
    void onCreate() override;
    void onDisable() override;

private:
    Map<int32_t, Ref<Node>> ticks() const;  // the tick of each channel
};
