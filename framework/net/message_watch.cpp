/*
 * Writes a line to the log for a message it is told of: "> " before a request, "< " before a
 * reply, which is followed by the classes and methods that hear it. Messages with the common id
 * are shown by what they contain, others by their name in InterProtocol.
 */
#include "net/message_watch.h"

#include "core/events/event_bus.h"
#include "engine/base/log.h"
#include "engine/reflection/registry.h"
#include "net/socket/byte_array.h"
#include "net/window_routes.h"
#include "protocol/inter_protocol.h"

#include <fmt/format.h>

#include <set>

using InterMsg::ByteArray;
using InterMsg::InterProtocol;

static Text nameOfMessage(int32_t id)
{
    // Built once, at the first call. Each field of InterProtocol is read as a shared int32_t, so a
    // field of another kind there would break this.
    static const auto names = [] {
        std::unordered_map<int32_t, Text> known;
        for (const engine::Field& field : Registry::find("InterMsg.InterProtocol")->fields)
            known.emplace(*static_cast<const int32_t*>(field.shared), field.name);
        return known;
    }();
    const auto found = names.find(id);
    return found == names.end() ? "message " + std::to_string(id) : found->second;
}

static void tellReplyTo(const Text& reply, const std::vector<Text>& hearers)
{
    // If all rows of a list hear the reply, their class is named once.
    const std::set<Text> classes(hearers.begin(), hearers.end());
    engine::Log::plain(
        fmt::format("< {}{}{}", reply, classes.empty() ? "" : ": ", fmt::join(classes, ", ")));
}

void MessageWatch::tellRequest(const ByteArray& request)
{
    // Reading from a copy leaves the request itself untouched for sending.
    ByteArray copy(request.bytes);
    const int32_t id = copy.readShort();
    if (id != InterProtocol::cReqCommonLuaMsg) {
        engine::Log::plain("> " + nameOfMessage(id));
        return;
    }
    // The text and the number are read in the order in which LuaMsg and ByteLuaMsg write them.
    const Text part = copy.readText();
    engine::Log::plain(fmt::format("> {} {}", part, copy.readInt()));
}

void MessageWatch::tellReply(int32_t id)
{
    tellReplyTo(nameOfMessage(id), MsgDispatch::instance()->hearersOf(id));
}

void MessageWatch::tellReply(int32_t window, int32_t talk)
{
    std::vector<Text> hearers = MsgDispatch::instance()->hearersOf(EventId::ofReply(window, talk));
    // Routes are called directly and not through events, so they are added to the listeners here.
    for (const WindowRoute& route : WindowRoute::of(window, talk))
        hearers.push_back(fmt::format("{}.{}", route.logicClass, route.method));
    tellReplyTo(fmt::format("{}/{}", window, talk), hearers);
}
