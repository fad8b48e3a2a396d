#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace BossTarget {
struct LotteryRecordNode;
}
namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
struct BossTargetTreasureDB;

// The cost of a draw: `draws` at once take `count` of `item`.
struct TreasureCost {
    int32_t draws, item, count;
};
std::vector<TreasureCost> costsOf(const BossTargetTreasureDB& pool);

// The tab of a pool. It has a red point while the player can pay for a draw.
class BossTargetTreasureTagItemData : public Component, public Listener {
public:
    void InitData(const Ref<BossTargetTreasureDB>& pool);
    void Select(bool isOn);
    void ItemClick();
    const Ref<BossTargetTreasureDB>& GetDB() const;

    Callback<> clicked;
    Ref<Sprite> ground_btn;
    Ref<Label> name_lbl;
    Ref<Node> redPoint_go;

protected:
    void onCreate() override;

private:
    void CheckRedPoint();

    Ref<BossTargetTreasureDB> dbData;
};

// A cell of the ring.
class BossTargetTreasureAwardItemData : public Component {
public:
    void InitData(const Text& entry);  // "1001;5;0;0;1", whose last number marks a great prize
    void SetSelectShow(bool isOn);
    bool isLit() const;

    Ref<Node> item_tf, bigMark_go, light_go;
};

class BossTargetTreasureLogItemData : public Component {
public:
    void InitDesc(const Ref<BossTarget::LotteryRecordNode>& record);

    Ref<Label> desc_lbl;
};
