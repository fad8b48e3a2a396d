/*
 * Writes the lines of single attributes: a label, a value or range, and the gains in brackets.
 * Most variants without a comparison call their contrastColor counterpart with a worn value that
 * can't turn the line red. Single values go through ValueLine, which decides on colour, total and
 * extra gain in one place, and ranges go through tip_make_equip_contrastColor. The
 * tip_make_equipment variants don't compare; they keep the gains apart in orange. Values too low
 * to be shown give an empty text, which lets callers drop the line.
 */
#include "core/global.h"
#include "core/text/format_text.h"
#include "items/tip_texts/prompt_string.h"
#include "net/inter_client.h"

#include <fmt/format.h>

using InterMsg::EquipTipMaker;

namespace {

// The first is a key of the colour list. The second is a colour itself, which works because
// GetTipsColor hands back a key it doesn't know.
constexpr const char *gainClass = "i_value_add", *orangeGain = "f29e0e";

// Returns "(+5)", or nothing if there is no gain.
Text gainText(int32_t gain, const Text& unit = {})
{
    return gain > 0 ? fmt::format("(+{}{})", gain, unit) : Text();
}

// An empty gain must stay empty, or the line would carry colour marks around nothing.
Text gainSpan(const Text& gain, const char* cls = gainClass)
{
    return gain.empty() ? gain : Global::mInterClient->makespan(cls, gain);
}

Text labelSpan(const Text& cls, const Text& label)
{
    return Global::mInterClient->makespan(cls, label + ": ");
}

// Returns the colour of a value that is at least as good as the worn piece's.
Text betterOrPlain(double value, double worn, const Text& plain)
{
    // Callers deal with a better worn piece first, so what is left is equal or better. A worn
    // value of 0 or less means that there is nothing to compare with, and the plain colour stays.
    return value == worn || worn <= 0 ? plain : "i_need_ok";
}

// Writes a line such as "Name: +12%(+3%)". It is red if the worn piece has more.
struct ValueLine {
    // The methods below fill these fields by position, so a new field belongs at the end and the
    // order must stay. The casts to double there are needed, as braces don't allow an int variable
    // to be narrowed.
    Text color, label, unit;
    double value = 0, added = 0, worn = 0;
    int32_t plus = 0, washed = 0;
    bool hasDecimals = false;
    bool showsZero = false;  // shows a 0 too, and always in the colour of an addition

    Text number(double amount) const
    {
        // Without decimals the amount is cut to a whole number. The unit goes inside, so that it
        // also follows the extra gain.
        return (hasDecimals ? decimalText(float(amount), 2, 2) : std::to_string(int64_t(amount))) +
               unit;
    }

    Text text() const
    {
        // A value of 10 with 2 added, 3 plus, 1 washed and the unit % gives "+12%(+4%)". The
        // addition is part of the total, while plus and washed share the bracket and count neither
        // for the total nor for the comparison.
        const double total = value + added;
        if (showsZero ? total < 0 : total <= 0)
            return {};
        const bool isAdded = showsZero ? added >= 0 : added > 0;
        const Text amount = "+" + number(isAdded ? total : value);
        const Text extra = plus > 0 || washed > 0 ? "(+" + number(plus + washed) + ")" : Text();
        // With a total of 12 and a worn value of 15, the amount and the bracket turn red together.
        if (worn > total)
            return labelSpan(color, label) +
                   Global::mInterClient->makespan("i_need_fail", amount + extra);
        // An addition settles the colour before the comparison does, so a better value with an
        // addition isn't shown in the colour of "i_need_ok".
        const Text cls = isAdded ? gainClass : betterOrPlain(total, worn, color);
        return labelSpan(color, label) + Global::mInterClient->makespan(cls, amount) +
               gainSpan(extra);
    }
};

}

Text ClientTipTexts::tip_make_equip_base_base(const Text& domain, int32_t min, int32_t min_add,
                                              int32_t max, int32_t _add, int32_t plus,
                                              const Text& useColor)
{
    // The worn value is 0, or `max` itself if that is negative. It is thus not above `max`, and
    // the line can't turn red.
    return tip_make_equip_contrastColor(domain, min, min_add, max, _add, plus,
                                        float(std::min(max, 0)), useColor);
}

Text ClientTipTexts::tip_make_equip_contrastColor(const Text& domain, int32_t min, int32_t min_add,
                                                  int32_t max, int32_t _add, int32_t plus,
                                                  float Contrast, const Text& useColor)
{
    // The line is left out when the lower value, the raised upper value and `plus` are all below
    // 1.
    if (min < 1 && max + _add < 1 && plus < 1)
        return {};
    const Text low = std::to_string(min), high = fmt::format("-{}", max);
    // Compares just the upper values, without the gains. A range of 3 to 8 with gains of 1 and 2
    // and a plus of 4 reads "3(+1)-8(+2)(+4)", here all in red.
    if (Contrast > float(max))
        return labelSpan(useColor, domain) +
               makespan("i_need_fail",
                        low + gainText(min_add) + high + gainText(_add) + gainText(plus));
    // The values and the gains get marks of their own, so that the gains keep their colour beside
    // a plain or green range.
    const Text cls = betterOrPlain(float(max), Contrast, useColor);
    return labelSpan(useColor, domain) + makespan(cls, low) + gainSpan(gainText(min_add)) +
           makespan(cls, high) + gainSpan(gainText(_add)) + gainSpan(gainText(plus));
}

