#include "dungeons/side_panel/description_data.h"

#include "config/table_text.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

// Follows the link in a line. A line without marks can be a link itself. But it may also begin with
// the name of another player, who must not make this player run just any link.
static void followLink(const Label& label)
{
    const Text link = Global::GetURLEvent(label.text());
    if (link != label.text())
        Game::runLink(link);
    else if (link.starts_with("event:"))
        XmlDataParse::mInstance->runPlayersLink(link);
}

// Returns the line as it reads a second later. A number that would fall below 1 begins anew at 15.
static Text aSecondLater(const Text& line)
{
    constexpr int32_t beginning = 15;
    const List<Text> parts = TableText::entries(line);
    if (parts.size() < 3 || parts[1].empty())
        return line;
    const int32_t left = BQUtil::ParseInt(parts[1]) - 1;
    return fmt::format("{}|{}|{}", parts[0], left > 0 ? left : beginning, parts[2]);
}

void DescriptionLineData::SetInfo(const Text& line)
{
    constexpr int32_t wholeWidth = 236, besideTheSide = 128;
    this->line = line;
    const List<Text> columns = TableText::entries(line, '#');
    side_lbl->setText(columns.size() > 1 ? columns[1] : "");
    side_lbl->fitCollider();
    main_lbl->setWidth(side_lbl->text().empty() ? wholeWidth : besideTheSide);
    showMain();
}

void DescriptionLineData::Tick()
{
    line = aSecondLater(line);
    showMain();
}

void DescriptionLineData::showMain()
{
    main_lbl->setText(replaceAll(line.substr(0, line.find('#')), "|", ""));
    main_lbl->fitCollider();
}

void DescriptionLineData::Label_Click()
{
    followLink(*main_lbl);
}

void DescriptionLineData::SideLabel_Click()
{
    followLink(*side_lbl);
}

void DescriptionData::ShowLines(const Text& description)
{
    const List<Text> lines = TableText::entries(description, '@');
    lines.removeIf([](const Text& line) { return line.empty(); });
    showRows(lines_table, LabelBlueprint, lines, &DescriptionLineData::SetInfo);
    lines_sv->resetPosition();
}

void DescriptionData::Tick()
{
    for (const auto& line : shownRows<DescriptionLineData>(lines_table))
        line->Tick();
}
