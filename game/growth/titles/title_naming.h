#pragma once

#include "core/custom_behavior.h"
#include "items/chosen_piece.h"

namespace engine {
class Label;
class TextInput;
class TextureWidget;
}
namespace TitleSystem {
struct S_C_TitleIsAct;
}

// The dialog in which the player names a custom title. It opens from the panel of titles, or when
// he uses the title's item.
class TitleTipPanelData : public CustomBehavior {
public:
    // param: a map. The panel of titles gives "titleId" and "clickType" 1, an item gives
    // "interitem".
    void Init(const Value& param) override;
    void InputValueChanged();
    void DingZhiClick();
    void CloseClick();

    Ref<Label> titleName_lbl;
    Ref<TextureWidget> titleIcon_tex;
    Ref<TextInput> inputFiled;

protected:
    void onCreate() override;

private:
    void TitleIsAct(const Ref<TitleSystem::S_C_TitleIsAct>& answer);
    Text chosenName() const;
    void ActCustomTitle();

    std::optional<ChosenPiece> activeItem;  // none if the panel of titles opened the dialog
    int32_t titleId = 0;
    bool isOwned = false, hasTyped = false;
};
