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

// Where a custom title gets its name: from the panel of titles, or by its item.
class TitleTipPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // "titleId" and "clickType" 1, or "interitem"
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

    std::optional<ChosenPiece> activeItem;  // none for a title of the panel
    int32_t titleId = 0;
    bool isOwned = false, hasTyped = false;
};
