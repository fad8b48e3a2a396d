#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"

namespace engine {
class Label;
class Sprite;
}
struct ChangedItem;

// The page for the fusion of equipment, with one tab for the hero's and one for that of pets.
class UpEquipPanelData : public CustomBehavior {
public:
    // The parameter is a held item for the panel that opens first, or nothing.
    void Init(const Value& param) override;
    void EquipTagClick();
    void PetTagClick();

    Ref<Node> equipTagRP_go, roleEquip_go, petTagRP_go, petEquip_go;
    Ref<Sprite> equipTag_spr, petTag_spr;
    Ref<Node> GodEquipPanel_pref, PetEquipUpPhasePanel_pref;
    Ref<Node> closed_go;  // shown in the place of a panel that this version lacks
    Ref<Label> closed_lbl;

protected:
    void onCreate() override;

private:
    void showTab(bool isPets);
    void host(Ref<CustomBehavior>& panel, const Ref<Node>& parent, const Ref<Node>& blueprint);
    void CheckRoleEquipRedPoint();
    void CheckPetEquipRedPoint();
    void Process_Item_Change(const ChangedItem& change);

    Ref<CustomBehavior> godEquipPanel, petEquipPanel;
    Value initParam;
    RoutineSlot DelayCheckRoleEquipRedPointCor{this}, DelayCheckPetEquipRedPointCor{this};
};
