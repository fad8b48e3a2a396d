#pragma once

#include "engine/names.h"

// While a store reviews the client, it shows other things than in the game.
class BuffSongShen : public Component {
public:
    List<Ref<Node>> objNormalList, objSongShenList;

protected:
    void onCreate() override;
};
