#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"
#include "tables/DBVector2.h"

namespace GameActivity2 {
struct GuildPrivilegeNode;
struct S_C_GetGuildPrivilegeAwardResult;
struct S_C_GuildPrivilegePanel;
}

// A privilege in the list of privileges.
class GuildPrivilegeTagItemData : public Component {
public:
    void InitData(const Ref<GameActivity2::GuildPrivilegeNode>& task);
    void Select(bool isSelected);
    void ItemClick();

    Ref<Sprite> bg_spr;
    Ref<Label> name_lbl;
    Ref<Node> lock_go, redpoint_go;
    int32_t id = 0;
    Callback<int32_t> clicked;
};

// What a privilege gives to the guild, or to each member who has helped to win it.
class PrivilegeAwards : public Component {
public:
    void show(const List<DBVector2>& awards, int32_t state);
    void ClaimClick();

    Ref<ScrollView> award_sv;
    Ref<Grid> award_grid;
    Ref<Node> claim_btn, redPoint_go, hasGet_go;
    Callback<> claim;
};

// The page 帮会特权: what the members have to do together to win a privilege for their guild.
class GuildPrivilegePanelData : public CustomBehavior {
public:
    Ref<ScrollView> tag_sv;
    Ref<Grid> tag_grid;
    Ref<GuildPrivilegeTagItemData> tag_pref;
    Ref<TextureWidget> title_tex;
    Ref<Label> condition_lbl, progress_lbl, buff_lbl, personTip_lbl, time_lbl;
    Ref<Sprite> progress_spr;
    Ref<Node> have_go;  // shown when the privilege is won
    Ref<PrivilegeAwards> guildAwards, personAwards;

protected:
    void onCreate() override;

private:
    using Task = Ref<GameActivity2::GuildPrivilegeNode>;
    enum AwardType : int32_t { OfGuild = 1, OfPerson };

    void askServer();
    void showTasks(const Ref<GameActivity2::S_C_GuildPrivilegePanel>& state);
    void takeResult(const Ref<GameActivity2::S_C_GetGuildPrivilegeAwardResult>& result);
    void showTags();
    void choose(int32_t id);
    void showTask(const Task& task);
    void SetTime(int32_t untilOpen, int32_t untilClose);
    void claimEmpty(const Task& task);
    void claim(int32_t id, AwardType type);
    Task find(int32_t id) const;

    List<Task> tasks;
    int32_t chosen = 0;
    double toldAt = 0;  // when the server has told the count-downs of all tasks
    // What the page has claimed by itself since the server last told of all tasks.
    std::set<std::pair<int32_t, AwardType>> claimedByItself;
    std::map<std::pair<int32_t, AwardType>, DeedSlot> claiming;
    CountdownSlot timeLeft{this}, untilNextOpens{this};
    bool readsOn = false;  // the page has asked again by itself, since a task has opened
};
