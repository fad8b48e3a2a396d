#pragma once

#include "engine/names.h"
#include "engine/scene/node.h"

// An effect whose children, the rocks, rise one after the other and then vanish together.
class CreateRocks : public Component {
protected:
    void onEnable() override;

private:
    Routine Create();

    List<Ref<Node>> rocks;
};
