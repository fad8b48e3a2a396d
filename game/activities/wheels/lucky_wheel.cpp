/*
 * Runs a wheel of eight places that is paid for with diamonds, bound diamonds or turns the player
 * has left. ShowWheel keeps the server's description, from which prices, buttons and the display
 * of money or turns are taken. A press goes through press() and spin() to the server, and
 * ShowResult turns the pointer. The result stays in wonPrizes until endSpin or onDestroy tells of
 * it, so a closed panel loses no message.
 */
#include "activities/wheels/lucky_wheel.h"

#include "activities/wheels/draw_records.h"
#include "activities/wheels/prize_ring.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "core/text/players_words.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "economy/recharge/open_recharge.h"
#include "engine/animation/tween.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/GameActivity.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "social/chat/chat_text.h"
#include "tables/itemdefDB.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t wheelPlaces = 8;

void XingYunZhuanPanData::onCreate()
{
    using Self = XingYunZhuanPanData;
    constexpr int32_t activities = 61;
    listen(activities, 9, &Self::ShowWheel);
    listen(activities, 10, &Self::ShowSpins);
    listen(activities, 13, &Self::ShowResult);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &Self::showHeld);
}

void XingYunZhuanPanData::onDestroy()
{
    // Covers a panel that is destroyed while the pointer still turns. After a finished spin
    // wonPrizes is empty and nothing happens.
    tellWon();
}

void XingYunZhuanPanData::Init(const Value& param)
{
    iconId = numberIn(param);
    askForWheel();
}

void XingYunZhuanPanData::askForWheel()
{
    requestEachDay(this,
                   [this] { Global::SendLuaMsg("GameActivity", 400, std::to_string(iconId)); });
}

bool XingYunZhuanPanData::costsMoney() const
{
    // Reads `wheel` without a check, so callers must make sure that it has arrived. Other types of
    // wheel use up turns, which mHaveTimes counts.
    return wheel->nLuckWheelType == ForBoundDiamonds || wheel->nLuckWheelType == ForDiamonds;
}

static Text wheelTime(int32_t seconds)
{
    // 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds.
    const Span span(seconds);
    return Global::GetTip("TIP_XYZP_BUY_4", timePart(span.days, "p_10161"),
                          timePart(span.hours, "T_F_H_10534"), timePart(span.minutes, "P_S_10284"),
                          span.seconds);
}

void XingYunZhuanPanData::ShowWheel(const Ref<GameActivity::LuckWheelInfo>& info)
{
    wheel = info;
    // If the description brings no count, the former number of turns stays.
    if (wheel->mNum)
        mHaveTimes = wheel->mNum->nCanUse;
    // The money icons are named after the item ids of the currencies.
    const Text icon = std::to_string(
        wheel->nLuckWheelType == ForDiamonds ? DrawPrice::diamonds : DrawPrice::boundDiamonds);
    const int32_t buttons = std::min(wheel->listButtonInfo.size(), buttonLabels.size());
    for (int32_t i = 0; i < buttons; ++i) {
        buttonLabels[i]->setText(
            Global::GetTip("X_Y_Z_P_L_11139", wheel->listButtonInfo[i]->nTimes));
        priceLabels[i]->setText(std::to_string(wheel->listButtonInfo[i]->nNeedMoney));
        priceLabels[i]->node()->setActive(costsMoney());
        priceIcons[i]->node()->setActive(costsMoney());
        priceIcons[i]->setSpriteName(icon);
    }
    // Hides the ways to draw that the loop did not fill, along with their buttons.
    showOfferedDraws(priceLabels, buttons);
    for (int32_t i = 0; i < std::min(wheel->ListRewardInfo.size(), itemsParent.size()); ++i)
        showItem(itemsParent[i], wheel->ListRewardInfo[i]->nRewardID,
                 wheel->ListRewardInfo[i]->nRewardCount);
    showHeld();
    showDrawRecords(mLogItemGrid, mLogBlueprint, wheel->ListRecord, "X_Y_Z_P_L_11141");
    // An earlier countdown has to end first, or it could write over the time that is set here.
    timeLeft.stop();
    if (const int32_t seconds = wheel->nCountDown; seconds > 0)
        timeLeft.start(seconds, mActivityTimeLab, {}, wheelTime);
    else
        mActivityTimeLab->setText(wheelTime(0));
}

