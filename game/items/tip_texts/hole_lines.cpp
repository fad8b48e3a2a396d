/*
 * Writes the lines of a tip that tell of a piece's holes and gems and of its washed attributes.
 * For an item, tip_make_gem_star takes four gem types from gemsOf and lets holeLines turn them
 * into text, with gemLines for the gem stones. Without an item, emptyHoles reads the holes from
 * the definition. The washed attributes go their own way: tip_make_wash_attribute hands packed
 * flags to its helper, which splits them. An empty result means that there is nothing to tell, and
 * ItemTipEquipment then leaves out the heading too.
 */
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/base/utf8.h"
#include "items/equip_util.h"
#include "items/tip_texts/tip_words.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

using namespace InterMsg;

namespace {

const Text holeIndent(11, ' ');  // room for the gem's picture
constexpr const char* wideSpace = "　";
constexpr int32_t lifeGem = 100;

// The gems that raise a range of values, with the two fields of the piece that the share is taken
// of. The life gem has no row, because gemLines writes its two single values itself.
constexpr struct RangeGem {
    int32_t subType;
    const char* key;
    int32_t InterItemDef::* least;
    int32_t InterItemDef::* most;
    const char* end = "";
} rangeGems[] = {
    {101, "S_E_P_1", &InterItemDef::mAC, &InterItemDef::mACMax},
    {102, "P_S_10332", &InterItemDef::mMAC, &InterItemDef::mMACMax, "）"},
    {103, "P_S_10333", &InterItemDef::mDC, &InterItemDef::mDCMax},
    {104, "P_S_10334", &InterItemDef::mMC, &InterItemDef::mMCMax},
    {105, "P_S_10335", &InterItemDef::mSC, &InterItemDef::mSCMax},
};

// Describes a gem in a hole. It raises the values of the piece by a share, which the table of items
// keeps as the gem's durability.
Text gemLines(const InterItemDef& gem, const InterItemDef& piece, bool isLast)
{
    const int32_t level = gem.DB->_item_id % 100 + 1, kind = gem.DB->_sub_type;
    const Text prefix = holeIndent + Global::GetTip(level > 9 ? "I_C_10242" : "I_C_10243", level);
    // A durability of 501 gives (501 - 1) / 1000 = 0.5. A value of 31 then yields 15.5, which the
    // cast in `share` cuts to 15. A durability of 1 gives no share.
    const float rate = float(gem.mDurationMax - 1) / 1000;
    const auto share = [rate](int32_t value) {
        return std::to_string(int32_t(rate * float(value)));
    };
    const auto green = [](const Text& text) {
        return Global::mInterClient->makespan("i_domain_base", text);
    };
    if (rate > 0 && kind == lifeGem)
        return green(prefix + Global::GetTip("I_C_10258") + ": ") +
               green("+" + share(piece.mMaxHp)) + "<br>" +
               green(holeIndent + wideSpace + Text(7, ' ') + Global::GetTip("I_C_10261") + ": ") +
               green("+" + share(piece.mMaxMp)) + "<br>";

    Text text;
    for (const RangeGem& range : rangeGems)
        if (rate > 0 && kind == range.subType)
            text = green(prefix + Global::GetTip(range.key) + ": ") +
                   green(share(piece.*range.least) + "-") +
                   green(share(piece.*range.most) + range.end);
    // A kind without a row in the table, or a gem without a share, leaves just the breaks.
    return text + (kind == lifeGem || isLast ? "<br>" : "<br><br>");
}

// Describes a hole. A `gemType` of 0 is a hole without a gem, a negative one a closed hole.
Text holeLines(int32_t gemType, const InterItemDef& piece, bool isLast)
{
    if (gemType == 0)
        return holeIndent + Global::GetTip("P_S_10355") + (isLast ? "<br>" : "<br><br>");
    // A closed hole becomes null here without a lookup, and null adds nothing to the tip.
    const Ref<InterItemDef> gem = gemType > 0 ? ClientState::TryGetItemDesp(gemType) : nullptr;
    if (!gem)
        return {};
    return InterItemDef::IsGemStone(gemType) ? gemLines(*gem, piece, isLast)
                                             : Global::GetTip("P_S_10354") + "<br>";
}

std::array<int32_t, 4> gemsOf(const ClientState& client, const InterItem& item, int32_t target)
{
    if (target == -2)
        return {item.mStone1, item.mStone2, item.mStone3, item.mStone4};
    // -1 marks a closed hole, so a piece whose wearer is out of sight gets no lines.
    if (!tipWords::wearer(client, target))
        return {-1, -1, -1, -1};
    // The gems are looked up by slot. A piece in the player's own bag isn't in its slot, so the
    // slot that its type would take is asked for instead.
    const bool isInOwnBag = item.mPosition > 0 && tipWords::isOwn(client, target);
    const Ref<EquipGemInfo> gems = EquipUtil::GetEquipGemInfo(
        isInOwnBag ? InterItemDef::GetEquipPosition(item.mTypeID) : item.mPosition, target);
    return {gems->mHoldItemId1, gems->mHoldItemId2, gems->mHoldItemId3, gems->mHoldItemId4};
}

// Each byte that isn't 0 is a hole.
Text emptyHoles(uint32_t holeBytes)
{
    // Goes from the lowest byte up and changes the key once no higher byte is left: 0x0101 gives
    // I_C_10245, then I_C_10244. The number must be unsigned, since a negative one shifted to the
    // right wouldn't reach 0.
    Text text;
    for (; holeBytes != 0; holeBytes >>= 8)
        if (holeBytes & 0xFF)
            text += holeIndent + Global::GetTip(holeBytes >> 8 ? "I_C_10245" : "I_C_10244");
    return text;
}

// Counts characters and not bytes, as one character in UTF-8 can take several bytes. A text of 4
// characters filled up to 7 gets three fillers. A longer one takes the count below 0 and stays
// uncut.
Text filledUp(Text text, int32_t characters, const char* filler)
{
    for (size_t at = 0; at < text.size(); --characters)
        nextCharacter(text, at);
    while (characters-- > 0)
        text += filler;
    return text;
}

}

