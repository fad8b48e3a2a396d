/*
 * Shows the guild's log as lines of text with links. Creation asks the server for the log, and
 * keepLogs turns the answer into entries in mLogs. showLogs works on a copy of them, filters it by
 * the tick, pads it with blank entries and has fillEvent write each row. Changing the tick only
 * shows the kept entries again, without a new request.
 */
#include "guild/hall/union_event.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/text/date_text.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "guild/hall/union_system_logic.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "social/chat/chat_text.h"
#include "social/player_card/player_widgets.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/long_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using Log = UnionEventData::UnionEventLog;

void UnionEventData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyGuildEventLog, &UnionEventData::keepLogs);
    title->setText(Global::GetTip("u_23"));
    Global::mInterClient->ReqGuildEvent();
}

void UnionEventData::Init(const Value& param)
{
    const int32_t opener = numberIn(param, Default);
    // Without an opener, the tick stays as the layout has it.
    if (opener != Default)
        Gou->setActive(opener == UnionDepotPanel);
}

void UnionEventData::keepLogs(const Map<int32_t, ValueMap>& events)
{
    // Each answer replaces the entries of the one before; adding to them would show events twice.
    mLogs.clear();
    for (const auto& [index, event, removed] : events) {
        const auto log = make<Log>();
        log->nType = event.at("nType").to<int32_t>();
        log->nTime = event.at("nTime").to<int32_t>();
        log->szName1 = event.at("szName1").to<Text>();
        log->szName2 = event.at("szName2").to<Text>();
        log->nParam1 = event.at("nParam1").to<int32_t>();
        log->nParam2 = event.at("nParam2").to<int32_t>();
        mLogs.add(log);
    }
    showLogs();
}

static Text playerLink(const Text& name)
{
    // The link shows the short name but carries the full one in its url. An empty name gives no
    // link at all, so no bare tags appear.
    const Text shown = StringHelper::GetShortName(name);
    return shown.empty() ? shown
                         : fmt::format("{}[url={}]{}[/url][-]",
                                       ColorFormatHelper::NewGetPanelColorStr(
                                           NewPanelColor::green_lihgt_6, true),
                                       name, shown);
}

enum class Word { None, Name1, Name2, Number, Title };

// The words fill the places of the tip in the order given here, and those left out are Word::None,
// which gives an empty text. An event of type 8 thus gets the first name, the number and the
// second name.
static constexpr struct {
    int32_t type;
    const char* key;
    Word words[3];
} sentences[] = {
    {1, "U_E_L_11090", {Word::Name1}},
    {2, "U_E_L_11091", {Word::Name1}},
    {3, "U_E_L_11092", {Word::Name1}},
    {4, "U_E_L_11093", {Word::Name1, Word::Name2, Word::Title}},
    {5, "U_E_L_11094", {Word::Name1, Word::Number}},
    {6, "U_E_L_11095", {Word::Name1, Word::Number}},
    {7, "U_E_L_11096", {Word::Name1, Word::Number}},
    {8, "U_E_L_11097", {Word::Name1, Word::Number, Word::Name2}},
    {9, "U_E_L_11098", {Word::Name1, Word::Number}},
    {10, "U_E_L_11099", {Word::Name1, Word::Number}},
    {16, "U_E_L_11100", {Word::Name1, Word::Name2}},
    {17, "U_E_L_11101", {Word::Name1, Word::Name2}},
};

// These types have their own table because their lines end with an item. isOfDepot uses it too, so
// a type added here also passes the filter.
static constexpr struct {
    int32_t type;
    const char* key;
} depotDeeds[] = {{18, "p_10172"}, {19, "U_D_O_P_2"}, {20, "U_D_P_3"}};

static bool isOfDepot(const Log& log)
{
    return std::ranges::find(depotDeeds, log.nType, [](auto& deed) { return deed.type; }) !=
           std::end(depotDeeds);
}

static Text wordOf(const Log& log, Word word)
{
    switch (word) {
    case Word::Name1: return playerLink(log.szName1);
    case Word::Name2: return playerLink(log.szName2);
    case Word::Number: return std::to_string(log.nParam1);
    // The same parameter that other events show as a number stands for a title here.
    case Word::Title: return LogicLibrary::UnionSystemLogic::GetTitleName(log.nParam1);
    default: return {};
    }
}

// Returns what has happened, or nothing for an event or an item that this client doesn't know.
static Text sentenceOf(const Log& log)
{
    for (const auto& [type, key, words] : sentences)
        if (type == log.nType)
            return Global::GetTip(key, wordOf(log, words[0]), wordOf(log, words[1]),
                                  wordOf(log, words[2]));
    // nParam2 is an item's type only for the depot's events, so a missing item matters only in the
    // loop below. With type 18, nParam1 5 and nParam2 1001, the line ends in a link with the url
    // 1001 that shows the item's name and x5.
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(log.nParam2);
    for (const auto& [type, key] : depotDeeds)
        if (type == log.nType && item)
            return fmt::format("{}{}{}[url={}][{}x{}][/url][-]", playerLink(log.szName1),
                               Global::GetTip(key), EquipUtil::GetEffectLabelColor(item->_quality),
                               log.nParam2, item->_name, log.nParam1);
    return {};
}

static void fillEvent(Node& row, const Ref<Log>& log)
{
    // Type 0 marks the blank entries that showLogs adds; without this check they would show the
    // date of second 0.
    const bool isEmpty = log->nType == 0;
    const Text date = dateText(TimeFormatHelper::GetDateTimeFrom1970Ticks(log->nTime));
    rowLabel(&row, "1_Time")->setText(isEmpty ? "" : date);
    rowLabel(&row, "2_Event")->setText(isEmpty ? "" : sentenceOf(*log));
}

void UnionEventData::showLogs()
{
    constexpr int32_t leastLines = 10;
    // Filtering and padding mLogs itself would lose the other events, and removing the tick
    // couldn't bring them back.
    const List<Ref<Log>> lines = mLogs.clone();
    if (Gou->active())
        lines.removeIf([](const Ref<Log>& log) { return !isOfDepot(*log); });
    // Three events get seven blank lines; ten or more get none. The padding follows the filter, so
    // a short depot list is filled up too.
    while (lines.size() < leastLines)
        lines.add(make<Log>());
    showLongRows(mGrid, eventObj, lines, fillEvent);
    mScroll->resetPosition();
}

void UnionEventData::Gou_Click()
{
    Global::OpenCloseSound();
    Gou->setActive(!Gou->active());
    // With no entries yet, only the tick changes; keepLogs applies it when the log arrives.
    if (!mLogs.empty())
        showLogs();
}

// Shows the tip of a tapped item. Names of players are links too, but have no tip.
void UnionEventData::Label_Click(const Ref<Node>& line)
{
    const Ref<Label> label = line->component<Label>();
    // For a depot line, this reads back the item type that sentenceOf wrote into the url.
    const int32_t itemType = BQUtil::ParseInt(label->urlAt(ChatText::pointerOn(*label)));
    if (itemType > 0)
        Global::ShowItemTips(itemType);
}

void UnionEventData::Close_Click()
{
    UIManager::Close("unionevent");
}
