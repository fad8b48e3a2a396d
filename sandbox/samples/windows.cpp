#include "sandbox/samples/windows.h"

#include "boot/preload/net_loader_master.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "ui/framework/ui_manager.h"
#include "ui/ui_msg_receive.h"

static constexpr int32_t handbook = 8800;

void WindowSamples::bqmenu()
{
    enterAs(40);
    Global::mInterClient->mRedPointDic.set(880201, 1);
    SystemOpenUtil::OpenPanel(handbook);
}

void WindowSamples::pubhelp()
{
    UIManager::Open("pubhelp");
    Global::ShowHelp(handbook);
}

void WindowSamples::enterAs(int32_t level)
{
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    Global::mInterClient =
        Node::create("BQ_Recieve", Global::uiMsgReceive->node())->add<InterClient>();
    InterMsg::InterCharacter& player = *Global::mInterClient->mMainCharacter;
    player.mLevel = level;
    player.mGold = 1286500;
    player.mDiamondBind = 3600;
    player.mDiamond = 128;
}
