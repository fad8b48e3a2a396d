/*
 * Puts the screens from the start of the game on show, one per sample, with made-up data in place
 * of a server's answers. Every sample begins with showBackdrop, directly or through login, because
 * it provides the loginController. login adds the server list, and the samples for panels and tips
 * open theirs on top of that. Where a sample has to outlast an animation, it steps the App by hand
 * in frames of 0.02 seconds.
 */
#include "sandbox/boot/login_samples.h"

#include "boot/login/login_controller.h"
#include "boot/update/game_http_manager.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/platform/device.h"
#include "engine/scene/scene.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/connection/connect_tips.h"
#include "ui/panels/ui_manager.h"

static Ref<LoginController> showBackdrop()
{
    UIMsgReceive& ui = *Global::uiMsgReceive;
    // A controller that already exists is reused, so repeated calls don't stack several of them on
    // Login.
    if (!ui.loginController)
        ui.loginController =
            instantiate(builtin<Node>("logincontroller"), ui.Login)->component<LoginController>();
    App::step(0.02);  // In its first frame it shows the picture of the update.
    ui.loginController->OnUpdateCheckComplete();
    return ui.loginController;
}

static void listServers()
{
    // Two pages cover the ids 1 to 20, though the list holds just five servers. last_server is 12,
    // which lies on the second page.
    const auto http = GameHttpManager::_instance();
    http->ParseHttpInitJson(R"({"param_list": {},
        "page_server_info": [{"page_name": "1-10区", "start_id": 1, "end_id": 10},
                             {"page_name": "11-20区", "start_id": 11, "end_id": 20}],
        "server_info": [{"plat_id": "1", "last_server": 12, "server_list": [
            {"id": 1, "show_id": 1, "name": "青云之巅", "flag": 0},
            {"id": 2, "show_id": 2, "name": "碧海潮生", "flag": 5},
            {"id": 3, "show_id": 3, "name": "长风万里", "flag": 2},
            {"id": 11, "show_id": 11, "name": "落霞孤鹜", "flag": 3},
            {"id": 12, "show_id": 12, "name": "桃源仙境", "flag": 3, "change_name": 1}]}]})");
    http->roleServerIdList = {1, 2, 3};
}

void LoginSamples::logincontroller()
{
    showBackdrop()->UpdateProgress(1);
}

void LoginSamples::login()
{
    showBackdrop();
    listServers();
    // Cleared before loadLogin, so that the login screen already finds it false when it loads.
    Global::uiMsgReceive->needPushBullentinPanel = false;
    Global::uiMsgReceive->loadLogin({});
}

void LoginSamples::serverlistpanel()
{
    login();
    UIManager::Open("serverlistpanel");
}

void LoginSamples::bullentinpanel()
{
    login();
    Global::uiMsgReceive->loginController->InitBullentin(R"({"data": [
        {"title": "新服开启", "content": "亲爱的少侠：\n新服[c0392b]桃源仙境[-]今日十时开启。开服七日内登录，每天都能领取一份礼物；与好友结伴完成任务，还能获得额外的经验。\n祝各位旅途愉快！"},
        {"title": "维护通知", "content": "碧海潮生正在维护，预计两小时。"}]})");
}

void LoginSamples::characterpanel()
{
    showBackdrop();
    Global::uiMsgReceive->loadChar();
    // Until the cover has lifted and the panel has faded in.
    for (int frame = 0; frame < 50; ++frame)
        App::step(0.02);
}

void LoginSamples::connectfailtippanel()
{
    login();
    showUnusualTip(106, Global::GetTip("L_C_11494"));
}

void LoginSamples::netstatetip()
{
    login();
    // The tip must find a carrier network while it is created and slides in, so the usual callback
    // is kept aside and put back after 25 frames, or half a second. Without that, later samples
    // would also run on Carrier.
    const auto usual = std::exchange(Device::setup().network, [] { return Network::Carrier; });
    instantiate(builtin<Node>("Login/NetStateTip"), Global::uiMsgReceive->Login);
    for (int frame = 0; frame < 25; ++frame)  // until the banner has slid in
        App::step(0.02);
    Device::setup().network = usual;
}

void LoginSamples::tasktipspanel()
{
    login();
    Global::Alert("N_L_L_10834", true);
}

void LoginSamples::netloading()
{
    login();
    instantiate(builtin<Node>("netloading"), Global::uiMsgReceive->outputPanel)->setActive(true);
}
