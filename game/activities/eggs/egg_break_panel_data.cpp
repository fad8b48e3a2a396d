/*
 * Runs a window in which the player smashes eggs for prizes. ShowState builds the prizes and eggs
 * from the server's data, and a confirmed click sends one smash request. Each result joins a queue
 * that a single routine works through, so the hammer strikes one egg at a time. An egg keeps its
 * unbroken look until its strike is played, even though the server has already answered.
 */
#include "activities/eggs/egg_break_panel_data.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/tweener.h"
#include "items/cells/item_cells.h"
#include "messages/GameActivity.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t activities = 61, stateRequest = 910, smashRequest = 911;

void GoldenEgg::SetInfo(const Ref<GameActivity::GoldEggInfo>& info, int32_t place)
{
    constexpr int32_t broken = 1, patterns = 6;
    number = info->nIndex;
    node()->setName(std::to_string(number));
    isBroken = info->nState == broken;
    // The six pictures repeat: place 7 gives 7 % 6 + 1 = 2, so "img_zjdan2", and "img_zjdan2_1"
    // once broken.
    picture_ = "img_zjdan" + std::to_string(place % patterns + 1);
    egg_spr->setSpriteName(isBroken ? picture_ + "_1" : picture_);
    showAward(isBroken ? info->award : nullptr);
}

void GoldenEgg::Click()
{
    chosen(this);
}

void GoldenEgg::breakOpen()
{
    // The effect plays only when the egg wasn't broken before. If a new state has already marked
    // it broken, just the picture is set.
    if (!std::exchange(isBroken, true))
        shell.play("eggbreak_effect", egg_spr);
    egg_spr->setSpriteName(picture_ + "_1");
}

void GoldenEgg::showAward(const Ref<CommonSpace::ItemNode>& award)
{
    award_tf->setActive(bool(award));
    if (award)
        showItem(award_tf, award->nItemID, award->nCount);
}

void EggBreakPanelData::onCreate()
{
    listen(activities, 21, &EggBreakPanelData::ShowState);
    listen(activities, 22, &EggBreakPanelData::ShowResult);
}

void EggBreakPanelData::onStart()
{
    hammer_go->setActive(false);
    liewen_go->setActive(false);
    requestEachDay(this, [] { Global::SendLuaMsg("GameActivity", stateRequest); });
}

void EggBreakPanelData::requestState()
{
    repeatRequest(this);
}

void EggBreakPanelData::ShowState(const Ref<GameActivity::S_2_C_SmashGoldEgg_Base_Data>& state)
{
    showCounts(state->nRemainCount, state->nSingleRecharge);
    hasGetDia_lbl->setText(Global::GetTip("TIP_EGGBREAK_3", state->nRechargeSum));
    mHelpDesc = state->strDesc;
    showTime(state->nRemainTime);

    // The prizes come before the eggs, because broken eggs mark their prizes among these rows.
    showRows(reward_grid, prize_pref, state->awards,
             [](EggPrize& prize, const Ref<CommonSpace::ItemNode>& award) {
                 prize.typeId = award->nItemID;
                 prize.hasGet_go->setActive(false);
                 showItem(prize.item_tf, award->nItemID, award->nCount);
             });
    showRows(egg_grid, egg_pref, state->eggList,
             [this](GoldenEgg& egg, const Ref<GameActivity::GoldEggInfo>& info, int32_t place) {
                 egg.SetInfo(info, place);
                 egg.chosen = {this, &EggBreakPanelData::ClickEgg};
                 if (egg.isBroken && info->award)
                     markPrize(info->award->nItemID);
             });
    if (!hasAskedByItself(this))
        reward_sv->resetPosition();
}

void EggBreakPanelData::showCounts(int32_t smashes, int32_t recharge)
{
    breakNum_lbl->setText(Global::GetTip("TIP_EGGBREAK_1", smashes));
    // With nothing left to recharge, both of these labels disappear and the third shows a
    // different text.
    need1_lbl->node()->setActive(recharge > 0);
    need2_lbl->node()->setActive(recharge > 0);
    needGetDia_lbl->setText(recharge > 0 ? Global::GetTip("TIP_EGGBREAK_2", recharge)
                                         : Global::GetTip("TIP_EGGBREAK_4"));
}

