#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/label.h"

namespace InterMsg {
struct InterItem;
}

// One of the nine places for balls of a dragon god.
class DragonBallPlaceData : public Component {
public:
    void show(int32_t number, const Text& name, const Ref<InterMsg::InterItem>& worn,
              bool isRed);  // whether the bag holds a better one
    void PlaceClick();

    Ref<Node> item_tf, wear_btn, redPoint_go;
    Ref<Label> name_lbl;
    int32_t emptyIcon = 0;     // the item that the place shows in grey while no ball is worn
    Callback<int32_t> chosen;  // gets the place's number

private:
    int32_t place = 0;
};

// A ball of the bag. While balls are chosen to be decomposed, a tap anywhere on it ticks it.
class DragonBallBagItemData : public Component {
public:
    using Ball = Ref<InterMsg::InterItem>;

    void show(const Ball& ball, bool isBetter, bool isChoosing, bool isTicked);
    void GouClick();

    Ref<Node> item_tf, jianTou_spr, gou_spr, gou_btn;
    Ball selfInterItem;
    Callback<Ball> tapped;
};
