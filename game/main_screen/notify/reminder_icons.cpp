/*
 * Shows reminders such as the dead pet, the kill record and the notices, and opens what belongs to
 * them when they are tapped. The pet's icon has the longest path: cNotifySlaveState starts a
 * countdown, which calls FreshDeadTime, and that hands the seconds on to FreshDeadFill through
 * SlaveDeadTime.
 */
#include "actors/events/game_msg_receive.h"
#include "actors/hero/player3d_main.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "world/map/display_map.h"

// The ghost of a dead pet follows the hero until it revives.
void MainPanelIconNotify::cNotifySlaveState(int32_t secondsToRevive)
{
    constexpr int32_t ghostCompanion = 25;
    const bool isDead = secondsToRevive > 0;
    GameMsgReceive::mGhostIsDie = isDead;
    show(PetDeadIcon, isDead);
    // The old countdown ends and its text goes before the state is looked at, so a revived pet
    // leaves neither behind.
    petRevival.stop();
    PetDeadTimeLabel->setText("");
    if (!isDead)
        return;
    // Set before the countdown starts, because FreshDeadFill divides by it; it is above 0 here.
    petDeadSeconds = secondsToRevive;
    petRevival.start(secondsToRevive, {this, &MainPanelIconNotify::FreshDeadTime});
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->Dress(ghostCompanion, GameMsgReceive::mGhostDieID);
}

void MainPanelIconNotify::FreshDeadTime(int32_t secondsLeft)
{
    SlaveDeadTime = secondsLeft;
    PetDeadTimeLabel->setText(secondsLeft > 0 ? std::to_string(secondsLeft) + "s" : "");
    FreshDeadFill();
    if (secondsLeft == 0)
        show(PetDeadIcon, false);
}

// The icon empties by the share of the second that has just begun.
void MainPanelIconNotify::FreshDeadFill()
{
    const auto share = [this](int32_t left) { return float(left) / float(petDeadSeconds); };
    // The tween of the second before would otherwise go on moving the same fill.
    Tweens::kill(PetDeadFillSprite);
    // With 10 seconds in all and 4 left, the fill starts at 0.4 and glides to 0.3 within the
    // second. At 0 it stays empty and no tween starts.
    PetDeadFillSprite->setFillAmount(share(SlaveDeadTime));
    if (SlaveDeadTime > 0)
        Tweens::fill(PetDeadFillSprite, share(SlaveDeadTime - 1), 1)->ease(Ease::Linear);
}

void MainPanelIconNotify::PetDeadClick()
{
    Global::Alert("ALERT_PET_AUTO_REVIVE", true);
}

void MainPanelIconNotify::OnGuaJiClick()
{
    show(mGuaji, false);
    SystemOpenUtil::OpenPanel(FunctionId::offlineCombat);
}

void MainPanelIconNotify::ShouKuang_Click()
{
    SystemOpenUtil::OpenPanel(FunctionId::ownPetMines);
}

void MainPanelIconNotify::ShowKillRecordIcon()
{
    SetKillRecordIcon(true);
}

void MainPanelIconNotify::SetKillRecordIcon(bool shown)
{
    show(mKillRecord, shown);
}

void MainPanelIconNotify::OnKillRecordClick()
{
    openFeaturePanel("killrecordpanel");
    SetKillRecordIcon(false);
}

void MainPanelIconNotify::ShowFifteenDayNoticeBtn(const ValueMap& notice)
{
    // A key that the notice lacks keeps its present value, so the flag and the day can be sent
    // separately.
    show(mFifteenDayNoticeBtn, notice.get("show", mFifteenDayNoticeBtn->active()).to<bool>());
    fifteenNoticeDay = notice.get("day", fifteenNoticeDay).to<int32_t>();
}

void MainPanelIconNotify::ShowFifteenDayNoticeUI()
{
    openFeaturePanel("fifteendaynotice", fifteenNoticeDay);
}

// The parameter is a flag, or a number that stands for one.
void MainPanelIconNotify::UpdateFairylandBtn(const Value& shown)
{
    // An empty value hides the button, and so does the number 0.
    show(mFairylandBtn, shown.is<bool>() ? shown.exact<bool>() : shown && shown.to<int64_t>() != 0);
}

void MainPanelIconNotify::OnClickFariylandBtn()
{
    SystemOpenUtil::OpenPanel(FunctionId::borderTasks);
}
