/*
 * Prepares attributes for display and writes them as names, values and gains. Attributes brings
 * the different sources into one list of entries, and attributeLines compares two such lists. The
 * lines then go through showAttributes, either into rows made from a blueprint or into labels that
 * a layout already has. Names and number formats come from Global in both cases.
 */
#include "ui/kit/attribute_lines.h"

#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"

Attributes::Attributes(const Text& pairs) : Attributes(TableText::longPairs(pairs)) {}

Attributes::Attributes(const List<DBVector2>& pairs)
{
    for (const DBVector2& pair : pairs)
        entries.push_back({pair._key, pair._value});
}

Attributes::Attributes(const List<DBVectorL2>& pairs)
{
    for (const DBVectorL2& pair : pairs)
        entries.push_back({int32_t(pair._key), pair._value});
}

int64_t Attributes::fightPower() const
{
    // Entries may repeat a code, so their values are added up before the power is computed.
    const Map<int32_t, int64_t> sum;
    for (const auto& [code, value] : entries)
        sum[code] += value;
    return Global::ComputeFightByAttri(sum);
}

// An equal or smaller next value gives no gain: 200 to 250 gives 50, but 200 to 150 gives none.
static std::optional<int64_t> gainOver(int64_t value, int64_t next)
{
    return next > value ? std::optional(next - value) : std::nullopt;
}

List<AttributeLine> attributeLines(const Attributes& now, const Attributes& next)
{
    // Matched entries are erased from this copy, so what remains belongs only to the next level.
    // With 1;200 and 2;35 now and 1;250 and 3;10 next, the lines are 200 with a gain of 50, 35
    // without one, and 0 with a gain of 10.
    std::vector<Attributes::Entry> rest = next.entries;
    List<AttributeLine> lines;
    for (const auto& [code, value] : now.entries) {
        AttributeLine line{code, value, {}};
        const auto same = std::ranges::find(rest, code, &Attributes::Entry::code);
        if (same != rest.end()) {
            line.gain = gainOver(value, same->value);
            rest.erase(same);
        }
        lines.add(line);
    }
    for (const auto& [code, value] : rest)
        lines.add({code, 0, gainOver(0, value)});
    return lines;
}

static Text amountOf(int32_t code, int64_t value, bool isColoured = false)
{
    return Global::GetAttributeNum(code, double(value), isColoured);
}

void AttributeRow::show(const AttributeLine& line)
{
    name_lbl->setText(Global::GetAttributeNameWithSpace(line.code));
    value_lbl->setText(amountOf(line.code, line.value));
    add_lbl->setText(line.gain ? "+" + amountOf(line.code, *line.gain) : "");
    // This comes after the texts, because the place depends on the printed width of the value.
    placeGain();
}

void AttributeRow::placeGain()
{
    constexpr float gap = 8;
    const Ref<Node> gain = add_lbl->node();
    // The layout's place is remembered once. Measured anew each time, it would keep the shift of
    // an earlier long value. If it is 100, a value ending at 120 moves the gain to 128, and one
    // ending at 80 brings it back to 100.
    if (!gainPlace_)
        gainPlace_ = gain->localPosition().x;
    const float end = value_lbl->node()->localPosition().x + value_lbl->printedSize().x;
    gain->setLocalPosition({std::max(*gainPlace_, end + gap), 0});
}

// Returns whether a shown row is about to get another attribute. Then the lines are those of
// another thing, and the list begins at its start.
static bool isOfAnother(const AnyNode& parent, const List<AttributeLine>& lines)
{
    const auto rows = shownRows<AttributeRow>(parent);
    for (int32_t i = 0; i < std::min(rows.size(), lines.size()); ++i)
        if (rows[i]->name_lbl->text() != Global::GetAttributeNameWithSpace(lines[i].code))
            return true;
    return false;
}

void showAttributes(const AnyNode& parent, const Ref<AttributeRow>& blueprint,
                    const List<AttributeLine>& lines)
{
    // The rows have to be compared before showRows writes the new names into them.
    if (parent->parent()->component<ScrollView>() && isOfAnother(parent, lines))
        returnToStart(parent);
    showRows(parent, blueprint, lines, &AttributeRow::show);
}

// Writes one line into each label, and empties the labels that are left over.
static void write(const List<Ref<Label>>& labels, const List<AttributeLine>& lines,
                  const std::function<Text(const AttributeLine&)>& textOf)
{
    // A null label is skipped but still uses up its line, so the other labels keep their places.
    for (int32_t i = 0; i < labels.size(); ++i)
        if (labels[i])
            labels[i]->setText(i < lines.size() ? textOf(lines[i]) : "");
}

void showAttributes(const AttributeLabels& labels, const List<AttributeLine>& lines)
{
    write(labels.names, lines, [&](const AttributeLine& line) {
        // Without value labels, the name label gets the name, two spaces and the value, both asked
        // for with the colour flag.
        return labels.values.empty() ? Global::GetAttributeNameWithSpace(line.code, true) + "  " +
                                           amountOf(line.code, line.value, true)
                                     : Global::GetAttributeNameWithSpace(line.code);
    });
    write(labels.values, lines,
          [](const AttributeLine& line) { return amountOf(line.code, line.value); });
    write(labels.gains, lines, [&](const AttributeLine& line) {
        return line.gain ? labels.plus + amountOf(line.code, *line.gain) : "";
    });
    for (int32_t i = 0; i < labels.arrows.size(); ++i)
        labels.arrows[i]->setActive(i < lines.size() && lines[i].gain);
}
