/*
 * Builds the tip lines that depend on what the viewed player wears: the bonuses of a suit, the
 * names of its pieces and the strengthening that several pieces share. The player is found through
 * tipWords::wearer, and without one the suit and strengthening texts are empty. wornBy gathers the
 * pieces at a given list of positions, and the methods then count or compare them. Clothes are
 * also matched to the player's sex by ranges of type numbers.
 */
#include "core/global.h"
#include "core/text/string_helper.h"
#include "items/tip_texts/tip_words.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

using namespace InterMsg;

namespace {

// The order matters, because dressPositions is cut from the front: its 14 entries run from -4 to
// -86, and the eight from -30 to -44 count for suits only.
constexpr int32_t suitPositions[] = {-4,  -6,  -8,  -10, -11, -12, -13, -14, -18, -20, -22,
                                     -24, -84, -86, -30, -32, -34, -36, -38, -40, -42, -44};
constexpr auto dressPositions = std::span(suitPositions).first<14>();
constexpr int32_t strengthPositions[] = {-22, -20, -18, -14, -13, -12, -11, -10, -8, -6, -4};

// What the pieces of a suit may give together. Percentages come in hundredths, and are shown
// without their fraction.
constexpr struct SuitAttribute {
    // A null percentSign marks a plain number. Otherwise the value is divided by 100 as an integer
    // and the sign appended, so 1250 with "%" reads +12%.
    const char *code, *key, *percentSign = nullptr;
} suitAttributes[] = {
    // clang-format off
    {"ac",   "P_S_10326"}, {"mac",  "P_S_10327"}, {"dc",  "P_S_10328"}, {"mc",  "P_S_10329"},
    {"sc",   "P_S_10330"}, {"acm",  "P_S_10346"}, {"macm","P_S_10347"}, {"mdc", "P_S_10348"},
    {"mmc",  "P_S_10349"}, {"msc",  "P_S_10350"}, {"luck","P_S_10336"}, {"acc", "P_S_10340"},
    {"dod",  "I_R_dodge"}, {"hp",   "I_C_10258"}, {"mp",  "I_C_10261"},
    {"MDC_pres", "I_C_10246", "%"}, {"MMC_pres", "I_C_10247", "%"}, {"MSC_pres", "I_C_10248", "%"},
    {"xxs",      "P_S_10338", "%"}, {"xxb",      "P_S_10339", "%"}, {"cr",    "I_R_crit", ".00%"},
    // clang-format on
};

Text suitBonus(const Text& code, int64_t value)
{
    const auto* known = std::ranges::find(suitAttributes, code, &SuitAttribute::code);
    if (known == std::end(suitAttributes))
        return fmt::format(" +{}", value);
    const Text label = Global::GetTip(known->key);
    return known->percentSign ? fmt::format("{} +{}{}", label, value / 100, known->percentSign)
                              : fmt::format("{} +{}", label, value);
}

List<Ref<InterItem>> wornBy(const ClientState& client, int32_t target,
                            std::span<const int32_t> positions)
{
    List<Ref<InterItem>> worn;
    const Ref<InterGhost> player = tipWords::wearer(client, target);
    if (!player)
        return worn;
    // The player's own pieces are read from the main character, anyone else's from mInfoItems.
    // Positions without a piece are skipped below.
    const ItemsByPosition& items =
        tipWords::isOwn(client, target) ? client.mMainCharacter->mItems : player->mInfoItems;
    for (const int32_t position : positions)
        if (const Ref<InterItem> item = items.get(position))
            worn.add(item);
    return worn;
}

// Returns the highest level of strengthening that at least five pieces have, or at least `lowest`.
int32_t commonStrength(const List<Ref<InterItem>>& worn, int32_t lowest)
{
    // Each level is counted by itself. With `lowest` at 6, the levels 8, 8, 8, 8, 8, 9, 9 give 8,
    // while 7, 7, 7, 8, 8 give 6. Among eleven pieces two levels can both reach five, and the
    // maximum then picks the higher.
    Map<int32_t, int32_t> pieces;
    int32_t level = lowest;
    for (const Ref<InterItem>& item : worn)
        if (++pieces[item->mUpgradeCount] >= 5)
            level = std::max(level, item->mUpgradeCount);
    return level;
}

}

