#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Label;
class Material;
class Slider;
class Sprite;
class TextureWidget;
}

// Lets the player choose how many pieces of an item are meant, from 1 to all.
class SelectNumberPanel : public Component {
public:
    using OnEnterCallBack = Callback<int32_t>;

    static Ref<SelectNumberPanel> Create(const Ref<Node>& blueprint, const Text& title,
                                         const Text& descption, int32_t maxNumber,
                                         int32_t nowNumber, const Ref<Material>& icon,
                                         const Text& effectColor, const Ref<Node>& parent,
                                         const OnEnterCallBack& callback);

    Ref<Label> title, descption, number;
    Ref<TextureWidget> itemIcon;
    Ref<Sprite> itemEffect;  // the frame of the item's quality
    Ref<Slider> slider;
    int32_t nowNumber = 0, maxNumber = 0;
    OnEnterCallBack CALLBACK;

    void OnAdd();
    void OnCut();
    void OnValueChange();
    void OnEnter();
    void OnClose();

protected:
    void onStart() override;

private:
    void refresh();
};
