/*
 * Answers the core's questions about guides from the one GuideManagerLogic that holds their state.
 */
#include "core/ask_game.h"
#include "guides/guide_manager_logic.h"

bool Game::isGuiding()
{
    return ModelManager::Get<LogicLibrary::GuideManagerLogic>()->isGuiding;
}

void Game::endGuideOfClosedWindow()
{
    ModelManager::Get<LogicLibrary::GuideManagerLogic>()->CheckNeedEndGuide();
}
