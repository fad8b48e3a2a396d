/*
 * Notes clicks in fields that tests can read, and takes a count from a file's first byte.
 */
#include "tests/engine/shop_view.h"

namespace TemplateTest {

void OfferItemData::Buy_Click()
{
    ++bought;
}

void ShopPanelData::Close_Click(Ref<Node> button)
{
    closedBy = button->name();
}

void PriceTable::read(const Bytes& content)
{
    if (content.empty())
        throw Fault("no prices");
    count = content[0];
}

}
