/*
 * Fills one place on the page of the player's team, either with a member's texts and 3D figure or
 * with the button to invite somebody. Clicks are listened to from bind() on, but the team is
 * followed only after the view's start, once the power widget is made. A change of the team copies
 * the member at mIndex again and runs CheckmInfo(), which rewrites the texts but reloads the
 * figure only when its looks differ.
 */
#include "social/team/team_member.h"

#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

// clang-format off
void TeamMemberData::onCreate() { pairWith("TeamMemberLogic", "TeamMember_Awake"); }
void TeamMemberData::onStart() { tellLogic("TeamMember_Start"); }
void TeamMemberData::onDestroy() { MsgDispatch::SendMsg(LocalMsgType::DESTROY_MODE_UI, {}, true); }
void TeamMemberData::AddMember_Click() { tellLogic("TeamMember_AddMember_Click"); }
void TeamMemberData::Member_Click() { tellLogic("TeamMember_Member_Click"); }
// clang-format on

namespace LogicLibrary {

TeamMemberLogic::TeamMemberLogic() : ViewLogic("TeamMember_Awake") {}

void TeamMemberLogic::bind()
{
    listenToView("TeamMember_Start", &TeamMemberLogic::start);
    listenToView("TeamMember_AddMember_Click", &TeamMemberLogic::AddMember_Click);
    listenToView("TeamMember_Member_Click", &TeamMemberLogic::Member_Click);
}

void TeamMemberLogic::start()
{
    // Comes before the first fill below, because CheckmInfo() writes the member's power into this
    // widget.
    if (Data->powerBlueprint)
        pubPowerData = Global::AddWidget<PubPowerData>(Data->PowerObj, Data->powerBlueprint);
    for (const int32_t change : OwnTeam::changes)
        listen(change, &TeamMemberLogic::Get_Group_Member_List);
    Get_Group_Member_List();
}

void TeamMemberLogic::Get_Group_Member_List()
{
    selfMember = OwnTeam::at(Data->mIndex);
    CheckmInfo();
}

void TeamMemberLogic::CheckmInfo()
{
    Data->emptyObj->setActive(!selfMember);
    Data->roleObj->setActive(bool(selfMember));
    // An empty place needs no figure, so its model goes back to the pool.
    if (!selfMember)
        return releaseModel();

    const InterMsg::InterGroupMember& member = *selfMember;
    Data->NameLabel->setText(StringHelper::GetShortName(member.name) +
                             (member.isFriend == 1 ? Global::GetTip("T_M_L_11058") : ""));
    Data->LevelLabel->setText(Global::GetTotalLevelString(member.level, true));
    Data->bangPaiName_label->setText(member.guildName.empty()
                                         ? Global::GetTip("A_H_11413")
                                         : StringHelper::GetShortName(member.guildName));
    Data->flagTip->setActive(member.type == OwnTeam::leader);
    pubPowerData->SetPower(member.compat, false);
    ShowState(member.status);

    // Whatever decides the looks of the figure belongs in here. A change of level or status alone
    // leaves this array equal and the figure untouched.
    const std::array<int64_t, 5> figure{member.rollid, member.job, member.sex, member.clothId,
                                        member.weaponId};
    // The model is tested too, because releaseModel() leaves modelled as it was: a member who
    // returns to an emptied place has equal values but no figure.
    if (ui3DModel && modelled == figure)
        return;
    // Stores the new values and compares the old role id, at index 0. If role 7 gives way to role
    // 9, the model is exchanged for another from the pool; if role 7 only changes clothes, the
    // model stays and loads the new looks.
    if (std::exchange(modelled, figure)[0] != member.rollid)
        releaseModel();
    if (!ui3DModel)
        ui3DModel = UI3DModelMgr::instance()->Pool(Data->ModeTran);
    ShowModel(member.job, member.sex, member.clothId, member.weaponId);
}

void TeamMemberLogic::ShowModel(int32_t job, int32_t sex, int32_t clothId, int32_t weaponId)
{
    if (!ui3DModel)
        return;
    const auto sculpt = modelOn(Data->ModeTran->component<Sprite>(), UI3DModelMgr::TeamSystem);
    sculpt->job = job;
    sculpt->gender = sex;
    sculpt->clothID = clothId;
    sculpt->lWeaponID = weaponId;
    ui3DModel->LoadClothModel(sculpt);
}

// Only an offline member is marked and greyed here. One who is far away looks as usual, unlike on
// the bar.
void TeamMemberLogic::ShowState(int32_t status)
{
    Data->stateTip->setActive(status == OwnTeam::offline);
    Global::SetGreyRecursively(pubPowerData->node(), status == OwnTeam::offline);
}

void TeamMemberLogic::AddMember_Click()
{
    if (!selfMember)
        UIManager::Open("teaminvitorpanel");
}

void TeamMemberLogic::Member_Click()
{
    // Type 1 makes the popup find its column by the member's role id, so no row is sent along. The
    // player's own figure opens no popup.
    constexpr int32_t fromPanel = 1;
    if (selfMember && !OwnTeam::isSelf(selfMember))
        MsgDispatch::SendMsg("TeamMemberOperate_Show",
                             ValueMap{{"type", fromPanel}, {"info", selfMember}});
}

void TeamMemberLogic::releaseModel()
{
    // The member is cleared as the model is handed over, so a second call does nothing and no
    // model is returned twice.
    if (ui3DModel)
        UI3DModelMgr::instance()->UnPool(std::exchange(ui3DModel, nullptr));
}

}
