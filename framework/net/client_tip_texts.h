#pragma once

#include "net/client_requests.h"

namespace InterMsg {
struct InterItemPlusDef;
}

// Describes items in words, for the tips that scripts lay out themselves. Texts carry colour marks,
// and "<br>" between their lines; a builder with nothing to say gives the empty text. A target is a
// player on the map, or -1 for the hero. The bodies stand in game/items/tip_texts/.
class ClientTipTexts : public ClientRequests {
public:
    using TipItem = Ref<InterMsg::InterItem>;
    using TipDef = Ref<InterMsg::InterItemDef>;
    using TipPlus = Ref<InterMsg::InterItemPlusDef>;
    using TipSections = Map<Text, Text>;

    // tip_forms.cpp: the sections of a whole tip by their names; none for a plain material.
    TipSections ItemTip(const TipItem& item, const TipDef& item_define,
                        const TipItem& item_Icontrast, const TipDef& item_contrast,
                        bool ChangeColor, bool sell_price, bool strong, int32_t targetID);
    TipSections ItemTipDissipative(const TipItem& item, const TipDef& item_define, bool sell_price);
    TipSections ItemTipEquipment(const TipItem& item, const TipDef& item_define,
                                 const TipItem& item_Icontrast, const TipDef& item_contrast,
                                 bool ChangeColor, bool sell_price, bool strong, int32_t targetID);
    TipSections ItemTipGem(const TipDef& item_define, bool sell_price);
    Text makespan(const Text& cls, const Value& value);

    // common_lines.cpp
    Text tip_make_name(const TipItem& item, const TipDef& def);
    Text tip_make_need(const TipItem& item, const TipDef& def, bool addDuration);  // each after "_"
    Text tip_make_duration(const TipItem& item);
    Text tip_make_validation(const TipItem& item);
    Text GetRemainTime(int32_t seconds);
    Text tip_make_weight(int32_t w);
    Text tip_make_flag(int32_t typeId, int32_t flag);
    Text tip_make_sell_price(const TipItem& item, const TipDef& def);
    // For the "price" and "price_type" of `o`; "DDcanbuy" of `dds` tells whether he can pay.
    Text tip_make_sell_price1(const TipItem& item, const TipDef& def, const ValueMap& o,
                              const ValueMap& dds);
    Text tip_make_desp(const TipDef& def);
    Text tip_make_dissipative1(const TipDef& def);
    Text tip_make_dissipative(const TipItem& item, const TipDef& def);

    // attribute_lines.cpp: blocks.
    Text tip_make_equip_base(const TipItem& item, const TipDef& def, const TipItem& item_Icontrast,
                             const TipDef& item_contrast, bool ChangeColor, int32_t targetId);
    Text make_gem_base_tip(const TipDef& item_define);
    Text tip_make_equip_ComatEffectiveness(const TipItem& item, const TipDef& def,
                                           const TipItem& item_Icontrast,
                                           const TipDef& item_contrast, bool ChangeColor);
    Text tip_make_equip_ShenQi(const TipDef& def);
    Text tip_make_crite(const TipItem& item);
    Text tip_make_upgrade_star(const TipItem& item);
    Text tip_make_equip_jiping(const TipItem& item, const TipDef& def);
    Text tip_make_equip_upgrade(const TipItem& item, const TipDef& def);

