/*
 * Writes the lines that tips of all kinds of items share: name, needs, durability, time left,
 * weight, binding, prices and the effects of consumables. Each method builds marked-up text from
 * the item, its definition or both, and many return empty text when there is nothing to tell. The
 * needs and the purchase price are also checked against the main character, which must exist by
 * then. Consumables are described by their sub type, and tip_make_dissipative adds the uses left
 * to what the definition alone can tell.
 */
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/time_format.h"
#include "items/tip_texts/tip_words.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

using namespace InterMsg;

static bool isBound(int32_t flags)
{
    return InterItemDef::CheckItemFlag(flags, InterItemDef::Bind);
}

static bool bindsOnUse(int32_t typeId, int32_t flags)
{
    // Dissipative types are left out here, whatever their flags say.
    return !InterItemDef::IsDissipative(typeId) &&
           InterItemDef::CheckItemFlag(flags, InterItemDef::Use_Bind);
}

Text ClientTipTexts::tip_make_name(const TipItem& item, const TipDef& def)
{
    Text name = def->DB->_name;
    // Strips marks such as "/3/g", so "Sword/3/g" becomes "Sword". A name with an opening bracket
    // of either kind is left as it is.
    if (name.find_first_of("([") == Text::npos)
        for (int32_t digit = 0; digit <= 9; ++digit)
            name = replaceAll(name, fmt::format("/{}/g", digit), "");
    // Only one mark is added, and being bound goes before binding on use.
    if (isBound(item->mItemFlags))
        name += Global::GetTip("I_C_10229");
    else if (bindsOnUse(item->mTypeID, item->mItemFlags))
        name += Global::GetTip("I_C_10230");
    if (item->mLevel > 0)
        name += makespan("i_name_upgrade_lv", fmt::format(" +{}", item->mLevel));
    return tipWords::inQualityColor(def->DB->_quality, name);
}

static Text needSpan(bool isMet, const Value& value)
{
    return Global::mInterClient->makespan(isMet ? "i_need_ok" : "i_need_fail", value);
}

static Text qualityNeed(int32_t quality)
{
    constexpr const char* keys[] = {"I_C_10231", "I_C_10232", "I_C_10233",
                                    "I_C_10234", "I_C_10235", "I_C_10236"};
    // There are six keys, for qualities 0 to 5. The check keeps any other value from reading
    // beyond them, and such an item gets no quality part.
    return quality >= 0 && quality <= 5
               ? Global::GetTip("P_S_10301") + Global::GetTip(keys[quality])
               : Text();
}

static Text levelNeed(const InterItemDef& def, const InterCharacter& hero)
{
    const int32_t level = def.DB->_need_param, rebirths = def.mNeedParam2;
    // Level 0 means no need at all, even if rebirths are set.
    if (level == 0)
        return {};
    // Items in this range of ids are measured by yuanshenlevel alone; the rebirths play no part.
    if (const bool isOfSoul = isWithin(def.DB->_item_id, 150000, 310000); isOfSoul)
        return Global::GetTip("P_S_10302") + needSpan(hero.yuanshenlevel >= level, level);
    const Text stage =
        rebirths == 0 ? Text() : fmt::format("[{}{}]", rebirths, Global::GetTip("I_C_10237"));
    // Pairs compare rebirths first and levels only on a tie. For a need of 1 rebirth and level 50,
    // a hero with 2 rebirths and level 10 passes, while one with 1 rebirth and level 49 fails.
    const bool isMet = std::pair(hero.mRebornLevel, hero.mLevel) >= std::pair(rebirths, level);
    return Global::GetTip("P_S_10300") + needSpan(isMet, stage + std::to_string(level));
}

static Text jobNeed(int32_t job)
{
    constexpr std::pair<const char*, const char*> jobs[] = {
        {"[ff0000]", "P_S_10304"}, {"[00ffff]", "P_S_10305"}, {"[00ff00]", "P_S_10306"}};
    // Guards the index below: job 101 takes the second entry, and jobs outside the range have no
    // line.
    if (!isWithin(job, 100, 102))
        return {};
    const auto& [color, key] = jobs[job - 100];
    return Global::GetTip("P_S_10303") + color + Global::GetTip(key) + "[-]";
}

// Durability is counted in thousandths.
static Text durability(int32_t left, int32_t most)
{
    // Whole thousands plus one, so 4500 of 9999 reads 5/10, and even 0 left reads 1.
    return fmt::format("{}{}/{}", Global::GetTip("P_S_10307"), left / 1000 + 1, most / 1000 + 1);
}

