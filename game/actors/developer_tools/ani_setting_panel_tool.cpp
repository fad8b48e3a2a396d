/*
 * Moves values between the panel's input fields and the rows of the tables in JsonDB. Tables of
 * cells pair each plain input with its column, so one loop can show a row and another can read it
 * back; points are handled apart, as text. The leap half is strict: an unreadable input throws a
 * Fault, which ends the whole action and becomes an alert. The shake half converts without such a
 * check and refuses only a bad id.
 */
#include "actors/developer_tools/ani_setting_panel_tool.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/controls.h"
#include "tables/camera_shake_eff_configDB.h"
#include "tables/jumpmapDB.h"
#include "tables/jumpmapdataDB.h"

namespace {

using Tool = AniSettingPanelTool;
using Leap = jumpmapdataDB;
using Shake = camera_shake_eff_configDB;

// An input field, and the column whose value it shows.
template<class Row, class Number>
struct Cell {
    // Both are pointers to members, so the tables can be constants and are applied to a panel and
    // a row later. A new column needs an input in the panel and one line in a table.
    Ref<TextInput> Tool::* input;
    Number Row::* column;
};

constexpr Cell<Leap, int32_t> leapCells[] = {
    {&Tool::jumpaniInput, &Leap::_jumpani},     {&Tool::pathtypeInput, &Leap::_pathtype},
    {&Tool::jumphightInput, &Leap::_jumphight}, {&Tool::aniInput1, &Leap::_leaptime},
    {&Tool::aniInput2, &Leap::_leapspeed},      {&Tool::aniInput3, &Leap::_flyingtime},
    {&Tool::aniInput4, &Leap::_flyingspeed},    {&Tool::aniInput5, &Leap::_landingtime},
    {&Tool::aniInput6, &Leap::_landingspeed},
};
constexpr Cell<Shake, int32_t> wholeShakeCells[] = {
    {&Tool::shake_type_ip, &Shake::_shake_type},
    {&Tool::scale_speed_ip, &Shake::_scale_speed},
    {&Tool::vertical_speed_ip, &Shake::_vertical_speed},
    {&Tool::vertical_count_ip, &Shake::_vertical_count},
    {&Tool::horizontal_speed_ip, &Shake::_horizontal_speed},
    {&Tool::horizontal_count_ip, &Shake::_horizontal_count},
};
// These stand apart from the whole numbers because all the cells of an array share one number
// type.
constexpr Cell<Shake, float> fractionalShakeCells[] = {
    {&Tool::scale_delay_ip, &Shake::_scale_delay},
    {&Tool::scale_value_ip, &Shake::_scale_value},
    {&Tool::scale_wait_time_ip, &Shake::_scale_wait_time},
    {&Tool::vertical_delay_ip, &Shake::_vertical_delay},
    {&Tool::vertical_strength_ip, &Shake::_vertical_strength},
    {&Tool::vertical_decay_ip, &Shake::_vertical_decay},
    {&Tool::horizontal_delay_ip, &Shake::_horizontal_delay},
    {&Tool::horizontal_strength_ip, &Shake::_horizontal_strength},
    {&Tool::horizontal_decay_ip, &Shake::_horizontal_decay},
};

void show(const Tool& tool, const auto& cells, const auto& row)
{
    for (const auto& [input, column] : cells)
        (tool.*input)->setValue(textOf(row.*column));
}

// Writes a point in the form that pointOf reads, with a semicolon between the numbers.
Text pointText(float x, float y)
{
    return textOf(x) + ";" + textOf(y);
}

Text landingText(FloatVector2 cell)
{
    // The fraction is cut off towards zero: 12.7 becomes 12 and -3.2 becomes -3.
    return pointText(std::trunc(cell.x), std::trunc(cell.y));
}

int32_t wholeNumberIn(const Ref<TextInput>& input)
{
    // The lowest int32_t is the fallback that marks unreadable text, so this one number can't be
    // typed in.
    const int32_t number = StringExpand::BQToInt(input->value(), INT32_MIN);
    if (number == INT32_MIN)
        throw Fault("no whole number: " + input->value());
    return number;
}

FloatVector2 pointOf(const Text& text)
{
    const List<Text> numbers = StringHelper::SplitString(text, ';');
    if (numbers.size() == 2) {
        // Infinity marks a number that can't be read. So 3;5 gives a point, while 3 alone or 3;x
        // ends in the Fault below.
        const FloatVector2 point{StringExpand::BQToFloat(numbers[0], INFINITY),
                                 StringExpand::BQToFloat(numbers[1], INFINITY)};
        if (std::isfinite(point.x) && std::isfinite(point.y))
            return point;
    }
    throw Fault("no point: " + text);
}

void alertOf(const Fault& problem)
{
    Global::Alert(Text("settingTool-->") + problem.what(), false);
}

}

