/*
 * Fills the dialog's item grid with the rewards listed in a text.
 */
#include "items/cells/item_cells.h"
#include "ui/dialog/comm_tip_data.h"

void CommTipData::showAwards(const Text& awards)
{
    showRewards(buyItems_grid, awards);
}
