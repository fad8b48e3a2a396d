#pragma once

#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"

#include <optional>
#include <unordered_map>
#include <unordered_set>

struct SDL_Rect;

namespace engine {

class Camera;
class Canvas;
class Painter;
class Projection;

// All widgets that are shown, in drawing order. The game reads the numbers of their draw calls, so
// these are kept up to date in every frame, even if it isn't drawn. They are only counted anew when
// something has changed on which they depend.
class DrawList {
public:
    static DrawList& current();

    void add(Widget& widget);
    void remove(Widget& widget);
    void add(Panel& panel);
    void remove(Panel& panel);

    void arrange();
    void paint(Canvas& canvas) const;  // draws what all cameras see
    // Returns the part of the screen that the clipping panels at and above the node leave free.
    static SDL_Rect clipAround(Ref<Node> node, const Projection& projection);

private:
    struct OnNode {
        std::vector<Ref<Widget>> widgets;
        Ref<Panel> panel;
    };
    // What decides in which draw call a widget is drawn, beside its place in the tree.
    struct Look {
        bool isShown = false;
        int depth = 0;
        Ref<Asset> source;
        Ref<Material> material;

        bool operator==(const Look&) const = default;
    };
    struct Shown {
        Ref<Widget> widget;
        Look look;
        float alpha = 0;  // the alphas of all panels and widgets above it, multiplied
    };
    // What decides when the widgets of a panel are drawn, beside its place in the tree.
    struct Rank {
        bool isShown = false;
        int sortingOrder = 0, depth = 0;
        std::optional<int> startQueue;  // the first render queue, if the panel sets it

        bool operator==(const Rank&) const = default;
    };
    // A node with a panel or widgets.
    struct Spot {
        const Node* node;
        int above;  // index of the next spot further up, -1 for none
        Ref<Panel> panel;
        std::vector<Shown> widgets;

        Rank rank;
        float alpha = 1;    // inherited by everything below the node
        int clip = -1;      // index of the nearest spot, from here up, whose panel clips
        Transform toPanel;  // from the world to the panel's units, if it clips
        int layer = 0;
    };
    struct Layer {
        Ref<Panel> panel;  // none for the widgets without a panel, which lie behind all others
        Rank rank;
        std::vector<const Shown*> widgets;
    };

    DrawList();
    void forgetDead();
    void findSpots();
    void findSpots(const Ref<Node>& node, int above);
    bool look();  // returns whether the order must be counted anew
    bool look(Spot& spot, int index);
    Look lookOf(const Widget& widget, const Spot& spot, float inherited) const;
    bool isInClip(const Widget& widget, int clip) const;
    void fillLayers();
    void number(const Layer& layer, int& queue, int& place);
    void paint(Canvas& canvas, const Camera& camera, bool isLowest) const;

    std::unordered_map<const Node*, OnNode> nodes_;
    std::unordered_set<const Node*> ways_;  // the nodes of `nodes_` and all above them
    bool hasNews_ = false;     // a widget or panel came or went since the spots were found
    int64_t moves_ = 0;        // Lifecycle::moves when the spots were found
    std::vector<Spot> spots_;  // in the order of the tree
    uint32_t seenLayers_ = 0;
    std::vector<Layer> layers_;       // in drawing order
    List<Ref<DrawCall>> looseCalls_;  // of the widgets without a panel
};

}
