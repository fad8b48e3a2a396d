/*
 * Shows items as icons, singly in a holder or as a row of rewards in a grid. A single icon is
 * reused if its holder has one already and is created otherwise; the caller's IconLook adjusts the
 * parameters before the icon receives them. The constructors of Rewards bring the different forms
 * of reward lists into one list of entries, which showRewards draws.
 */
#include "items/cells/item_cells.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/scroll.h"
#include "ui/color_format_helper.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/rows/common_award_info.h"

static Ref<PubItemInitData> iconIn(const Ref<Node>& holder)
{
    // Looks at direct children only, and the first with an icon counts.
    for (const Ref<Node>& child : holder->children())
        if (const auto icon = child->component<PubItemInitData>())
            return icon;
    return nullptr;
}

static Ref<ItemParam> iconParam(const Ref<Node>& holder, int32_t typeId, int64_t count,
                                const IconLook& look)
{
    const Ref<ItemParam> param = ItemParam::BuildItemParam(holder, typeId, count);
    // The look is optional, and calling an empty std::function would throw.
    if (look)
        look(*param);
    return param;
}

Ref<PubItemInitData> showItem(const AnyNode& holder, int32_t typeId, int64_t count,
                              const IconLook& look)
{
    return showItem(iconParam(holder, typeId, count, look));
}

Ref<PubItemInitData> showItem(const Ref<ItemParam>& param)
{
    const Ref<PubItemInitData> icon = iconIn(param->mParent);
    if (!icon)
        return PubItemInitData::createFor(param);
    // hideItem just deactivates the icon, so a reused one has to be activated again.
    icon->node()->setActive(true);
    icon->Create(param);
    return icon;
}

void hideItem(const AnyNode& holder)
{
    if (const Ref<PubItemInitData> icon = iconIn(holder))
        icon->node()->setActive(false);
}

Ref<PubItemInitData> showCost(const AnyNode& holder, int32_t typeId, int64_t needed,
                              const IconLook& look)
{
    return showItem(holder, typeId, needed, [&](ItemParam& icon) {
        // Set before the caller's look runs, so that the look can still change them.
        icon.ShowNumInBag = icon.freshNum = true;
        if (look)
            look(icon);
    });
}

Text heldAgainstNeeded(int64_t held, int64_t needed)
{
    // The full numbers are compared, not the shortened ones, so the colour is right even if both
    // shorten to the same text. The "[-]" ends the colour before the slash.
    return ColorFormatHelper::GetEnoughColorHex(held >= needed) + StringHelper::GetShortNum(held) +
           "[-]/" + StringHelper::GetShortNum(needed);
}

Rewards::Rewards(std::initializer_list<Entry> entries) : entries(entries) {}

Rewards::Rewards(const Text& pairs)
{
    // An entry with fewer than two fields is skipped: "1001;5;1|1002" gives just five of 1001.
    for (const Text& entry : StringHelper::SplitString(pairs, '|'))
        if (const List<Text> fields = StringHelper::SplitString(entry, ';'); fields.size() >= 2)
            entries.push_back(
                {StringExpand::BQToInt(fields[0]), StringExpand::BQToInt64(fields[1])});
}

Rewards::Rewards(const List<Vec2>& pairs)
{
    for (const Vec2& pair : pairs)
        entries.push_back({int32_t(int64_t(pair.x)), int64_t(pair.y)});
}

Rewards::Rewards(const List<Ref<CommonAwardInfo>>& awards)
{
    for (const Ref<CommonAwardInfo>& award : awards)
        entries.push_back({award->typeId, award->num});
}

Rewards::Rewards(const List<Ref<DBReward>>& awards) : Rewards(Global::ParseAwardMsg(awards)) {}

Rewards::Rewards(const List<Ref<CommonSpace::AwardItemNode>>& awards)
    : Rewards(Global::ParseAwardMsg(awards))
{
}

Rewards::Rewards(const List<Ref<CommonSpace::ItemNode>>& awards)
    : Rewards(Global::ParseAwardMsg(awards))
{
}

Rewards Rewards::times(int64_t factor) const
{
    Rewards more = *this;
    // A product too large for int64_t becomes the largest value instead of wrapping round.
    for (Entry& entry : more.entries)
        if (__builtin_mul_overflow(entry.count, factor, &entry.count))
            entry.count = std::numeric_limits<int64_t>::max();
    return more;
}

Rewards Rewards::fromValue(const Value& value)
{
    // Rewards passed from C++ are taken as they are, with their full counts. Other values are read
    // as a list of awards, and an empty one gives no rewards.
    if (value.is<Rewards>())
        return value.exact<Rewards>();
    return value ? Rewards(value.to<List<Ref<CommonAwardInfo>>>()) : Rewards();
}

Value Rewards::toValue() const
{
    const List<Ref<CommonAwardInfo>> awards;
    for (const auto& [type, count] : entries) {
        awards.add(make<CommonAwardInfo>());
        awards.back()->typeId = type;
        // The count of an award is narrower here, so 3000000000 becomes 2147483647 and stays so if
        // the list is turned back into Rewards.
        awards.back()->num = int32_t(std::min<int64_t>(count, INT32_MAX));
    }
    return awards;
}

// Moves the strip of rewards back to its start if it shows other rewards than before. If the player
// had dragged it to its end, he would see only the last of them. If rewards were only added, the
// strip stays where it is.
static void returnForOthers(const Ref<Node>& grid, const Rewards& rewards)
{
    const auto strip = grid->parent() ? grid->parent()->component<ScrollView>() : nullptr;
    if (!strip || strip->movement != ScrollView::Movement::Horizontal)
        return;
    // Counts aren't compared, so a reward whose count alone has changed doesn't move the strip. An
    // icon without parameters counts as different.
    const auto isShown = [](const Ref<PubItemInitData>& icon, const Rewards::Entry& reward) {
        return icon->itemParam && icon->itemParam->mTypeID == reward.typeId;
    };
    const auto icons = shownRows<PubItemInitData>(grid);
    // Stops at the first difference or at the end of the shorter list. If 1, 2, 3 are shown, then
    // 1, 2, 3, 4 and 1, 2 both reach an end and leave the strip alone, while 1, 5, 3 differs at
    // the second icon and sends it back.
    const auto [known, next] = std::ranges::mismatch(icons.view(), rewards.entries, isShown);
    if (known == icons.view().end() || next == rewards.entries.end())
        return;
    returnToStart(grid);
}

List<Ref<PubItemInitData>> showRewards(const AnyNode& grid, const Rewards& rewards,
                                       const IconLook& look)
{
    // Must come before showRows, which replaces the old icons that this compares with the new
    // rewards.
    returnForOthers(grid, rewards);
    showRows<PubItemInitData>(grid, PubItemInitData::blueprint(),
                              List<Rewards::Entry>(rewards.entries),
                              [&](PubItemInitData& icon, const Rewards::Entry& reward) {
                                  icon.Create(iconParam(grid, reward.typeId, reward.count, look));
                              });
    return shownRows<PubItemInitData>(grid);
}
