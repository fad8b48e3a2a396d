#pragma once

#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"

#include <unordered_map>

struct SDL_Rect;

namespace engine {

class Camera;
class Canvas;
class Painter;
class Projection;

// All that is shown, in drawing order. It is arranged anew each frame, drawn or not: the game reads
// the numbers of the draw calls.
class DrawList {
public:
    static DrawList& current();

    void add(Widget& widget);
    void remove(Widget& widget);
    void add(Panel& panel);
    void remove(Panel& panel);

    void arrange();
    void paint(Canvas& canvas) const;  // what all cameras see
    // What the panels above the node leave of the screen.
    static SDL_Rect clipAround(Ref<Node> node, const Projection& projection);

private:
    struct OnNode {
        std::vector<Ref<Widget>> widgets;
        Ref<Panel> panel;
        const Node* top = nullptr;  // of the tree in which the last frame met it
    };
    struct Shown {
        Ref<Widget> widget;
        float alpha;
    };
    struct Layer {
        Ref<Panel> panel;  // none for widgets without one: they lie behind all others
        int above;         // the layer that this one lies in, -1 for none
        std::vector<Shown> widgets;
    };

    DrawList();
    void forgetDead();
    void findTops();
    int addLayer(const Ref<Panel>& panel, int above);
    void gather(const Ref<Node>& node, int layer, float alpha);
    bool isInClip(const Widget& widget, int layer) const;
    void number(Layer& layer, int& queue, int& place);
    void paint(Canvas& canvas, const Camera& camera, bool isLowest) const;

    std::unordered_map<const Node*, OnNode> nodes_;
    std::vector<const Node*> tops_;  // of the trees that hold any of them
    const Node* top_ = nullptr;      // of the one being gathered
    uint32_t seenLayers_ = 0;
    std::vector<Layer> layers_;
    std::vector<std::vector<Shown>> spare_;  // the memory of the last frame's layers
    List<Ref<DrawCall>> looseCalls_;         // of the widgets without a panel
    std::vector<int> order_;                 // of the layers, in drawing order
};

}
