#pragma once

#include "engine/names.h"
#include "engine/scene/component.h"

// Shows that a thing can't rise any more: the thing stands alone in the middle, above 已满, and all
// that leads to the next step is hidden. In a layout:
//
//   isMax: {style: finished, at: [0, -40],
//           components: {Finished: {piece: bench/chosen, way: [bench/arrow, bench/next]}}}
class Finished : public Component {
public:
    void show(bool isFinished);

    Ref<Node> piece;      // the thing that moves to the middle; none if it stands there anyway
    List<Ref<Node>> way;  // all that leads to the next step

private:
    std::optional<float> place_;  // where the thing stands while it can still rise
};

void showFinished(const Ref<Node>& mark, bool isFinished);
