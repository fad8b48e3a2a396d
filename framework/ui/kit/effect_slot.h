#pragma once

#include "core/time/slots.h"

namespace engine {
class Sprite;
}

// One effect on a panel, `EffectSlot success{this}`: loaded when it is first wanted, then kept.
// Another name or sprite takes its place.
class EffectSlot {
public:
    explicit EffectSlot(Object* owner);

    // From its beginning, right above the sprite. With seconds it hides after so many.
    void play(const Text& name, const Ref<Sprite>& centre, float gameSeconds = 0);
    // Shows or hides one that lasts; one that is shown goes on undisturbed.
    void show(const Text& name, const Ref<Sprite>& centre, bool isShown = true);
    void hide();  // also one that is still loading

    Ref<Node> node() const;  // none until it has come

private:
    bool holds(const Text& name, const Ref<Sprite>& centre) const;
    void restart(float gameSeconds);

    Ref<Node> effect_;
    Text name_;
    LoadSlot load_;
    RoutineSlot end_;
};
