#pragma once

#include "engine/names.h"

namespace BrindleEngine {

// Owns the node that carries the event bus and the asset loader.
class Engine : public Object {
public:
    static Engine& Instance();

    void Init();
    bool IsInitialed() const;
    Ref<Node> GetSceneNode() const;

private:
    Ref<Node> the_scenenode;
};

}
