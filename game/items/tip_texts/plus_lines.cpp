/*
 * Writes the extra attributes that a piece gains under a condition, and the gains of strengthened
 * slots. tip_make_equip_plus_all sends the entries of mPlusA to one of two builders, which decide
 * whether the entry is met, make the title and leave the lines to plusLines. get_equip_plus_attr
 * goes through the same entries but adds up the values of those that is_equip_plus_attr_open
 * accepts. tip_make_equip_plus_all_BQ stands apart: it reads the equipment windows and the
 * strengthening table of a job, and has tip_make_equip_plus_LevelTip write the lines.
 */
#include "core/global.h"
#include "items/tip_texts/tip_words.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/social.h"

#include <fmt/format.h>

using namespace InterMsg;

namespace {

// These are compared with mNeedType of the entries, so the numbers 200 to 203 are part of the
// data. A new name in the middle would shift the ones after it.
enum PlusCondition { UpgradeLevel = 200, ItemLevel, SumOfAdditions, HeroLevel };

using RangeKeys = std::array<const char*, 5>;

Text plusTitle(bool isMet, const Text& title)
{
    return Global::mInterClient->makespan(isMet ? "i_title_plus_succ" : "i_title_plus_fail", title);
}

// Writes each attribute in a line of its own, between `before` and `after`.
Text plusLines(ClientTipTexts& texts, const InterItemPlusDef& plus, const RangeKeys& keys,
               bool isMet, const Text& before, const Text& after)
{
    const auto range = [&](const char* key, int32_t least, int32_t most) {
        return texts.tip_make_equip_plus_attr2(Global::GetTip(key), least, most, isMet, "");
    };
    const auto single = [&](const char* key, int32_t value, const char* unit = "") {
        return texts.tip_make_equip_plus_attr(Global::GetTip(key), value, isMet, unit);
    };
    // An attribute below 1 comes back as an empty text and is dropped in the loop below. Health
    // and mana appear twice under the same label, as a plain number and as a percentage.
    // AntiPosion counts in tenths, so 3 is shown as 30%.
    const Text lines[] = {
        range(keys[0], plus.mAC, plus.mACMax),
        range(keys[1], plus.mMAC, plus.mMACMax),
        range(keys[2], plus.mDC, plus.mDCMax),
        range(keys[3], plus.mMC, plus.mMCMax),
        range(keys[4], plus.mSC, plus.mSCMax),
        single("P_S_10336", plus.mLuck),
        single("P_S_10337", plus.mCurse),
        single("P_S_10340", plus.Accuracy),
        single("I_R_dodge", plus.Dodge),
        single("P_S_10341", tipWords::antiMagicPercent(texts, plus.AntiMagic), "%"),
        single("P_S_10342", plus.AntiPosion * 10, "%"),
        single("I_C_10258", plus.MaxHP),
        single("I_C_10261", plus.MaxMP),
        single("I_C_10258", plus.MaxHPPres, "%"),
        single("I_C_10261", plus.MaxMPPres, "%"),
    };
    Text text;
    // The title in `before` is repeated in each line, so an entry without lines shows no title
    // either.
    for (const Text& line : lines)
        if (!line.empty())
            text += "<br>" + before + line + after;
    return text;
}

// Returns the key under which the tables have the strengthening of a position: the job's hundreds
// and the slot's number. It is 0 for a position that can't be strengthened.
int32_t strengthenKey(int32_t job, int32_t position)
{
    // For job 101 and position -10 the key is (101 - 99) * 100 + 3 = 203. Jobs from 100 on give
    // keys of at least 100, so 0 can't be mistaken for a slot.
    static const Map<int32_t, int32_t> slots{{-4, 0},  {-14, 1}, {-6, 2},   {-10, 3},
                                             {-11, 4}, {-12, 5}, {-13, 6},  {-16, 7},
                                             {-18, 8}, {-20, 9}, {-22, 10}, {-8, 12}};
    return slots.has(position) ? (job - 99) * 100 + slots.at(position) : 0;
}

}

