/*
 * Turns the combat pad over for the other side of the screen. The view only sends an event with
 * itself and the wanted side; the logic, paired with it through "operationPanel_Awake", listens
 * for it and sets the angles. bind also publishes the view as Instance.
 */
#include "main_screen/root/operation_panel_data.h"

using LogicLibrary::OperationPanelLogic;

Ref<OperationPanelData> OperationPanelData::Instance;

void OperationPanelData::onCreate()
{
    pairWith("OperationPanelLogic", "operationPanel_Awake");
}

void OperationPanelData::Reversal(bool isToNormal)
{
    MsgDispatch::SendMsg("operationPanel_Reversal",
                         ValueMap{{"this", Ref(this)}, {"param", isToNormal}}, true);
}

void OperationPanelData::onDestroy()
{
    tellLogic("operationPanel_OnDestroy");
    typeObj = nullptr;
}

OperationPanelLogic::OperationPanelLogic() : ViewLogic("operationPanel_Awake") {}

void OperationPanelLogic::bind()
{
    OperationPanelData::Instance = Data;
    listenToView("operationPanel_Reversal", &OperationPanelLogic::Reversal);
}

void OperationPanelLogic::Reversal(const ValueMap& request)
{
    const bool isNormal = request.at("param").to<bool>();
    const Vec3 turn{0, isNormal ? 0.f : 180.f, 0};
    Data->node()->setLocalEuler(turn);
    // These children get the pad's turn once more: 180 and 180 make 360, so they face as they did
    // before.
    for (const Ref<Node>& child : Data->needToReversal)
        child->setLocalEuler(turn);
    // The turns of the pad and of these two add up to 180 about the y axis either way, 0 + 180 or
    // 180 + 0. Only their tilt about z changes with the side.
    Data->switchMonster->setLocalEuler(isNormal ? Vec3{0, 180, 334} : Vec3{0, 0, 28});
    Data->switchPlayer->setLocalEuler(isNormal ? Vec3{0, 180, 297} : Vec3{0, 0, 66});
}
