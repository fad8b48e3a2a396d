#include "core/global.h"
#include "engine/base/clock.h"
#include "guides/new_player_tips_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

void DisplayGround::ShowNewPlayerTipsPanel()
{
    const Text way = Global::GetGlobalConfig("SHOW_NEWPLAYERTIPS_TYPE");
    if (way == "2")  // the server decides
        Global::mInterClient->LuaMsg("misc", 108, "");
    if (way != "1")
        return;
    const bool isShown = UIManager::IsPanelDisplay(NewPlayerTipsData::panelName);
    const bool greets = std::exchange(DisplayMap::mIsFirstInGame, false) || isShown;
    Global::uiMsgReceive->showMainScreen(!greets);
    if (greets && !isShown)
        UIManager::Open(NewPlayerTipsData::panelName);
}

void UIMsgReceive::showMainScreen(bool shown)
{
    for (const Ref<Component>& part :
         {_ChatMessage.as<Component>(), _GamePanelController.as<Component>()})
        if (part)
            part->node()->setActive(shown);
    if (mMainPanel)
        mMainPanel->setAlpha(shown ? 1 : 0.001f);
}

void UIMsgReceive::CloseNewPlayerTip()
{
    if (mMainPanel) {
        const float alpha = mMainPanel->alpha();
        showMainScreen(true);
        mMainPanel->setAlpha(alpha);
        AddMainPanelAlpha = true;
    }
    if (XmlDataParse::mInstance)
        XmlDataParse::mInstance->StartToDoTask(InterMsg::InterTask::mainTask);
}

void UIMsgReceive::fadeMainScreenIn()
{
    if (!AddMainPanelAlpha)
        return;
    mMainPanel->setAlpha(std::min(mMainPanel->alpha() + 3 * Clock::fixedStep(), 1.f));
    AddMainPanelAlpha = mMainPanel->alpha() < 1;
}
