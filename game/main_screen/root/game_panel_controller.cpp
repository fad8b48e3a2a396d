#include "main_screen/root/game_panel_controller.h"

void GamePanelController::onCreate() {}

void GamePanelController::onStart() {}

void GamePanelController::onDisable() {}
