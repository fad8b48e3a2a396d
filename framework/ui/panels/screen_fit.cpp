/*
 * Refits the interface when the screen size differs from the last one fitted.
 */
#include "ui/panels/screen_fit.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/platform/device.h"
#include "engine/widgets/panel.h"

void ScreenFit::onFrame()
{
    if (fitted_ == std::pair(Device::screenWidth(), Device::screenHeight()))
        return;
    fit();
    MsgDispatch::SendMsg(LocalMsgType::CHANGE_UI_SIZE, {}, true);
}

void ScreenFit::fit()
{
    constexpr int width = 1280, height = 720;
    fitted_ = {Device::screenWidth(), Device::screenHeight()};
    // A 1024 by 768 screen gives 1280 * 768 / 1024 = 960; 1920 by 1080 gives 720.
    node()->component<Root>()->manualHeight =
        std::max(height, width * fitted_.second / fitted_.first);
}
