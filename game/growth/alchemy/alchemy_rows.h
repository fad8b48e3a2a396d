#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

namespace alchemy {
struct ScheduleStruct;
}
class PubPercentageData;
struct alchemy_base_infoDB;

// An elixir in the list.
class AlchemyItemData : public Component {
public:
    void SetDB(const alchemy_base_infoDB& row);
    void show(bool isLocked, bool isChosen, bool isRed);
    void ClickItem();

    // For scripts: these show how far the elixir has come, as a number and as a globe that fills.
    void SetPercentage(int32_t percent);
    void SetEffectPercentage(int32_t percent);
    void LoadEffect();  // shows the globe empty, in purple

    int32_t id = 0;
    Ref<Label> percent_lbl;
    Ref<Node> effectParent_tf;
    Ref<PubPercentageData> Go_PercentagePre;
    Ref<Sprite> icon_spr;
    Ref<Label> name_lbl;
    Ref<Node> redPoint_spr, lock_go, select_go;
    Callback<int32_t> chosen;  // gets the elixir's id

private:
    Ref<PubPercentageData> mPercentageData;
};

// A medicine soul around the furnace, and how much of it the elixir has taken.
class AlchemySpiritItemData : public Component {
public:
    void SetInfo(const Ref<alchemy::ScheduleStruct>& soul);
    // For scripts: shows a picture from data/CommonTex in the given size.
    void LoadTex(int32_t width, int32_t height, const Ref<TextureWidget>& texture,
                 const Text& name);

    Ref<Node> itemParent_tf;
    Ref<Label> num_lbl;
    Ref<Sprite> effectParent_tf;

private:
    int32_t itemID = -1, used = 0;
    EffectSlot upEffect{this};
};
