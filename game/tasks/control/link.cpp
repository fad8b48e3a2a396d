/*
 * Splits the links of task texts into parts, and holds small helpers that end or redirect what the
 * player is doing on the map. A ParsedLink keeps both the joined body and the list of parts, and
 * can be made from a link's text or from a script's value. The map helpers work on the shared
 * state of DisplayMap.
 */
#include "tasks/control/link.h"

#include "actors/hero/player3d_main.h"
#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/text/parse.h"
#include "world/map/display_map.h"
#include "world/plants/tools_plant_loader.h"

ParsedLink ParsedLink::of(const Text& link)
{
    ParsedLink parsed;
    // Everything up to the first colon is cut off: "a:3_12" gives the body "3_12" and the parts
    // "3" and "12". Without a colon find returns npos, and npos + 1 is 0, so the whole text is
    // kept.
    parsed.body = link.substr(link.find(':') + 1);
    parsed.parts = TableText::entries(parsed.body, '_');
    return parsed;
}

ParsedLink ParsedLink::fromValue(const Value& value)
{
    // A value that already holds a ParsedLink is taken as it is. Any other is read as a list of
    // texts, and the body is joined from it again.
    if (value.is<ParsedLink>())
        return value.exact<ParsedLink>();
    ParsedLink link;
    link.parts = value.to<List<Text>>();
    for (const Text& part : link.parts)
        link.body += (link.body.empty() ? "" : "_") + part;
    return link;
}

// Scripts, and C++ code that asks for a list of texts, see a link as the list of its parts. They
// get the address of the link, so the parts must stand first.
static_assert(offsetof(ParsedLink, parts) == 0);

template<>
const Type& engine::typeOf<ParsedLink>()
{
    static const Type type = [] {
        // The type keeps its own description, so fromValue can tell it from a plain list, and
        // borrows only the list access of List<Text>.
        Type link = detail::describe<ParsedLink>();
        link.list = typeOf<List<Text>>().list;
        return link;
    }();
    return type;
}

Text ParsedLink::operator[](int32_t index) const
{
    // An index past the end gives an empty text, so callers may ask for optional parts. It must
    // not be negative.
    return index < size() ? parts[index] : "";
}

int32_t ParsedLink::number(int32_t index) const
{
    return BQUtil::ParseInt((*this)[index]);
}

Text lastLinkIn(const Text& markup)
{
    constexpr std::string_view opening = "[url=";
    const size_t begin = markup.rfind(opening), end = markup.find(']', begin);
    // In "Go [url=a:1]here[/url]" begin is 3 and end is 11, which gives "a:1". If the opening or
    // its bracket is missing, end is npos and the result is empty.
    if (!holds(markup, "[/url]") || end >= markup.rfind("[/url]"))
        return {};
    return markup.substr(begin + opening.size(), end - begin - opening.size());
}

bool isInteger(const Text& text)
{
    // The second argument is the result for unreadable text. "12" gives 12 both times, while "abc"
    // gives 0 and then 1.
    return BQUtil::ParseInt(text, 0) == BQUtil::ParseInt(text, 1);
}

bool holds(std::string_view text, std::string_view part)
{
    return text.find(part) != text.npos;
}

void closeDialogue()
{
    MsgDispatch::SendMsg(LocalMsgType::QUITDIALOGPANEL);
}

void stopGathering()
{
    if (!DisplayMap::mPlantLoading || !DisplayMap::mPlantLoading->mShowLoading)
        return;
    DisplayMap::mPlantLoading->StopLoading();
    DisplayMap::mIsCollecting = false;
}

void dropOrders()
{
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->dropOrders();
}

void dropOrdersButTask()
{
    // Both values are read before the orders are dropped and put back afterwards, so the task
    // survives whatever dropOrders resets.
    const int32_t task = DisplayMap::mIsDoingTaskID;
    const bool isDoingTask = DisplayMap::mIsDoingTask();
    dropOrders();
    DisplayMap::setMIsDoingTask(isDoingTask);
    DisplayMap::mIsDoingTaskID = task;
}

void aimAt(const Text& uniqueId, uint32_t id)
{
    DisplayMap::setMLastFindTargetName(uniqueId);
    DisplayMap::mLastFindTargetID = id;
}
