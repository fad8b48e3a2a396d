/*
 * Keeps one effect node and uses it again as long as name and sprite stay the same. play() begins
 * it anew, while show() leaves a running one alone; both load when another effect is needed.
 * hide() is the common way to stop: it drops a load under way, stops the timer and switches the
 * node off.
 */
#include "ui/kit/effect_slot.h"

#include "core/global.h"
#include "engine/render/particles.h"
#include "engine/widgets/widget.h"

// Ends an effect when its page is hidden. Otherwise the particles would start anew when the page is
// shown again.
struct EndsWithItsPage : Component {
    // Hiding a page leaves the node's own active flag set. Clearing it here keeps the effect off
    // when the page returns.
    void onDisable() override { node()->setActive(false); }
};

static bool endsByItself(const Node& effect)
{
    // One looping system is enough to make the effect a lasting one, and so is having no particle
    // system at all.
    const auto systems = effect.allBelow<ParticleSystem>(true);
    return !systems.empty() && std::ranges::none_of(systems.view(), &ParticleSystem::loop);
}

EffectSlot::EffectSlot(Object* owner) : load_(owner) {}

void EffectSlot::play(const Text& name, const Ref<Sprite>& centre, float gameSeconds)
{
    if (holds(name, centre))
        return restart(gameSeconds);
    hide();
    // The field is emptied at once, so node() gives none while the next effect loads.
    if (effect_)
        destroy(std::exchange(effect_, nullptr));
    name_ = name;
    const auto take = [this, gameSeconds](const Ref<Node>& effect) {
        effect_ = effect;
        restart(gameSeconds);
    };
    // An effect that arrives after hide() has dropped its load goes to the second function, which
    // destroys it.
    Global::LoadEffect(name, centre,
                       load_.await(take, [](const Ref<Node>& late) { destroy(late); }));
}

void EffectSlot::show(const Text& name, const Ref<Sprite>& centre, bool isShown)
{
    // If the effect is already running, only its timer is stopped, so a time limit from an earlier
    // play() no longer ends it.
    if (!isShown)
        hide();
    else if (holds(name, centre) && effect_->active())
        end_.stop();
    else
        play(name, centre);
}

void EffectSlot::hide()
{
    load_.drop();
    end_.stop();
    if (effect_)
        effect_->setActive(false);
}

Ref<Node> EffectSlot::node() const
{
    return effect_;
}

bool EffectSlot::holds(const Text& name, const Ref<Sprite>& centre) const
{
    return effect_ && name == name_ && effect_->parent() == centre->node();
}

void EffectSlot::restart(float gameSeconds)
{
    // Switching the node off and on again is what starts the particles anew.
    hide();
    if ((gameSeconds > 0 || endsByItself(*effect_)) && !effect_->component<EndsWithItsPage>())
        effect_->add<EndsWithItsPage>();
    effect_->setActive(true);
    if (gameSeconds > 0)
        end_.after(gameSeconds, [this] { hide(); });
}
