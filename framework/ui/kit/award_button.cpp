/*
 * Turns the state number of a reply into an Award, and makes the widgets of a button match it.
 * With a mark, button and mark swap places; without one, a stamp is laid on the greyed button. The
 * stamp is made once, found again by its name, and then only switched on and off, so the same
 * button can be shown again with another award.
 */
#include "ui/kit/award_button.h"

#include "core/global.h"
#include "engine/widgets/widget.h"

Award awardOf(int32_t state, const AwardNumbers& numbers)
{
    // With `{.toClaim = 0}`, `claimed` stays 2: state 0 gives ToClaim, 2 gives Claimed, and 1
    // gives NotYet. If both numbers were equal, ToClaim would win.
    if (state == numbers.toClaim)
        return Award::ToClaim;
    return state == numbers.claimed ? Award::Claimed : Award::NotYet;
}

// Puts the stamp over the right end of the button, where the caption leaves room.
static Ref<Node> addStamp(const Ref<Node>& button, const char* name)
{
    constexpr int32_t size = 40, aboveTheWords = 3;
    const auto ground = button->component<Widget>();
    const Ref<Node> mark = Node::create(name, button);
    mark->setLayer(button->layer());
    mark->setLocalPosition({float(ground->width()) / 2, 0});
    const auto sprite = mark->add<Sprite>();
    sprite->setSpriteName("img_flylqzhang");
    sprite->setSize(size, size);
    sprite->setDepth(ground->depth() + aboveTheWords);
    return mark;
}

static void stamp(const Ref<Node>& button, bool isClaimed)
{
    constexpr const char* name = "ClaimedStamp";
    Ref<Node> mark = button->find(name);
    // A button whose award was never claimed gets no extra node.
    if (!mark && isClaimed)
        mark = addStamp(button, name);
    if (!mark)
        return;
    // Also switches off an old stamp, if the button now shows an award that isn't claimed.
    mark->setActive(isClaimed);
    // The button is grey by now, but the stamp on it is not.
    Global::SetGrey(mark->component<Sprite>(), false);
}

void showAward(const AwardWidgets& widgets, Award award)
{
    // Must come before stamp(): the stamp is a child of the button and turns grey with it, and
    // stamp() then gives it its colour back.
    Global::SetGreyRecursively(widgets.button, award != Award::ToClaim);
    if (widgets.redPoint)
        widgets.redPoint->setActive(award == Award::ToClaim);
    if (widgets.mark) {
        widgets.mark->setActive(award == Award::Claimed);
        widgets.button->setActive(award != Award::Claimed);
    } else
        stamp(widgets.button, award == Award::Claimed);
}

void showClaimed(const AnyNode& button, bool isClaimed)
{
    showAward({button}, isClaimed ? Award::Claimed : Award::ToClaim);
}
