#pragma once

#include "engine/animation/tween.h"
#include "engine/render/renderer.h"

namespace engine {

// A value that particles take over their life: from between two curves, or else two numbers.
struct ParticleCurve {
    float multiplier = 1, least = 0, most = 0;  // the multiplier is for the curves
    Ref<Curve> leastCurve, mostCurve;

    float at(float age, float between) const;
};
struct ParticleCurves {
    ParticleCurve x, y, z;

    Vec3 at(float age, float between) const;
};

struct GradientKey {
    Color color;  // an alpha key uses its alpha only
    float time = 0;
};
// Colours over a time from 0 to 1; white without keys. In a file: a list of evenly spaced colours.
struct ColorGradient {
    List<GradientKey> colors, alphas;

    Color at(float time) const;
};

struct Particle {
    Vec3 position, velocity;  // as the system's node sees them, or the world
    Color color;
    float size = 1, lifetime = 1, remaining = 1;
    float rotation = 0;  // radians
    float chance = 0;    // 0 to 1: its place between the least and the most of a curve

    float age() const { return 1 - remaining / lifetime; }
};

// Where particles start, and which way they fly.
enum class EmitterShape {
    Sphere,  // within it, outwards
    Cone,    // on a level disc, upwards within `shapeAngle`
    Ring,    // on a level circle, outwards
    Box,     // within `shapeScale`, upwards
};

// Sends out particles and moves them; the ParticleRenderer of its node draws them.
class ParticleSystem : public Component {
public:
    float duration = 5, delay = 0;
    bool loop = true, playOnStart = true;
    float rate = 10;  // a second
    int burst = 0;    // at the start of each round
    int maxParticles = 200;
    bool worldSpace = false;  // they stay behind when the node moves

    Color startColor;
    float startSize = 20, startSpeed = 50, startLifetime = 1;
    float variety = 0;  // the part by which these three may be smaller
    float gravity = 0;  // units a second and second
    float drag = 0;     // the part of its speed that a particle loses in a second
    float speed = 1;    // of the system's time
    bool rotatesByAxis = false, randomRotation = false;
    float startRotation = 0;  // radians
    Vec3 startRotations;
    float spin = 0;  // degrees a second

    EmitterShape shape = EmitterShape::Sphere;
    float shapeRadius = 1, shapeAngle = 20;
    Vec3 shapeScale{1, 1, 1};

    // Over a particle's life. A limit of 0 is none.
    ParticleCurves velocity, velocityLimit, force;
    ColorGradient colors;
    Ref<Curve> sizes;

    List<Particle> particles;

    bool playing() const { return playing_; }  // until its duration is over
    void play();
    void pause();
    void stop();  // its particles go too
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
    Ground,    // flat, as its node lies
    Upright,   // turned to the camera around the vertical only
    Velocity,  // a streak along its way
};

// Draws the particles of its node, a square each.
class ParticleRenderer : public Renderer {
public:
    Facing facing = Facing::Camera;
    float stretch = 0.08f;  // a streak is longer by the way of so many seconds
    float aspect = 1;       // height by width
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
    float time = 0.3f;  // for which a place stays part of it
    float width = 20;   // at the node; it narrows to its end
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
