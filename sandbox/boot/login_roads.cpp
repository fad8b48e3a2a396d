/*
 * Plays the way into the game: as a newcomer who creates a role, as a veteran, and through
 * failures of the game server and the web service. The roads with trouble share two helpers, which
 * wait for the dialog with the right words and then require that the player gets in after all.
 * Trouble has to be planted before the client makes the request it spoils.
 */
#include "sandbox/boot/login_roads.h"

#include "boot/loading/loading_panel.h"
#include "boot/loading/running_dots.h"
#include "core/global.h"
#include "core/text/preload_text.h"
#include "engine/widgets/label.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world.h"

namespace sandbox {

static bool isUpdating()
{
    // The panel may not exist yet, so it is tested before its label is read. Only the start of the
    // text is compared, because sizes can follow it.
    const Ref<LoadingPanel> panel = findNode("UI")->below<LoadingPanel>();
    return panel &&
           panel->ProgressTextAutoPoint->label->text().starts_with(preloadText("Now_Loading_Res"));
}

Routine FirstStartRoad::travel()
{
    co_await expect("the update", isUpdating);
    co_await endOfFrame();
    savePicture("update");
    co_await see("ok_btn");
    co_await picture("bulletin");
    co_await tap("ok_btn");
    co_await picture("login");
    co_await tap("changeServer_tf");
    co_await see("server_btn");
    co_await picture("servers");
    co_await tap("server_btn");
    co_await start();
    co_await createRole("云中客");
    co_await picture("role");
    co_await tap("create_btn");
    co_await arrive();
    // Reads the name from the client's own character in the game, so the typed text must have
    // survived the creation of the role.
    co_await expect("the typed name",
                    [] { return Global::mInterClient->mMainCharacter->mName == "云中客"; });
    co_await picture("game");
}

Routine VeteranRoad::travel()
{
    co_await enterAsVeteran();
    co_await expect("a high level, money and items", [] {
        const InterClient& client = *Global::mInterClient;
        // The level must be exactly the 300 that CharacterServer::makeVeteran sets.
        return client.mMainCharacter->mLevel == CharacterServer::veteranLevel &&
               client.mMainCharacter->mGold > 0 && !client.BagItemDic.empty();
    });
    co_await picture("game");
}

Routine TroubledRoad::isTold(Text words)
{
    co_await see("content_lbl", words);
    co_await picture("dialog");
    // Dialogs differ in the button they offer, so the second name is used when the first can't be
    // reached.
    co_await tap(Finger::reachable("MButton_btn") ? "MButton_btn" : "RButton_btn");
}

Routine TroubledRoad::despiteGameServer(int32_t request, GameServer::Trouble trouble, Text words)
{
    // Planted before the sign-in, so that the first start() runs into it. The second start() must
    // then succeed, which shows that the client recovers.
    world().game->spoil(request, trouble);
    World::signInAs(LoginServer::veteranAccount);
    co_await reachLogin();
    co_await start();
    co_await isTold(words);
    co_await start();
    co_await arrive();
}

Routine TroubledRoad::despiteWebService(Text words, int times)
{
    World::signInAs(LoginServer::veteranAccount);
    // Each round closes one dialog, so `times` must match the number of failures that the player
    // is told of.
    while (times-- > 0)
        co_await isTold(words);
    co_await enterAsVeteran();
}

Routine CutConnectionRoad::travel()
{
    co_await despiteGameServer(Id::cReqListCharacter, GameServer::Trouble::Cut, "超时");
}

Routine LateAnswerRoad::travel()
{
    co_await despiteGameServer(Id::cReqAuthenticate, GameServer::Trouble::Late, "超时");
}

Routine DamagedFrameRoad::travel()
{
    // The errors that the damage causes are allowed before it can happen.
    allowError("the game server sent");
    allowError("DisconnectInLogin");
    co_await despiteGameServer(Id::cReqEnterGame, GameServer::Trouble::Damaged, "连接");
}

Routine ServiceDownRoad::travel()
{
    constexpr int attempts = 3;
    allowError("Http_InitInfo_Callback");
    // The same number serves for the failures and the dialogs, since each failed request brings a
    // dialog of its own.
    world().web.spoil("/init", WebService::Trouble::Fails, attempts);
    co_await despiteWebService("服务器列表", attempts);
}

Routine ServiceStallsRoad::travel()
{
    allowError("Http_InitInfo_Callback");
    world().web.spoil("/init", WebService::Trouble::Stalls);
    co_await despiteWebService("服务器列表");
}

Routine WrongFileRoad::travel()
{
    // Five wrong files lead to a single dialog, because the client repeats a download by itself
    // before it tells the player. With fewer, a later try would succeed and no dialog would come.
    constexpr int triesOfOneDownload = 5;
    allowError("wrong digest");
    world().web.spoil("jsondb", WebService::Trouble::WrongFile, triesOfOneDownload);
    co_await despiteWebService("下载");
}

}
