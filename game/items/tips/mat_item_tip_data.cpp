/*
 * Pairs the widgets with MatItemTipLogic and reports their destruction and the close click as
 * messages.
 */
#include "items/tips/mat_item_tip_data.h"

void MatItemTipData::onCreate()
{
    pairWith("MatItemTipLogic", "MatItemTip_Awake");
}

void MatItemTipData::onDestroy()
{
    MsgDispatch::SendMsg("MatItemTip_OnDestroy", {}, true);
}

void MatItemTipData::Close_Click()
{
    MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
}
