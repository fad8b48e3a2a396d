/*
 * Pairs with its logic when created and passes what the player does on as messages.
 */
#include "ui/buttons/sdt_drag_obj_data.h"

void SDTDragObjData::onCreate()
{
    pairWith("SDTDragObjLogic", "SDTDragObjData_Init");
}

void SDTDragObjData::onDestroy()
{
    tellLogic("SDTDragObjData_OnDestroy");
}

void SDTDragObjData::Selected_Click(const Ref<Node>& obj)
{
    // A selection needs two values, the view and the node chosen, so it goes out as a map.
    const ValueMap selection{{"data", Ref(this)}, {"obj", obj}};
    MsgDispatch::SendMsg("SDTDragObjData_Selected_Click", selection, true);
}

void SDTDragObjData::LingQu_Click()
{
    tellLogic("SDTDragObjData_LingQu_Click");
}

void SDTDragObjData::ButtonSound()
{
    tellLogic("SDTDragObjData_ButtonSound");
}
