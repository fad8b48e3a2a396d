/*
 * Lets the player choose how many of an item to buy and sends the choice on as a link. The
 * buttons, the slider and the typed text all go through setCount, which keeps the count within 1
 * to 99 and brings the widgets into line. ShowBuyPanel has to run first, since it stores the link
 * and the price.
 */
#include "core/text/parse.h"
#include "tasks/control/link.h"
#include "tasks/dialogue/new_dialog_controller_special.h"
#include "tasks/xml_data_parse.h"

static constexpr int32_t mostBought = 99;

void NewDialogControllerSpecial::ShowBuyPanel(const Text& event_link)
{
    const ParsedLink link = ParsedLink::of(event_link);
    if (!isInteger(link[4]) || !holds(event_link, "_showbuy"))
        return;
    Event_link = event_link.substr(0, event_link.find("_showbuy"));
    mOneItemPrice = link.number(4);
    Buyitemname->setText(link[3]);
    Buyitemprice->setText(link[4]);
    mBuyPanel->setActive(true);
    setCount(1);
}

void NewDialogControllerSpecial::Plus()
{
    // The sum is made in 64 bits, so that a huge typed number can't overflow before setCount
    // limits it.
    setCount(int64_t(typedCount()) + 1);
}

void NewDialogControllerSpecial::Minus()
{
    setCount(int64_t(typedCount()) - 1);
}

void NewDialogControllerSpecial::OnSliderChange()
{
    constexpr float rounding = 0.1f;
    if (const int32_t pointed = toInt(mSlider->value() * mostBought + rounding); pointed != count)
        setCount(pointed);
}

// Takes the count that the player types. An empty field stays empty, so that he can type the next
// digit.
void NewDialogControllerSpecial::buylabelchange()
{
    if (mBuyPanel->active() && !Buyitemnum->value().empty() && typedCount() != count)
        setCount(typedCount());
}

void NewDialogControllerSpecial::buybuybuy()
{
    mBuyPanel->setActive(false);
    // Sends the stored count rather than the field's text, so an empty field still buys the last
    // count set.
    XmlDataParse::mInstance->ParseLinkText(Event_link + "||" + std::to_string(count));
}

void NewDialogControllerSpecial::CancleButton_Click()
{
    mBuyPanel->setActive(false);
}

int32_t NewDialogControllerSpecial::typedCount() const
{
    return BQUtil::ParseInt(Buyitemnum->value());
}

void NewDialogControllerSpecial::setCount(int64_t wanted)
{
    // The count is stored before the widgets change, so that their change handlers find it equal
    // and don't call setCount again.
    count = int32_t(std::clamp<int64_t>(wanted, 1, mostBought));
    mSlider->setValue(float(count) / mostBought);
    Buyitemnum->setValue(std::to_string(count));
    Buyitemamount->setText(std::to_string(int64_t(mOneItemPrice) * count));
}
