/*
 * Puts the whole tip of an item together as named sections. ItemTip picks the form: one for a bare
 * definition, one for dissipative items and one for equipment, gem stones, amulets and the
 * Isshenqi types. The forms call the builders of the single texts and store the results under keys
 * such as "Name" or "Desp". Some sections are stored empty and others are left out altogether, so
 * a reader of the tip must cope with both.
 */
#include "core/global.h"
#include "items/equip_util.h"
#include "items/tip_texts/prompt_string.h"
#include "items/tip_texts/tip_words.h"
#include "net/client_tip_texts.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

using namespace InterMsg;
using TipSections = ClientTipTexts::TipSections;

// Keeps a heading from standing alone: builders return an empty text when they have nothing to
// tell, and that drops the heading as well.
static Text underHeading(const char* key, const Text& lines)
{
    return lines.empty() ? Text() : Global::GetTip(key) + lines;
}

TipSections ClientTipTexts::ItemTip(const TipItem& item, const TipDef& item_define,
                                    const TipItem& item_Icontrast, const TipDef& item_contrast,
                                    bool ChangeColor, bool sell_price, bool strong,
                                    int32_t targetID)
{
    // This must come first, as the checks below read the type from the item.
    if (!item)
        return ItemTipGem(item_define, sell_price);
    const int32_t type = item->mTypeID;
    // A type that is dissipative gets that form even if one of the later checks would accept it
    // too.
    if (InterItemDef::IsDissipative(type))
        return ItemTipDissipative(item, item_define, sell_price);
    if (InterItemDef::IsGemStone(type) || InterItemDef::IsEquip(type) ||
        InterItemDef::isWindAmulet(type) || InterItemDef::Isshenqi(type))
        return ItemTipEquipment(item, item_define, item_Icontrast, item_contrast, ChangeColor,
                                sell_price, strong, targetID);
    // Other types have no tip at all, so callers must be ready for null.
    return nullptr;
}

TipSections ClientTipTexts::ItemTipDissipative(const TipItem& item, const TipDef& item_define,
                                               bool sell_price)
{
    TipSections tip{{"Name", tip_make_name(item, item_define)},
                    {"Need", tip_make_need(item, item_define, true)},
                    {"Dissipative", tip_make_dissipative(item, item_define)}};
    if (sell_price) {
        const Text price = tip_make_sell_price(item, item_define);
        // The two breaks set the price off from the text before it, and are left out with it when
        // there is none.
        tip.set("SellPrice", price.empty() ? price : "<br><br>" + price);
    }
    tip.set("Desp", underHeading("P_S_10360", tip_make_desp(item_define)));
    return tip;
}

TipSections ClientTipTexts::ItemTipEquipment(const TipItem& item, const TipDef& item_define,
                                             const TipItem& item_Icontrast,
                                             const TipDef& item_contrast, bool ChangeColor,
                                             bool sell_price, bool strong, int32_t targetID)
{
    TipSections tip{{"Name", tip_make_name(item, item_define)},
                    {"Need", tip_make_need(item, item_define, true)},
                    {"Power", tip_make_equip_ComatEffectiveness(item, item_define, item_Icontrast,
                                                                item_contrast, ChangeColor)}};
    // The count decides about two sections. "UpgradeCount" needs a count above 0, while
    // "Strengthen" also needs the caller to ask for it with `strong`.
    const int32_t strength = item->mUpgradeCount;
    if (strength > 0)
        tip.set("UpgradeCount", makespan(PromptString::cColorEquipMentTips,
                                         Global::GetTip("I_C_10269") + std::to_string(strength)));
    tip.set("Attribute",
            underHeading("P_S_10356", tip_make_equip_base(item, item_define, item_Icontrast,
                                                          item_contrast, ChangeColor, targetID)));
    tip.set("ShenQi", tip_make_equip_ShenQi(item_define));
    tip.set("Suit", tip_make_equip_suit(item_define, targetID));
    if (strong && strength > 0)
        tip.set("Strengthen",
                underHeading("P_S_10359", make_equipment_tips(item, item_define, targetID)));
    // The section is stored for other pieces too, but with an empty text.
    tip.set("Wash", EquipUtil::IsHeroEquip(item->mTypeID)
                        ? underHeading("P_S_10357", tip_make_wash_attribute(item, item_define))
                        : Text());
    // A negative position means that the piece is worn. In a bag, or when ChangeColor is set, the
    // section is missing and not just empty. A worn piece that can't take gems gets an empty one.
    if (item->mPosition < 0 && !ChangeColor)
        tip.set("Stone",
                EquipUtil::IsCanGemEquip(item->mTypeID)
                    ? underHeading("P_S_10358", tip_make_gem_star(item, item_define, targetID))
                    : Text());
    if (sell_price)
        tip.set("SellPrice", tip_make_sell_price(item, item_define));
    tip.set("Desp", underHeading("P_S_10360", tip_make_desp(item_define)));
    return tip;
}

// Works from the definition alone, for a tip without an item. The unnamed parameter is the wish
// for a price, which this form doesn't show.
TipSections ClientTipTexts::ItemTipGem(const TipDef& item_define, bool)
{
    const itemdefDB& row = *item_define->DB;
    TipSections tip{{"Name", tipWords::inQualityColor(row._quality, row._name)},
                    {"Need", tip_make_need(nullptr, item_define, true)},
                    {"Dissipative", tip_make_dissipative1(item_define)}};
    // "Power" is left out when the definition has none, whereas "Stone" below is stored empty.
    if (const int32_t power = item_define->mComatEffectiveness; power > 0)
        tip.set("Power", fmt::format("{}:{}", Global::GetTip("t_9"), power));
    tip.set("Attribute", underHeading("P_S_10356", make_gem_base_tip(item_define)));
    tip.set("ShenQi", tip_make_equip_ShenQi(item_define));
    // -1 stands for the player's own character, as in tipWords::isOwn.
    tip.set("Suit", tip_make_equip_suit(item_define, -1));
    tip.set("Stone", "");
    const Text description = underHeading("P_S_10360", tip_make_desp(item_define));
    // This section ends in a break even without a description.
    tip.set("Desp", description + (description.empty() ? "<br>" : "  <br>"));
    return tip;
}

// Lets the text builders colour a text through the client object, with the same marks as the
// static method.
Text ClientTipTexts::makespan(const Text& cls, const Value& value)
{
    return EquipTipMaker::makespan(cls, value);
}
