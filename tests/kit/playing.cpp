/*
 * Starts the real main scene and takes a character through the login into the game. startProgram()
 * loads tables and texts from the package and reports the update as finished. createRole() makes
 * the character, and enterAs() stores it, connects to the local server and plays the part of the
 * login service. Each stage waits for the one before it and throws a Fault that says which stage
 * got stuck.
 */
#include "tests/kit/playing.h"

#include "assets/cache/assets_cache_manager.h"
#include "assets/cache/assets_manager.h"
#include "assets/cache/package_only.h"
#include "boot/login/login_controller.h"
#include "boot/preload/net_loader_master.h"
#include "boot/sdk/game_sdk_manager.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "sandbox/tasks/task_server.h"

Playing::Playing() : Playing(Veteran) {}

Playing::Playing(Player player)
{
    startProgram();
    if (player != Nobody)
        enterAs(createRole(player));
}

// Starts the real scene. What it would ask the operator for comes from the package.
void Playing::startProgram()
{
    replace("UIMsgReceive", "OpenCheckUpdateUI");
    replace("UIMsgReceive", "OpenLoginPanel");
    App::useScene(readScene);
    // The scene's nodes must exist before the interface's root can be looked up.
    frames(1);
    root = findNode("UI");

    // The package and its tables come before the steps below, which fill the global dictionaries
    // and texts and load the atlas.
    usePackageOnly();
    usePackagedTables();
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    Global::JsonSetGlobalText();
    AssetsCacheManager::_instance()->LoadAtlas();
    MsgDispatch::SendMsg("GameHttpManager_UpdateFinish");
    if (!until([] { return bool(Global::uiMsgReceive->mMainPanel); }))
        throw Fault("the main screen doesn't load");
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_LOAD_DEP_COMPLETE, 1, true);
    AssetsManager::FinishUpdateProcess = true;
}

sandbox::Role Playing::createRole(Player player)
{
    const sandbox::Role wish{.account = "tester", .name = "云游", .job = 100, .gender = 200};
    const sandbox::Role role =
        (player == Veteran ? server->createVeteran(wish) : server->create(wish)).value();
    if (player != Veteran)
        // The first tasks would lead the player away from the test.
        role.state<sandbox::Tasks>().held.clear();
    // The cleared tasks reach the accounts when enterAs() stores this role, so a test may still
    // change the role before that.
    return role;
}

void Playing::enterAs(const sandbox::Role& role)
{
    accounts.update(role);
    const Ref<Calls> verifications = replace("GameSdkManager", "LoginVerify");
    GameSdkManager::_instance()->mLoginSucceed = true;
    Global::server = "local";
    Global::serverIP = "127.0.0.1";
    // The server picks its port at run time, so the client has to be told of it before the event
    // that makes it connect.
    Global::serverPort = server->port();
    MsgDispatch::SendMsg(LocalMsgType::CONNECTSERVER);
    until([&] { return !verifications->made.empty(); });

    UIMsgReceive& ui = *Global::uiMsgReceive;
    const auto user = make<LoginUser>();
    user->user_id = role.account;
    ui.loginController->LoginVerifyCompleted(true, user);
    client = Global::mInterClient;
    // Being in the game isn't enough: the map's id is still empty until the server has told the
    // client where the hero stands.
    if (!until([&] { return ui.isInGame && !client->mMap->mMap_ID.empty(); }))
        throw Fault("the character doesn't get into the game");
    frames();
    if (!until([&] { return !ui.isLoading(); }))
        throw Fault("the map doesn't load");
    frames();
}
