#include "main_screen/root/operation_panel_data.h"

using LogicLibrary::OperationPanelLogic;

Ref<OperationPanelData> OperationPanelData::Instance;

void OperationPanelData::onCreate()
{
    LoadLogic("OperationPanelLogic");
    MsgDispatch::SendMsg("operationPanel_Awake", Ref(this), true);
}

void OperationPanelData::Reversal(bool isToNormal)
{
    MsgDispatch::SendMsg("operationPanel_Reversal",
                         ValueMap{{"this", Ref(this)}, {"param", isToNormal}}, true);
}

void OperationPanelData::onDestroy()
{
    MsgDispatch::SendMsg("operationPanel_OnDestroy", Ref(this), true);
    typeObj = nullptr;
}

OperationPanelLogic::OperationPanelLogic() : ViewLogic("operationPanel_Awake")
{
    listen("operationPanel_Reversal", &OperationPanelLogic::Reversal);
    listen("operationPanel_OnDestroy", &OperationPanelLogic::OnDestroy);
}

void OperationPanelLogic::bind()
{
    OperationPanelData::Instance = Data;
}

void OperationPanelLogic::Reversal(const ValueMap& request)
{
    if (request.at("this") != Value(Data))
        return;
    const bool isNormal = request.at("param").to<bool>();
    const Vec3 turn{0, isNormal ? 0.f : 180.f, 0};
    Data->node()->setLocalEuler(turn);
    for (const Ref<Node>& child : Data->needToReversal)
        child->setLocalEuler(turn);
    Data->switchMonster->setLocalEuler(isNormal ? Vec3{0, 180, 334} : Vec3{0, 0, 28});
    Data->switchPlayer->setLocalEuler(isNormal ? Vec3{0, 180, 297} : Vec3{0, 0, 66});
}

void OperationPanelLogic::OnDestroy(const Value& view)
{
    if (view == Value(Data))
        unlistenAll();
}
