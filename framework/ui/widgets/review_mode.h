#pragma once

#include "engine/names.h"

// Shows some nodes in the game, and others while a store reviews the client.
class BuffSongShen : public Component {
public:
    List<Ref<Node>> objNormalList, objSongShenList;

protected:
    void onCreate() override;
};
