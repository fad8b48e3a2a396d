/*
 * Shows the menu of a window in its various looks, using the client's real functions. Most samples
 * call enterAs() for a player without a server, then set red points and the menu's look, and open
 * the function last, so that the window is built from these values.
 */
#include "sandbox/samples/windows.h"

#include "boot/preload/net_loader_master.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_window_mgr.h"

static constexpr int32_t handbook = 8800, welfare = 8810;

// Returns the menu itself, so that callers can change it. The window sees the change only as long
// as ReadJson() keeps the menu and hands out the same one again.
static Menu& handbookMenu()
{
    return *BqWindow::ReadJson("menu_handbook");
}

static void openHandbook(int32_t look)
{
    WindowSamples::enterAs(40);
    Global::mInterClient->mRedPointDic.set(880201, 1);
    handbookMenu().panelType = look;
    SystemOpenUtil::OpenPanel(handbook);
}

void WindowSamples::bqmenu()
{
    openHandbook(0);
}

void WindowSamples::pubhelp()
{
    // Opened first, so that ShowHelp() has a panel to fill.
    UIManager::Open("pubhelp");
    Global::ShowHelp(handbook);
}

void WindowSamples::bqmenurow0()
{
    enterAs(40);
    // Marks function 8812, one of those below the welfare window.
    Global::mInterClient->mRedPointDic.set(welfare + 2, 1);
    SystemOpenUtil::OpenPanel(welfare);
}

void WindowSamples::bqmenurow1()
{
    openHandbook(1);
}

void WindowSamples::bqmenurow2()
{
    openHandbook(2);
}

void WindowSamples::bqmenurow3()
{
    openHandbook(3);
}

void WindowSamples::bqmenurow4()
{
    openHandbook(4);
}

void WindowSamples::bqmenurow5()
{
    openHandbook(3);
    const BqWindow& window = *BqWindowMgr::Instance->curWindow;
    // This row is a variant for look 3. The window has already built its rows from the usual
    // template, so Show() must build them again.
    window.bqMenuBg->type3Row = builtin<Node>("bqmenurow5");
    window.bqMenuBg->Show(window.curMenu, window.curMenuItem, BQWindowType::Others);
    for (const Ref<Node>& row : window.bqMenuBg->leftButtonList)
        // A template that is loaded by itself has a Panel, which a row in a window must not have.
        destroy(row->component<Panel>());
}

void WindowSamples::bqsubtab()
{
    enterAs(40);
    // Changed before the window opens, as with the looks above.
    handbookMenu().nolist = true;
    SystemOpenUtil::OpenPanel(handbook);
}

// Replaces the global client by one that is not connected, so whatever a window reads of the
// player must be filled in here.
void WindowSamples::enterAs(int32_t level)
{
    constexpr int32_t silver = 19011;  // the currency's item type
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    Global::mInterClient =
        Node::create("BQ_Recieve", Global::uiMsgReceive->node())->add<InterClient>();
    InterMsg::InterCharacter& player = *Global::mInterClient->mMainCharacter;
    player.mLevel = level;
    player.mGold = 1286500;
    player.mDiamondBind = 3600;
    player.mDiamond = 128;
    // The silver is kept twice, in the character and under its item type, and both must agree.
    Global::mInterClient->CurrencyNumDic.set(silver, int32_t(player.mGold));
}