void AniSettingPanelTool::GetOrginDataButton()
try {
    LoggerHelper::Debug("GetOrginDataButton");
    // This field is filled before idAniInput is read, so it keeps its new text even if the second
    // id is unreadable.
    targetInput->setValue(landingText(JsonDB::Get_jumpmapDB(wholeNumberIn(idInput))->_donwplot));

    const Leap& leap = *JsonDB::Get_jumpmapdataDB(wholeNumberIn(idAniInput));
    show(*this, leapCells, leap);
    targetAniInput->setValue(landingText(leap._donwplot));
    Text points;
    // Points are joined by a bar, as in 1.5;2.5|3.5;4.5, and SetAniData splits the text at the
    // same signs.
    for (const FloatVector2& point : leap._jumpMiddlePointData)
        points += (points.empty() ? "" : "|") + pointText(point.x, point.y);
    jumpMiddlePointDataInput->setValue(points);
} catch (const Fault& problem) {
    alertOf(problem);
}

// Writes the inputs into the rows. If one of them can't be read, no row changes.
void AniSettingPanelTool::SetAniData()
try {
    LoggerHelper::Debug("SetAniData");
    jumpmapDB& jump = *JsonDB::Get_jumpmapDB(wholeNumberIn(idInput));
    Leap& leap = *JsonDB::Get_jumpmapdataDB(wholeNumberIn(idAniInput));

    // The inputs are collected in a separate row, so that a Fault halfway through leaves the real
    // one untouched.
    Leap typed;
    for (const auto& [input, column] : leapCells)
        typed.*column = wholeNumberIn(this->*input);
    typed._donwplot = pointOf(targetAniInput->value());
    for (const Text& point : StringHelper::SplitString(jumpMiddlePointDataInput->value(), '|'))
        typed._jumpMiddlePointData.add(pointOf(point));

    // This is the last input that can fail, and it is read before either row is assigned. If the
    // leap were stored first, a bad target would leave only one of the rows changed.
    jump._donwplot = pointOf(targetInput->value());
    leap = typed;
    Global::Alert("设置跳跃数据成功", false);
} catch (const Fault& problem) {
    alertOf(problem);
}

void AniSettingPanelTool::GetShakeClick()
{
    Ref<Shake> shake = JsonDB::Get_camera_shake_eff_configDB(StringExpand::BQToInt(id_ip->value()));
    // An unknown id shows the default values of a new row. That row isn't stored until
    // SetShakeClick builds its own from the inputs.
    if (!shake)
        shake = make<Shake>();
    show(*this, wholeShakeCells, *shake);
    show(*this, fractionalShakeCells, *shake);
}

void AniSettingPanelTool::SetShakeClick()
{
    // A new row is built and then stored under its id, instead of changing the old one in place.
    const auto shake = make<Shake>();
    shake->_id = StringExpand::BQToInt(id_ip->value());
    if (shake->_id < 1)
        return Global::Alert("请输入正确的id！！", false);
    // Unreadable text raises no Fault here; the column takes what the conversion returns for it.
    for (const auto& [input, column] : wholeShakeCells)
        *shake.*column = StringExpand::BQToInt((this->*input)->value());
    for (const auto& [input, column] : fractionalShakeCells)
        *shake.*column = StringExpand::BQToFloat((this->*input)->value());
    JsonDB::camera_shake_eff_configDBDict.set(shake->_id, shake);
    Global::Alert("设置成功！！", false);
}
