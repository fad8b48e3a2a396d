#pragma once

#include "engine/assets/neighbours.h"
#include "engine/base/outline.h"

namespace engine {

class AnimatorController;
class Timeline;

// These read the text files of controllers and timelines (docs/pictures.md). A mistake in a file
// throws a Fault.
Ref<AnimatorController> readController(const Outline& keys, const Neighbours& files);
Ref<Timeline> readTimeline(const Outline& tracks, const Neighbours& files);

}
