#pragma once

#include "engine/scene/component.h"
#include "engine/render/graphics.h"

// World models are drawn as boxes with their name. Everything else here is stored and read back,
// for the game's code to work on and for a fuller renderer to draw one day.
namespace engine {

class Camera;
class Curve;

class Mesh : public Asset {
public:
    List<Vec3> vertices;
    List<Vec2> uv;
    List<int> triangles;
};

// Shows its node in the world. It can be hidden in four ways: by `visible`, with its node, by a
// layer that no camera draws, and by a scale of 0.
class Renderer : public Component {
public:
    bool visible = true;
    Text sortingLayerName = "Default";
    int sortingOrder = 0;
    int lightmapIndex = -1;
    Vec4 lightmapScaleOffset{1, 1, 0, 0};
    Vec3 boxSize{1, 2, 1};  // of the box that is drawn, standing on the node's place

    // What all renderers with the same resource share.
    Ref<Material> sharedMaterial() const;
    void setSharedMaterial(const Ref<Material>& material);
    const List<Ref<Material>>& sharedMaterials() const { return materials_; }
    void setSharedMaterials(const List<Ref<Material>>& materials) { materials_ = materials; }

    // This renderer's own copies, made at the first request and named "... (Instance)".
    Ref<Material> material();
    void setMaterial(const Ref<Material>& material) { setSharedMaterial(material); }
    List<Ref<Material>> materials();

    bool inView() const { return *inView_; }  // of any camera, in the last frame

protected:
    void onEnable() override;
    void onDisable() override;

private:
    friend class WorldPainter;

    List<Ref<Material>> materials_;
    Fresh<bool> inView_;
};

class MeshRenderer : public Renderer {
public:
    Ref<Mesh> mesh;
};
class SkinnedRenderer : public MeshRenderer {};
class TrailRenderer : public Renderer {};

class ParticleRenderer : public Renderer {
public:
    Ref<Material> trailMaterial;
};

// A value that particles take from a curve, or from between two.
struct ParticleCurve {
    float multiplier = 1, least = 0, most = 0;
    Ref<Curve> leastCurve, mostCurve;
};
struct ParticleCurves {
    ParticleCurve x, y, z;
};
struct GradientKey {
    Color color;  // an alpha key uses its alpha only
    float time = 0;
};
struct ColorGradient {
    List<GradientKey> colors, alphas;
};
struct Particle {
    Vec3 position, velocity;
    Color color;
    float size = 1, lifetime = 1, remaining = 1;
};

class ParticleSystem : public Component {
public:
    float duration = 5;
    bool loop = true, playOnStart = true;
    Color startColor;
    float startSize = 1, startSpeed = 5, startLifetime = 5, gravity = 0, speed = 1;
    bool rotatesByAxis = false;
    float startRotation = 0;  // radians
    Vec3 startRotations;
    float shapeRadius = 1;
    Vec3 shapeScale{1, 1, 1};
    ParticleCurves velocity, velocityLimit, force;  // over a particle's life
    ColorGradient colors;                           // the same
    List<Particle> particles;

    bool playing() const { return playing_; }  // until its duration is over
    void play();
    void pause() { playing_ = false; }
    void stop();
    float time() const { return time_; }

protected:
    void onEnable() override;
    void onFrame() override;

private:
    bool playing_ = false;
    float time_ = 0;
};

// Throws a picture on what lies before it.
class Projector : public Component {
public:
    Ref<Material> material;
    bool orthographic = false;
    float orthographicSize = 10, fieldOfView = 60, nearClip = 0.1f, farClip = 100, aspect = 1;
    uint32_t ignoredLayers = 0;
};

// Changes a camera's finished picture.
class ImageEffect : public Component {
public:
    Ref<Material> material;
    float strength = 1;
};
class GreyEffect : public ImageEffect {};

// Drawing that a camera does at a moment of its frame, beside its own.
class CommandList : public Object {
public:
    struct Draw {
        Ref<Renderer> renderer;
        Ref<Material> material;
        int subMesh = 0, pass = 0;
    };
    Text name;
    List<Draw> draws;
};

enum class FogMode { Linear = 1, Exponential = 2, ExponentialSquared = 3 };

// Light and air of the present map.
struct Surroundings {
    bool fog = false;
    Color fogColor{0.5f, 0.5f, 0.5f, 1};
    FogMode fogMode = FogMode::ExponentialSquared;
    float fogStart = 0, fogEnd = 300, fogDensity = 0.01f;
    int ambientMode = 0;
    Color ambientLight, ambientEquator, ambientGround;
    List<Ref<Texture>> lightmaps;
};
Surroundings& surroundings();

}