Text ClientTipTexts::tip_make_need(const TipItem& item, const TipDef& def, bool addDuration)
{
    Text wear;
    // With an item its own durability is shown. Without one the definition's maximum stands on
    // both sides, except for gem stones, which get none.
    if (addDuration && item)
        wear = tip_make_duration(item);
    else if (addDuration && !InterItemDef::IsGemStone(def->DB->_item_id))
        wear = durability(def->mDurationMax, def->mDurationMax);

    // Each part that is present gets an underscore before it, so a text with parts begins with
    // one.
    Text parts;
    for (const Text& part : {qualityNeed(def->DB->_quality), levelNeed(*def, *mMainCharacter), wear,
                             jobNeed(def->DB->_need_job)})
        if (!part.empty())
            parts += "_" + part;
    return parts;
}

Text ClientTipTexts::tip_make_duration(const TipItem& item)
{
    // A spent item gets the failure text, but a dissipative one is shown with its full durability
    // instead.
    const bool isSpent = item->mDuration < 1;
    if (isSpent && !InterItemDef::IsDissipative(item->mTypeID))
        return makespan("i_need_fail", Global::GetTip("P_S_10308"));
    return makespan("i_duration",
                    durability(isSpent ? item->mDuraMax : item->mDuration, item->mDuraMax));
}

Text ClientTipTexts::tip_make_validation(const TipItem& item)
{
    // A validation of 0 marks the item as expired, whatever time is left. Otherwise the time is
    // shown only if at least a second remains.
    if (item->mValidation == 0)
        return makespan("i_invalidate", Global::GetTip("P_S_10309"));
    return item->mRemainTime < 1 ? Text()
                                 : makespan("i_validate", GetRemainTime(item->mRemainTime));
}

Text ClientTipTexts::GetRemainTime(int32_t seconds)
{
    if (seconds < 0)
        return {};
    // 3725 seconds split into 1 hour, 2 minutes and 5 seconds. The seconds are written in any
    // case.
    const Span span(seconds);
    return Global::GetTip("P_S_10282") + timePart(span.days, "p_10161") +
           timePart(span.hours, "P_S_10283") + timePart(span.minutes, "P_S_10284") +
           twoDigits(span.seconds) + Global::GetTip("P_S_10285");
}

Text ClientTipTexts::tip_make_weight(int32_t w)
{
    return w < 1 ? Text() : makespan("i_weight", Global::GetTip("P_S_10292") + std::to_string(w));
}

Text ClientTipTexts::tip_make_flag(int32_t typeId, int32_t flag)
{
    Text text = isBound(flag) ? Global::GetTip("P_S_10293") : Text();
    // Unlike in the name, both marks can stand here, with a space between them.
    if (bindsOnUse(typeId, flag))
        text += (text.empty() ? "" : " ") + Global::GetTip("P_S_10294");
    return text.empty() ? text : makespan("i_flag", text);
}

Text ClientTipTexts::tip_make_sell_price(const TipItem& item, const TipDef& def)
{
    int64_t price = def->mPrice / 3;
    // Equipment sells for a third of its price, scaled by the durability left: 3000 at 2000 of
    // 8000 gives 250. A maximum of 0 must be caught before the division. Whatever comes out, the
    // price shown is at least 1.
    if (InterItemDef::IsEquip(item->mTypeID))
        price =
            item->mDuraMax == 0 ? 1 : int64_t(def->mPrice / 3. * item->mDuration / item->mDuraMax);
    return makespan("i_sell_price",
                    fmt::format("{}{}{}", Global::GetTip("P_S_10295"), std::max<int64_t>(price, 1),
                                Global::GetTip("P_S_10296")));
}

Text ClientTipTexts::tip_make_sell_price1(const TipItem&, const TipDef&, const ValueMap& o,
                                          const ValueMap& dds)
{
    const InterCharacter& hero = *mMainCharacter;
    // The order matters, since price_type is the index into this list.
    const std::pair<int32_t, const char*> purses[] = {{hero.mGold, "P_S_10297"},
                                                      {hero.mDiamond, "P_S_10298"},
                                                      {hero.mDiamondBind, "P_S_10299"},
                                                      {hero.mGoldBind, "P_S_10296"}};
    const auto kind = o.at("price_type").to<int32_t>(), price = o.at("price").to<int32_t>();
    // For another kind the text is empty, and DDcanbuy is not set.
    if (!isWithin(kind, 0, 3))
        return {};
    const auto& [money, key] = purses[kind];
    // Tells the caller, besides the colour of the text, whether the price can be paid.
    dds.set("DDcanbuy", money >= price);
    return fmt::format("<br><span class='{}'>{}:{}{}</span>",
                       money >= price ? "limitok" : "limitfail", Global::GetTip("Price_tip2"),
                       price, Global::GetTip(key));
}

