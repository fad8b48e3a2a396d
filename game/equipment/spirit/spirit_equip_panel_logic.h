#pragma once

#include "core/model_manager.h"

namespace InterMsg {
struct InterItem;
struct InterItemDef;
}

namespace LogicLibrary {

// Spirit equipment: each piece has attributes of its own, and adds a share of the ordinary piece
// that is worn in the slot it belongs to.
class SpiritEquipPanelLogic : public ModelBase {
public:
    using InterItem = InterMsg::InterItem;
    using InterItemDef = InterMsg::InterItemDef;

    static List<int32_t> spiritEquipPos;  // where its eight pieces are worn

    // spirit_power.cpp
    int32_t ChangeSpiritEquipPos(int32_t pos);  // the ordinary slot: -4 for 6004
    int32_t GetRefineId(int32_t subType, int32_t phase, int32_t quality, int32_t purify);
    int64_t GetSpiritEquipPower(const Ref<InterItem>& item, bool isBase);  // the base is unpurified
    int64_t GetSpiritEquipBasicCom(const Ref<InterItemDef>& def);          // without the share
    int32_t GetSpiritEquipAttrValue(int32_t spiritPos, float scale, int32_t attrType);
    int32_t GetInterItemAttrValue(const Ref<InterItemDef>& def, int32_t attrType);
    int64_t GetSpiritEquipAttrFixedValue(int32_t baseAttrType, int32_t fixedAttrType,
                                         int64_t fixAttrValue);

    // The texts of its tip.
    List<Text>
    GetTipSpiritEquipAttrDesp(const Ref<InterItem>& it);  // the shares, and what they give
    Text GetTipSpiritEquipBasicAttr(const Ref<InterItemDef>& def, const Ref<InterItem>& interItem);
    Text GetTipSpiritEquipSpecialAttr(const Ref<InterItemDef>& def,
                                      const Ref<InterItem>& interItem);
    static Text GetSpiritEquipQualityStr(int32_t quality);
};

}
