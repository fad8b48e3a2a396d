/*
 * Passes the questions of Game about functions on to the settings code.
 */
#include "core/ask_game.h"
#include "settings/functions/system_open_util.h"

bool Game::isFunctionOpen(int32_t function)
{
    // Without the leading :: the method would call itself without end.
    return ::isFunctionOpen(function);
}

void Game::openFunction(int32_t uid, const Value& param)
{
    SystemOpenUtil::OpenPanel(uid, param);
}

Text Game::tabOfFunction(int32_t uid)
{
    return SystemOpenUtil::GetBqWindowPanelId(uid);
}

void Game::playFunctionEffect(int32_t uid)
{
    SystemOpenUtil::SetUIEffectNode(uid);
}
