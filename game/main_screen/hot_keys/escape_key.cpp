#include "main_screen/hot_keys/escape_key.h"

#include "core/global.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/platform/text_entry.h"
#include "engine/platform/window.h"
#include "engine/scene/camera.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/quick_taps.h"
#include "engine/widgets/touch_target.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/icons/icons_manager_logic.h"
#include "settings/hot_keys/hot_key_page.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tasks/story/story_manager.h"

namespace {

constexpr Vec2 corner{1, 1};  // the corner of the screen, in pixels

// Returns whether the sprite closes something: a cross, the arrow by which the chat slides out, or
// the button below the items that the player has won.
bool isCross(const Sprite& sprite)
{
    const Text& picture = sprite.spriteName();
    return picture == "btn_2jjmgbj1" || picture == "btn_gb" || picture == "close" ||
           sprite.node()->name() == "slideOut" || sprite.node()->name() == "btnGo";
}

Vec2 middleOnScreen(const Widget& widget)
{
    const std::array<Vec3, 4> corners = widget.worldCorners();
    return Vec2(
        Camera::forLayer(widget.node()->layer())->worldToScreen((corners[0] + corners[2]) / 2));
}

// What hangs on the icons of the main screen waits far outside while the hero is in a dungeon.
Ref<Sprite> uppermostCross()
{
    const Rect screen{0, 0, float(Device::screenWidth()), float(Device::screenHeight())};
    Ref<Sprite> uppermost;
    for (const Ref<Sprite>& sprite : Global::uiMsgReceive->node()->allBelow<Sprite>())
        if (isCross(*sprite) && sprite->drawOrder() > (uppermost ? uppermost->drawOrder() : -1) &&
            screen.contains(middleOnScreen(*sprite)))
            uppermost = sprite;
    return uppermost;
}

// Returns whether a tap beside the uppermost thing closes it, as with an open list or a card.
// During talks and stories it doesn't, as the tap would make them go on.
bool tapBesideCloses()
{
    // In units. What takes the taps beside such a thing is at least so wide.
    constexpr int coverWidth = 4000;
    if (NpcTalkPanel::isTalking() || StoryManager::_instance()->IsPlayStorying())
        return false;
    const Ref<Node> hit = Ui::nodeAt(corner);
    const auto cover = hit ? hit->component<Widget>() : nullptr;
    return cover && cover->width() >= coverWidth && hearsClicks(hit);
}

// Closes a group of icons that is open below an icon of the main screen.
bool closeIconGroup()
{
    const auto icons = Global::uiMsgReceive->node()->below<IconsManagerData>();
    if (!icons || std::ranges::none_of(icons->SubObj.view(), &Node::activeInTree))
        return false;
    using Logic = LogicLibrary::IconsManagerLogic;
    icons->GetLogic<Logic>()->HideSubIcon(Logic::allGroups);
    return true;
}

// Taps the cross, unless something covers it. A question wants its answer first, and a group of
// icons closes before the card below it.
void press(const Sprite& cross)
{
    const Vec2 place = middleOnScreen(cross);
    const Ref<Node> hit = Ui::nodeAt(place);
    if (hit == cross.node() || (hit && hit == cross.node()->parent()))
        Ui::tap(place);
    else
        closeIconGroup();
}

}

void EscapeKey::onFrame()
{
    if (!Input::keyDown(Key::Escape) || Setting3DHotKeyData::awaitsKey)
        return;
    if (TextEntry::awaitedAt())
        TextInput::select(nullptr);
    else if (tapBesideCloses())
        Ui::tap(corner);
    else if (const Ref<Sprite> cross = uppermostCross())
        press(*cross);
    else if (!closeIconGroup())
        Window::leaveFullScreen();
}
