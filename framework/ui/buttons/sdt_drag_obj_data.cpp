#include "ui/buttons/sdt_drag_obj_data.h"

void SDTDragObjData::onCreate()
{
    LoadLogic("SDTDragObjLogic");
    MsgDispatch::SendMsg("SDTDragObjData_Init", Ref(this), true);
}

void SDTDragObjData::onDestroy()
{
    MsgDispatch::SendMsg("SDTDragObjData_OnDestroy", Ref(this), true);
}

void SDTDragObjData::Selected_Click(const Ref<Node>& obj)
{
    const ValueMap selection{{"data", Ref(this)}, {"obj", obj}};
    MsgDispatch::SendMsg("SDTDragObjData_Selected_Click", selection, true);
}

void SDTDragObjData::LingQu_Click()
{
    MsgDispatch::SendMsg("SDTDragObjData_LingQu_Click", Ref(this), true);
}

void SDTDragObjData::ButtonSound()
{
    MsgDispatch::SendMsg("SDTDragObjData_ButtonSound", Ref(this), true);
}
