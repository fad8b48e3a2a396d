#pragma once

#include "engine/animation/tween.h"
#include "engine/render/renderer.h"

namespace engine {

// A value that changes over a particle's life. Each particle takes its own way between two curves,
// or between two fixed numbers if there are no curves.
struct ParticleCurve {
    float multiplier = 1, least = 0, most = 0;  // the multiplier is only for the curves
    Ref<Curve> leastCurve, mostCurve;

    float at(float age, float between) const;
};
struct ParticleCurves {
    ParticleCurve x, y, z;

    Vec3 at(float age, float between) const;
};

struct GradientKey {
    Color color;  // of an alpha key only the alpha counts
    float time = 0;
};
// Colours over a time from 0 to 1; white without keys. In a file: a list of evenly spaced colours.
struct ColorGradient {
    List<GradientKey> colors, alphas;

    Color at(float time) const;
};

struct Particle {
    // These count in the space of the system's node, or in the world if `worldSpace` is set.
    Vec3 position, velocity;
    Color color;
    float size = 1, lifetime = 1, remaining = 1;
    float rotation = 0;  // radians
    float chance = 0;    // 0 to 1: its place between the least and the most of a curve

    float age() const { return 1 - remaining / lifetime; }
};

// Where particles start, and which way they fly.
enum class EmitterShape {
    Sphere,  // from within a sphere, outwards
    Cone,    // from a level disc, upwards, leaning outwards by up to `shapeAngle`
    Ring,    // from a level circle, outwards
    Box,     // from within a box of the size `shapeScale`, upwards
};

// Sends out particles and moves them; the ParticleRenderer of its node draws them.
class ParticleSystem : public Component {
public:
    float duration = 5, delay = 0;
    bool loop = true, playOnStart = true;
    float rate = 10;  // particles a second
    int burst = 0;    // particles at the start of each round
    int maxParticles = 200;
    bool worldSpace = false;  // the particles stay behind when the node moves

    Color startColor;
    float startSize = 20, startSpeed = 50, startLifetime = 1;
    // 0 to 1. A particle's size, speed and lifetime may each be smaller than these by up to this
    // part.
    float variety = 0;
    float gravity = 0;  // units per second squared
    float drag = 0;     // a particle's speed falls by the factor exp(-drag) in a second
    float speed = 1;    // how many times faster the system's time runs
    bool rotatesByAxis = false, randomRotation = false;
    float startRotation = 0;  // radians
    Vec3 startRotations;
    float spin = 0;  // degrees a second

    EmitterShape shape = EmitterShape::Sphere;
    float shapeRadius = 1, shapeAngle = 20;
    Vec3 shapeScale{1, 1, 1};

    // These act over a particle's whole life. A limit of 0 means none.
    ParticleCurves velocity, velocityLimit, force;
    ColorGradient colors;
    Ref<Curve> sizes;

    List<Particle> particles;

    bool playing() const { return playing_; }  // false when the duration is over, unless it loops
    void play();
    void pause();
    void stop();  // removes its particles, too
    float time() const { return time_; }

protected:
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;

private:
    void move(float seconds);
    void emitOver(float seconds);
    void emit(int count);
    Ray start() const;

    bool playing_ = false, paused_ = false, burstDue_ = false;
    float time_ = 0, wait_ = 0, owed_ = 0;
};

enum class Facing {
    Camera,
    Ground,    // flat, in the level plane of its node
    Upright,   // upright, and turned to the camera
    Velocity,  // a streak along the particle's way
};

// Draws each particle of the system on its node as a flat picture.
class ParticleRenderer : public Renderer {
public:
    Facing facing = Facing::Camera;
    // Seconds. A streak is longer by the way that its particle flies in this time.
    float stretch = 0.08f;
    float aspect = 1;  // height divided by width
    Ref<Material> trailMaterial;

    Bounds bounds() const override;
    Bounds part() const override;
};

// Draws a ribbon along the way that its node has gone.
class TrailRenderer : public Renderer {
public:
    struct Point {
        Vec3 position;
        double time = 0;
    };
    // Seconds for which a place that the node has left still belongs to the ribbon.
    float time = 0.3f;
    float width = 20;  // at the node; the ribbon narrows towards its end
    ColorGradient colors;

    void clear() { points_->clear(); }
    const std::vector<Point>& points() const { return *points_; }  // the oldest first
    Bounds bounds() const override;

protected:
    void onDisable() override;
    void onLateFrame() override;

private:
    Fresh<std::vector<Point>> points_;
};

}
