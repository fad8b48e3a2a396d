#pragma once

#include "engine/names.h"

// A model that a cutscene needs, and its place there.
struct ActorData {
    Text trackName;  // "character" in the name means the hero's body, and "wing" his wings
    Text actorName;  // the bundle of any other actor
    Vec3 actorPos, actorRot, actorScale{1, 1, 1};
};

// The cast of a cutscene. It stands on the root of the bundle, beside the timeline's player.
class StoryActors : public Component {
public:
    List<ActorData> actors;
};
