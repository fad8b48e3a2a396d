/*
 * Shows a button that calls players into the team while the server offers it, with a countdown
 * between two calls. The countdown label is also the state that Button_Click checks: any text in
 * it blocks the next call. Temp holds the running countdown.
 */
#include "social/team_dungeon/invitation_button.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "messages/Zdfb.h"
#include "net/inter_client.h"

// clang-format off
void ZuDuiYaoQingData::onCreate() { pairWith("ZuDuiYaoQingLogic", "ZuDuiYaoQingData_Awake"); }
void ZuDuiYaoQingData::Button_Click() { tellLogic("ZuDuiYaoQingData_Button_Click"); }
// clang-format on

namespace LogicLibrary {

ZuDuiYaoQingLogic::ZuDuiYaoQingLogic() : ViewLogic("ZuDuiYaoQingData_Awake") {}

void ZuDuiYaoQingLogic::bind()
{
    listenToView("ZuDuiYaoQingData_Button_Click", &ZuDuiYaoQingLogic::Button_Click);
    listen(28, 5, &ZuDuiYaoQingLogic::offer);
    listen(LocalMsgType::ResetGameData, &ZuDuiYaoQingLogic::withdraw);
}

void ZuDuiYaoQingLogic::Button_Click()
{
    if (!Data->mTimeDown->text().empty())
        return Global::Alert("Z_D_Y_Q_L_10978", true);
    const Ref<InterClient> client = Global::mInterClient;
    if (!client)
        return;
    client->OneKeyGroupTalk(0);
    // The old countdown is stopped before its handle is overwritten, as it couldn't be reached
    // afterwards.
    client->StopDownTime(Temp);
    Temp = client->SetDownTime(mCDTime, Data->mTimeDown);
}

void ZuDuiYaoQingLogic::offer(const Ref<Zdfb::IconFlag>& flag)
{
    // Any value other than 1 takes the button away.
    if (flag->nAppear != 1)
        return withdraw();
    Data->node()->setActive(true);  // the map hides the button when the player leaves the game
    Data->mLoge->setActive(true);
    Data->mTimeDown->setText({});
}

void ZuDuiYaoQingLogic::withdraw()
{
    // The countdown goes first, or it could write into the label again after the text is cleared.
    if (Global::mInterClient)
        Global::mInterClient->StopDownTime(Temp);
    Data->mTimeDown->setText({});
    Data->mLoge->setActive(false);
}

}
