/*
 * Joins the dialog to its logic through named messages. The view reports its creation, its clicks
 * and its destruction, and `bind` maps these names to handlers. ShowTip makes the dialog visible,
 * and InitFault empties both labels and hides it again.
 */
#include "equipment/refine/refine_choice.h"

#include "core/global.h"
#include "engine/widgets/label.h"

void LianHuaPanelData::onCreate()
{
    // The second name must equal the one that the logic passes to its base class, because it pairs
    // the two.
    pairWith("LianHuaResultLogic", "LianhuaData_Awake");
}

void LianHuaPanelData::onDestroy()
{
    tellLogic("LianhuaData_OnDestroy");
}

void LianHuaPanelData::Replace_Click()
{
    tellLogic("LianhuaData_Replace_Click");
}

void LianHuaPanelData::Return_Click()
{
    tellLogic("LianhuaData_Return_Click");
}

namespace LogicLibrary {

LianHuaResultLogic::LianHuaResultLogic() : ViewLogic("LianhuaData_Awake") {}

void LianHuaResultLogic::bind()
{
    listen("LianhuaData_ShowTip", &LianHuaResultLogic::ShowTip);
    listen("LianhuaData_ReceiveNewData", &LianHuaResultLogic::ReceiveNewData);
    // These names must match the ones that the view sends with tellLogic, or the click reaches no
    // handler.
    listenToView("LianhuaData_Replace_Click", &LianHuaResultLogic::Replace_Click);
    listenToView("LianhuaData_Return_Click", &LianHuaResultLogic::Return_Click);
    listenToView("LianhuaData_OnDestroy", &LianHuaResultLogic::InitFault);
}

void LianHuaResultLogic::ShowTip()
{
    if (Data)
        Data->mObj->setActive(true);
}

void LianHuaResultLogic::InitFault()
{
    if (!Data)
        return;
    Data->oldPro->setText("");
    Data->newPro->setText("");
    Data->mObj->setActive(false);
}

void LianHuaResultLogic::Replace_Click() {}

void LianHuaResultLogic::Return_Click() {}

void LianHuaResultLogic::ReceiveOldData(const Value&) {}

void LianHuaResultLogic::ReceiveNewData(const Value&) {}

}
