#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace TaskInfoSpace {
struct Taskfunclist;
}
class TaskHelpButton;

// What the server suggests to a player whose task can't go on: a box of buttons.
class TaskHelp : public Component, public Listener {
public:
    void Init(const Ref<TaskInfoSpace::Taskfunclist>& msg);
    void OnButtonClick(const Ref<TaskHelpButton>& button);
    void OnBgClick();

    // Leads to the worship that was asked for last; on the cross server a script calls it, once the
    // server has answered. False where no way is known.
    static bool OnHelpImpl();
    static void AddGotoHook(const Ref<TaskInfoSpace::Taskfunclist>& msg);  // for scripts

    Ref<TaskHelpButton> itemBlueprint;
    Ref<Grid> itemGrid;
    Ref<Sprite> spriteBg;

protected:
    void onCreate() override;

private:
    void OnWorshipReply(const Ref<Stream>& payload);
    static bool OnHelp(const TaskHelpButton& button);  // whether the box has done its work

    static inline std::optional<int32_t> worshipId;
};

class TaskHelpButton : public Component {
public:
    void Init(const Ref<TaskHelp>& helpPanel, const Text& buttonName, int32_t id);
    void OnButtonClick();

    Ref<Label> labelName;
    Text buttonName;
    int32_t id = 0;  // of a function
    Ref<TaskHelp> helpPanel;
};
