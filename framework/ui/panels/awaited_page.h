#pragma once

#include "engine/scene/component.h"

namespace engine {
class BoxCollider;
class Widget;
}

// Keeps a page that has just opened out of sight and reach for as long as the answers to its first
// requests take. Until then it has only empty places, zeros, and buttons that know nothing yet.
class AwaitedPage : public Component {
public:
    static void begin(const Ref<Node>& page);

protected:
    void onFrame() override;
    void onDestroy() override;

private:
    void hide();
    void addShield();

    Ref<engine::Widget> veil;
    Ref<engine::BoxCollider> shield;
    bool isOwnVeil = false;
    float alphaBefore = 1;
    int64_t openedIn = 0;  // the number of the frame
    double openedAt = 0;
};
