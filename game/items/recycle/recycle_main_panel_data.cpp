/*
 * Fills the front page with the number of diamonds, one character to a label, and with a line for
 * each payout. SetInfo stores the answer before it calls SetNum, which reads the number from
 * there. The log gets its records as an argument instead.
 */
#include "items/recycle/recycle_main_panel_data.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/base/utf8.h"
#include "engine/widgets/label.h"
#include "messages/itemRecycle.h"
#include "ui/kit/show_rows.h"

static List<Text> charactersOf(const Text& text)
{
    List<Text> characters;
    // Cuts between UTF-8 characters and not between bytes, so a sign of three bytes still takes a
    // single label.
    for (size_t at = 0; at < text.size();) {
        const size_t start = at;
        nextCharacter(text, at);
        characters.add(text.substr(start, at - start));
    }
    return characters;
}

void RecycleMainPanelData::SetInfo(const Ref<itemRecycle::S_C_HomePageData>& home)
{
    info = home;
    SetNum();
    CreatLog(home->recordList);
}

// Shows the number on its seven places. From ten million on it is told in ten thousands, with a
// question mark for the digits left out.
void RecycleMainPanelData::SetNum()
{
    // Below tooLong a number has at most seven digits and is shown in full. A larger one is capped
    // before it is shortened.
    constexpr int64_t tooLong = 10'000'000, most = 99'999'999;
    const int64_t given = info->nGivenDia;
    const List<Text> characters = charactersOf(
        given < tooLong ? std::to_string(given) : StringHelper::GetShortNum(std::min(given, most)));
    if (given >= tooLong)
        characters.back() = "?";
    // For 42 on seven labels the padding is 5, which gives 0000042.
    const int32_t padding = numLblList.size() - characters.size();
    for (int32_t i = 0; i < numLblList.size(); ++i)
        numLblList[i]->setText(i < padding ? "0" : characters[i - padding]);
}

void RecycleMainPanelData::CreatLog(const List<Ref<itemRecycle::RecordNode>>& logList)
{
    showRows(logParent, recordItem_lbl, logList,
             [](Label& line, const Ref<itemRecycle::RecordNode>& record) {
                 line.setText(Global::GetTip("RECORD_TEXT",
                                             StringHelper::GetShortName(record->roleName),
                                             record->nRecycleDia));
             });
}
