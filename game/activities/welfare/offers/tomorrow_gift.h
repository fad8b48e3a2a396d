#pragma once

#include "core/custom_behavior.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}

// Promises what the next day in the game will bring. The main screen opens it from an icon.
class fifteenDayNoticeData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the day
    void Close();

    Ref<Sprite> effParent_spr, modeParent_spr;
    Ref<TextureWidget> showTexture_tex;  // shown instead of a model
    Ref<Label> buttonTitle_lbl, topTitle_lbl;
    Ref<Grid> mItemParent;

    int32_t mDay = 0;

protected:
    void onStart() override;

private:
    void InitData();
    void CreateItem(const Text& rewards);
    void CreateModeOrTex();
    void CreateEff();
    void DoAniEnd();
    void showPicture(const Text& name);
    void showModel(int32_t id);

    EffectSlot rays{this};
};

// Tells of gifts that only some players get.
class ZhuanshufuliPanelData : public CustomBehavior {
public:
    void CloseClick();
};
