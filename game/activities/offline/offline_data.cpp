/*
 * Shows what a player's absence has earned and lets him claim it, with the work split between a
 * view and its logic. OfflineData passes on its start and its two buttons as named events, and
 * OffLineLogic turns them into requests. The answer arrives as an NPC talk, is parsed into
 * OfflineContent and goes to HandleContent, which fills both offers and restarts the deadline. A
 * level change makes the logic ask anew.
 */
#include "activities/offline/offline_data.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"

static constexpr int32_t minute = 60, hour = 60 * minute;

void OfflineOffer::show(const OfflineContent::Offer& offer, std::optional<float> present)
{
    LabelExp->setText(offer.experience);
    // The price is compared as text, so only exactly "0" hides the label.
    LabelYuanBao->node()->setActive(offer.price != "0");
    LabelYuanBao->setText(Global::GetTip("O_L_L_10937", offer.price));
    LevelUpTitleLevel->setText(std::to_string(offer.levels));
    // Both bars start at the present level: SliderExp stays there, while SliderExp2 grows on from
    // it.
    if (present)
        for (const Ref<Sprite>& bar : {SliderExp, SliderExp2})
            bar->setFillAmount(*present);
    SliderExp3->setFillAmount(0);
    // Without a target, a growth left over from the former content has to stop, or it would go on
    // moving the bars just set.
    if (offer.target)
        growing.start(AddExpHander(*offer.target, offer.levels > 0));
    else
        growing.stop();
}

void OfflineOffer::light(bool isLight)
{
    button->setSpriteName(isLight ? "lvanniu" : "huianniu");
    button->node()->setActive(true);
}

// Lets the bars grow to where the hero will stand. If he gains a level, the bar of the present one
// fills up first.
Routine OfflineOffer::AddExpHander(float target, bool isLevelUp)
{
    constexpr float step = 0.022f;
    // Moves a bar one step and tells whether it still has to go on; min() keeps it from passing
    // its end. From 0.95 to 1 it goes 0.972, 0.994, 1. An empty bar needs 46 steps to fill.
    const auto grow = [](const Ref<Sprite>& bar, float end) {
        bar->setFillAmount(std::min(bar->fillAmount() + step, end));
        return bar->fillAmount() < end;
    };
    while (grow(SliderExp2, isLevelUp ? 1 : target))
        co_await nextFrame();
    // Without a new level this loop ends at once and SliderExp3 stays empty. Several levels gained
    // look like one: the first bar fills up once.
    while (isLevelUp && grow(SliderExp3, target))
        co_await nextFrame();
}

void OfflineData::onCreate()
{
    pairWith("OffLineLogic", "OffLine_Awake");
}

void OfflineData::onStart()
{
    // The buttons stay hidden until a content with "D" or "E" lights or greys them.
    single->button->node()->setActive(false);
    twice->button->node()->setActive(false);
    tellLogic("OffLine_Start");
}

void OfflineData::OnSingleExpClick()
{
    tellLogic("OffLine_OnSingleExpClick");
}

void OfflineData::OnDoubleExpClick()
{
    tellLogic("OffLine_OnDoubleExpClick");
}

void OfflineData::HandleContent(const OfflineContent& content)
{
    SetOffTime(content.OffTime);
    single->show(content.single, content.present);
    twice->show(content.twice, content.present);
    if (content.buttons == "D" || content.buttons == "E")
        for (const Ref<OfflineOffer>& offer : {single, twice})
            offer->light(content.buttons == "D");
    // The old countdown stops first, so that it can't write over the new time. If that is 0, none
    // is started and SetDeadTime hides the line.
    deadline.stop();
    SetDeadTime(content.DeadTime);
    if (content.DeadTime > 0)
        deadline.start(content.DeadTime, {this, &OfflineData::SetDeadTime},
                       [] { Global::Alert("O_L_L_10936", true); });
}

void OfflineData::SetOffTime(int32_t seconds)
{
    LabelHour->setText(twoDigits(seconds / hour));
    // The rest after full hours, in minutes: 7384 seconds show as 02 and 03, and the last 4
    // seconds are dropped.
    LabelMinute->setText(twoDigits(seconds % hour / minute));
}

void OfflineData::SetDeadTime(int32_t seconds)
{
    // Minutes aren't wrapped into hours: 3700 seconds show as 61 and 40.
    Label_Minute->setText(twoDigits(seconds / minute));
    Label_Second->setText(twoDigits(seconds % minute));
    objDeadLine->setActive(seconds > 0);
}

namespace LogicLibrary {

void OffLineLogic::bind()
{
    listenToView("OffLine_Start", &OffLineLogic::ask);
    listenToView("OffLine_OnSingleExpClick", &OffLineLogic::claimPlain);
    listenToView("OffLine_OnDoubleExpClick", &OffLineLogic::claimDouble);
    listen(InterMsg::InterProtocol::cResNPCTalkWindow, &OffLineLogic::OnNpcTalkWindow);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &OffLineLogic::ask);
}

void OffLineLogic::ask()
{
    Global::mInterClient->IconTalk("lxgj", {}, "100");
}

void OffLineLogic::claimPlain()
{
    claim("1");
}

void OffLineLogic::claimDouble()
{
    claim("2");
}

void OffLineLogic::claim(const Text& way)
{
    if (claiming.ask())
        Global::mInterClient->IconTalk("lxgj", {}, way);
}

void OffLineLogic::OnNpcTalkWindow(const ValueMap& talk)
{
    enum { itsWindow = 41, Content = 1, Clear = 4 };
    // Talks of other windows arrive by the same event, and a page that isn't on screen takes none.
    if (talk.get("windowid", 0).to<int32_t>() != itsWindow || !Data->node()->activeInTree())
        return;
    // Whatever its kind, a talk of this window frees the slot, even one that shows nothing new.
    claiming.answered();
    const auto kind = talk.get("talkid", 0).to<int32_t>();
    if (kind != Content && kind != Clear)
        return;
    // Clear keeps this text, which sets the numbers to zero and greys both buttons.
    Text told = OfflineContent::empty;
    if (kind == Content) {
        const Text words = talk.get("msg", "").to<Text>();
        told = words.substr(0, words.find('?'));
    }
    if (const auto content = OfflineContent::parse(told))
        Data->HandleContent(*content);
}

}