Text ClientTipTexts::tip_make_gem_star(const TipItem& item, const TipDef& interItemDef,
                                       int32_t targetID)
{
    Text text;
    if (item) {
        const std::array<int32_t, 4> gems = gemsOf(*this, *item, targetID);
        // The last hole is known by its address, so the loop must go by reference; a copy wouldn't
        // match.
        for (const int32_t& gem : gems)
            text += holeLines(gem, *interItemDef, &gem == &gems.back());
    } else
        text = emptyHoles(uint32_t(interItemDef->mHoldType));
    return text.empty() ? text : makespan("i_upgrade_star", text);
}

Text ClientTipTexts::tip_make_wash_attribute(const TipItem& item, const TipDef& interItemDef)
{
    Text text;
    for (const auto& [value, flags] : {std::pair(item->mWashPrayAdd1, item->mWashPrayflags1),
                                       std::pair(item->mWashPrayAdd2, item->mWashPrayflags2),
                                       std::pair(item->mWashPrayAdd3, item->mWashPrayflags3)})
        if (const Text line = tip_make_wash_attribute_impl(value, flags); !line.empty())
            text += line + "<br>";
    text += tip_make_wash_attribute_impl(item->mWashPrayAdd4, item->mWashPrayflags4);
    // The hint stands in for the lines when none of the four attributes gave one.
    return text.empty() && interItemDef->mCanPray > 0 ? Global::GetTip("I_C_10239") : text;
}

Text ClientTipTexts::tip_make_wash_attribute_impl(int32_t add, int32_t flags)
{
    constexpr int32_t critAttribute = 6;
    // Flags of 60012 mean attribute 6 at level 12. The thousands digit belongs to neither number.
    const int32_t attribute = flags / 10000, level = flags % 1000;
    if (!mWashNameDic.has(attribute))
        return {};
    const Text value = attribute == critAttribute ? decimalText(float(add) / 100, 2, 2) + "%"
                                                  : std::to_string(add);
    return Global::GetTip(level > 9 ? "I_C_10240" : "I_C_10241", level) +
           filledUp(Global::GetTip(mWashNameDic.at(attribute)), 7, wideSpace) + "+" +
           filledUp(value, 6, " ");
}
