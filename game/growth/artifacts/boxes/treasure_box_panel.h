/*
 * Declares the page that lists the treasure boxes and shows the holes, skills, attributes and
 * costs of one chosen box. The loaded boxes and the id of the choice are the state that the
 * private methods share. Drawing goes through refresh(), which a slot can call on request, with a
 * separate method for each part of the page.
 */
#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "growth/artifacts/boxes/treasure_box.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}
namespace Shenqi {
struct S_C_BoxPanel;
}
class AttributeRow;
class PubPowerData;
class TreasureBoxItemData;
class TreasureBoxPosItemData;
class TreasureBoxSkillItemData;
class TreasureBoxSkillPanelData;
struct ChangedItem;

// The page 宝匣 with the treasure boxes, which grow, learn skills, and hold god equipment.
class TreasureBoxPanelData : public CustomBehavior {
public:
    void UpgradeClick();  // raises the chosen box, or activates it
    void HelpClick();

    Ref<Grid> treasureBox_grid;
    Ref<TreasureBoxItemData> TreasureBoxItem_pref;
    Ref<Label> name_lbl, name2_lbl;
    Ref<TextureWidget> bigIcon_tex;
    Ref<Sprite> effectParent_tf;
    Ref<Node> power_tf;
    List<Ref<TreasureBoxPosItemData>> holes;
    Ref<Grid> skill_grid;
    Ref<TreasureBoxSkillItemData> TreasureBoxSkillItem_pref, mainSkill;
    Ref<TreasureBoxSkillPanelData> skillPanel;
    Ref<Grid> boxAttr_grid, inlayAttr_grid, matItem_grid;
    Ref<AttributeRow> attribute_pref;
    Ref<Node> noInlayAttrTips_tf, upgradeRP_go, maxLv_go;
    Ref<Sprite> upgrade_btn;
    Ref<Label> upgradeBtn_lbl;

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Box = treasureBoxes::Box;

    void GetTreasureBoxPanelData(const Ref<Shenqi::S_C_BoxPanel>& boxes);
    void itemsChanged(const ChangedItem& change);
    void choose(int32_t box);
    void openSkill(const Ref<Shenqi::SkillStruct>& skill);
    void refresh();
    // This and the next two take the box as an argument, so a caller can look it up once and give
    // the same one to each.
    void SetHoleData(const Box& box);
    void SetSkillData(const Box& box);
    void SetAttrDataAndConsume(const Box& box);
    Box chosen() const;

    List<Box> boxes_;
    // Stays 0 until a box is chosen.
    int32_t chosenId_ = 0;
    EffectSlot glow_{this};
    Ref<PubPowerData> powerData_;
    RefreshSlot redraw_{this, &TreasureBoxPanelData::refresh};
};
