#pragma once

#include "items/cells/item_param.h"
#include "ui/panels/view_logic.h"

namespace engine {
class BoxCollider;
class Label;
}

// The common item icon. Panels get one from item_cells.h, or from UIMsgReceive::CreatPubItem.
class PubItemInitData : public Component {
public:
    static Ref<Node> blueprint();
    // Returns none if `param` has no parent.
    static Ref<PubItemInitData> createFor(const Ref<ItemParam>& param);

    void Create(const Ref<ItemParam>& param);  // fills the icon, for the first time or again
    void PlayEffect(const Text& effectName);   // ends the effect before it
    void ScaleToMin();                         // the end of popping up
    void ScaleOver();
    void StopTweens();
    void CreateGodHoodEffect();
    void DelayCreateGodHoodEffect();

    void On_Click();
    bool isPairedWith(const Object* logic) const { return typeObj == logic; }

    Ref<Sprite> mQua;        // the frame
    Ref<Sprite> ItemEffect;  // the frame's glow
    Ref<TextureWidget> ItemTex;
    Ref<BoxCollider> mCollider;
    Ref<Label> itemName_lbl;
    Ref<Node> mNumObj, mUpgradeObj, mLevelObj, VIPobj;
    Ref<Label> mNumLabel, mUpgradeLabel, mLevelLabel, VIPLabel;
    Ref<Node> mStarObj;  // its children are the stars
    Ref<Sprite> mTag;    // marks the item as better, worse or forbidden
    Ref<Node> mBind, Biaoqian;
    Ref<Sprite> ItemEffectParent;
    Ref<Label> fashionstate_lbl, fashiontype_lbl;

    Ref<ItemParam> itemParam;
    Text tryPlayEffectName;
    DataCallLogic LogicOnDestroy, LogicCreate, LogicOn_Click, LogicScaleToMin, TryPlayEffect,
        LogicCreateGodHoodEffect;

protected:
    void onCreate() override;
    void onEnable() override;
    void onDestroy() override;

private:
    void pairWithLogic();

    Ref<Object> typeObj;
};
