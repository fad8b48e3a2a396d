#include "ui/panels/awaited_page.h"

#include "engine/scene/collider.h"
#include "engine/widgets/widget.h"
#include "net/answer_time.h"

void AwaitedPage::begin(const Ref<Node>& page)
{
    if (AnswerTime::seconds() == 0)
        return;
    const auto kept = page->component<AwaitedPage>();
    (kept ? kept : page->add<AwaitedPage>())->hide();
}

// Makes the page's widget transparent, so that nothing in it is seen or touched.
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
    if (!node()->component<Collider>())
        addShield();
}

// A tap where the page will be mustn't reach what lies behind it.
void AwaitedPage::addShield()
{
    const Bounds page = widgetBounds(node(), node());
    shield = node()->add<BoxCollider>();
    shield->centre = page.centre();
    shield->size = page.size();
}

// In its second frame the page has started and sent its requests, so from then on it is known
// whether it awaits an answer.
void AwaitedPage::onFrame()
{
    constexpr double longest = 3, delivery = 0.04;  // seconds
    const double wait = std::min(AnswerTime::seconds() + delivery, longest);
    const bool awaitsAnswer =
        AnswerTime::hasAskedSince(openedIn) && Clock::realTime() < openedAt + wait;
    if (Clock::frame() > openedIn && !awaitsAnswer)
        destroy(Ref(this));
}

void AwaitedPage::onDestroy()
{
    destroy(shield);
    if (veil && isOwnVeil)
        destroy(veil);
    else if (veil)
        veil->setAlpha(alphaBefore);
}
