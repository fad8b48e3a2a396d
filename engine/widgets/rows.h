#pragma once

#include "engine/assets/asset.h"
#include "engine/scene/node.h"

namespace engine {

// The template of a row. It lives as long as a panel that makes rows of it.
class Row : public Asset {
public:
    Ref<Node> node;

    ~Row() override;
};

// The templates of a panel's rows. All copies of the panel share them.
class Rows : public Component {
public:
    List<Ref<Row>> rows;
};

}
