/*
 * Shows a power as a number, with a caption that gives way to it on the left. Setting a number
 * compares it with curPower and may start a routine that shows the difference; setting a text
 * changes just the label and the caption's place.
 */
#include "ui/rows/pub_power.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tweener.h"

void PubPowerData::onCreate()
{
    if (!isFilled)
        powerLabel->setText("");
}

void PubPowerData::SetPower(int64_t power, bool show_add)
{
    // The same power again leaves a change that is still being shown alone.
    if (power == curPower) {
        if (!addCor.running())  // a hidden widget's routine has ended early
            add_lbl->setText("");
        return;
    }
    stopRoutine(addCor);
    // The first power has nothing to be compared with, so it shows no change.
    if (show_add && curPower >= 0 && node()->activeInTree())
        addCor = startRoutine(showChange(power - curPower));
    else
        add_lbl->setText("");
    curPower = power;
    SetPower(std::to_string(power));
}

Routine PubPowerData::showChange(int64_t change)
{
    // A loss needs no sign here, as the number brings its own minus.
    add_lbl->setText((change > 0 ? "[0EFF43]+" : "[F0451E]") + std::to_string(change));
    const auto fade = add_lbl->node()->component<AlphaTween>();
    fade->setEnabled(false);
    fade->toBeginning();
    co_await seconds(1);
    fade->playForward();
    co_await seconds(1);
    add_lbl->setText("");
}

void PubPowerData::SetPower(const Text& power)
{
    constexpr float gap = 2;
    isFilled = true;
    powerLabel->setText(power);
    // Half the printed width is taken off because the text is centred on its node. At x 0 and 100
    // wide it starts at -50, so the caption moves from -40 to -52.
    const float start = powerLabel->node()->localPosition().x - powerLabel->printedSize().x / 2;
    powerWordTf->setLocalPosition({std::min(captionPlace, start - gap), 0});
}

void PubPowerData::SetBgWidth(const Text& power)
{
    // This counts characters, not bytes, because a large power ends with a word.
    const auto length =
        std::ranges::count_if(power, [](char byte) { return (byte & 0xC0) != 0x80; });
    if (length <= 4)
        return;
    // Six characters give -(66 - 8) = -58.
    captionPlace = -float(length * 11 - 8);
    powerWordTf->setLocalPosition({captionPlace, 0});
}
