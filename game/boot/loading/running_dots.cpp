/*
 * Splits a text from its dots and then, frame by frame, writes the text back with a growing number
 * of dots.
 */
#include "boot/loading/running_dots.h"

#include "engine/widgets/label.h"
#include "ui/widgets/step_timer.h"

void AutoPointPointPoint::SetText(const Text& text)
{
    if (text.empty())
        return label->setText("");
    isAutoPoint = text.find('.') != text.npos && text.find("MB") == text.npos;
    cacheText = text;
    if (isAutoPoint)
        std::erase(cacheText, '.');
    label->setText(cacheText);
}

void AutoPointPointPoint::onFrame()
{
    if (!isAutoPoint || !stepIsOver(nowTime, Clock::frameTime(), changeTime))
        return;
    // With a pointNumber of 3 the count runs 1, 2, 3, 1, so it doesn't return to zero.
    nowPointNumber = nowPointNumber < pointNumber ? nowPointNumber + 1 : 1;
    label->setText(cacheText + Text(size_t(nowPointNumber), '.'));
}

void AutoPointPointPoint::onDisable()
{
    // After the label is disabled, its dots stay still until SetText brings a new text.
    isAutoPoint = false;
    cacheText.clear();
    if (label)
        label->setText("");
}
