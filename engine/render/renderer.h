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
    int lightmapIndex = -1;  // into the lightmaps of the surroundings
    Vec4 lightmapScaleOffset{1, 1, 0, 0};

    // What all renderers with the same resource share.
    Ref<Material> sharedMaterial() const;
    void setSharedMaterial(const Ref<Material>& material);
    const List<Ref<Material>>& sharedMaterials() const { return materials_; }
    void setSharedMaterials(const List<Ref<Material>>& materials) { materials_ = materials; }

    // This renderer's own copies, made at the first request and named "... (Instance)".
    Ref<Material> material();
    void setMaterial(const Ref<Material>& material) { setSharedMaterial(material); }
    List<Ref<Material>> materials();

    virtual Bounds bounds() const;              // in the world; empty while it has nothing to show
    virtual Bounds part() const { return {}; }  // of these, where it is found much sooner
    bool inView() const { return *inView_; }    // of any camera, in the last frame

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

// Draws a mesh as its bones bend it, wherever its own node is.
class SkinnedRenderer : public MeshRenderer {
public:
    List<Ref<Node>> bones;  // one for each joint of the mesh

    Bounds bounds() const override;
    Bounds part() const override;
    const Transform& boneWorld(int joint) const;  // the own node's, for a bone that is gone
};

// Lets rays hit the meshes of its node and of all below.
class MeshCollider : public Collider {
public:
    std::optional<float> hit(const Ray& ray) const override;
};

// Throws the shapes that the camera on its node draws into a picture onto what lies before them.
// Its material's colour is that of the shadows; nothing falls on the ignored layers.
class Projector : public Component {
public:
    static Ref<Projector> current();  // the last one that was enabled
    Ref<Camera> light() const;        // none without a picture to draw into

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

// Drawing that a camera does after its image effects, which therefore spare it.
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