// ItemLevel asks for exactly the needed level, while the other conditions are also met by more. A
// missing entry counts as not met, which lets get_equip_plus_attr pass entries on unchecked.
bool ClientTipTexts::is_equip_plus_attr_open(const TipItem& item, const TipDef&,
                                             const TipPlus& plus)
{
    if (!plus)
        return false;
    const int32_t needed = plus->mNeedParam1;
    switch (plus->mNeedType) {
    case UpgradeLevel: return item->mLevel >= needed;
    case ItemLevel: return item->mItemlevel == needed;
    case SumOfAdditions:
        return item->mAddAC + item->mAddMAC + item->mAddDC + item->mAddMC + item->mAddSC >= needed;
    case HeroLevel: return mMainCharacter->mLevel >= needed;
    default: return false;
    }
}

int32_t ClientTipTexts::get_equip_plus_attr(const TipItem& item, const TipDef& def, const Text& att)
{
    int32_t sum = 0;
    // Without a definition the sum is 0.
    if (def)
        for (const TipPlus& plus : def->mPlusA)
            if (is_equip_plus_attr_open(item, def, plus))
                sum += plus->GetAttr(att);
    return sum;
}

Text ClientTipTexts::tip_make_equip_plus_all(const TipItem& item, const TipDef& def)
{
    Text text;
    // Missing entries must be left out here, because both builders read the entry without a check.
    for (const TipPlus& plus : def->mPlusA)
        if (plus)
            text += plus->mNeedType == UpgradeLevel ? tip_make_upgrade_activate(item, def, plus)
                                                    : tip_make_equip_plus_one(item, def, plus);
    return text;
}

Text ClientTipTexts::tip_make_equip_plus_one(const TipItem& item, const TipDef& def,
                                             const TipPlus& plus)
{
    bool isMet = false;
    Text title;
    if (plus->mNeedType == ItemLevel) {
        // The title of an ItemLevel entry follows the JianDing flag, whereas
        // is_equip_plus_attr_open compares the item's level.
        isMet = InterItemDef::CheckItemFlag(item->mItemFlags, InterItemDef::JianDing);
        title = plusTitle(isMet, Global::GetTip(isMet ? "I_C_10254" : "I_C_10255"));
    } else if (plus->mNeedType == HeroLevel || plus->mNeedType == SumOfAdditions) {
        isMet = is_equip_plus_attr_open(item, def, plus);
        const char* key = plus->mNeedType == HeroLevel ? "I_C_10257" : "I_C_10256";
        title = plusTitle(isMet, Global::GetTip(key, plus->mNeedParam1));
    }
    return plusLines(*this, *plus,
                     {"P_S_10326", "P_S_10327", "P_S_10328", "P_S_10329", "P_S_10330"}, isMet,
                     title, "");
}

Text ClientTipTexts::tip_make_upgrade_activate(const TipItem& item, const TipDef&,
                                               const TipPlus& plus)
{
    const int32_t level = item->mLevel, needed = plus->mNeedParam1;
    // An entry is shown as active at the steps 6, 8 and 10, and as pending from 6 on while the
    // item is below it. At level 7, an entry for 6 is active and one for 8 is pending. One for 7
    // isn't shown, as it is reached but is none of the three steps.
    const bool isActive = needed <= level && (needed == 6 || needed == 8 || needed == 10);
    const bool isPending = needed > level && needed >= 6 && isWithin(level, 0, 9);
    if (!isActive && !isPending)
        return {};
    return plusLines(*this, *plus, {"S_E_P_1", "P_S_10332", "P_S_10333", "P_S_10334", "P_S_10335"},
                     isActive, plusTitle(isActive, Global::GetTip("I_C_10267", needed)),
                     plusTitle(isActive, Global::GetTip("I_C_10266", plus->mCriteRate)));
}

Text ClientTipTexts::tip_make_equip_plus_attr(const Text& domain, int32_t _value, int32_t need_ok,
                                              const Text& unit)
{
    if (_value < 1)
        return {};
    // Just 1 counts as met; another number gives the grey colours. plusLines passes a bool, which
    // arrives as 1 or 0.
    const bool isMet = need_ok == 1;
    return makespan(isMet ? "i_domain_plus_succ" : "i_domain_plus_fail", domain + ":") +
           makespan(isMet ? "i_value_plus_succ" : "i_value_plus_fail",
                    std::to_string(_value) + unit);
}

