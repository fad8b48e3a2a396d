/*
 * Runs the vote before a team dungeon: it shows the members and a shrinking time bar, sends the
 * player's answer and ticks those who have answered. A server message opens the vote through Show.
 * The buttons lead to choose, which lets one answer at a time out through voting, and confirm ends
 * that wait when the server reports the player's own answer. The ticks depend on the node names:
 * FreshMemberList names each place after its member's role id, and ChangeGou looks these names up
 * in hasGouMember.
 */
#include "social/team_dungeon/entry_vote.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/animation/tween.h"
#include "messages/Zdfb.h"
#include "net/inter_client.h"
#include "social/player_card/player_widgets.h"
#include "social/team/own_team.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterProtocol;

// clang-format off
void TeamInFBTipData::onCreate() { pairWith("TeamInFBTipLogic", "TeamInFBTip_Awake"); }
void TeamInFBTipData::Button1_Click() { tellLogic("MiniMember_Button1_Click"); }
void TeamInFBTipData::Button2_Click() { tellLogic("MiniMember_Button2_Click"); }
void TeamInFBTipData::Button3_Click() { tellLogic("MiniMember_Button3_Click"); }
// clang-format on

namespace LogicLibrary {

TeamInFBTipLogic::TeamInFBTipLogic() : ViewLogic("TeamInFBTip_Awake") {}

void TeamInFBTipLogic::bind()
{
    listenToView("MiniMember_Button1_Click", &TeamInFBTipLogic::Button1_Click);
    listenToView("MiniMember_Button2_Click", &TeamInFBTipLogic::Button2_Click);
    listenToView("MiniMember_Button3_Click", &TeamInFBTipLogic::Button3_Click);
    listen(28, 100, &TeamInFBTipLogic::Show);
    listen(28, 200, &TeamInFBTipLogic::confirm);
    listen(28, 201, &TeamInFBTipLogic::Close);
    for (const int32_t change : OwnTeam::changes)
        listen(change, &TeamInFBTipLogic::FreshMemberList);

    // These two events use hide and not Close, so no answer is sent for them.
    listen(InterProtocol::S_C_Leave_Group, &TeamInFBTipLogic::hide);
    listen(LocalMsgType::ResetGameData, &TeamInFBTipLogic::hide);
    // The view starts hidden. Close also sends a decline here if there is a client.
    Close();
}

void TeamInFBTipLogic::Show(const Ref<Zdfb::S2CLeaderWantEnter>& vote)
{
    UIManager::CloseAll();
    MsgDispatch::SendMsg("TeamMemberOperate_Hide", {}, true);
    Data->mObj->setActive(true);
    showSmallFrame("A_U_G_P_L_10119", Data->mBG, {this, &TeamInFBTipLogic::Close}, 714, 446);

    Data->Title->setText("[381414FF]" + Global::GetTip("T_I_FBT_L_11051",
                                                       ColorFormatHelper::NewGetPanelColorStr(
                                                           NewPanelColor::green_lihgt_6),
                                                       vote->strCopyName));
    // A fill that still runs from the last vote would go on moving the bar.
    Tweens::kill(Data->Bar);
    Data->Bar->setFillAmount(1);
    // The fill is linear, so the bar shows the share of time left: with nLeftTime 30 it is half
    // full after 15 seconds. Nothing is sent when it gets empty.
    Tweens::fill(Data->Bar, 0, float(vote->nLeftTime))->ease(Ease::Linear);

    mayBuy = vote->bCanBuy;
    setButtonGrey(Data->Button3BG, Data->Button3Font, !mayBuy);
    Data->Tip1->setText(Global::GetTip("T_I_FBT_L_11052") + Text(vote->strFreeNum));
    Data->Tip2->setText(mayBuy ? Global::GetTip("T_I_FBT_L_11053") + Text(vote->strHelpNum) : "");

    hasGouMember.clear();
    voting.answered();  // an answer that is still awaited belongs to the last vote
    chosen = Declines;
    hasBought = false;
    // This comes after the list of answers is cleared, because it ends by drawing the ticks from
    // that list.
    FreshMemberList();
}

void TeamInFBTipLogic::FreshMemberList()
{
    constexpr float slotWidth = 170;
    // Centres the row around x = 0. With three members the middle is 1 and they stand at -170, 0
    // and 170; with four it is 1.5 and they stand at -255, -85, 85 and 255.
    const float middle = float(OwnTeam::members().size() - 1) / 2;
    for (int32_t place = 0; place < Data->Member.size(); ++place) {
        const OwnTeam::Member member = OwnTeam::at(place);
        // ChangeGou compares this name with the role ids. An empty place gets a name that is no
        // role id and so gets no tick.
        Data->Member[place]->setName(member ? std::to_string(member->rollid) : "null");
        Data->Member[place]->setActive(bool(member));
        if (!member)
            continue;
        const float y = Data->Member[place]->localPosition().y;
        Data->Member[place]->setLocalPosition({(float(place) - middle) * slotWidth, y});
        Data->Photo[place]->setSpriteName(
            Global::GetPlayerHeadIconName(member->headIconID, member->sex, member->job));
        Data->State[place]->setActive(member->status == OwnTeam::offline);
        Data->Name[place]->setText(StringHelper::GetShortName(member->name));
    }
    // Members may have moved to other places, so the ticks are matched with the new names.
    ChangeGou();
}

// clang-format off
void TeamInFBTipLogic::Button1_Click() { choose(Declines); }
void TeamInFBTipLogic::Button2_Click() { choose(Agrees); }
void TeamInFBTipLogic::Button3_Click() { choose(Buys); }
// clang-format on

void TeamInFBTipLogic::choose(Answer answer)
{
    Global::OpenCloseSound();
    // The slot is asked last, so a click that is refused for another reason doesn't start a wait
    // that no reply would end. Once the server has confirmed an answer, another one may follow
    // until a purchase is confirmed.
    if (hasBought || (answer == Buys && !mayBuy) || !voting.ask())
        return;
    // confirm reads this to learn whether the confirmed answer was a purchase.
    chosen = answer;
    SendLuaMsg(answer);
}

void TeamInFBTipLogic::SendLuaMsg(int32_t answer)
{
    if (!Global::mInterClient)
        return;
    const auto message = make<Zdfb::C2SMemberAnswer>();
    message->nAnswer = answer;
    Global::SendLuaMsg("zdfb", 800, message);
}

void TeamInFBTipLogic::confirm(const Ref<Zdfb::S2CMemberAnswer>& answer)
{
    // Only the role id is kept, so a tick means that the member has answered, not that he agrees.
    hasGouMember.add(answer->strMemberRoleID);
    if (const OwnTeam::Member self = OwnTeam::self();
        self && answer->strMemberRoleID == std::to_string(self->rollid)) {
        // Reports about other members don't end the player's own wait.
        voting.answered();
        // A purchase counts only now, when the server has confirmed it, and then holds until the
        // next Show.
        hasBought = hasBought || chosen == Buys;
    }
    ChangeGou();
}

void TeamInFBTipLogic::ChangeGou()
{
    for (int32_t place = 0; place < Data->Member.size(); ++place)
        Data->Gou[place]->setSpriteName(
            hasGouMember.contains(Data->Member[place]->name()) ? "img_duihao" : "null");

    const OwnTeam::Member self = OwnTeam::self();
    const bool hasAnswered = self && hasGouMember.contains(std::to_string(self->rollid));
    // The third button isn't touched here: its look depends on mayBuy and is set in Show.
    setButtonGrey(Data->Button1BG, Data->Button1Font, hasAnswered);
    setButtonGrey(Data->Button2BG, Data->Button2Font, hasAnswered);
}

void TeamInFBTipLogic::Close()
{
    // This goes past choose, so the decline is sent even while another answer is awaited or after
    // a purchase.
    SendLuaMsg(Declines);
    hide();
}

void TeamInFBTipLogic::hide()
{
    Data->mObj->setActive(false);
    Tweens::kill(Data->Bar);
}

}
