#pragma once

#include "engine/assets/neighbours.h"
#include "engine/base/outline.h"

namespace engine {

class AnimatorController;
class Timeline;

// The text forms of docs/pictures.md. A mistake is a Fault.
Ref<AnimatorController> readController(const Outline& keys, const Neighbours& files);
Ref<Timeline> readTimeline(const Outline& tracks, const Neighbours& files);

}