void XingYunZhuanPanData::ShowSpins(const Ref<GameActivity::UseInfo>& spins)
{
    mHaveTimes = spins->nCanUse;
    showHeld();
}

void XingYunZhuanPanData::showHeld()
{
    // A change of money can be reported before the wheel itself has arrived.
    if (!wheel)
        return;
    if (!costsMoney())
        return mTimesLab->setText(Global::GetTip("TIP_CJZP_TIP_10", mHaveTimes));
    const bool isInDiamonds = wheel->nLuckWheelType == ForDiamonds;
    // This price has no amount, as it serves only to look up what the player holds.
    const DrawPrice purse{isInDiamonds ? DrawPrice::diamonds : DrawPrice::boundDiamonds};
    mTimesLab->setText(Global::GetTip(isInDiamonds ? "TIP_CJZP_TIP_8" : "TIP_CJZP_TIP_9",
                                      StringHelper::GetMoneyShortNum(purse.held())));
}

void XingYunZhuanPanData::OneClick()
{
    press(1);
}

void XingYunZhuanPanData::TenClick()
{
    press(2);
}

void XingYunZhuanPanData::press(int32_t button)
{
    // A new spin has to wait until the pointer rests and the last prizes have been told.
    if (turning.running())
        return Global::Alert(Global::GetTip("TIP_CJZP_TIP_2"), false);
    // Buttons count from 1, so button 2 needs a second entry, which is read at [button - 1].
    if (!wheel || button > wheel->listButtonInfo.size())
        return;
    if (costsMoney()) {
        const bool isInDiamonds = wheel->nLuckWheelType == ForDiamonds;
        const DrawPrice price{isInDiamonds ? DrawPrice::diamonds : DrawPrice::boundDiamonds,
                              wheel->listButtonInfo[button - 1]->nNeedMoney};
        // The question looks up the price when it is called, so it names the one in the newest
        // description. `price` keeps the amount from the moment of the press.
        const auto question = [=, this] {
            const int32_t needed = wheel->listButtonInfo[button - 1]->nNeedMoney;
            return Question{
                Global::GetTip(isInDiamonds ? "TIP_CJZP_BUYTIP" : "TIP_XYZP_BUY_1", needed),
                {needed}};
        };
        // The flag for "not again" lives outside this panel, so the player's choice outlasts its
        // closing.
        price.pay(Global::uiMsgReceive->mIfShowZhuanPanTips, question, "xingyunzhuanpanpanel",
                  {this, [this, button] { spin(button); }});
    } else if (mHaveTimes > 0)
        spin(button);
    else
        ask(Global::GetTip("TIP_XYZP_BUY_3"), {this, [this] {
                                                   Close();
                                                   openRecharge();
                                               }});
}

void XingYunZhuanPanData::spin(int32_t button)
{
    // `turning` starts only with the answer, so this slot guards the time between the request and
    // the result.
    if (!spinning.ask())
        return;
    const auto request = make<GameActivity::C_S_ClickLuckWheel>();
    request->nButtonIndex = button;
    request->nIconId = iconId;
    Global::SendLuaMsg("GameActivity", 401, request);
}

