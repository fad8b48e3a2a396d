#include "social/team/team_set.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "net/inter_client.h"
#include "social/player_card/player_widgets.h"
#include "social/team/own_team.h"

using InterMsg::InterGroupMember;

// clang-format off
void TeamSetData::onCreate() { pairWith("TeamSetLogic", "TeamSet_Awake"); }
void TeamSetData::Init(const Value& param) { MsgDispatch::SendMsg("TeamSet_BQUIInit", param, true); }
void TeamSetData::Gou_Click() { tellLogic("TeamSet_Gou_Click"); }
void TeamSetData::Cancel_Click() { tellLogic("TeamSet_Cancel_Click"); }
void TeamSetData::Sure_Click() { tellLogic("TeamSet_Sure_Click"); }
// clang-format on

namespace LogicLibrary {

// Returns the limit that a field shows, whether the player has typed it or not. Words mean that
// there is no limit.
static int32_t limitShownBy(const TextInput& input)
{
    const Text& shown = input.value().empty() ? input.defaultText() : input.value();
    return int32_t(std::clamp<int64_t>(BQUtil::ParseInt64(shown), 0, INT32_MAX));
}

TeamSetLogic::TeamSetLogic() : ViewLogic("TeamSet_Awake") {}

void TeamSetLogic::bind()
{
    listen("TeamSet_BQUIInit", &TeamSetLogic::BQUIInit);
    listen("TeamTypeMenu_SelectType", &TeamSetLogic::SelectType);
    listenToView("TeamSet_Gou_Click", &TeamSetLogic::Gou_Click);
    listenToView("TeamSet_Cancel_Click", &TeamSetLogic::Cancel_Click);
    listenToView("TeamSet_Sure_Click", &TeamSetLogic::Sure_Click);
    listen(InterMsg::InterProtocol::S_C_Group_GET_SET_INFO, &TeamSetLogic::learn);
    showSmallFrame("T_S_L_11065", Data->mBG, {this, &TeamSetLogic::Close}, 885, 546);
}

void TeamSetLogic::BQUIInit(const ValueMap& settings)
{
    teamSet = settings;
    const int32_t kind = settings ? settings.at("groupType").to<int32_t>() : OwnTeam::plainKind;
    SelectType(kind);  // the team keeps its kind even if the menu doesn't offer it
    MsgDispatch::SendMsg("TeamTypeMenu_BQUIInit", kind, true);
}

// The player may have opened the panel before the server had told the settings.
void TeamSetLogic::learn(const ValueMap& settings)
{
    if (!teamSet)
        BQUIInit(settings);
}

void TeamSetLogic::SelectType(std::optional<int32_t> kind)
{
    groupType = kind.value_or(groupType);
    Group_GET_SET_INFO(groupType);
}

void TeamSetLogic::Group_GET_SET_INFO(int32_t kind)
{
    const bool isOwn = teamSet && teamSet.at("groupType").to<int32_t>() == kind;
    const int32_t level =
        isOwn ? teamSet.at("limitLevel").to<int32_t>() : InterGroupMember::LimitLevel(kind);
    const int64_t power =
        isOwn ? teamSet.at("limitCompat").to<int64_t>() : InterGroupMember::LimitPower(kind);

    Data->mLevel->setDefaultText(level > 1 ? std::to_string(level) : Global::GetTip("F_no_limit"));
    Data->mPower->setDefaultText(power > 0 ? std::to_string(power) : Global::GetTip("F_no_limit"));
    Data->Gou->setActive(!isOwn || teamSet.at("autoAgree").to<int32_t>() != 0);
}

void TeamSetLogic::Gou_Click()
{
    Data->Gou->setActive(!Data->Gou->active());
}

void TeamSetLogic::Cancel_Click()
{
    Close();
}

void TeamSetLogic::Sure_Click()
{
    const int32_t level = limitShownBy(*Data->mLevel);
    if (Global::mInterClient && !teamSet)
        // The settings aren't known yet. Saving would reset what the player hasn't seen, so this
        // asks for them first.
        return Global::mInterClient->ReqGroupSet();
    if (Global::mInterClient && groupType > 0)
        Global::mInterClient->ChangeGroupSet(groupType, level == Global::maxLevel ? 0 : level,
                                             limitShownBy(*Data->mPower), Data->Gou->active());
    Close();
}

void TeamSetLogic::Close()
{
    InterGroupMember::CloseTeam("teamsetpanel");
}

}
