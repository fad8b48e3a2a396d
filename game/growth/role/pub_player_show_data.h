#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/list.h"
#include "net/changed_item.h"

class AttrButeTipData;
class EquipGemBar;
class RoleEquipData;
struct PubPlayerShowParam;

// What the hero wears, around his figure, and the goals for all of it. UIMsgReceive copies it from
// its blueprint.
class PubPlayerShowData : public BQBaseData {
public:
    void Init(const Ref<PubPlayerShowParam>& param);

    void ShowGemGoal();
    void ShowStrengthGoal();
    void ShowAdvanceGoal();

    Ref<Grid> equip_grid, gem_grid;
    Ref<RoleEquipData> slotBlueprint;
    Ref<EquipGemBar> gemBarBlueprint;
    Ref<Node> goalBlueprint;

protected:
    void onCreate() override;

private:
    void OnItemChange(const ChangedItem& change);
    void showSlots();
    void showGoal(int32_t kind);

    Ref<AttrButeTipData> attriButeTip;
    RefreshSlot redraw{this, &PubPlayerShowData::showSlots};
};
