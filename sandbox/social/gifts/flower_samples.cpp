#include "sandbox/social/gifts/flower_samples.h"

#include "messages/CommonSpace.h"
#include "messages/FlowerSystem.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t female = 201, giverLevel = 96, bunch = 7902;

void FlowerSamples::flowersystempanel()
{
    WindowSamples::enterAs(giverLevel);
    learnItems();
    openPanel("flowersystempanel");
    const auto events = make<FlowerSystem::S_C_SendFlowerPanel>();
    events->listSendInfo.add(make<FlowerSystem::RecodeInfo>());
    events->listSendInfo[0]->strPlayerName = "苏晚晴";
    events->listSendInfo[0]->strFlowerName = "玫瑰";
    tellReply(99, 1, events);
}

void FlowerSamples::floweracceptpanel()
{
    WindowSamples::enterAs(giverLevel);
    openPanel("floweracceptpanel");
    const auto gifts = make<FlowerSystem::S_C_ReceiveFlowerPanel>();
    gifts->listReceInfo.add(make<FlowerSystem::RecodeInfo>());
    gifts->listReceInfo[0]->strPlayerName = "苏晚晴";
    gifts->listReceInfo[0]->strFlowerName = "玫瑰";
    gifts->listReceInfo[0]->nSex = female;
    gifts->listReceInfo[0]->nJob = 101;
    gifts->listReceInfo[0]->nLevel = giverLevel;
    tellReply(99, 3, gifts);
}

void FlowerSamples::flowernotifypanel()
{
    learnItems();
    const auto notice = make<FlowerSystem::S_C_InformReceIcon>();
    notice->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
    notice->PlayerInfo->strRoleName = "苏晚晴";
    notice->PlayerInfo->nGender = female;
    notice->PlayerInfo->nJob = 101;
    notice->PlayerInfo->nLevel = giverLevel;
    notice->nItemId = bunch;
    UIManager::Open("flowernotifypanel", notice);
}
