#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "settings/offline/offline_page.h"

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
    static void AddGotoHook(const Ref<TaskInfoSpace::Taskfunclist>& msg);

    // Places to fight at. Scripts tell them in InitHookPoint, and ask which suits him.
    void InitHookPoint();
    int32_t GetDefaultHookPointID() const;
    Map<int32_t, Ref<Setting3DOfflineData::HookPoint>> keyToHookPoints;

    Ref<TaskHelpButton> itemBlueprint;
    Ref<Grid> itemGrid;
    Ref<Sprite> spriteBg;

protected:
    void onCreate() override;
    void onStart() override;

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
