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

// One slot of worn equipment on the character's panels. The panel that fills the slot loads the
// piece's picture itself.
class AttributeButton : public Component {
public:
    void Init();
    void SetItem(const Ref<InterMsg::InterItem>& it);
    void SetUpgradeCount(int32_t upgradeCount);
    void ClearData();
    void HideTexture();  // shows the slot as empty
    void SetLabelTipActive(bool isActive);
    void OnClick();

    Ref<TextureWidget> BuiTexture;
    Ref<Sprite> ItemEffect;  // the frame in the colour of the piece's quality
    Ref<Label> mUpgradeCount;
    Ref<Node> Loading;       // a spinner, shown until the picture has loaded
    Ref<Node> spriteX;       // the mark of a broken piece
    Ref<Node> positionName;  // names an empty slot

    // At a tap, the method `ClickMessage` of this node is called with this button.
    Ref<Node> Target;
    Text ClickMessage = "ShowPanel";
    Ref<InterMsg::InterItem> it;
    Text EffectColor;  // the code of the frame, as EquipUtil::GetEffectColor returns it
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