Text ClientTipTexts::tip_make_equip_suit(const TipDef& itemDef, int32_t targetId)
{
    const int32_t subType = itemDef->DB->_sub_type;
    // Descriptions are keyed by the sub type less 100000, so sub type 100012 looks up 12.
    const Value described = mSuitSetDesp.get(subType - 100000);
    if (!described || !tipWords::wearer(*this, targetId))
        return {};
    int32_t pieces = 0;
    for (const TipItem& item : wornBy(*this, targetId, suitPositions))
        if (const TipDef def = TryGetItemDesp(item->mTypeID))
            pieces += def->DB->_sub_type == subType;

    const auto suit = described.to<ValueMap>();
    auto text = suit.at("name").to<Text>();
    // Tiers that are not reached are listed too: with three pieces, a tier for two is marked
    // i_need_ok and a tier for five i_gray. `codes` and `values` run in parallel, so "size" must
    // not exceed either.
    for (int32_t i = 0; i < suit.at("iSize").to<int32_t>(); ++i) {
        const auto tier = suit.at("paramlist").to<ValueList>()[i].to<ValueMap>();
        const auto needed = tier.at("suitNum").to<int32_t>();
        const List<Text> codes = StringHelper::SplitString(tier.at("strAttribs").to<Text>(), ':');
        const auto values = tier.at("iValue").to<List<int64_t>>();
        for (int32_t j = 0; j < tier.at("size").to<int32_t>(); ++j)
            text += "<br>" + makespan(pieces < needed ? "i_gray" : "i_need_ok",
                                      fmt::format("({}{}) {}", needed, Global::GetTip("I_C_10251"),
                                                  suitBonus(codes[j], values[j])));
    }
    return text;
}

// Returns one piece's name with a line break, or nothing for an unknown type or clothes that do
// not fit the sex, so results can simply be joined.
Text ClientTipTexts::build_suit_equip_item(int32_t targetId, int32_t equipTypeID, int32_t sex)
{
    const TipDef def = TryGetItemDesp(equipTypeID);
    if (!def || !CheckNeedToBuildSuitEquip(equipTypeID, sex))
        return {};
    return makespan(HasDressEquip(targetId, def) ? "i_need_fail" : "i_gray", def->DB->_name) +
           "<br>";
}

bool ClientTipTexts::CheckNeedToBuildSuitEquip(int32_t typeId, int32_t sex)
{
    const bool isCloth = typeId / 10000 == 3 || typeId / 10000 == 43;
    return !isCloth || CheckIsSexCloth(typeId, sex);
}

// Clothes have types from 30000 and from 430000 on. In each range the first 5000 are for men, the
// next 5000 for women.
bool ClientTipTexts::CheckIsSexCloth(int32_t typeId, int32_t sex)
{
    if (sex != 200 && sex != 201)
        return false;
    // Sex 200 starts at 30000 and 201 at 35000, so for 201 the types 35000 to 39999 and 435000 to
    // 439999 fit.
    const int32_t first = 30000 + (sex - 200) * 5000;
    return isWithin(typeId, first, first + 4999) ||
           isWithin(typeId, first + 400000, first + 404999);
}

bool ClientTipTexts::HasDressEquip(int32_t targetId, const TipDef& itemDef)
{
    for (const TipItem& item : wornBy(*this, targetId, dressPositions))
        if (item->mTypeID == itemDef->DB->_item_id)
            return true;
    return false;
}

Text ClientTipTexts::make_equipment_tips(const TipItem& item, const TipDef&, int32_t targetID)
{
    constexpr int32_t firstWholeBodyLevel = 6;
    const Ref<InterGhost> player = tipWords::wearer(*this, targetID);
    if (!player)
        return {};
    const auto sentence = [](const char* key, int32_t level) {
        return Global::GetTip(key, level,
                              100 * Global::mInterClient->GetCompleteUpgradePercent(level));
    };
    const bool counts = item->mPosition < 0 && !InterItemDef::IsYuanShenEquip(item->mTypeID) &&
                        !InterItemDef::isLightAmulet(item->mTypeID);
    // For the player's own pieces that do not count, the total is ignored and no sentence follows.
    // On another player's tip it is used even then.
    const int32_t reached = counts || !tipWords::isOwn(*this, targetID) ? player->mUpgradeCount : 0;
    if (reached >= firstWholeBodyLevel)
        return sentence("I_C_10270", reached);
    if (!counts)
        return {};
    return sentence("I_C_10271", commonStrength(wornBy(*this, targetID, strengthPositions),
                                                firstWholeBodyLevel));
}

int32_t ClientTipTexts::make_equipment_add(int32_t define, float flag)
{
    // A positive bonus below 1 is raised to 1 so that it does not vanish: 3 * 0.2 gives 1. Others
    // lose their fraction, as 7 * 0.5 gives 3.
    const float bonus = float(define) * flag;
    return bonus > 0 && bonus < 1 ? 1 : int32_t(bonus);
}
