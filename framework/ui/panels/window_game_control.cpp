/*
 * Creates the shared control on a node of its own at the first request and keeps it for later
 * ones.
 */
#include "ui/panels/window_game_control.h"

#include "core/diagnostics/log.h"

Ref<windowGameControl> windowGameControl::Instance()
{
    if (!instance) {
        instance = Node::create("windowGameControl")->add<windowGameControl>();
        LoggerHelper::Debug("windowGameControl Instance");
    }
    return instance;
}

void windowGameControl::Init() {}

void GamePanelOut::onClick() {}
