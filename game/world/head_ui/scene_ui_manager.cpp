/*
 * Init has an empty body, so calling it changes nothing.
 */
#include "world/head_ui/scene_ui_manager.h"

void SceneUIManager::Init() {}
