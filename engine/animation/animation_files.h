#pragma once

#include "engine/assets/neighbours.h"

namespace engine {

class AnimatorController;
class Timeline;

// The text forms of docs/pictures.md. A mistake is a Fault.
Ref<AnimatorController> readController(const Text& yaml, const Neighbours& files);
Ref<Timeline> readTimeline(const Text& yaml, const Neighbours& files);

}
