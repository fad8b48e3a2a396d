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

// The tab of a race.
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

// One of the pets that a fetter takes.
class PetFetterSlaveItemData : public Component {
public:
    void show(const Slave::FetterSlaveNode& pet, bool isLast);
    void IconClick();  // tells of its egg

    Ref<TextureWidget> icon_tex;
    Ref<Sprite> frame_spr;
    Ref<Label> petName_lbl;
    Ref<Node> plus_go;

private:
    Ref<pet_baseDB> mPetDb;
};

// A skill that a pet has through a fetter, for scripts that show some.
class PetFetterSkillItemData : public Component {
public:
    // The skill at its level, or at the first; active from level 1 of the fetter on.
    void SetData(int32_t petId, int32_t skillType, int32_t skillLv, int32_t lv);
    void ClickSkill();

    Ref<Sprite> mainSkillIcon_spr;
    Ref<Node> click_spr, lock_spr, status_go;

private:
    int32_t mSkillId = 0, mSkillLv = 0;
    bool isKnown = false, isActive = false;
};

// A fetter: its pets, what they give together, and the price of its next level.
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
    void showGlow();  // on a button that would work

    int32_t mTypeID = 0, mStar = 0;
    int32_t CostTypeID = 0, CostNum = 0;
    bool mActive = false;  // all its pets are there
    EffectSlot glow{this}, raised{this};
};
