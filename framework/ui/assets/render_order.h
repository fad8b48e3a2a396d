#pragma once

#include "engine/names.h"

namespace engine {
class Material;
class Panel;
class Renderer;
class Sprite;
class Texture;
class TextureWidget;
class Widget;
}

// Draws a model or an effect among the widgets of a panel: the renderers below its node take the
// render queue of one of them, the centre widget.
class RenderQueueByWidget : public Component {
public:
    int32_t renderQueue = 0;   // the last one that they were given
    bool delayUpdate = false;  // looks for the renderers only after so many seconds:
    float delayUpdateTime = 0.4f;
    Text _sortLayer = "default";
    int32_t _sortingOrder = 0;

protected:
    void onEnable() override;

    void collect();
    bool collectWhenDue();
    virtual void collectNow();
    bool follow(const Ref<Widget>& centre);  // true when its queue is a new one
    void sort(Renderer& renderer) const;

    List<Ref<Renderer>> rendererList;

private:
    bool delayUpateState = false;
    double dueTime = 0;
};

class RenderQueueBySprite : public RenderQueueByWidget {
public:
    Ref<Sprite> centerSprite;
    bool _controlShowByRenderQ = false;  // hides the renderers until the sprite is drawn
    bool isPanelRender = false;          // follows right when the panel has numbered its widgets
    bool useSharedMaterial = true;       // otherwise each renderer gets materials of its own

    void SetRenderAction(const Ref<Sprite>& centre);
    void SetRenderAction(const Ref<Sprite>& centre, const Ref<Panel>& parentPanel,
                         bool panelRender);
    void RemoveRenderAction();
    void ForeceUpdate();  // after renderers have come or gone

protected:
    void onStart() override;
    void onLateFrame() override;
    void onDestroy() override;
    void collectNow() override;

private:
    void hook();
    void UpdateState();
    void apply(bool shared);

    Ref<Panel> currentPanel;
    bool alreadyAddAction = false;
};

class RenderQueueByTexture : public RenderQueueByWidget {
public:
    Ref<TextureWidget> centerTexture;
    bool isWillRender = false;  // follows only just before its node is drawn

    void EditorUpdate();  // after renderers have come or gone

protected:
    void onStart() override;
    void onLateFrame() override;
    void onWillRender() override;

private:
    void UpdateState();
};

// Gives the renderer of its node a fixed place in the drawing order.
class SortingLayerController : public Component {
public:
    Text mLayer = "default";
    int32_t mRenderQueue = 3000;
    bool mInitData = true;  // at its start
    bool mUpdate = false;   // once more in the next frame

    void SetRenderQueue(int32_t renderQueue);
    void SetRenderLayer(const Text& layer);

protected:
    void onStart() override;
    void onFrame() override;

private:
    void apply();
    const Ref<Renderer>& renderer();

    Ref<Renderer> mRend;
};

// Switches a material between the queue of its shader and another one of the same range.
class MaterialChanger {
public:
    static constexpr const char* KEYWORD_OVERRIDE_QUEUE = "BOOL_OVERRIDE_QUEUE";
    static constexpr const char* KEYWORD_QUILL = "BOOL_QUILL";

    // Where the ranges begin.
    enum Queue {
        Background = 1000,
        Geometry = 2000,
        AlphaTest = 2450,
        Transparent = 3000,
        Overlay = 4000,
    };

    static void OverrideQueue(const Ref<Material>& material, int32_t plusOrder);  // -1: its own
    static void DefineQuill(const Ref<Material>& material, bool enabled);
    static int32_t GetStartQueueOrder(int32_t renderQueue);
    static void SetKeyword(const Ref<Material>& material, const Text& keyword, bool enable);
};

// Keeps what a template needs loaded.
class AutoCollectTextMat : public Component {
public:
    List<Ref<Texture>> TexList;
    List<Ref<Material>> MatList;
};
