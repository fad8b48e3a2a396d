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

// The tab of a race.
class PetFetterLeftItemData : public Component {
public:
    void show(const Ref<pet_raceDB>& race);
    void showChosen(bool isChosen);
    void Item_Click() { chosen(raceDB); }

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
