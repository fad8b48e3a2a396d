/*
 * Sends a greeting to the world chat and counts the lines that come back. GreetLogic raises its
 * count on a cResWorldChat message, then sends GreetPanelData_ShowCount, on which the panel reads
 * the count.
 */
#include "tests/ui/example/greet_panel.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"

using LogicLibrary::GreetLogic;

void GreetLogic::Init()
{
    listen(InterMsg::InterProtocol::cResWorldChat, &GreetLogic::OnPassedOn);
}

void GreetLogic::Greet()
{
    Global::mInterClient->WorldChat("大家好！", 0);
}

void GreetLogic::OnPassedOn()
{
    ++lines;
    MsgDispatch::SendMsg("GreetPanelData_ShowCount");
}

void GreetPanelData::onCreate()
{
    listen("GreetPanelData_ShowCount", &GreetPanelData::ShowCount);
    // The logic outlives the panel, so a newly opened one starts with the count so far.
    ShowCount();
}

void GreetPanelData::Greet_Click()
{
    ModelManager::Get<GreetLogic>()->Greet();
}

void GreetPanelData::ShowCount()
{
    count_lbl->setText(std::to_string(ModelManager::Get<GreetLogic>()->lines));
}
