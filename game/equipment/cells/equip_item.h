#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "equipment/common/item_box.h"

// A cell that shows one piece of equipment, of the hero or of another player. A tap shows its tip.
class EquipItem : public Component {
public:
    void Init();
    void SetEquipInfo(const Ref<InterMsg::InterItem>& it, int32_t targetID);
    void SetEquipInfo(const Ref<InterMsg::InterItem>& it);
    void SetEquipInfo(int32_t typeId);
    void SetQuality(int32_t quality);
    void ShowUpgrade();
    void ShowXiexia();
    void ClearData();

    void ClickHandler();
    void Xiexiahandler();  // takes the piece off

    Ref<Sprite> quality;
    Ref<TextureWidget> icon;
    Ref<Node> characterTip;  // a caption that is shown while the cell is empty
    Ref<Node> mUpgradeObj, mLevelObj;
    Ref<Label> mUpgradeLabel, mLevelLabel;

    Event<Ref<EquipItem>> clickHandler;
    Ref<InterMsg::InterItem> interItem;
    int32_t mTypeId = 0;
    int32_t targetID = -1;  // the player who wears the piece, or -1 for the hero
    Text EffectColor;
    bool isEmpty = true;
    bool xiexia = false;  // whether the cell offers to take the piece off
};

// A notice about equipment, which is shown for half a minute.
class EquipTips : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the text
    void ShowEquipTips(const Text& text);
    void CloseShowEquipTips();

    Ref<Label> EquipTipLabel;

private:
    RoutineSlot closing{this};
};