Text ClientTipTexts::tip_make_equip_base_adv(const Text& useColor, const Text& domain,
                                             int32_t _value, int32_t _add, const Text& unit,
                                             int32_t plus, int32_t washadd)
{
    // A worn value of 0 switches the comparison off, as the line is written just for totals above
    // 0.
    return tip_make_equip_base_adv_contrastColor(useColor, domain, _value, _add, 0, unit, plus,
                                                 washadd);
}

Text ClientTipTexts::tip_make_equip_base_adv_contrastColor(const Text& useColor, const Text& domain,
                                                           int32_t _value, int32_t _add,
                                                           float Contrast, const Text& unit,
                                                           int32_t plus, int32_t washadd)
{
    return ValueLine{useColor, domain, unit, double(_value), double(_add), Contrast, plus, washadd}
        .text();
}

Text ClientTipTexts::tip_make_equip_base_adv_for_luck_weapon(const Text& useColor,
                                                             const Text& domain, int32_t _value,
                                                             int32_t _add, const Text& unit,
                                                             int32_t plus, int32_t washadd)
{
    return tip_make_equip_base_adv_contrastColor_for_luck_weapon(useColor, domain, _value, _add, 0,
                                                                 unit, plus, washadd);
}

Text ClientTipTexts::tip_make_equip_base_adv_contrastColor_for_luck_weapon(
    const Text& useColor, const Text& domain, int32_t _value, int32_t _add, float Contrast,
    const Text& unit, int32_t plus, int32_t washadd)
{
    ValueLine line{useColor, domain, unit, double(_value), double(_add), Contrast, plus, washadd};
    // Here 0 is a result worth showing: the line reads "+0" and takes the colour of an addition. A
    // total below 0 still gives no line.
    line.showsZero = true;
    return line.text();
}

Text EquipTipMaker::tip_make_equip_base_adv_for_crit(const Text& useColor, const Text& domain,
                                                     float _value, int32_t _add, const Text& unit,
                                                     int32_t plus, int32_t washadd)
{
    return tip_make_equip_base_adv_contrastColor_for_crit(useColor, domain, _value, float(_add), 0,
                                                          unit, plus, washadd);
}

Text EquipTipMaker::tip_make_equip_base_adv_contrastColor_for_crit(const Text& useColor,
                                                                   const Text& domain, float _value,
                                                                   float _add, float Contrast,
                                                                   const Text& unit, int32_t plus,
                                                                   int32_t washadd)
{
    ValueLine line{useColor, domain, unit, _value, _add, Contrast, plus, washadd};
    // The values come as floats, and ValueLine would cut their decimals without this.
    line.hasDecimals = true;
    return line.text();
}

Text ClientTipTexts::tip_make_equipment_base_base(const Text& domain, int32_t min, int32_t min_add,
                                                  int32_t max, int32_t _add, const Text& useColor)
{
    if (min < 1 && max + _add < 1)
        return {};
    // Both gains share one bracket, so 1 and 2 give "(1-2)". It appears if one of them is above 0,
    // and the other may then be 0.
    const Text gain = min_add > 0 || _add > 0 ? fmt::format("({}-{})", min_add, _add) : Text();
    return labelSpan(useColor, domain) + makespan(useColor, min) + makespan(useColor, "-") +
           makespan(useColor, max) + gainSpan(gain, orangeGain);
}

Text ClientTipTexts::tip_make_equipment_base_adv(const Text& useColor, const Text& domain,
                                                 int32_t _value, int32_t _add, const Text& unit,
                                                 int32_t plus, int32_t washadd)
{
    if (_value + _add < 1)
        return {};
    const Text extra =
        plus > 0 || washadd > 0 ? fmt::format("(+{}{})", plus + washadd, unit) : Text();
    // Unlike ValueLine, this shows the value without the addition: 10 with 2 added, 3 plus, 1
    // washed and the unit % gives "+10%(+2%)(+4%)".
    return labelSpan(useColor, domain) + makespan(useColor, fmt::format("+{}{}", _value, unit)) +
           gainSpan(gainText(_add, unit), orangeGain) + gainSpan(extra, orangeGain);
}

Text ClientTipTexts::tip_make_euqip_base_adv_2_param(const Text& param1, int32_t value1,
                                                     const Text& param2, int32_t value2,
                                                     const Text& param3)
{
    // The two values make one sentence, so it is dropped if either is below 1.
    if (value1 < 1 || value2 < 1)
        return {};
    return makespan("i_domain_adv", param1) + makespan("i_value_base", value1) +
           makespan("i_domain_adv", param2) + makespan("i_value_base", value2) +
           makespan("i_domain_adv", param3);
}

Text ClientTipTexts::tip_make_equip_base_Effectiveness(const Text& domain, int32_t _value,
                                                       int64_t _add, int64_t, int64_t,
                                                       bool ChangeColor)
{
    // The sum is worked out in 64 bits because `_add` is that wide. With ChangeColor the line
    // appears even for a power of 0; the two unnamed numbers have no effect.
    const int64_t power = _value + _add;
    return ChangeColor || power > 0 ? fmt::format("{}: {}", domain, power) : Text();
}

Text ClientTipTexts::tip_make_equip_jiping_base(const Text& domain, int32_t _value)
{
    // The value comes before the name here, as in "+5 Name".
    return _value < 1 ? Text() : makespan("i_value_jiping", fmt::format("+{} {}", _value, domain));
}

Text ClientTipTexts::tip_make_equip_upgrade_base(const Text& domain, int32_t _value)
{
    return _value < 1 ? Text() : makespan("i_value_upgrade", fmt::format("+{} {}", _value, domain));
}