Text ClientTipTexts::tip_make_desp(const TipDef& def)
{
    return def->DB->_desp.empty() ? Text() : makespan("i_desp", def->DB->_desp);
}

static Text effectLabel(const char* key)
{
    return Global::mInterClient->makespan("i_domain_base", Global::GetTip(key));
}

static Text effectValue(const Value& value)
{
    return Global::mInterClient->makespan("i_value_base", value);
}

static Text potionLines(const InterItemDef& def, const char* healthKey, const char* manaKey)
{
    const auto line = [](const char* key, int32_t change) {
        // A change below 1 has no line, so a potion for health alone does not mention mana.
        return change < 1 ? Text() : effectLabel(key) + effectValue(change);
    };
    return tipWords::joinLines({line(healthKey, def.HPChange), line(manaKey, def.MPChange)});
}

static Text recoveryLine(int32_t seconds, const char* key, int32_t amount)
{
    const Text label =
        fmt::format("{}{}{}", Global::GetTip("I_C_10238"), seconds, Global::GetTip(key));
    return Global::mInterClient->makespan("i_domain_base", label) + effectValue(amount) +
           effectLabel("P_S_10323");
}

static Text packLines(const InterItemDef& def)
{
    // A pack whose content has no definition gets no lines.
    const Ref<InterItemDef> content = ClientState::TryGetItemDesp(def.ZipType);
    return content ? effectLabel("P_S_10318") + effectValue(content->DB->_name) + "<br>" +
                         effectLabel("P_S_10319") + effectValue(def.DB->_overlay)
                   : Text();
}

// The sub type decides what the fields mean: mAC is a number of seconds for 11 but a percentage
// for 13. Sub types not listed have no effect lines.
static Text consumableEffects(const InterItemDef& def)
{
    switch (def.DB->_sub_type) {
    case 1:
    case 2:
    case 7: return potionLines(def, "P_S_10310", "P_S_10311");
    case 4:
    case 5:
    case 8: return potionLines(def, "P_S_10315", "P_S_10316");
    case 9: return packLines(def);
    case 10: return effectLabel("P_S_10320") + effectValue(def.HPChange);
    case 11:
        return recoveryLine(def.mAC, "P_S_10321", def.mHpRecover) + "<br>" +
               recoveryLine(def.mAC, "P_S_10322", def.mMpRecover);
    case 13: return effectLabel("P_S_10324") + effectValue(fmt::format("{}%", def.mAC));
    default: return {};
    }
}

static bool isPotionKind(int32_t subType)
{
    // The same six sub types that consumableEffects describes with potionLines: 1, 2, 4, 5, 7 and
    // 8.
    return isWithin(subType, 1, 8) && subType != 3 && subType != 6;
}

static bool hasUses(int32_t subType)
{
    return isPotionKind(subType) || subType == 3 || subType == 30;
}

static Text usesLine(const char* key, int64_t uses)
{
    return effectLabel(key) + effectValue(uses) + effectLabel("P_S_10314");
}

Text ClientTipTexts::tip_make_dissipative1(const TipDef& def)
{
    const bool showsUses = hasUses(def->DB->_sub_type) && def->mDurationMax > 1;
    return consumableEffects(*def) + (showsUses ? usesLine("P_S_10313", def->mDurationMax) : "");
}

// The durability of a consumable tells how often it can still be used.
Text ClientTipTexts::tip_make_dissipative(const TipItem& item, const TipDef& def)
{
    const int32_t kind = def->DB->_sub_type;
    if (kind == 20)
        return effectLabel("P_S_10317") + effectValue(item->mDuration);
    // With no uses to count, or none left, the text of the definition has to do.
    if (!hasUses(kind) || item->mDuration < 1)
        return tip_make_dissipative1(def);
    if (item->mDuration == 1)
        return consumableEffects(*def);
    // Only the opened potion of a pile is partly used, the others are full: 4 uses left of 10 in a
    // pile of 3 make 4 + 20 = 24. The product is widened first so that a large pile cannot
    // overflow. Sub types 3 and 30 count their own durability only.
    const int64_t unopened = isPotionKind(kind) ? int64_t(item->mDuraMax) * (item->mZipNum - 1) : 0;
    return tipWords::joinLines(
        {consumableEffects(*def), usesLine("P_S_10312", item->mDuration + unopened)});
}
