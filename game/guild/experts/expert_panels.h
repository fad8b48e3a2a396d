#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "ui/kit/effect_slot.h"

namespace GameActivity2 {
struct s_c_guildMan_base_data;
struct s_c_teamMan_base_data;
}

// A task of 帮会达人 or 助威达人.
struct ExpertTask {
    int32_t id = 0, finishNum = 0, totalNum = 0;
    Rewards awards;
    int32_t state = 0;
    Text desc;
    int32_t link = 0;  // a channel of the chat, or from 1000 on a function

    void follow() const;  // leads the player to the task, and closes the panel
};

class GuildExpertItemData : public Component {
public:
    void SetData(const ExpertTask& task, const Text& goCaption);
    void GoClick();

    Ref<Label> title_lbl, btnName_lbl;
    Ref<Grid> reward_grid;
    Ref<Node> go_btn, redPoint_go;
    Callback<int32_t> claim;  // called with the task's id

private:
    ExpertTask task;
};

// What differs between the two panels of experts.
struct ExpertKind {
    const char *panel, *effect, *goCaption;
    int32_t help, asking;  // a row of HelpDB, and the number of the request
    void (*claim)(int32_t task);
};

// A panel with tasks that pay for a limited time.
class ExpertPanel : public CustomBehavior {
public:
    void CloseClick();
    void HelpClick();

    Ref<Label> time_lbl;
    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<GuildExpertItemData> item_pref;
    Ref<Sprite> effect_spr;

protected:
    explicit ExpertPanel(const ExpertKind& kind) : kind_(kind) {}

    void onCreate() override;
    void showTasks(std::vector<ExpertTask> tasks, int32_t seconds);

    std::vector<ExpertTask> tasks_;  // as the list shows them

private:
    void claim(int32_t id);

    const ExpertKind& kind_;
    DeedSlot claiming_;
    CountdownSlot timeLeft_{this, CountdownSlot::KeepsLastSecond};
    EffectSlot light_{this};
};

// The panel 帮会达人: tasks that members do for their guild.
class GuildExpertPanelData : public ExpertPanel {
public:
    GuildExpertPanelData();

protected:
    void onCreate() override;

private:
    void take(const Ref<GameActivity2::s_c_guildMan_base_data>& state);
};

// The panel 助威达人: tasks such as winning friends. It also shows the great prize.
class CheerExpertPanelData : public ExpertPanel {
public:
    CheerExpertPanelData();
    void GoClick();  // leads to the first task

    Ref<Grid> reward_grid;

protected:
    void onCreate() override;

private:
    void take(const Ref<GameActivity2::s_c_teamMan_base_data>& state);
};
