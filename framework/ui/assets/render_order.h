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

// Draws a model or an effect among the widgets of a panel: all renderers below its node take the
// render queue of one widget, the centre.
class RenderQueueByWidget : public Component {
public:
    int32_t renderQueue = 0;   // the queue that the renderers have
    bool delayUpdate = false;  // looks for the renderers only after delayUpdateTime, in seconds
    float delayUpdateTime = 0.4f;
    Text _sortLayer = "default";
    int32_t _sortingOrder = 0;

protected:
    void onEnable() override;

    void collect();
    bool collectWhenDue();
    virtual void collectNow();
    // Takes the centre's render queue, and returns true if it has changed.
    bool follow(const Ref<Widget>& centre);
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
    bool isPanelRender = false;     // takes the queue when the panel hands it out, not once a frame
    bool useSharedMaterial = true;  // false: each renderer gets materials of its own

    void SetRenderAction(const Ref<Sprite>& centre);
    void SetRenderAction(const Ref<Sprite>& centre, const Ref<Panel>& parentPanel,
                         bool panelRender);
    void RemoveRenderAction();
    void ForeceUpdate();  // to be called when renderers were added or removed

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
    bool isWillRender = false;  // takes the queue just before its node is drawn, not once a frame

    void EditorUpdate();  // to be called when renderers were added or removed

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
    bool mInitData = true;  // sets the place when the component starts
    bool mUpdate = false;   // sets the place again in the next frame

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

// Moves a material in the drawing order, within the range that its render queue lies in.
class MaterialChanger {
public:
    static constexpr const char* KEYWORD_OVERRIDE_QUEUE = "BOOL_OVERRIDE_QUEUE";
    static constexpr const char* KEYWORD_QUILL = "BOOL_QUILL";

    // The first render queue of each range.
    enum Queue {
        Background = 1000,
        Geometry = 2000,
        AlphaTest = 2450,
        Transparent = 3000,
        Overlay = 4000,
    };

    // Sets the queue to so many behind the start of its range; -1 gives the material back the queue
    // of its shader.
    static void OverrideQueue(const Ref<Material>& material, int32_t plusOrder);
    static void DefineQuill(const Ref<Material>& material, bool enabled);
    static int32_t GetStartQueueOrder(int32_t renderQueue);
    static void SetKeyword(const Ref<Material>& material, const Text& keyword, bool enable);
};

// Refers to the textures and materials that a template needs, so that they stay loaded.
class AutoCollectTextMat : public Component {
public:
    List<Ref<Texture>> TexList;
    List<Ref<Material>> MatList;
};
