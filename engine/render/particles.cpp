/*
 * Emits and moves particles, and works out the space that particles and trails take up. On a
 * frame, a system first moves its living particles, then waits out its delay or emits, so that new
 * ones appear unmoved. Each particle carries a random number that picks its own way between the
 * least and the most of the curves. Positions are in the world or in the node's space, depending
 * on `worldSpace`, and emitting, moving and bounds must agree on that. Trails keep world
 * positions.
 */
#include "engine/render/particles.h"

#include "engine/base/clock.h"
#include "engine/scene/node.h"

#include <algorithm>
#include <random>

namespace engine {

namespace {

constexpr int mostParticles = 2000;  // of one system, whatever its file says
constexpr float fullTurn = 360 * degrees;

// Particles have a random generator of their own. With the game's, the number of sparks would
// change what the game rolls.
float chance()
{
    static std::minstd_rand generator;
    return std::uniform_real_distribution(0.f, 1.f)(generator);
}

// Keys must be sorted by time for the binary search. With keys at 0 and 0.5, time 0.125 lies a
// quarter of the way between their colours. Of keys with equal times, upper_bound steps past all,
// so the division is never by 0.
Color colorBetween(const List<GradientKey>& keys, float time)
{
    const std::span<const GradientKey> all = keys.view();
    if (all.empty())
        return {};
    const auto next = std::ranges::upper_bound(all, time, {}, &GradientKey::time);
    if (next == all.begin() || next == all.end())
        return (next == all.end() ? all.back() : all.front()).color;
    const GradientKey& last = next[-1];
    return lerp(last.color, next->color, (time - last.time) / (next->time - last.time));
}

float limited(float value, float limit)
{
    return limit > 0 ? std::clamp(value, -limit, limit) : value;
}

}

// mostCurve decides: without it the fixed numbers hold, even if leastCurve is set.
float ParticleCurve::at(float age, float between) const
{
    if (!mostCurve)
        return lerp(least, most, between);
    const float upper = mostCurve->at(age);
    return multiplier * (leastCurve ? lerp(leastCurve->at(age), upper, between) : upper);
}

Vec3 ParticleCurves::at(float age, float between) const
{
    return {x.at(age, between), y.at(age, between), z.at(age, between)};
}

Color ColorGradient::at(float time) const
{
    Color color = colorBetween(colors, time);
    if (!alphas.empty())
        color.a = colorBetween(alphas, time).a;
    return color;
}

void ParticleSystem::play()
{
    // Going on after a pause keeps the time, the rest of the delay and the fraction owed. In any
    // other case, even while playing, a new round begins with its delay and burst.
    if (std::exchange(paused_, false) && time_ < duration) {
        playing_ = true;
        return;
    }
    playing_ = burstDue_ = true;
    time_ = owed_ = 0;
    wait_ = delay;
}

void ParticleSystem::pause()
{
    playing_ = false;
    paused_ = true;
}

void ParticleSystem::stop()
{
    playing_ = paused_ = false;
    time_ = 0;
    particles = {};
}

void ParticleSystem::onEnable()
{
    if (playOnStart)
        play();
}

void ParticleSystem::onDisable()
{
    stop();
}

void ParticleSystem::onFrame()
{
    if (paused_)
        return;
    const float seconds = Clock::frameTime() * speed;
    if (!particles.empty())
        move(seconds);
    if (wait_ > 0)
        wait_ -= seconds;
    else if (playing_)
        emitOver(seconds);
}

void ParticleSystem::move(float seconds)
{
    // Forces and speeds are in the node's units, so in world space they grow with its scale. In
    // the node's space, down is turned back instead, so that gravity still pulls down in the
    // world.
    const float scale = worldSpace ? length(node()->world().y) : 1;
    const Vec3 down = worldSpace ? Vec3{0, -1, 0} : node()->rotation().inverse() * Vec3{0, -1, 0};
    // With exp, two short frames slow a particle as much as one long frame.
    const float kept = std::exp(-drag * seconds);
    for (Particle& one : particles) {
        const float age = one.age();
        const Vec3 pull = (force.at(age, one.chance) + down * gravity) * scale;
        const Vec3 free = one.velocity * kept + pull * seconds;
        const Vec3 limit = velocityLimit.at(age, one.chance) * scale;
        one.velocity = {limited(free.x, limit.x), limited(free.y, limit.y),
                        limited(free.z, limit.z)};
        // The curve's velocity only shifts the position. It is not stored, so it neither builds up
        // nor meets drag or limit.
        one.position += (one.velocity + velocity.at(age, one.chance) * scale) * seconds;
        one.rotation += spin * degrees * seconds;
        one.remaining -= seconds;
    }
    particles.removeIf([](const Particle& one) { return !(one.remaining > 0); });
}

void ParticleSystem::emitOver(float seconds)
{
    if (std::exchange(burstDue_, false))
        emit(burst);
    // Carries the fraction over: at 10 a second and frames of 0.016 seconds, 0.16 is added each
    // time, so the seventh frame emits one and keeps 0.12. What emit() cuts off at the limit is
    // not owed later.
    owed_ += rate * std::min(seconds, duration - time_);
    emit(toInt(owed_));
    owed_ -= std::trunc(owed_);

    time_ += seconds;
    if (time_ < duration)
        return;
    playing_ = burstDue_ = loop;
    // A looping round of 5 seconds that reaches 5.02 goes on at 0.02. The minimum avoids fmod by
    // 0, which gives NaN. Without a loop the time stays at the end, so play() starts over.
    time_ = loop ? std::fmod(time_, std::max(duration, 1e-3f)) : duration;
}

void ParticleSystem::emit(int count)
{
    const auto varied = [this](float value) { return value * (1 - variety * chance()); };
    const Transform space = worldSpace ? node()->world() : Transform();
    const float turned = rotatesByAxis ? startRotations.y + startRotations.z : startRotation;
    count = std::min(count, std::clamp(maxParticles, 0, mostParticles) - particles.size());
    for (; count > 0; --count) {
        const Ray way = start();
        // Particle::age() divides by the lifetime, so it must not be 0.
        const float lifetime = std::max(varied(startLifetime), 1e-3f);
        particles.add({.position = space.point(way.origin),
                       .velocity = space.direction(way.direction * varied(startSpeed)),
                       .color = startColor,
                       .size = varied(startSize),
                       .lifetime = lifetime,
                       .remaining = lifetime,
                       .rotation = randomRotation ? chance() * fullTurn : turned,
                       .chance = chance()});
    }
}

Ray ParticleSystem::start() const
{
    const float angle = chance() * fullTurn;
    const Vec3 outwards{std::cos(angle), 0, std::sin(angle)}, up{0, 1, 0};
    switch (shape) {
    case EmitterShape::Ring: return {outwards * shapeScale * shapeRadius, outwards};
    case EmitterShape::Box:
        return {Vec3{chance() - 0.5f, chance() - 0.5f, chance() - 0.5f} * shapeScale, up};
    case EmitterShape::Cone: {
        // The root spreads the starts evenly over the disc; without it they would crowd in the
        // middle. The lean grows with it, from none in the middle to shapeAngle at the rim.
        const float out = std::sqrt(chance()), lean = shapeAngle * degrees * out;
        return {outwards * shapeScale * (shapeRadius * out),
                up * std::cos(lean) + outwards * std::sin(lean)};
    }
    case EmitterShape::Sphere: break;
    }
    // An even height gives even directions over the sphere. The cube root evens out the volume: an
    // eighth of the particles start within half the radius.
    const float height = chance() * 2 - 1;
    const Vec3 way = outwards * std::sqrt(1 - height * height) + up * height;
    return {way * shapeScale * (shapeRadius * std::cbrt(chance())), way};
}

static Bounds widened(const Bounds& box, float by)
{
    return box.empty ? box
                     : Bounds{box.least - Vec3{by, by, by}, box.most + Vec3{by, by, by}, false};
}

Bounds ParticleRenderer::bounds() const
{
    const Ref<ParticleSystem> system = node()->component<ParticleSystem>();
    if (!system)
        return {};
    Bounds box;
    float largest = 0;
    for (const Particle& one : system->particles.view()) {
        box.include(one.position);
        largest = std::max(largest, one.size * (system->sizes ? system->sizes->at(one.age()) : 1));
    }
    const Transform& world = node()->world();
    // The size follows the node's scale even when the positions are already in the world.
    return widened(system->worldSpace ? box : transformed(box, world),
                   largest * std::max(aspect, 1.f) * length(world.y));
}

Bounds ParticleRenderer::part() const
{
    const Ref<ParticleSystem> system = node()->component<ParticleSystem>();
    if (!system || system->particles.empty())
        return {};
    const Vec3 first = system->particles[0].position;
    const Vec3 place = system->worldSpace ? first : node()->world().point(first);
    return {place, place, false};
}

Bounds TrailRenderer::bounds() const
{
    Bounds box;
    for (const Point& point : *points_)
        box.include(point.position);
    return widened(box, width * length(node()->world().y));
}

void TrailRenderer::onDisable()
{
    // Otherwise a node enabled again elsewhere could draw a ribbon from its old place.
    clear();
    Renderer::onDisable();
}

void TrailRenderer::onLateFrame()
{
    const double now = Clock::gameTime();
    // Old points go first, so a resting node whose last point expires gets a new one at once, and
    // the newest point is always the node's place.
    std::erase_if(*points_, [&](const Point& point) { return !(now - point.time < time); });
    if (const Vec3 here = node()->position(); points_->empty() || points_->back().position != here)
        points_->push_back({here, now});
}

}
