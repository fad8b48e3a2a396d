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
    static Ref<PubItemInitData> createFor(const Ref<ItemParam>& param);  // none without a parent

    void Create(const Ref<ItemParam>& param);  // fills it, also anew
    void PlayEffect(const Text& effectName);   // one at a time
    void ScaleToMin();                         // the end of popping up
    void ScaleOver();
    void StopTweens();
    void CreateGodHoodEffect();
    void DelayCreateGodHoodEffect();

    void On_Click();

    Ref<Sprite> mQua;        // the frame
    Ref<Sprite> ItemEffect;  // its glow
    Ref<TextureWidget> ItemTex;
    Ref<BoxCollider> mCollider;
    Ref<Label> itemName_lbl;
    Ref<Node> mNumObj, mUpgradeObj, mLevelObj, VIPobj;
    Ref<Label> mNumLabel, mUpgradeLabel, mLevelLabel, VIPLabel;
    Ref<Node> mStarObj;  // its children are the stars
    Ref<Sprite> mTag;    // better, worse or forbidden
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