// Turns the pointer to the prize. Clockwise from the top, the places are 8, 7 and so on.
void XingYunZhuanPanData::ShowResult(const Ref<GameActivity::SingleInfo>& result)
{
    constexpr float duration = 2.5f;
    constexpr int32_t fullTurns = 3, step = 360 / wheelPlaces;
    spinning.answered();
    // Finishes an earlier spin that is still turning. This has to come before wonPrizes is
    // replaced, or its prizes would never be told.
    endSpin();
    wonPrizes = result;
    // Comes after endSpin, which may just have lit the frames of the earlier spin.
    for (const Ref<Node>& frame : itemsFrame)
        frame->setActive(false);
    if (result->mNum) {
        mHaveTimes = result->mNum->nCanUse;
        showHeld();
    }
    // With several prizes the pointer goes to the last one, while endSpin lights the frames of
    // them all.
    const int32_t won = result->ListReward.empty() ? 0 : result->ListReward.back()->nRewardItem;
    // Without a place to point at, the prizes are shown and told at once, with no turn.
    if (!isWithin(won, 1, wheelPlaces))
        return endSpin();
    // Place 8 needs just the three full turns, -1080 degrees. Place 6 lies two steps of 45
    // further, which makes -1170.
    Tweens::rotate(mHand, {0, 0, -float(fullTurns * 360 + (wheelPlaces - won) * step)}, duration,
                   true)
        ->ease(Ease::OutSine);
    // The delay equals the length of the turn, so frames and records appear as the pointer stops
    // and don't give the prize away.
    turning.after(duration, {this, &XingYunZhuanPanData::endSpin});
}

void XingYunZhuanPanData::endSpin()
{
    // Nothing is left to do if there was no spin or its prizes have been told already.
    if (!wonPrizes)
        return;
    for (const auto& prize : wonPrizes->ListReward)
        if (isWithin(prize->nRewardItem, 1, itemsFrame.size()))
            itemsFrame[prize->nRewardItem - 1]->setActive(true);
    // The records come before tellWon, which empties wonPrizes.
    showDrawRecords(mLogItemGrid, mLogBlueprint, wonPrizes->ListRecord, "X_Y_Z_P_L_11141");
    tellWon();
}

void XingYunZhuanPanData::tellWon()
{
    // Taking the result out first means that a second call finds nothing, so each spin is told
    // once.
    const auto result = std::exchange(wonPrizes, nullptr);
    if (!result)
        return;
    Rewards prizes;
    for (const auto& prize : result->ListReward)
        prizes.entries.push_back({prize->nRewardID, prize->nRewardCount});
    tellPrizes(prizes);
}

void XingYunZhuanPanData::LabelEvent(const Ref<Node>& line)
{
    const Ref<Label> label = line->component<Label>();
    // The link is the one under the pointer, and it is empty if the click missed the linked words.
    const Text link = label->urlAt(ChatText::pointerOn(*label));
    // This kind of link closes the chat before it runs.
    if (link.find("local_treasuredig") != Text::npos)
        UIManager::Close("chatpanel");
    if (!link.empty())
        Game::runLink(link);
}

void XingYunZhuanPanData::HelpClick()
{
    // strDes holds the number of a help text, written as text.
    if (wheel)
        Global::ShowHelp(BQUtil::ParseInt(wheel->strDes));
}

void XingYunZhuanPanData::Close()
{
    UIManager::Close("xingyunzhuanpanpanel");
}

void XingYunZhuanPanData::GotoShop()
{
    Close();
    SystemOpenUtil::OpenPanel(FunctionId::mall);
}

void XingYunZhuanPanData::CreateLog(const Text& RoleName, int32_t itemId, int32_t Count)
{
    // An item that is not in the table leaves its name empty, but the line is still added.
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(itemId);
    const Ref<Node> line = instantiate(mLogBlueprint, mLogItemGrid->node());
    line->component<Label>()->setText(Global::GetTip("X_Y_Z_P_L_11141", asPlainWords(RoleName),
                                                     item ? Text(item->_name) : "", Count));
    line->setActive(true);
}

Text XingYunZhuanPanData::GetTimeStr(int32_t seconds)
{
    const Span span(seconds);
    // A minute or less gives an empty text.
    if (seconds <= 60)
        return "";
    return (span.days > 0 ? fmt::format("{}D", span.days) : "") +
           (seconds > 3600 ? fmt::format("{:02}H", span.hours) : "") +
           fmt::format("{:02}M", span.minutes + 1);
}
