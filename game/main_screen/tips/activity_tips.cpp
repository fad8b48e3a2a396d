/*
 * Runs a banner that shows queued texts one after another and destroys itself after the last. A
 * text enters through AddAcitivityTips, TryNextMsg takes the oldest, ShowAcitivityTips puts it on
 * a label, and DelayToShow times it and calls TryNextMsg again. With an empty queue DelayToClose
 * begins instead. curShowLabGo and isMoveEnd tell whether a new text may be shown at once or has
 * to wait its turn.
 */
#include "main_screen/tips/activity_tips.h"

#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/format_text.h"
#include "core/text/string_helper.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "settings/functions/open_feature.h"
#include "ui/tips/notice_places.h"

namespace {

constexpr float bannerWidth = 700, lineHeight = 40;
constexpr float slideSeconds = 0.3f, leastSeconds = 0.5f, lastLineSeconds = 3;
constexpr float scrollPerSecond = 88;

}

void ActivityTips::onCreate()
{
    listen(LocalMsgType::CLOSEACTIVITYTIPS, &ActivityTips::CloseActivity);
    findPlace();
}

void ActivityTips::onFrame()
{
    findPlace();
}

void ActivityTips::findPlace()
{
    const Vec2 place = noticePlaces::news();
    TransformUtil::SetXY(node(), place.x, place.y);
}

void ActivityTips::AddAcitivityTips(const Text& text)
{
    messages.add(text);
    if (!curShowLabGo || isMoveEnd)
        TryNextMsg(0);
}

void ActivityTips::SetContentY(int32_t y)
{
    TransformUtil::SetY(content, float(y));
}

void ActivityTips::CloseActivity()
{
    destroy(node());
}

void ActivityTips::OnBgClick()
{
    constexpr const char* systemChannel = "6";
    openFeaturePanel("chatpanel", ValueMap{{"way", systemChannel}});
}

void ActivityTips::OnButtonClick()
{
    if (!buttonEvent.empty())
        Game::runLink(buttonEvent);
}

void ActivityTips::ShowAcitivityTips(const Text& text)
{
    const bool isFirst = !curShowLabGo;
    Ref<Label> line = label;
    if (!isFirst) {
        // The first line uses label itself. A later one is a copy that starts 40 below and rises
        // to 0, while the old line rises to 40.
        pushOut(curShowLabGo);
        line = Global::AddWidget<Label>(label->node()->parent(), label->node());
        TransformUtil::SetY(line->node(), -lineHeight);
    }
    isMoveEnd = false;
    curShowLabGo = line->node();
    line->setText(ParseMsg(StringHelper::GetShortName(TipStringFilter(text))));
    startRoutine(DelayToShow(line, isFirst ? 0 : 1));
}

void ActivityTips::pushOut(const Ref<Node>& line)
{
    Tweens::kill(line);
    const Ref<Tween> rise = Tweens::moveLocalY(line, lineHeight, slideSeconds);
    // label is moved out but not destroyed, because later lines are copied from it.
    if (line != label->node())
        rise->onComplete([line] { destroy(line); });
}

Text ActivityTips::TipStringFilter(Text text)
{
    constexpr std::pair<const char*, const char*> markup[] = {
        {"<br>", "\n"}, {"</br>", ""}, {"<font color='#", "["},
        {"'>", "]"},    {"' >", "]"},  {"</font>", "[-]"},
    };
    for (const auto& [tag, replacement] : markup)
        text = replaceAll(text, tag, replacement);
    return "[ECE6A9]" + text + "[-]";
}

Text ActivityTips::ParseMsg(const Text& text)
{
    const size_t link = text.find("[url="), end = text.find(']', link);
    // Without "[url=" link is npos, and the search for ']' from there fails too, so one test
    // covers both. From "a[url=local5]b" the button gets "local5" and the text becomes "ab".
    objButton->setActive(end != Text::npos);
    if (end == Text::npos)
        return text;
    buttonEvent = GetButtonEvent(text.substr(link, end + 1 - link));
    return text.substr(0, link) + text.substr(end + 1);
}

// Takes only events of the client itself, so that a broadcast can't make it send anything.
Text ActivityTips::GetButtonEvent(const Text& tag)
{
    const size_t event = tag.find("local");
    if (event != Text::npos)
        return tag.substr(event, tag.find(']', event) - event);
    LoggerHelper::Debug("ActivityTips::GetButtonEvent msg:" + tag);
    return {};
}

// A line that is too wide begins at the left edge, and scrolls to its end.
Routine ActivityTips::DelayToShow(Ref<Label> line, int32_t slide)
{
    // The scroll of the line before counts down the same leftMoveLength, so it has to stop before
    // the new value is set.
    moveLeftCor.stop();
    delayCloseCor.stop();
    leftMoveLength = std::max(float(line->width()) - bannerWidth, 0.f);
    const float scrollSeconds = leftMoveLength / scrollPerSecond;
    const bool isWide = leftMoveLength > 0;
    line->setPivot(isWide ? Pivot::Left : Pivot::Centre);
    TransformUtil::SetX(line->node(), isWide ? -bannerWidth / 2 : 0);
    co_await nextFrame();

    if (slide > 0)
        Tweens::moveLocalY(line->node(), 0, slideSeconds);
    if (isWide) {
        // slide is both a switch and a wait in seconds: 0 lets the first line scroll at once, 1
        // gives a later line time to rise and be read.
        co_await realSeconds(slide);
        moveLeftCor.start(MoveLeftImpl(line->node()));
    }
    co_await realSeconds(leastSeconds);
    // Set before TryNextMsg, so that a text that comes during the closing delay is shown at once.
    // scrollSeconds only lengthens that delay.
    isMoveEnd = true;
    TryNextMsg(scrollSeconds);
}

Routine ActivityTips::MoveLeftImpl(Ref<Node> line)
{
    for (; leftMoveLength > 0; co_await nextFrame()) {
        // The last step is cut to what remains, so that the scroll doesn't run past the end of the
        // line.
        const float step = std::min(scrollPerSecond * Clock::frameTime(), leftMoveLength);
        TransformUtil::SetX(line, line->localPosition().x - step);
        leftMoveLength -= step;
    }
}

void ActivityTips::TryNextMsg(float delay)
{
    if (messages.empty())
        return delayCloseCor.start(DelayToClose(delay));
    const Text next = messages.front();
    messages.removeAt(0);
    ShowAcitivityTips(next);
}

// Closes the banner after its last line. A text that comes meanwhile stops this.
Routine ActivityTips::DelayToClose(float delay)
{
    co_await realSeconds(delay + lastLineSeconds);
    CloseActivity();
}
