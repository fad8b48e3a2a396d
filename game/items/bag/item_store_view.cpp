/*
 * Hands the view's start, its end and the taps on its buttons to callbacks, each time with the
 * view itself as the argument.
 */
#include "items/bag/item_store_view.h"

void ItemStoreView::onStart()
{
    LogicStart(this);
}

void ItemStoreView::onDestroy()
{
    LogicOnDestroy(this);
}

void ItemStoreView::Click_All()
{
    LogicClick_All(this);
}

void ItemStoreView::Click_Equip()
{
    LogicClick_Equip(this);
}

void ItemStoreView::Click_Item()
{
    LogicClick_Item(this);
}

void ItemStoreView::Click_BaoXiang()
{
    LogicClick_BaoXiang(this);
}

void ItemStoreView::Click_Refresh()
{
    LogicClick_Refresh(this);
}
