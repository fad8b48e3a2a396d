/*
 * Turns the payload of a reply into the message that a method expects. decodeFor looks for the
 * message first among the type's present methods, then among its former members, and decode passes
 * it on with the payload.
 */
#include "engine/reflection/former_names.h"
#include "engine/script/lua_stack.h"

namespace reflect {

namespace FormerNames = engine::FormerNames;

Value decode(const Value& payload, const Text& message)
{
    if (!payload)
        return {};
    const Value arguments[] = {payload, message};
    return engine::Registry::callStatic("StreamExpand", "ProtoDeserialize", arguments);
}

Value decodeFor(const engine::Class& type, const Text& method, const Value& payload)
{
    for (const engine::Member<engine::Method>& one : engine::Registry::methods(type, method))
        if (const Text message = FormerNames::messageOf(type, *one.entry); !message.empty())
            return decode(payload, message);
    // The dot makes the whole name count: "Init" fits "Mount.Init" but not "Mount.OnInit".
    for (const engine::FormerMember* former : FormerNames::membersNowOf(type.name))
        if (!former->message.empty() && former->name.ends_with("." + method))
            return decode(payload, Text(former->message));
    return payload;
}

}
