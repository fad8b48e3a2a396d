/*
 * Keeps the list of siege tips and draws it. FreshGWGC applies the server's changes to a map of
 * tips, then shows them as rows. Each SiegeTip fills its table text with the server's values and
 * counts down a time found in it, and its ticked callback makes the row draw the text anew.
 */
#include "dungeons/side_panel/siege_tips_data.h"

#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "messages/FuBenDisplayInfo.h"
#include "settings/functions/system_open_util.h"
#include "tables/fbleftdisplyDB.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/show_rows.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using FuBenDisplayInfo::sLeftTipsInfo;

// Returns the first number that stands between two "$", together with them.
static Text runningTime(const Text& text)
{
    // A "$" that doesn't begin a number is passed over: in "$a$90$" the search fails at the first
    // "$", goes on to the second and returns "$90$".
    for (size_t start = text.find('$'); start != Text::npos; start = text.find('$', start + 1)) {
        const size_t end = text.find_first_not_of("0123456789", start + 1);
        if (end != Text::npos && end > start + 1 && text[end] == '$')
            return text.substr(start, end + 1 - start);
    }
    return {};
}

static Text sec2string(int32_t seconds)
{
    if (seconds < 0)
        return Global::GetTip("FBT_C_L_10681");
    // Minutes aren't split into hours: 3725 seconds give "62" and "05".
    return Global::GetTip("FBT_C_L_10682", fmt::format("{:02}", seconds / 60),
                          fmt::format("{:02}", seconds % 60));
}

// The members are initialised in the order of their declaration, and each needs earlier ones:
// filled reads info, runningTime reads words, and secondsLeft is time without its two "$", so
// "$90$" gives 90.
SiegeTip::SiegeTip(const Ref<sLeftTipsInfo>& info, const Ref<fbleftdisplyDB>& row)
    : info(info),
      row(row),
      words(filled(row->_shortdesp)),
      time(runningTime(words)),
      secondsLeft(time.empty() ? 0 : BQUtil::ParseInt(time.substr(1, time.size() - 2)))
{
}

// Starts the countdown. It runs a second longer than the text says, and in that last second other
// words replace the time.
void SiegeTip::start()
{
    // The limit is applied before 1 is added, so the sum can't overflow.
    constexpr int32_t longest = 1'000'000'000;
    if (!time.empty())
        countdown.start(std::min(secondsLeft, longest) + 1, [this](int32_t left) {
            // For "$90$" the countdown starts at 91, and 91 left is shown as 90. With 0 left this
            // becomes -1, for which sec2string returns the other words.
            secondsLeft = left - 1;
            ticked();
        });
}

Text SiegeTip::text() const
{
    return time.empty() ? words : replaceAll(words, time, sec2string(secondsLeft));
}

// Follows the link in the text. A link among the server's values may come from another player's
// name, so it only runs if players may write such links.
void SiegeTip::followLink() const
{
    constexpr std::string_view link = "[url=";
    DisplayMap::mIsDoTask |= words.find(link) != Text::npos;
    // The row is searched with its marks still unfilled, so a link found here is the table's own
    // and not part of a value.
    if (row->_shortdesp.find(link) != Text::npos)
        Game::runLink(filled(Global::GetURLEvent(row->_shortdesp)));
    else if (words.find(link) != Text::npos)
        XmlDataParse::mInstance->runPlayersLink(Global::GetURLEvent(words));
}

Text SiegeTip::filled(Text text) const
{
    const protocol::Optional<Text>* const values[] = {&info->strParam0, &info->strParam1,
                                                      &info->strParam2, &info->strParam3,
                                                      &info->strParam4, &info->strParam5};
    for (size_t i = 0; i < std::size(values); ++i)
        if (values[i]->specified())
            text = replaceAll(text, fmt::format("##param_{}##", i), *values[i]);
    return text;
}

void SiegeTipData::SetInfo(const Ref<SiegeTip>& tip)
{
    this->tip = tip;
    // showText reads the row's current tip, so a tick from a tip shown here earlier merely draws
    // the current one again.
    tip->ticked = {this, &SiegeTipData::showText};
    showText();
    Button->setActive(tip->row->_tips > 0);
    GxsdBtn->setActive(tip->row->_tips <= 0 && !tip->row->_button.empty());
    ZhiYinObj->setActive(tip->info->bFinger);
}

void SiegeTipData::showText()
{
    Content->setText(tip->text());
}

void SiegeTipData::GWGCLabel_Click()
{
    ZhiYinObj->setActive(false);
    tip->followLink();
}

void SiegeTipData::GWGCButton_Click()
{
    if (tip->row->_tips > 0)
        Global::ShowHelp(tip->row->_tips);
    else if (!tip->row->_button.empty())
        SystemOpenUtil::OpenPanel(
            BQUtil::ParseInt(tip->row->_button.substr(0, tip->row->_button.find(';'))));
}

void SiegeTipsData::FreshGWGC(const Ref<FuBenDisplayInfo::VecLeftTipsInfo>& changes)
{
    // The order gives the values of nFlag: 0, 1 and 2. Adding a known key replaces its tip, but
    // replacing an unknown key does nothing, as does a key without a table row.
    enum { Remove, Add, Replace };
    for (const Ref<sLeftTipsInfo>& change : changes->VecInfo) {
        const Ref<fbleftdisplyDB> row = JsonDB::Get_fbleftdisplyDB(change->nKey);
        if (change->nFlag == Remove)
            tips.erase(change->nKey);
        else if (row && (change->nFlag == Add ||
                         (change->nFlag == Replace && tips.contains(change->nKey))))
            (tips[change->nKey] = make<SiegeTip>(change, row))->start();
    }
    List<Ref<SiegeTip>> shown;
    for (const auto& [key, tip] : tips)
        shown.add(tip);
    showRows(offSet, DespObj, shown, &SiegeTipData::SetInfo);
}

void SiegeTipsData::Clear()
{
    tips.clear();
    showRows(offSet, DespObj, 0);
}
