#include "sandbox/main_screen/crowding.h"

#include "engine/platform/device.h"
#include "engine/scene/collider.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"
#include "equipment/dress_tip/dress_equip_tip_data.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/root/main_panel.h"
#include "main_screen/tips/friendly_tips_panel_data.h"
#include "sandbox/tour/finger.h"
#include "world/camera/camera_manager.h"

namespace sandbox {

namespace {

struct ScreenButton {
    Ref<Node> node;
    Vec2 middle, half;  // in pixels on the screen
};

bool isSeen(const Ref<Node>& button)
{
    const Ref<Widget> face = button->below<Widget>();
    return face && face->finalAlpha() > 0 && !button->component<RotarySlider>();
}

// Returns whether the button belongs to the wheel of soul skills while the wheel is closed. Then it
// lies beneath the button that opens the wheel.
bool isFoldedAway(const Ref<Node>& button)
{
    const Ref<RotaryContrillers> pad = RotaryContrillers::_instance;
    return pad && !pad->showSoulSkill && button->parent() == pad->soulSkillPanel;
}

// Returns whether the button needs room for itself. Prompts don't, as they lie over the screen only
// for a while. Rows of a list don't, as they are cut off at its end.
bool hasPlaceOfItsOwn(const Ref<Node>& button)
{
    return !isFoldedAway(button) && !button->above<DressEquipTipData>() &&
           !button->above<FriendlyTipsPanelData>() && !button->parent()->above<ScrollView>();
}

std::vector<ScreenButton> screenButtons()
{
    std::vector<ScreenButton> buttons;
    for (const Ref<BoxCollider>& box : MainPanel::instance->node()->allBelow<BoxCollider>()) {
        const auto onScreen = [&](Vec3 local) {
            return Vec2(CameraManager::QuillCamera()->worldToScreen(box->node()->toWorld(local)));
        };
        const Vec2 middle = onScreen(box->centre);
        const Vec2 half = onScreen(box->centre + box->size / 2) - middle;
        // A closed part such as the list of buffs lies far outside the screen.
        const bool isParked = middle.x < -5000;
        if (!isParked && isSeen(box->node()) && hasPlaceOfItsOwn(box->node()))
            buttons.push_back({box->node(), middle, {std::abs(half.x), std::abs(half.y)}});
    }
    return buttons;
}

bool leavesScreen(const ScreenButton& button)
{
    const Vec2 least = button.middle - button.half, most = button.middle + button.half;
    return least.x < -1 || least.y < -1 || most.x > float(Device::screenWidth() + 1) ||
           most.y > float(Device::screenHeight() + 1);
}

// Returns whether one button covers the other. Most buttons are round, so the corners of their
// boxes may meet.
bool cover(const ScreenButton& a, const ScreenButton& b)
{
    const Vec2 apart = a.middle - b.middle, reach = a.half + b.half;
    return length(Vec2{apart.x / reach.x, apart.y / reach.y}) < 0.95f &&
           !Finger::isWithin(b.node, a.node) && !Finger::isWithin(a.node, b.node);
}

}

Text findCrowding()
{
    const std::vector<ScreenButton> buttons = screenButtons();
    Text found;
    for (auto button = buttons.begin(); button != buttons.end(); ++button) {
        if (leavesScreen(*button))
            found +=
                button->node->parent()->name() + "/" + button->node->name() + " on the screen; ";
        for (auto other = buttons.begin(); other != button; ++other)
            if (cover(*button, *other))
                found += button->node->name() + " beside " + other->node->name() + "; ";
    }
    return found;
}

}
