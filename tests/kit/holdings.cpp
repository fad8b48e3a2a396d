#include "tests/kit/holdings.h"

#include "core/events/event_bus.h"
#include "engine/platform/window.h"
#include "engine/scene/scene.h"

#include <malloc.h>

#ifdef __SANITIZE_ADDRESS__
extern "C" size_t __sanitizer_get_current_allocated_bytes();  // no header declares this function
#endif

size_t Holdings::allocatedBytes()
{
#ifdef __SANITIZE_ADDRESS__
    return __sanitizer_get_current_allocated_bytes();
#else
    return mallinfo2().uordblks;
#endif
}

Holdings Holdings::now()
{
    Window::drawUnseen();  // decodes the pictures in sight
    Window::close();       // frees what the driver keeps for frames that waited to be drawn
    const LiveObjects live = countLiveObjects();
    return {.counts = {{"nodes", live.nodes},
                       {"components", live.components},
                       {"listeners", MsgDispatch::instance()->listenerCount()},
                       {"textures", live.textures}},
            .megabytes = double(allocatedBytes()) / 1e6};
}
