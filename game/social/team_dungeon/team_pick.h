#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"

namespace TeamPickUp {
struct sPickInfos;
struct sPickItemInfo;
struct sRemoveItem;
}

// An item that the team rolls for. Who doesn't choose in time rolls.
class TeamPickItemData : public Component {
public:
    void SetItem(const Ref<TeamPickUp::sPickItemInfo>& roll);
    void Pick();
    void GiveUp();

    Ref<Label> name_lbl;
    Ref<ScaleTween> bar_tweenScale;
    Ref<Node> itemParent_tf;
    Ref<TeamPickUp::sPickItemInfo> mInfo;

private:
    void answer(int32_t choice);

    RoutineSlot autoPick{this};
};

// The rolls that are open; it closes with the last one.
class TeamPickData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the first offer
    void MakeItems(const Ref<TeamPickUp::sPickInfos>& offer);
    void RemoveItem(const Ref<TeamPickUp::sRemoveItem>& finished);
    void ClosePanel();

    Map<int32_t, Ref<TeamPickItemData>> cacheItems;  // by the roll's key
    Ref<Node> TeamPickPanelItem_pref;
    Ref<Grid> ItemParent_grid;

protected:
    void onCreate() override;
};
