/*
 * Init keeps the movie's name and starts a routine that hands the file to the device, waits for
 * two frame ends and calls SkipClick. For the opening movie a held button leads to SkipClick too.
 * That method stops the sound, closes the panel and sends PLAY_MOVIE_OVER.
 */
#include "settings/movie/movie_screen.h"

#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/panels/ui_manager.h"

static constexpr char openingMovie[] = "movie1";  // the only one that a touch ends

void GameDespData::onCreate()
{
    if (Global::uiMsgReceive)
        Global::uiMsgReceive->LoginMusicSlowDown();
}

void GameDespData::Init(const Value& param)
{
    movieName = textOf(param);
    startRoutine(PlayPhoneMovie());
}

void GameDespData::onFrame()
{
    if (movieName == openingMovie && Input::buttonHeld(0))
        SkipClick();
}

void GameDespData::SkipClick()
{
    // The routine and onFrame can both get here, the latter in many frames. Only the first call
    // passes, so the message is sent once.
    if (std::exchange(isSkipMovie, true))
        return;
    if (const auto sound = node()->component<AudioSource>())
        sound->stop();
    UIManager::Close("playmovieobj");
    MsgDispatch::SendMsg(LocalMsgType::PLAY_MOVIE_OVER, movieName);
}

Routine GameDespData::PlayPhoneMovie()
{
    // An empty name or one with a slash plays nothing, but SkipClick still follows, so whoever
    // waits for the end is told.
    const bool staysInItsFolder = movieName.find('/') == Text::npos;
    if (staysInItsFolder && !movieName.empty())
        Device::playMovie(GameConfigManager::STREAM_PLATFORM_PATH_D + "movie/" + movieName + ".mp4",
                          movieName == openingMovie ? MovieMode::EndsOnTouch
                                                    : MovieMode::PlaysToTheEnd);
    co_await endOfFrame();
    co_await endOfFrame();
    SkipClick();
}

void DespPanelData::Des()
{
    destroy(node());
}
