#pragma once

#include "net/client_requests.h"

namespace InterMsg {
struct InterItemPlusDef;
}

// Describes items in words, for tips that scripts lay out themselves. The texts hold colour marks,
// and "<br>" between their lines; a method that has nothing to say returns an empty text.
// `targetID` is the id of the player whose item it is, or -1 for the hero. The methods are defined
// in game/items/tip_texts/.
class ClientTipTexts : public ClientRequests {
public:
    using TipItem = Ref<InterMsg::InterItem>;
    using TipDef = Ref<InterMsg::InterItemDef>;
    using TipPlus = Ref<InterMsg::InterItemPlusDef>;
    using TipSections = Map<Text, Text>;

    // tip_forms.cpp: the sections of a whole tip, by their names. A plain material has none.
    TipSections ItemTip(const TipItem& item, const TipDef& item_define,
                        const TipItem& item_Icontrast, const TipDef& item_contrast,
                        bool ChangeColor, bool sell_price, bool strong, int32_t targetID);
    TipSections ItemTipDissipative(const TipItem& item, const TipDef& item_define, bool sell_price);
    TipSections ItemTipEquipment(const TipItem& item, const TipDef& item_define,
                                 const TipItem& item_Icontrast, const TipDef& item_contrast,
                                 bool ChangeColor, bool sell_price, bool strong, int32_t targetID);
    TipSections ItemTipGem(const TipDef& item_define, bool sell_price);
    Text makespan(const Text& cls, const Value& value);

    // common_lines.cpp: lines that any item may have.
    Text tip_make_name(const TipItem& item, const TipDef& def);
    // Puts "_" before each need.
    Text tip_make_need(const TipItem& item, const TipDef& def, bool addDuration);
    Text tip_make_duration(const TipItem& item);
    Text tip_make_validation(const TipItem& item);
    Text GetRemainTime(int32_t seconds);
    Text tip_make_weight(int32_t w);
    Text tip_make_flag(int32_t typeId, int32_t flag);
    Text tip_make_sell_price(const TipItem& item, const TipDef& def);
    // Reads "price" and "price_type" in `o`, and sets "DDcanbuy" in `dds` to whether the hero can
    // pay.
    Text tip_make_sell_price1(const TipItem& item, const TipDef& def, const ValueMap& o,
                              const ValueMap& dds);
    Text tip_make_desp(const TipDef& def);
    Text tip_make_dissipative1(const TipDef& def);
    Text tip_make_dissipative(const TipItem& item, const TipDef& def);

    // attribute_lines.cpp: blocks of several attributes.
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

    // value_lines.cpp: the line of one attribute. `domain` is the attribute's name, and `Contrast`
    // its value on the worn piece.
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

    // plus_lines.cpp: attributes that count only under a condition.
    bool is_equip_plus_attr_open(const TipItem& item, const TipDef& def, const TipPlus& plus);
    int32_t get_equip_plus_attr(const TipItem& item, const TipDef& def, const Text& att);
    Text tip_make_equip_plus_all(const TipItem& item, const TipDef& def);
    Text tip_make_equip_plus_one(const TipItem& item, const TipDef& def, const TipPlus& plus);
    Text tip_make_upgrade_activate(const TipItem& item, const TipDef& def, const TipPlus& plus);
    Text tip_make_equip_plus_attr(const Text& domain, int32_t _value, int32_t need_ok,
                                  const Text& unit);
    // For a range of values. Returns an empty text until a script replaces it.
    Text tip_make_equip_plus_attr2(const Text& domain, int32_t min, int32_t max, int32_t need_ok,
                                   const Text& unit);
    // Tells what strengthening adds to a worn position. `target` is another player's job, or 0 for
    // the hero.
    Text tip_make_equip_plus_all_BQ(const TipItem& item, const TipDef& def, int32_t Strengthenlevel,
                                    int32_t target);
    Text tip_make_equip_plus_LevelTip(const Text& domain, int32_t min, int32_t max,
                                      int32_t Strengthenlevel, const Map<int32_t, int32_t>& param);

    // worn_lines.cpp: texts that depend on what else the target wears.
    Text tip_make_equip_suit(const TipDef& itemDef, int32_t targetId);
    Text build_suit_equip_item(int32_t targetId, int32_t equipTypeID, int32_t sex);
    bool CheckNeedToBuildSuitEquip(int32_t typeId, int32_t sex);
    bool CheckIsSexCloth(int32_t typeId, int32_t sex);
    bool HasDressEquip(int32_t targetId, const TipDef& itemDef);
    Text make_equipment_tips(const TipItem& item, const TipDef& item_define, int32_t targetID);
    int32_t make_equipment_add(int32_t define, float flag);

    // hole_lines.cpp: gems and washed attributes. With the target -2, the gems are read from the
    // item itself.
    Text tip_make_gem_star(const TipItem& item, const TipDef& interItemDef, int32_t targetID);
    Text tip_make_wash_attribute(const TipItem& item, const TipDef& interItemDef);
    Text tip_make_wash_attribute_impl(int32_t add, int32_t flags);
};
