/*
 * Passes a click on to the target as three messages, name first.
 */
#include "ui/rows/price_row.h"

#include "engine/widgets/label.h"

void Item::onClick()
{
    if (!target)
        return;
    target->send("itemname_click", NAME->text());
    target->send("itemgold_click", PRICE->text());
    target->send("item_click");
}
