/*
 * Lets an officer change a member's title or expel him. The view half turns its clicks into named
 * events for the logic half, while the member himself comes through the LogicBQUIInit callback,
 * which bind sets, so bind has to run before Init. The choices end in send, which makes the
 * request, asks for the members again and closes the panel. Handing over the leadership and
 * expelling are put to the player as a question first.
 */
#include "guild/members/function_manage_tip.h"

#include "core/global.h"
#include "engine/widgets/widget.h"
#include "guild/hall/union_system_logic.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "social/player_card/player_widgets.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "world/map/own_guild.h"

// clang-format off
void FunctionManageTipData::onCreate() { pairWith("FunctionManageTipLogic", "FunctionManageTip_Awake"); }
void FunctionManageTipData::Init(const Value& param) { LogicBQUIInit(param.to<Ref<LogicLibrary::UnionMemberInfo>>()); }
void FunctionManageTipData::HuiZhang_Click() { tellLogic("FunctionManageTip_HuiZhang_Click"); }
void FunctionManageTipData::FuHuiZhang_Click() { tellLogic("FunctionManageTip_FuHuiZhang_Click"); }
void FunctionManageTipData::JingYing_Click() { tellLogic("FunctionManageTip_JingYing_Click"); }
void FunctionManageTipData::ChengYuan_Click() { tellLogic("FunctionManageTip_ChengYuan_Click"); }
void FunctionManageTipData::KickOutGuild_Click() { tellLogic("FunctionManageTip_KickOutGuild_Click"); }
// clang-format on

namespace LogicLibrary {

using Manage = FunctionManageTipLogic;

Manage::FunctionManageTipLogic() : ViewLogic("FunctionManageTip_Awake") {}

void Manage::bind()
{
    Data->LogicBQUIInit = {this, &Manage::BQUIInit};
    listenToView("FunctionManageTip_HuiZhang_Click", &Manage::HuiZhang_Click);
    listenToView("FunctionManageTip_FuHuiZhang_Click", &Manage::FuHuiZhang_Click);
    listenToView("FunctionManageTip_JingYing_Click", &Manage::JingYing_Click);
    listenToView("FunctionManageTip_ChengYuan_Click", &Manage::ChengYuan_Click);
    listenToView("FunctionManageTip_KickOutGuild_Click", &Manage::KickOutGuild_Click);
    listen(InterMsg::InterProtocol::cNotGuildStateChange, &Manage::GuildStateChange);
    showSmallFrame("u_41", Data->mBG, {this, &Manage::Close}, 520, 380, true);
}

void Manage::BQUIInit(const Ref<UnionMemberInfo>& member)
{
    // Without a member the panel keeps its texts, its buttons and MemberInfo.
    if (!member)
        return;
    MemberInfo = member;
    Data->TipLabel->setText(Global::GetTip("F_M_T_L_11077", "[d57222]", member->mNickName,
                                           "[633a14]", "[43ba27]",
                                           UnionSystemLogic::GetTitleName(member->mFunction)));

    // Asks for the title above the member's, so that nobody can expel his equal or superior.
    const bool isBelow = UnionSystemLogic::HasPermission(member->mFunction + 1);
    // Giving a member the title he has would change nothing, so its button is hidden.
    Data->ChengYuanBtn->setActive(member->mFunction != UnionSystemLogic::Member);
    Data->JingYingBtn->setActive(member->mFunction != UnionSystemLogic::Elder);
    Data->FuHuiZhangBtn->setActive(member->mFunction != UnionSystemLogic::Sec_Leader);
    Data->HuiZhangBtn->setActive(member->mFunction != UnionSystemLogic::Leader);
    Data->kickOutBtn->setActive(isBelow &&
                                UnionSystemLogic::HasPermission(UnionSystemLogic::Sec_Leader));
    // Comes after the switches above, so that the layout goes by the buttons now shown.
    Data->btnGrid->reposition();

    // Two buttons share a line, and an odd one takes a line of its own: three cells give (3 + 1) /
    // 2 = 2 lines and a height of 2 * 60 + 50 = 170.
    const int32_t lines = (Data->btnGrid->cells().size() + 1) / 2;
    Data->innerBg->setHeight(lines * 60 + 50);
}

void Manage::HuiZhang_Click()
{
    // MemberInfo is read when the player answers, not when he is asked.
    ask(Global::GetTip("TIP_UNION_TITLE_CHANGE"),
        {Data, [this] { send(1, UnionSystemLogic::Leader); }});
}

// clang-format off
void Manage::FuHuiZhang_Click() { give(UnionSystemLogic::Sec_Leader); }
void Manage::JingYing_Click() { give(UnionSystemLogic::Elder); }
void Manage::ChengYuan_Click() { give(UnionSystemLogic::Member); }
// clang-format on

void Manage::give(int32_t title)
{
    Global::OpenCloseSound();
    send(1, title);
}

void Manage::KickOutGuild_Click()
{
    // Goes with a 0 in the request to expel. Applicants sends the same number when it accepts or
    // refuses.
    constexpr int32_t outsider = 200;
    const Ref<TipParam> question =
        ask(Global::GetTip("F_A_P_L_10958"), {Data, [this] { send(0, outsider); }});
    question->Title = Global::GetTip("A_U_G_P_L_10119");
    question->LButtonFont = Global::GetTip("C_cancel2");
    question->RButtonFont = Global::GetTip("Sure_tip2");
    question->Width = 468;
    question->Height = 330;
}

void Manage::send(int32_t isAppointed, int32_t title)
{
    // Closing doesn't depend on the request: without a member or a client the panel just goes
    // away.
    if (MemberInfo && Global::mInterClient) {
        Global::mInterClient->ChangeGuildMemberTitle(OwnGuild::name(), MemberInfo->RollID,
                                                     isAppointed, title);
        // Asked after the change, so that the reply can show the new title.
        OwnGuild::askMembers();
    }
    Close();
}

void Manage::GuildStateChange(int32_t state)
{
    if (state == 0)
        Close();
}

void Manage::Close()
{
    UIManager::Close("uniontitlemanage");
}

}
