#include "sandbox/marriage/hall/hall_samples.h"

#include "marriage/hall/marry_edit_chat_panel_data.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t single = 120;

void MarriageHallSamples::marryhallpanel()
{
    WindowSamples::enterAs(single);
    openPanel("marryhallpanel");
    const auto notice = make<MarrySystem::SeekingInfo>();
    notice->strNotice = "愿得一心人，白首不相离。";
    notice->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
    notice->PlayerInfo->strRoleID = "902";
    notice->PlayerInfo->strRoleName = "苏晚晴";
    notice->PlayerInfo->nGender = 201;
    notice->PlayerInfo->nJob = 101;
    notice->PlayerInfo->nLevel = 96;
    const auto hall = make<MarrySystem::S_C_MarriageSeekingPanel>();
    hall->listInfo.add(notice);
    soon([hall] { tellReply(102, 2, hall); });
}

void MarriageHallSamples::marryeditchatpanel()
{
    WindowSamples::enterAs(single);
    UIManager::Open("marryeditchatpanel", LogicLibrary::MarryChatType::Flower);
}

void MarriageHallSamples::marryeditnoticepanel()
{
    WindowSamples::enterAs(single);
    UIManager::Open("marryeditnoticepanel");
}

void MarriageHallSamples::marrynoticepanel()
{
    WindowSamples::enterAs(single);
    UIManager::Open("marrynoticepanel");
}

void MarriageHallSamples::marrydivorcepanel()
{
    WindowSamples::enterAs(single);
    learnItems();
    UIManager::Open("marrydivorcepanel");
}