Text ClientTipTexts::tip_make_equip_plus_attr2(const Text&, int32_t, int32_t, int32_t, const Text&)
{
    return {};
}

Text ClientTipTexts::tip_make_equip_plus_all_BQ(const TipItem& item, const TipDef&,
                                                int32_t Strengthenlevel, int32_t target)
{
    // Here `target` is a job and not a player's number: 0 stands for the main character's own job,
    // and another value also selects the viewed player's window. The check of the range below
    // keeps the index into `tables` valid.
    const int32_t job = target != 0 ? target : mMainCharacter->mJob;
    if (item->mPosition >= 0 || !isWithin(job, 100, 102))
        return {};
    const int32_t key = strengthenKey(job, item->mPosition);
    constexpr int32_t viewedPlayer = 0;
    const Ref<InterEquipWindow> window =
        (target == 0 ? mEquipWindow : mTargetEquipWindow.get(viewedPlayer)).get(key);
    if (!window)
        return {};
    // The order must follow the job numbers, since job 100 takes the first table and job 102 the
    // third.
    const std::array tables{SoldiersStrengthen, MasterStrengthen, PriestsStrengthen};
    const Map<int32_t, int32_t> levels = tables[size_t(job - 100)].get(key);
    const auto line = [&](const char* label, int32_t least, int32_t most) {
        return tip_make_equip_plus_LevelTip(Global::GetTip(label), least, most, Strengthenlevel,
                                            levels);
    };
    // Health and mana have one value, so they pass -1 as the upper bound, which
    // tip_make_equip_plus_LevelTip checks for.
    return tipWords::joinLines({line("P_S_10326", window->mAddAC, window->mAddACMax),
                                line("P_S_10327", window->mAddMAC, window->mAddMACMax),
                                line("P_S_10328", window->mAddDC, window->mAddDCMax),
                                line("P_S_10329", window->mAddMC, window->mAddMCMax),
                                line("P_S_10330", window->mAddSC, window->mAddSCMax),
                                line("I_C_10258", window->mAddHp, -1),
                                line("I_C_10261", window->mAddMp, -1)});
}

// Tells what the last level in the table `param` brings. A `max` of -1 stands for an attribute that
// has a single value and no range.
Text ClientTipTexts::tip_make_equip_plus_LevelTip(const Text& domain, int32_t min, int32_t max,
                                                  int32_t Strengthenlevel,
                                                  const Map<int32_t, int32_t>& param)
{
    // An empty table must be turned away here, because the last key is read below.
    if ((min < 1 && max < 1) || param.empty())
        return {};
    // The attribute is recognised by its translated label, so callers must pass the text of these
    // same keys.
    const bool isPool =
        domain == Global::GetTip("I_C_10258") || domain == Global::GetTip("I_C_10261");
    const char* nameKey =
        isPool ? (min != 0 ? "I_C_10260" : "I_C_10259") : (min != 0 ? "I_C_10263" : "I_C_10262");
    const Text name = Global::GetTip(nameKey, domain);

    const int32_t last = param.keys().back(), value = param.at(last);
    const Text level = std::to_string(last);
    // With a last level of 10, a strengthening of 10 or more is reached and takes the colour of a
    // name; 9 stays grey.
    const bool isReached = last <= Strengthenlevel;
    const char* cls = isReached ? "i_name" : "i_title_plus_fail";
    const Text head = makespan(cls, Global::GetTip("I_C_10264", level, name));
    if (max == -1)
        return fmt::format("{}{}&", head, value);
    // With a table value of 3, a range of 0 to 5 ends in "0+3" and one of 2 to 5 in "3+5".
    if (isReached)
        return fmt::format("{}{}+{}", head, min != 0 ? value : min, min != 0 ? max : value);
    return makespan(cls, min != 0 ? Global::GetTip("I_C_10265", level, name, value, min)
                                  : Global::GetTip("I_C_10265", level, name, min, value));
}
