#pragma once

#include "engine/names.h"

// A model that a cutscene needs, and its place there.
struct ActorData {
    Text trackName;  // with "character" in it the hero's body, with "wing" his wings
    Text actorName;  // of any other, its bundle
    Vec3 actorPos, actorRot, actorScale{1, 1, 1};
};

// The cast of a cutscene; it stands on its root, beside the timeline's player.
class StoryActors : public Component {
public:
    List<ActorData> actors;
};
