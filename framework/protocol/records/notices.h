#pragma once

#include "engine/names.h"

// The group and the team whose members may pick up an item that lies on the map.
struct MapItemOwner : Object {
    int32_t _groupId, _teamId;

    MapItemOwner(int32_t groupId, int32_t teamId) : _groupId(groupId), _teamId(teamId) {}
};

// A picture of a skill or buff that flies up from an object.
struct SkillBuffFlyPicture {
    int32_t nSrcID = 0, nType = 0, nTypeId = 0;
};
