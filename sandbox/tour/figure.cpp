/*
 * Taps figures in the scene by turning their place in the world into a pixel and feeding a touch
 * there.
 */
#include "sandbox/tour/figure.h"

#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/map/map_object.h"

namespace sandbox {

// Without such an NPC on the map, the routine ends without a tap.
Routine tapNpc(int32_t kind)
{
    for (const auto& [id, record, _] : world::map()->mGhosts)
        if (record->mNpcDefId == kind)
            co_return co_await tapFigure(id);
}

Routine tapFigure(uint32_t object)
{
    co_await seconds(1.5);  // By then the camera has come to rest.
    // Aims 65 units above the node's own position. The pixel is worked out once, so press and
    // release hit the same spot even if the figure moves between them.
    const Vec3 middle = world::object(object)->node()->position() + Vec3{0, 65, 0};
    const Vec2 pixel(CameraManager::MainCamera()->worldToScreen(middle));
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Input::feed(Touch{0, phase, pixel});
        co_await nextFrame();
    }
}

}
