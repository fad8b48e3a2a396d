/*
 * Passes the game's questions and orders on to the SDK, HTTP, loader and voice classes and returns
 * their answers unchanged. It keeps no state of its own.
 */
#include "boot/preload/net_loader_master.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/ask_game.h"
#include "social/voice/voice_controller.h"

Text Game::channelSetting(const Text& key)
{
    return GameSdkManager::GetSdkInfoByKey(key);
}

Text Game::operatorDomain()
{
    return GameHttpManager::GetDomainName();
}

bool Game::showsDownloadsInPercent()
{
    return GameHttpManager::_instance()->CheckIosAuditShowPercent();
}

void Game::preloadDependencies()
{
    InterSource::NetLoaderMaster::LoadABDependencyPreAsync();
    InterSource::NetLoaderMaster::LoadAudio();
}

void Game::prepareToQuit()
{
    // The guard covers the report of the logout alone. The sound files are deleted after it and
    // outside the guard.
    guard("the report of the logout", [] { GameSdkManager::_instance()->ReportLogoutRole(); });
    VoiceController::DeleteAllSoundFile();
}

Text Game::priceText(int32_t price)
{
    return GameSdkManager::_instance()->GetAmountShow(price);
}

void Game::pay(int32_t offer)
{
    GameSdkManager::_instance()->SDK_Pay(offer);
}
