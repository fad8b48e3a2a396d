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

// All that is shown, in drawing order. The game reads the numbers of the draw calls, so they are
// kept up to date in every frame, drawn or not; most frames change nothing that they depend on.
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
    };
    // What a widget's number depends on, beside its place in the tree.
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
        float alpha = 0;  // of all above it
    };
    // The same of a panel.
    struct Rank {
        bool isShown = false;
        int sortingOrder = 0, depth = 0;
        std::optional<int> startQueue;  // of its own

        bool operator==(const Rank&) const = default;
    };
    // A node with a panel or widgets.
    struct Spot {
        const Node* node;
        int above;  // the next spot further up, -1 for none
        Ref<Panel> panel;
        std::vector<Shown> widgets;

        Rank rank;
        float alpha = 1;    // for all below
        int clip = -1;      // the next spot from here up whose panel clips
        Transform toPanel;  // of such a panel
        int layer = 0;
    };
    struct Layer {
        Ref<Panel> panel;  // none for widgets without one: they lie behind all others
        Rank rank;
        std::vector<const Shown*> widgets;
    };

    DrawList();
    void forgetDead();
    void findSpots();
    void findSpots(const Ref<Node>& node, int above);
    bool look();  // whether anything has changed
    bool look(Spot& spot, int index);
    Look lookOf(const Widget& widget, const Spot& spot, float inherited) const;
    bool isInClip(const Widget& widget, int clip) const;
    void fillLayers();
    void number(const Layer& layer, int& queue, int& place);
    void paint(Canvas& canvas, const Camera& camera, bool isLowest) const;

    std::unordered_map<const Node*, OnNode> nodes_;
    std::unordered_set<const Node*> ways_;  // from the roots to them
    bool hasNews_ = false;                  // one came or went since the spots were found
    int64_t moves_ = 0;                     // of nodes until then
    std::vector<Spot> spots_;               // in the order of the tree
    uint32_t seenLayers_ = 0;
    std::vector<Layer> layers_;       // in drawing order
    List<Ref<DrawCall>> looseCalls_;  // of the widgets without a panel
};

}
