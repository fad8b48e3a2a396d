/*
 * Checks Q in every frame and, when it is down, logs a line and opens titletippanel.
 */
#include "settings/hot_keys/title_key.h"

#include "core/diagnostics/log.h"
#include "engine/platform/input.h"
#include "ui/panels/ui_manager.h"

void MyTest::onFrame()
{
    if (!Input::keyDown(Key::Q))
        return;
    LoggerHelper::Debug("打开专属称号定制页面");
    UIManager::Open("titletippanel");
}
