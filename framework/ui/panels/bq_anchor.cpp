#include "ui/panels/bq_anchor.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "device/device_tool.h"
#include "engine/widgets/panel.h"

// The direction from the middle of the screen to each side, in the order of Side.
static constexpr Vec2 directions[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1},
                                      {1, 0},   {1, -1}, {0, -1}, {0, 0}};

void BQAnchor::onCreate()
{
    listen(LocalMsgType::CHANGE_UI_SIZE, &BQAnchor::InitPosition);
}

void BQAnchor::onStart()
{
    InitPosition({});
}

void BQAnchor::SetSide(Side side)
{
    this->side = side;
    InitPosition({});
}

void BQAnchor::InitPosition(const Value&)
{
    if (!Global::mRTAnchor)
        if (const Ref<Node> corner = findNode("RTanchor"))
            Global::mRTAnchor = corner->component<ScreenAnchor>();
    Global::mRTAnchor->place();  // the zoom may have changed in this very frame
    const Vec3 corner = Global::mRTAnchor->node()->localPosition();
    const Vec2 direction = directions[int(side)];

    Vec3 place{direction.x * (corner.x - inset()), direction.y * corner.y};
    for (Ref<Node> above = node()->parent(); above; above = above->parent()) {
        // The outer anchor may not have heard of a change yet.
        if (const auto outer = above->component<BQAnchor>())
            outer->InitPosition({});
        place = place - above->localPosition();
    }
    place.z = node()->localPosition().z;
    node()->setLocalPosition(place);
}

void ScreenMiddle::onEnable()
{
    InitPosition({});
}

float BQAnchor::inset() const
{
    if (!adjustIPhoneX)
        return 0;
    if (Global::IsIPhoneX())
        return offsetIPhoneX;
    return Orvel::DeviceTool::GetNotchScreenHeight() / Root::pixelsPerUnit();
}
