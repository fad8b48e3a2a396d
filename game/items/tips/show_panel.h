#pragma once

#include "core/time/slots.h"

namespace engine {
class Panel;
class Sprite;
class Texture;
class TextureWidget;
}
namespace InterMsg {
struct InterItem;
}

// A popup as high as the screen, for an item's text as scripts put it together. Its owner reads
// isClosePanel and isClickPanel, and destroys it. Its pictures are one unit large and scaled to
// their size.
class ShowPanel : public Component {
public:
    void Init(float y);                     // for scripts to fill
    void SetEffect(const Text& item_name);  // shows the glow of the item's quality
    void SetBindingSprite(const Ref<InterMsg::InterItem>& item);
    void ClosePanel();
    void ClickPanel();

    Ref<Panel> panel;
    Ref<Sprite> bgSprite, Close, EffectSP;
    Ref<Sprite> TSprite, DSprite, LSprite, RSprite, LTSprite, LDSprite, RTSprite, RDSprite;
    // The backdrop, the item, and the mark of a bound item.
    Ref<TextureWidget> cube, texture, bdTexture;
    Ref<Label> label;
    Ref<Texture> Res_Binding, Res_UnBinding;

    bool isClosePanel = false, isClickPanel = false;
    int32_t width = 0, height = 0;
    Vec3 MoveVec;  // where the close button stood at the start

protected:
    void onStart() override;
    void onFrame() override;

private:
    void placeFrame();
    void placeHead();
    void stepEffect();
    bool askForDefinition(const Text& item_name);
    Routine UpdateData(Text item_name);
    void showEffect(int32_t quality);

    int32_t mIndex = 0;  // how often the server was asked for the item's definition
    bool mShowEffect = false;
    float mEffectTime = 0, mEffectUpdateTime = 0.25f;
    RoutineSlot retry{this};
};
