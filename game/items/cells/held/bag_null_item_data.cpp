/*
 * Shows or hides the lock of a slot and answers taps with the tip that fits the flag from SetData.
 */
#include "items/cells/held/bag_null_item_data.h"

#include "core/global.h"

void BagNullItemData::SetData(bool isOfBag)
{
    isBagOrDepot = isOfBag;
}

void BagNullItemData::ShowLock(bool show)
{
    lock_go->setActive(show);
}

void BagNullItemData::OnBgClick()
{
    Global::Alert(isBagOrDepot ? Global::GetTip("ID_BAG_LOCK_ITEM_INFO")
                               : Global::GetTip("ID_DEPOT_LOCK_ITEM_INFO"),
                  false);
}