void EggBreakPanelData::showTime(int32_t seconds)
{
    // Every state brings a new time, so the old countdown must stop first. Below one second, no
    // new one starts and the closing text stays.
    timeLeft.stop();
    if (seconds < 1)
        return countTime_lbl->setText("[FF0000]" + Global::GetTip("E_B_P_L_10604"));
    timeLeft.start(
        seconds, countTime_lbl, {this, &EggBreakPanelData::requestState}, [](int32_t left) {
            return Global::GetTip("E_B_P_L_10605") + TimeFormatHelper::ConvertTime(left, false);
        });
}

void EggBreakPanelData::ClickEgg(const Ref<GoldenEgg>& egg)
{
    // Clicks are ignored for as long as any strike is being played, not just on the egg being
    // struck.
    if (egg->isBroken || hammering.running())
        return;
    if (smashing.isAwaited()) {
        smashing.ask();  // tells the player to wait
        return;
    }
    // The number is copied because a new state can give this row to another egg while the question
    // is open. The question then yields nothing, and the request still names the egg the player
    // chose.
    const int32_t number = egg->number;
    const auto question = [egg, number]() -> std::optional<Question> {
        if (egg->isBroken || egg->number != number)
            return {};
        return Question{Global::GetTip("E_B_P_L_10603", number), {number}};
    };
    askDaily("EggBreakDate", question, {this, [this, number] { smash(number); }})->GouFont =
        Global::GetTip("C_no_tip_today");
}

void EggBreakPanelData::smash(int32_t number)
{
    // A request that is still unanswered stops a second one here, even if two questions were
    // confirmed.
    if (!smashing.ask())
        return;
    const auto request = make<GameActivity::C_S_SmashGoldEgg_Action>();
    request->nIndex = number;
    Global::SendLuaMsg("GameActivity", smashRequest, request);
}

void EggBreakPanelData::ShowResult(const Ref<Result>& result)
{
    // The wait ends first, so the next smash can be asked for even while this result is still in
    // the queue.
    smashing.answered();
    showCounts(result->nRemainCount, result->nSingleRecharge);
    results.add(result);
    // A running routine picks up the new result by itself. Starting another would move the same
    // hammer twice at once.
    if (!hammering.running())
        hammering.start(breakEggs());
}

Routine EggBreakPanelData::breakEggs()
{
    // The queue is checked again after each strike, so results that arrive meanwhile are played
    // too. A result whose egg isn't shown is dropped without a strike.
    while (!results.empty()) {
        const Ref<Result> result = results.front();
        results.removeAt(0);
        for (const Ref<GoldenEgg>& egg : shownRows<GoldenEgg>(egg_grid))
            if (egg->number == result->nIndex)
                co_await strike(egg, result->award);
    }
}

// The arguments are taken by value so that the routine holds its own references across the waits.
// A strike lasts about 1.3 seconds: four swings of 0.3 and a pause of 0.1.
Routine EggBreakPanelData::strike(Ref<GoldenEgg> egg, Ref<CommonSpace::ItemNode> award)
{
    constexpr Vec3 raised{0, 0, -30}, down{0, 0, 40};
    constexpr float swing = 0.3f;
    const Ref<Node> place = egg->egg_spr->node();
    hammer_go->setPosition(place->position());
    hammer_go->setActive(true);
    AlphaTween::begin(hammer_go, 0, 1);
    RotationTween::begin(hammer_go, 0, raised);
    co_await seconds(swing);
    RotationTween::begin(hammer_go, swing, down);
    co_await seconds(swing);

    // The down swing has ended by now, so this appears at the moment of impact and stays while the
    // hammer rises.
    liewen_go->setPosition(place->position());
    liewen_go->setActive(true);
    RotationTween::begin(hammer_go, swing, raised);
    co_await seconds(swing);

    liewen_go->setActive(false);
    egg->breakOpen();
    // The pause lets the breaking be seen before the award appears.
    co_await seconds(0.1);
    egg->showAward(award);
    if (award)
        markPrize(award->nItemID);
    AlphaTween::begin(hammer_go, swing, 0);
    co_await seconds(swing);
    hammer_go->setActive(false);
}

void EggBreakPanelData::markPrize(int32_t typeId)
{
    // Marks the first prize of this type and stops. A type that isn't in the list changes nothing.
    for (const Ref<EggPrize>& prize : shownRows<EggPrize>(reward_grid))
        if (prize->typeId == typeId)
            return prize->hasGet_go->setActive(true);
}

void EggBreakPanelData::RechargeClick()
{
    Close();
    openRecharge();
}

void EggBreakPanelData::ShowHelp()
{
    Global::ShowHelp(mHelpDesc);
}

void EggBreakPanelData::Close()
{
    UIManager::Close("eggbreakpanel");
}
