#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "settings/offline/offline_page.h"

namespace TaskInfoSpace {
struct Taskfunclist;
}
class TaskHelpButton;

// A box with buttons for what the server suggests if the player's task can't go on.
class TaskHelp : public Component, public Listener {
public:
    void Init(const Ref<TaskInfoSpace::Taskfunclist>& msg);
    void OnButtonClick(const Ref<TaskHelpButton>& button);
    void OnBgClick();

    // Leads the player to the place where he wants to worship, and returns false if there is no
    // way. On the cross server a script calls this when the server has answered.
    static bool OnHelpImpl();
    static void AddGotoHook(const Ref<TaskInfoSpace::Taskfunclist>& msg);

    // Places where the player can fight. Scripts fill in the places in InitHookPoint, and ask for
    // the one that suits him.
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
    static bool OnHelp(const TaskHelpButton& button);  // whether the box may close

    static inline std::optional<int32_t> worshipId;
};

class TaskHelpButton : public Component {
public:
    void Init(const Ref<TaskHelp>& helpPanel, const Text& buttonName, int32_t id);
    void OnButtonClick();

    Ref<Label> labelName;
    Text buttonName;
    int32_t id = 0;  // the id of a function, or of a row in task_directDB
    Ref<TaskHelp> helpPanel;
};
