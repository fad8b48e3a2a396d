#pragma once

#include "engine/names.h"

namespace engine {
class Material;
class Renderer;
}

// Tints the material of its renderer and scrolls its picture, for all who share that material.
class UVAnimation : public Component {
public:
    bool pauseTimer = false;  // scrolls by game time instead of real time
    Vec2 uvDefaultTiling{1, 1}, uvDefaultOffset;
    Vec2 uvOffsetSpeed;  // pictures a second
    Color matDefaultColor;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    virtual List<Ref<Material>> chooseMaterials(Renderer& renderer);

private:
    List<Ref<Material>> _mats;
    Vec2 m_offset;
};

// A light that flows over several materials of its renderer.
class UVAnimationLiuGuang : public UVAnimation {
public:
    Text Layer;  // unless empty, the renderer's sorting layer
    bool using1 = false, using2 = false, using3 = false, using4 = false, using5 = false;
    bool using6 = false, using7 = false, using8 = false, using9 = false, using10 = false;

protected:
    List<Ref<Material>> chooseMaterials(Renderer& renderer) override;
};

// Plays the frames of a picture, row by row from its upper left corner.
class AnimationSpriteSheet : public Component {
public:
    float m_FPS = 24;
    float m_uvX = 4, m_uvY = 2;  // frames in a row, rows

protected:
    void onStart() override;
    void onFrame() override;

private:
    Ref<Renderer> m_renderComponent;
};
