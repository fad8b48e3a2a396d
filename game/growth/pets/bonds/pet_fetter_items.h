#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

namespace Slave {
struct FetterSlaveNode;
struct FetterStarNode;
}
namespace engine {
class Grid;
}
class AttributeRow;
struct pet_baseDB;
struct pet_raceDB;
struct pet_skillDB;

// The tab of a race of pets.
class PetFetterLeftItemData : public Component {
public:
    void show(const Ref<pet_raceDB>& race);
    void showChosen(bool isChosen);
    void Item_Click();

    Callback<Ref<pet_raceDB>> chosen;
    Ref<pet_raceDB> raceDB;

    Ref<TextureWidget> icon_tex;
    Ref<Label> title_lbl;
    Ref<Sprite> btn_spr, redPoint_spr;
};

// A pet that belongs to a fetter, which the pages call a bond.
class PetFetterSlaveItemData : public Component {
public:
    void show(const Slave::FetterSlaveNode& pet, bool isLast);
    void IconClick();  // shows the tip of the pet's egg

    Ref<TextureWidget> icon_tex;
    Ref<Sprite> frame_spr;
    Ref<Label> petName_lbl;
    Ref<Node> plus_go;

private:
    Ref<pet_baseDB> mPetDb;
};

// A skill that a pet has through a fetter. Only scripts show such skills.
class PetFetterSkillItemData : public Component {
public:
    // Shows the skill at skillLv, or at level 1 if that is 0. It is active if lv, the level of the
    // fetter, is at least 1.
    void SetData(int32_t petId, int32_t skillType, int32_t skillLv, int32_t lv);
    void ClickSkill();

    Ref<Sprite> mainSkillIcon_spr;
    Ref<Node> click_spr, lock_spr, status_go;

private:
    int32_t mSkillId = 0, mSkillLv = 0;
    bool isKnown = false, isActive = false;
};

// A fetter with its pets, what they give together, and the price of its next level.
class PetFetterRightItemData : public BQBaseData {
public:
    void show(int32_t race, const Slave::FetterStarNode& fetter);
    void showRaised(const Slave::FetterStarNode& fetter);
    bool isFetter(int32_t race, int32_t star) const { return race == mTypeID && star == mStar; }
    void LevelBtnClick();

    Ref<Label> title_lbl, level_lbl, lvBtn_lbl;
    Ref<Grid> slaveItems_grid, attr_grid;
    Ref<PetFetterSlaveItemData> PetFetterSlaveItem_pref;
    Ref<AttributeRow> PetFetterAttrItem_pref;
    Ref<Sprite> lvBtn_spr, lvEff_spr;
    Ref<Node> itemParent_tf, fullLv_go;

protected:
    void onCreate() override;

private:
    void showGlow();  // lets the button glow if the fetter can be raised

    int32_t mTypeID = 0, mStar = 0;
    int32_t CostTypeID = 0, CostNum = 0;
    bool mActive = false;  // the player has all its pets, with enough stars
    EffectSlot glow{this}, raised{this};
};
