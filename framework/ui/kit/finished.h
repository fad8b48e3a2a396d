#pragma once

#include "engine/names.h"
#include "engine/scene/component.h"

// What can't rise any more stands alone in the middle, with the word for it. In a layout:
//
//   isMax: {style: finished, at: [0, -40],
//           components: {Finished: {piece: bench/chosen, way: [bench/arrow, bench/next]}}}
class Finished : public Component {
public:
    void show(bool isFinished);

    Ref<Node> piece;      // none if it stands there anyway
    List<Ref<Node>> way;  // all that leads up from here; hidden meanwhile

private:
    std::optional<float> place_;  // of the piece on its way
};

void showFinished(const Ref<Node>& mark, bool isFinished);
