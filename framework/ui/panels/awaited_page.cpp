#include "ui/panels/awaited_page.h"

#include "engine/widgets/widget.h"
#include "net/answer_time.h"

void AwaitedPage::begin(const Ref<Node>& page)
{
    if (AnswerTime::seconds() == 0)
        return;
    const auto kept = page->component<AwaitedPage>();
    (kept ? kept : page->add<AwaitedPage>())->hide();
}

// What a clear widget holds is neither seen nor touched.
void AwaitedPage::hide()
{
    openedIn = Clock::frame();
    openedAt = Clock::realTime();
    if (veil)
        return;
    veil = node()->component<Widget>();
    isOwnVeil = !veil;
    if (isOwnVeil)
        veil = node()->add<Widget>();
    alphaBefore = veil->alpha();
    veil->setAlpha(0);
}

// By its second frame it has started, and sent what it asks.
void AwaitedPage::onFrame()
{
    constexpr double longest = 2, delivery = 0.04;  // seconds
    const double wait = std::min(AnswerTime::seconds() + delivery, longest);
    const bool awaitsAnswer =
        AnswerTime::hasAskedSince(openedIn) && Clock::realTime() < openedAt + wait;
    if (Clock::frame() > openedIn && !awaitsAnswer)
        destroy(Ref(this));
}

void AwaitedPage::onDestroy()
{
    if (veil && isOwnVeil)
        destroy(veil);
    else if (veil)
        veil->setAlpha(alphaBefore);
}
