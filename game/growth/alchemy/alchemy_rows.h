#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

namespace alchemy {
struct ScheduleStruct;
}
struct alchemy_base_infoDB;

// An elixir in the list.
class AlchemyItemData : public Component {
public:
    void SetDB(const alchemy_base_infoDB& row);
    void show(bool isLocked, bool isChosen, bool isRed);
    void ClickItem();

    int32_t id = 0;
    Ref<Sprite> icon_spr;
    Ref<Label> name_lbl;
    Ref<Node> redPoint_spr, lock_go, select_go;
    Callback<int32_t> chosen;  // by its id
};

// A medicine soul around the furnace, and how much of it the elixir has taken.
class AlchemySpiritItemData : public Component {
public:
    void SetInfo(const Ref<alchemy::ScheduleStruct>& soul);

    Ref<Node> itemParent_tf;
    Ref<Label> num_lbl;
    Ref<Sprite> effectParent_tf;

private:
    int32_t itemID = -1, used = 0;
    EffectSlot upEffect{this};
};
