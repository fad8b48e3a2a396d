/*
 * Shows a tip and hides the banner when its time is up. InitData clears the last tip and shows the
 * part that fits the new kind; DoTasklet then starts the routine that ends it, after two seconds
 * for a floor or when m_countTime has run down for a count-down. Both routines end in HideSelf,
 * which may also turn auto-combat on again. The warning of ShowPKTip has its own timer and can
 * stand beside a count-down.
 */
#include "main_screen/tips/top_tips.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "protocol/inter_protocol.h"
#include "tables/mapinfoDB.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace {

struct CountDownLook {
    const char *sprite, *words;
};
// The index is kind - BossComes, so the rows must keep the order of the enum: FightBegins is 3 and
// BossComes 1, which gives row 2, the last.
constexpr CountDownLook countDownLooks[] = {
    {"bossjl", "首领降临"},
    {"word_kshd1", "活动即将开始"},
    {"word_kszd", "战斗即将开始"},
};

bool isCountDown(int32_t kind)
{
    return kind >= TopTips::BossComes && kind <= TopTips::FightBegins;
}

}

void TopTips::onCreate()
{
    Bg->setActive(false);
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &TopTips::hide);
    listen(LocalMsgType::ResetGameData, &TopTips::hide);
}

void TopTips::onDisable()
{
    for (const Ref<Node>& part :
         {PKTipGo, m_fracturecavePanel, m_FBPanel->node(), FBStartCountDown->node()})
        part->setActive(false);
}

void TopTips::InitData(const ValueMap& tip)
{
    // Both routines stop first, or that of the last tip would go on ticking or hide the new tip
    // too early.
    DoCountTimeTasklet.stop();
    DoCountTimeDoDestroySelf.stop();
    for (const Ref<Node>& part :
         {Bg, m_fracturecavePanel, m_FBPanel->node(), FBStartCountDown->node()})
        part->setActive(false);
    if (!tip.has("key"))
        return;

    const auto kind = tip.at("key").to<int32_t>();
    if (isCountDown(kind) && tip.has("second"))
        m_countTime = BQUtil::ParseInt(textOf(tip.at("second")));
    // BossComes may come without "second" and then goes on from the m_countTime that is already
    // there.
    if (isCountDown(kind) && (tip.has("second") || kind == BossComes))
        beginCountDown(kind);
    if (kind == Floor && tip.has("floor")) {
        m_fracturecaveFloorLab->setText(textOf(tip.at("floor")));
        m_fracturecavePanel->setActive(true);
    }
    DoTasklet(kind);
}

void TopTips::beginCountDown(int32_t kind)
{
    constexpr int32_t largeDigits = 6;
    // Below 6 seconds the large digit takes the place of the panel. showTick keeps to whichever
    // was chosen here, so a count-down from 10 stays on the panel to its end.
    if (kind != BossComes && m_countTime < largeDigits)
        return showLargeDigit();
    const CountDownLook& look = countDownLooks[kind - BossComes];
    m_FBDespSpr->setSpriteName(look.sprite);
    m_FBDespSpr->fitToPixels();
    desp_lbl->setText(look.words);
    Bg->setActive(true);
    m_FBPanel->node()->setActive(true);
    showTime("", std::to_string(m_countTime));
}

void TopTips::DoTasklet(int32_t kind)
{
    if (kind == Floor)
        DoCountTimeDoDestroySelf.start(DoDestroySelf());
    else if (isCountDown(kind))
        DoCountTimeTasklet.start(DoCountTime());
}

// Counts down by seconds. The 0 is seen for one frame.
Routine TopTips::DoCountTime()
{
    for (double time = 0; m_countTime >= 1;) {
        time += Clock::frameTime();
        if (time >= 1 - Clock::tolerance) {
            // Taking off 1 instead of resetting keeps the rest of a long frame: after 2.5 seconds
            // 1.5 is left, and the next frame ticks again.
            time -= 1;
            --m_countTime;
            showTick();
        }
        co_await nextFrame();
    }
    MsgDispatch::SendMsg("OnStorylineStartFight", true, true);
    HideSelf();
}

void TopTips::showTick()
{
    // On the panel, 61 reads as 1 and 01, while 60 shows no minutes and reads as 60.
    if (FBStartCountDown->node()->active())
        showLargeDigit();
    else if (m_countTime > 60)
        showTime(std::to_string(m_countTime / 60), fmt::format("{:02}", m_countTime % 60));
    else
        showTime("", fmt::format("{:02}", m_countTime));
}

void TopTips::showLargeDigit()
{
    FBStartCountDown->node()->setActive(true);
    FBStartCountDown->setSpriteName(fmt::format("countdown{}", m_countTime));
    FBStartCountDown->fitToPixels();
}

void TopTips::showTime(const Text& minutes, const Text& seconds)
{
    m_minuteIcon->node()->setActive(!minutes.empty());
    m_minuteNumLab_pivot->node()->setActive(!minutes.empty());
    m_minuteNumLab->setText(minutes);
    m_secondNumLab->setText(seconds);
    // The widths come from the labels, so the texts must be set before.
    m_minuteNumLab_pivot->setWidth(m_minuteNumLab->width());
    m_secondNumLab_pivot->setWidth(m_secondNumLab->width());
    m_FBPanel->repositionLater();
}

Routine TopTips::DoDestroySelf()
{
    co_await seconds(2);
    HideSelf();
}

// Ends a tip whose time is up. Leaving the map calls hide instead, which doesn't touch
// auto-combat.
void TopTips::HideSelf()
{
    constexpr int32_t afterTheCountDown = 2;
    hide();
    if (const Ref<mapinfoDB> map = world::mapRow();
        map && map->_automatic_fighting == afterTheCountDown)
        MsgDispatch::SendMsg("hook", true, true);
}

void TopTips::hide()
{
    node()->setActive(false);
}

void TopTips::ShowPKTip()
{
    // The background goes with the count-down panel; the warning alone is shown without it.
    Bg->setActive(m_FBPanel->node()->active());
    PKTipGo->setActive(true);
    node()->parent()->setLocalPosition({});  // a map without a way out parks it out of sight
    warning.after(5, [this] { PKTipGo->setActive(false); });
}