    // value_lines.cpp: one attribute. `domain` is its name, `Contrast` the worn piece's value.
    Text tip_make_equip_base_base(const Text& domain, int32_t min, int32_t min_add, int32_t max,
                                  int32_t _add, int32_t plus, const Text& useColor);
    Text tip_make_equip_contrastColor(const Text& domain, int32_t min, int32_t min_add, int32_t max,
                                      int32_t _add, int32_t plus, float Contrast,
                                      const Text& useColor);
    Text tip_make_equip_base_adv(const Text& useColor, const Text& domain, int32_t _value,
                                 int32_t _add, const Text& unit, int32_t plus, int32_t washadd);
    Text tip_make_equip_base_adv_contrastColor(const Text& useColor, const Text& domain,
                                               int32_t _value, int32_t _add, float Contrast,
                                               const Text& unit, int32_t plus, int32_t washadd);
    Text tip_make_equip_base_adv_for_luck_weapon(const Text& useColor, const Text& domain,
                                                 int32_t _value, int32_t _add, const Text& unit,
                                                 int32_t plus, int32_t washadd);
    Text tip_make_equip_base_adv_contrastColor_for_luck_weapon(const Text& useColor,
                                                               const Text& domain, int32_t _value,
                                                               int32_t _add, float Contrast,
                                                               const Text& unit, int32_t plus,
                                                               int32_t washadd);
    Text tip_make_equipment_base_base(const Text& domain, int32_t min, int32_t min_add, int32_t max,
                                      int32_t _add, const Text& useColor);
    Text tip_make_equipment_base_adv(const Text& useColor, const Text& domain, int32_t _value,
                                     int32_t _add, const Text& unit, int32_t plus, int32_t washadd);
    Text tip_make_euqip_base_adv_2_param(const Text& param1, int32_t value1, const Text& param2,
                                         int32_t value2, const Text& param3);
    Text tip_make_equip_base_Effectiveness(const Text& domain, int32_t _value, int64_t _add,
                                           int64_t contrast_value, int64_t contrast_add,
                                           bool ChangeColor);
    Text tip_make_equip_jiping_base(const Text& domain, int32_t _value);
    Text tip_make_equip_upgrade_base(const Text& domain, int32_t _value);

    // plus_lines.cpp: attributes that open on a condition.
    bool is_equip_plus_attr_open(const TipItem& item, const TipDef& def, const TipPlus& plus);
    int32_t get_equip_plus_attr(const TipItem& item, const TipDef& def, const Text& att);
    Text tip_make_equip_plus_all(const TipItem& item, const TipDef& def);
    Text tip_make_equip_plus_one(const TipItem& item, const TipDef& def, const TipPlus& plus);
    Text tip_make_upgrade_activate(const TipItem& item, const TipDef& def, const TipPlus& plus);
    Text tip_make_equip_plus_attr(const Text& domain, int32_t _value, int32_t need_ok,
                                  const Text& unit);
    Text tip_make_equip_plus_attr2(const Text& domain, int32_t min, int32_t max, int32_t need_ok,
                                   const Text& unit);  // of a range: for scripts to fill
    // What strengthening adds to a worn position. `target` is another player's job, or 0.
    Text tip_make_equip_plus_all_BQ(const TipItem& item, const TipDef& def, int32_t Strengthenlevel,
                                    int32_t target);
    Text tip_make_equip_plus_LevelTip(const Text& domain, int32_t min, int32_t max,
                                      int32_t Strengthenlevel, const Map<int32_t, int32_t>& param);

    // worn_lines.cpp: what depends on the other things that the target wears.
    Text tip_make_equip_suit(const TipDef& itemDef, int32_t targetId);
    Text build_suit_equip_item(int32_t targetId, int32_t equipTypeID, int32_t sex);
    bool CheckNeedToBuildSuitEquip(int32_t typeId, int32_t sex);
    bool CheckIsSexCloth(int32_t typeId, int32_t sex);
    bool HasDressEquip(int32_t targetId, const TipDef& itemDef);
    Text make_equipment_tips(const TipItem& item, const TipDef& item_define, int32_t targetID);
    int32_t make_equipment_add(int32_t define, float flag);

    // hole_lines.cpp: gems and washing. The target -2 takes the gems from the item itself.
    Text tip_make_gem_star(const TipItem& item, const TipDef& interItemDef, int32_t targetID);
    Text tip_make_wash_attribute(const TipItem& item, const TipDef& interItemDef);
    Text tip_make_wash_attribute_impl(int32_t add, int32_t flags);
};
