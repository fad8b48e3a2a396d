#pragma once

#include "core/time/slots.h"

namespace engine {
class Sprite;
}

// Holds one effect on a panel, `EffectSlot success{this}`. The effect is loaded when it is first
// shown, and kept until another name or sprite takes its place.
class EffectSlot {
public:
    explicit EffectSlot(Object* owner);

    // Plays the effect from its beginning, right above the sprite. With `gameSeconds` it is hidden
    // after that time.
    void play(const Text& name, const Ref<Sprite>& centre, float gameSeconds = 0);
    // Shows or hides an effect that lasts. If it is shown already, it goes on undisturbed.
    void show(const Text& name, const Ref<Sprite>& centre, bool isShown = true);
    void hide();  // hides the effect, also one that is still loading

    Ref<Node> node() const;  // none until the effect has loaded

private:
    bool holds(const Text& name, const Ref<Sprite>& centre) const;
    void restart(float gameSeconds);

    Ref<Node> effect_;
    Text name_;
    LoadSlot load_;
    RoutineSlot end_;
};
