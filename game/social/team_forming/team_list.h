#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "protocol/records/social.h"
#include "ui/panels/view_logic.h"

// A row with a team that the player can ask to join.
class TeamListItemData : public Component {
public:
    void SetData(const Ref<InterMsg::InterGroup>& team);
    void RequestClick();

    Ref<Sprite> headFrame_spr, headIcon_spr;
    Ref<Label> leaderLv_lbl, godName_lbl, name_lbl;  // the leader's level, job and name
    Ref<Label> level_lbl, targetName_lbl;
    Ref<Slider> teamNumSld_sd;
    Ref<Label> teamNum_lbl;
    Ref<Sprite> btnBG_spr;
    Ref<Label> status_lbl;
    Ref<InterMsg::InterGroup> teamGroup;
};

// The team page of a player who has no team. He can ask to join one, or found one.
class TeamListData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the kind of team that the player needs, or nothing
    void Gou_Click();
    void Button1_Click();  // founds a team
    void Button3_Click();  // asks for the list again

    Ref<ScrollView> mScroll;
    Ref<Grid> item_gird;
    Ref<TeamListItemData> ObjBlueprint;
    Ref<Node> Gou;  // ticked if the player joins any team that invites him
    Ref<Node> NullTeam, None_tf;

    Callback<Value> LogicBQUIInit;
    DataCallLogic LogicGou_Click, LogicButton1_Click, LogicButton3_Click;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class TeamListLogic : public ViewLogic<TeamListData> {
public:
    TeamListLogic();

    void BQUIInit(const Value& param);
    void Get_Group_List(const List<Ref<InterMsg::InterGroup>>& teams);
    void CreatObjs();
    void ApplyStateChange(int32_t teamId);
    void Gou_Click();
    void Button1_Click();
    void Button3_Click();
    void Close();

    List<Ref<InterMsg::InterGroup>> mTeamList;  // the newest first
    // The kind of the team that is founded if none of these suits the player.
    int32_t mChangeType = 0;

private:
    void bind() override;
    void joinTeam();

    DeedSlot founding;
};

}
