#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
class Toggle;
}
class MountAndWingData;

// A grade of the mount, as the panel of mounts and wing shows it.
struct MountData : Object {
    Text Name;
    int32_t mMountTypeId = 0;  // an item, whose quality colours the row
    int32_t mMountID = 0;
    int32_t facade = 0;
    int32_t mMountLife = 0, mMountAttack = 0, mMountAttackMax = 0;
    int32_t mMountDefense = 0, mMountDefenseMax = 0;
    int32_t mMountMagicDefense = 0, mMountMagicDefenseMax = 0;
    int32_t mMountSpeed = 0, mMountPower = 0, mMountStar = 0, mMountPhase = 0;
    float mMountExp = 0, mMountExpMax = 0;
};

class MountAndWingItem : public Component {
public:
    void SetData(const Ref<MountData>& mount);
    void SetQuality(int32_t quality);
    void Select();
    void UnSelect();
    void OnClick();

    Ref<MountAndWingData> controller;
    int32_t mMountID = 0;
    Text EffectColor;
    Ref<TextureWidget> ItemTexture;
    Ref<Sprite> ItemSprite, ItemEffect;
    Ref<Label> name_lbl;
    Ref<Node> frame;
};

// One label for each basic attribute.
class MountAttributeLabels : public Component {
public:
    Ref<Label> life, min_attack, max_attack, min_adefend, max_adefend, min_mdefend, max_mdefend;
};

class FightDesp : public Component {
public:
    Ref<Label> min, max;
};

// The panel that shows the mounts and the wing side by side. It only tells its logic object what
// happens, so that scripts can replace that object.
class MountAndWingData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void OnStart() override;
    void WingLevelUp();
    void Close_Guide();
    void Up();
    void OnkeyUp();
    void SelectVcoin(const Ref<Toggle>& box);
    void OnHelpClick();
    void MountOnekeyUp();
    void LevelUp();
    void CreatMount();
    void MountItem_Click(int32_t mountID);

    Ref<Label> title;
    Ref<Sprite> model_tf;  // where the chosen mount stands
    Ref<Sprite> level;
    Ref<Grid> scrollGrid;
    Ref<MountAndWingItem> mountItemBlueprint;
    Ref<MountAttributeLabels> attrLabels, attrUpLabes;
    List<Ref<Node>> attrUpIcons;
    Ref<FightDesp> fdesp;
    Ref<Node> LevelUpButton, TeXiao;
    Ref<Node> levelupWing, needContent;
    Ref<Label> labelWingLevelupDesc;
    Ref<Node> wingNeedItem1, wingNeedItem2, wingNeedItem3;  // the parents of the icons
    Ref<Label> wingNeedName1, wingNeedName2, wingNeedName3;
    Ref<Label> wingNeedNumber1, wingNeedNumber2, wingNeedNumber3;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void tellParam(const char* event, const Value& param);
};
