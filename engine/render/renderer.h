#pragma once

#include "engine/render/graphics.h"
#include "engine/render/mesh.h"
#include "engine/render/surroundings.h"
#include "engine/scene/collider.h"

namespace engine {

class Camera;

// Shows its node in the world. It can be hidden in five ways: by `visible`, by being disabled, with
// its node, by a layer that no camera draws, and by a scale of 0.
class Renderer : public Component {
public:
    bool visible = true;
    Text sortingLayerName = "Default";
    int sortingOrder = 0;    // within a render queue, higher ones are drawn later
    int lightmapIndex = -1;  // index into the lightmaps of the surroundings, -1 for none
    Vec4 lightmapScaleOffset{1, 1, 0, 0};

    // These are the materials that all renderers with the same resource share.
    Ref<Material> sharedMaterial() const;
    void setSharedMaterial(const Ref<Material>& material);
    const List<Ref<Material>>& sharedMaterials() const { return materials_; }
    void setSharedMaterials(const List<Ref<Material>>& materials) { materials_ = materials; }

    // This renderer's own copies, made at the first request and named "... (Instance)".
    Ref<Material> material();
    void setMaterial(const Ref<Material>& material) { setSharedMaterial(material); }
    List<Ref<Material>> materials();

    virtual Bounds bounds() const;  // in the world; empty while it has nothing to show
    // Returns a part of the bounds if that is found much sooner, otherwise an empty box.
    virtual Bounds part() const { return {}; }
    // Whether a camera of the screen saw the renderer in the last frame.
    bool inView() const { return *inView_; }

protected:
    void onEnable() override;
    void onDisable() override;

private:
    friend class Sight;

    List<Ref<Material>> materials_;
    Fresh<bool> inView_;
};

// Draws each part of a mesh with the material of the same number.
class MeshRenderer : public Renderer {
public:
    Ref<Mesh> mesh;

    Bounds bounds() const override;
};

// Draws a mesh that bones bend. Its place depends on the bones only, not on the renderer's own
// node.
class SkinnedRenderer : public MeshRenderer {
public:
    List<Ref<Node>> bones;  // one for each joint of the mesh

    Bounds bounds() const override;
    Bounds part() const override;
    const Transform& boneWorld(int joint) const;  // that of the renderer's node if the bone is gone
};

// Lets rays hit the meshes of its node and of all below.
class MeshCollider : public Collider {
public:
    std::optional<float> hit(const Ray& ray) const override;
};

// Throws shadows. The camera on its node draws the shapes of figures into a picture, which darkens
// what lies behind them in the direction of the light. The colour of the material is that of the
// shadows. Nothing falls on the ignored layers.
class Projector : public Component {
public:
    static Ref<Projector> current();  // the last one that was enabled
    Ref<Camera> light() const;  // the camera on its node; none if it has no picture to draw into

    Ref<Material> material;
    bool orthographic = false;
    float orthographicSize = 10, fieldOfView = 60, nearClip = 0.1f, farClip = 100, aspect = 1;
    uint32_t ignoredLayers = 0;

protected:
    void onEnable() override;
    void onDisable() override;
};

// Changes the picture of the camera on its node while it is enabled.
class ImageEffect : public Component {
public:
    Ref<Material> material;
    float strength = 1;
};
class GreyEffect : public ImageEffect {};

// What a camera draws after its image effects, so that these don't change it.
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

}
