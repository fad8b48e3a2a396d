/*
 * Connects an item's cell with the logic object it makes for itself, and passes taps and drags on
 * to that object's callbacks. The callbacks are set in answer to EQItem_Awake, so the pairing has
 * to come before the first of them is called.
 */
#include "items/cells/held/eq_item_data.h"

#include "core/global.h"
#include "engine/widgets/widget.h"

void EQItemData::onCreate()
{
    pairWithLogic();
    if (!sucessEffName.empty() && DecomposeEffect->childCount() == 0)
        Global::LoadEffect(sucessEffName, DecomposeEffect->component<Sprite>());
}

// InitPos calls this too, since a cell below a hidden node may be filled before onCreate.
void EQItemData::pairWithLogic()
{
    // Whichever of onCreate and InitPos comes second finds the logic here and keeps it.
    if (Logic)
        return;
    // The logic must exist before the message goes out, or it couldn't receive it.
    Logic = HotInterface::InitObject("LogicLibrary.EQItemLogic");
    MsgDispatch::SendMsg("EQItem_Awake", Ref(this), true);
}

void EQItemData::onDestroy()
{
    LogicOnDestroy(this);
}

void EQItemData::InitPos(int32_t pos, bool inDecompose)
{
    pairWithLogic();
    LogicInitPos(pos, inDecompose);
}

void EQItemData::FreshTag()
{
    LogicOn_FreshTag(nullptr);
}

void EQItemData::On_Click()
{
    MsgDispatch::SendMsg("EQItem_On_Click", {}, true);
    LogicOn_Click(this);
}

void EQItemData::Double_Click()
{
    LogicDouble_Click(this);
}

void EQItemData::On_DragStart()
{
    LogicOn_DragStart(this);
}

void EQItemData::On_DragEnd()
{
    LogicOn_DragEnd(this);
}
