#include "main_screen/hot_keys/escape_key.h"

#include "core/global.h"
#include "engine/platform/input.h"
#include "engine/platform/text_entry.h"
#include "engine/platform/window.h"
#include "engine/scene/camera.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/quick_taps.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "settings/hot_keys/hot_key_page.h"

namespace {

bool isCross(const Sprite& sprite)
{
    return sprite.spriteName() == "btn_2jjmgbj1" || sprite.spriteName() == "btn_gb";
}

Vec2 middleOnScreen(const Widget& widget)
{
    const std::array<Vec3, 4> corners = widget.worldCorners();
    return Vec2(
        Camera::forLayer(widget.node()->layer())->worldToScreen((corners[0] + corners[2]) / 2));
}

Ref<Sprite> uppermostCross()
{
    Ref<Sprite> uppermost;
    for (const Ref<Sprite>& sprite : Global::uiMsgReceive->node()->allBelow<Sprite>())
        if (isCross(*sprite) && sprite->drawOrder() > (uppermost ? uppermost->drawOrder() : -1))
            uppermost = sprite;
    return uppermost;
}

// Unless a question covers it, which wants its answer.
void press(const Sprite& cross)
{
    const Vec2 place = middleOnScreen(cross);
    const Ref<Node> hit = Ui::nodeAt(place);
    if (hit == cross.node() || (hit && hit == cross.node()->parent()))
        Ui::tap(place);
}

}

void EscapeKey::onFrame()
{
    if (!Input::keyDown(Key::Escape) || Setting3DHotKeyData::awaitsKey)
        return;
    if (TextEntry::awaitedAt())
        TextInput::select(nullptr);
    else if (const Ref<Sprite> cross = uppermostCross())
        press(*cross);
    else
        Window::leaveFullScreen();
}
