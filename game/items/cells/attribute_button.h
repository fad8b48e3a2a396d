#pragma once

#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace InterMsg {
struct InterItem;
}

// One slot of worn equipment on the character's panels. Whoever fills it loads its picture.
class AttributeButton : public Component {
public:
    void Init();
    void SetItem(const Ref<InterMsg::InterItem>& it);
    void SetUpgradeCount(int32_t upgradeCount);
    void ClearData();
    void HideTexture();  // the slot is empty
    void SetLabelTipActive(bool isActive);
    void OnClick();

    Ref<TextureWidget> BuiTexture;
    Ref<Sprite> ItemEffect;  // the frame of its quality
    Ref<Label> mUpgradeCount;
    Ref<Node> Loading;       // turns until the picture has come
    Ref<Node> spriteX;       // the piece is broken
    Ref<Node> positionName;  // of an empty slot

    Ref<Node> Target;  // hears of a tap by the method of that name, with this button
    Text ClickMessage = "ShowPanel";
    Ref<InterMsg::InterItem> it;
    Text EffectColor;  // the frame's code
    int32_t buttonPos = 0;
    bool StartLoading = false;
    float LoadingTime = 0;

protected:
    void onStart() override;
    void onFrame() override;

private:
    void turnSpinner();

    Text shownColor;
};
