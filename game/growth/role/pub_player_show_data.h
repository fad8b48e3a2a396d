#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "net/changed_item.h"

class AttrButeTipData;
class EquipGemBar;
class PubPowerData;
class RoleEquipData;
struct PubPlayerShowParam;

// A character's card: his equipment around his figure, his fight power, VIP level and realm, and
// the buttons to the goals for all of his equipment. UIMsgReceive copies the card from its
// blueprint.
class PubPlayerShowData : public BQBaseData {
public:
    void Init(const Ref<PubPlayerShowParam>& param);
    void SetPower(int64_t power);
    void SetVipLevel(int32_t level);
    void SetBoundary();  // shows the character's realm

    void VipClick();
    void TitleClick();
    void RebornClick();
    void BoundaryClick();
    void OnClickGoGem();
    void OnClickGoStrong();
    void OnClickGoRefine();

    Ref<Grid> equip_grid, gem_grid, entry_grid;
    Ref<RoleEquipData> slotBlueprint;
    Ref<EquipGemBar> gemBarBlueprint;
    Ref<Node> goalBlueprint, pubPower_pref;
    Ref<Node> top_go, down_go, modelBg_go, power_tf;
    Ref<Label> vip_lbl, boundary_lbl;
    List<Ref<Node>> entries;        // buttons to titles, rebirth, realm and VIP level
    List<Ref<Node>> redPointTrans;  // the red points on these buttons

protected:
    void onCreate() override;
    void onEnable() override;

private:
    bool isOwn() const;
    void showEquipment();
    void showEntries();
    void showSlots();
    void OnItemChange(const ChangedItem& change);
    void OnPieceChange();
    void OnAttributes();
    void OnRealm(uint32_t object);
    void FreshRedPoint();
    void showGoal(int32_t kind);

    Ref<PubPlayerShowParam> playerShowParam;
    Ref<PubPowerData> powerData;
    Ref<AttrButeTipData> attriButeTip;
    RefreshSlot redraw{this, &PubPlayerShowData::showSlots};
};
