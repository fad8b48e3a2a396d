/*
 * Makes the player type a certain word before leaving the guild or giving up the account. Whoever
 * opens the panel passes the kind to Init, which reaches the logic through the LogicInit callback
 * set in bind. The kind selects one row of leavingTexts, and Sure_Click compares the input with
 * the word of that same row. The panel closes once the request is sent, without waiting for an
 * answer.
 */
#include "guild/joining/leave_union_tip.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/number_in.h"
#include "net/inter_client.h"
#include "social/player_card/player_widgets.h"
#include "ui/kit/text_limit.h"
#include "ui/panels/ui_manager.h"

// clang-format off
void LeaveUnionTipData::onCreate() { pairWith("LeaveUnionTipLogic", "LeaveUnionTip_Awake"); }
void LeaveUnionTipData::Init(const Value& param) { LogicInit(numberIn(param)); }
void LeaveUnionTipData::Sure_Click() { tellLogic("LeaveUnionTip_Sure_Click"); }
void LeaveUnionTipData::Cancel_Click() { tellLogic("LeaveUnionTip_Cancel_Click"); }
// clang-format on

namespace LogicLibrary {

using Leave = LeaveUnionTipLogic;

// clang-format off
static constexpr struct {
    // These are keys for Global::GetTip, not the texts. The rows are indexed by Kind, which starts
    // at 1, so row 0 is empty. A new kind needs its own row and a place in the test in Init.
    const char *explanation, *hint, *word, *wrongWord;
} leavingTexts[] = {
    {},
    {"TIP_UNION_QUIT_RESULT", "TIP_UNION_QUIT_CONFIRM", "L_U_T_L_11081", "ALERT_UNION_QUIT_CONFIRM"},
    {"S_DE_36",               "S_DE_37",                "S_DE_38",       "S_DE_39"},
};
// clang-format on

Leave::LeaveUnionTipLogic() : ViewLogic("LeaveUnionTip_Awake") {}

void Leave::bind()
{
    Data->LogicInit = {this, &Leave::Init};
    Data->mInput->changed.add({this, &Leave::OnChange});
    listenToView("LeaveUnionTip_Sure_Click", &Leave::Sure_Click);
    listenToView("LeaveUnionTip_Cancel_Click", &Leave::Cancel_Click);
    showSmallFrame("A_U_G_P_L_10119", Data->mBG, {this, &Leave::Close}, 654, 380);
}

void Leave::Init(int32_t kind)
{
    // Keeps mType within the table: an unknown kind changes nothing.
    if (kind != LeaveGuild && kind != CancelAccount)
        return;
    mType = kind;
    // Swaps one colour code inside the tip for another, on this panel only.
    Data->TipLabel->setText(
        replaceAll(Global::GetTip(leavingTexts[kind].explanation), "[381414]", "[633a14]"));
    Data->mInput->setDefaultText(Global::GetTip(leavingTexts[kind].hint));
}

void Leave::OnChange()
{
    constexpr int32_t longestWord = 6;
    // The words to be typed must fit into this length, or they could not be entered.
    limitText(Data->mInput, longestWord);
}

void Leave::Sure_Click()
{
    // No kind has been set yet, so there is no word to compare with.
    if (mType == 0)
        return;
    if (Data->mInput->value() != Global::GetTip(leavingTexts[mType].word)) {
        Global::Alert(leavingTexts[mType].wrongWord, true);
        return Data->mInput->setValue({});
    }
    // Giving up the account goes through the SDK and needs no mInterClient. Leaving the guild
    // does, and without it the panel stays open with the word still in it.
    if (mType == CancelAccount)
        GameSdkManager::_instance()->CommonUToS("sdkLogoutEvent", "UserTrash");
    else if (Global::mInterClient)
        Global::mInterClient->LeaveGuild();
    else
        return;
    Close();
}

void Leave::Cancel_Click()
{
    Close();
}

void Leave::Close()
{
    UIManager::Close("unionquiteunion");
}

}
