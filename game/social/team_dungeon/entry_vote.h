#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

namespace Zdfb {
struct S2CLeaderWantEnter;
struct S2CMemberAnswer;
}

// The vote before a team dungeon: the leader wants to enter, and the members agree or decline. The
// view is always there, and hidden between two votes.
class TeamInFBTipData : public BQBaseData {
public:
    void Button1_Click();  // declines
    void Button2_Click();  // agrees
    void Button3_Click();  // agrees, and buys an entry

    Ref<Node> mObj, mBG;
    Ref<Label> Title;
    Ref<Sprite> Bar;  // the time that is left
    Ref<Sprite> Button1BG, Button2BG, Button3BG;
    Ref<Label> Button1Font, Button2Font, Button3Font;
    Ref<Label> Tip1, Tip2;  // the player's free entries, and his entries as a helper

    // Each of these lists has an entry for each place of the team.
    List<Ref<Node>> Member, State;  // State is shown while the member is offline
    List<Ref<Sprite>> Photo, Gou;
    List<Ref<Label>> Name;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class TeamInFBTipLogic : public ViewLogic<TeamInFBTipData> {
public:
    TeamInFBTipLogic();

    void Show(const Ref<Zdfb::S2CLeaderWantEnter>& vote);
    void FreshMemberList();
    void Button1_Click();
    void Button2_Click();
    void Button3_Click();
    void SendLuaMsg(int32_t answer);
    void ChangeGou();
    // Also tells the server that the player declines. The server expects this whenever the vote
    // closes.
    void Close();

    List<Text> hasGouMember;  // the role ids of those who have answered

private:
    enum Answer { Declines = 1, Agrees, Buys };

    void bind() override;
    void confirm(const Ref<Zdfb::S2CMemberAnswer>& answer);
    void choose(Answer answer);
    void hide();

    DeedSlot voting;
    Answer chosen = Declines;  // the last answer that the player has sent
    bool mayBuy = false;       // whether the player may buy an entry in this vote
    bool hasBought = false;
};

}
