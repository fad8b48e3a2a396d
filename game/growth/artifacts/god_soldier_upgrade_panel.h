#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
class TextureWidget;
}
class AttributeRow;
class InscriptionItemData;
class InscriptionPosItemData;
class PubPowerData;
class UI3DModel;
struct ChangedItem;
struct GodEquipStrongDB;

enum class GodSoldierUpgradeTagType { Upgrade = 1, Inscription };

// A place for a god soldier, with how far it has been strengthened.
class GodSoldierUpgradeItemData : public BQBaseData {
public:
    void show(int32_t equipPos, GodSoldierUpgradeTagType tag, bool isChosen);
    void Click();

    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, phase_lbl;
    Ref<Node> select_go, redPoint_go;
    Callback<int32_t> choose;

private:
    int32_t equipPos_ = 0;
};

// The page 锻兵, which strengthens worn god soldiers and sets inscriptions into them.
class GodSoldierUpgradePanelData : public CustomBehavior {
public:
    using Tag = GodSoldierUpgradeTagType;

    void Init(const Value& param) override;  // `param` is the function id of one of the two tabs
    void UpgradeTagClick();
    void InscriptionTagClick();
    void UpgradeClick();
    void UpgradeHelpClick();
    void InscriptionHelpClick();

    // These act on the slot that the player has tapped.
    void TipsUpgradeClick();
    void OneKeyFusionClick();
    void TakeOffClick();
    void CloseTipsClick();

    Ref<Sprite> upgradeTag_spr, inscriptionTag_spr;
    Ref<Node> upgradeTagRp_go, inscriptionTagRp_go;
    Ref<Grid> soldier_grid;
    Ref<GodSoldierUpgradeItemData> soldier_pref;
    Ref<Node> power_tf, noWear_go, upgradePage_go, inscriptionPage_go;

    Ref<Sprite> model_spr, upgrade_btn;
    Ref<Label> name_lbl, level_lbl, desc_lbl, phaseTips_lbl;
    Ref<Grid> attr_grid, mat_grid;
    Ref<AttributeRow> attr_pref;
    Ref<Node> maxLv_go;

    List<Ref<InscriptionPosItemData>> slots;
    Ref<ScrollView> slots_sv;
    Ref<Node> tipsPanel_go, noIns_go;
    Ref<ScrollView> ins_sv;
    Ref<Grid> ins_grid;
    Ref<InscriptionItemData> ins_pref;
    Ref<Sprite> tipsUpgrade_btn, oneKeyFusion_btn, takeOff_btn;

protected:
    void onCreate() override;

private:
    void redrawSoon();
    void itemsChanged(const ChangedItem& change);
    void showTag(Tag tag);
    void choosePlace(int32_t equipPos);
    void chooseSlot(int32_t number);
    void setInscription(int32_t inscription);
    void refresh();
    void showStrength();
    void showCosts(const Ref<GodEquipStrongDB>& row);
    void showInscriptions();
    void ShowInsItemInBag();
    Ref<InscriptionPosItemData> chosenSlot() const;

    Tag tag_ = Tag::Upgrade;
    int32_t place_ = 0;  // where the chosen god soldier is worn
    std::optional<int32_t> slot_;
    Ref<PubPowerData> power_;
    Ref<UI3DModel> model_;
    int32_t shownModel_ = 0;
    RefreshSlot redraw_{this, &GodSoldierUpgradePanelData::refresh};
};
