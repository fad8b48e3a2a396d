/*
 * Lets a test stand in for the server. For a player other than Nobody the constructor silences the
 * server and then calls requests(); after that, watch() records the calls of a method and tell()
 * sends events to the game.
 */
#include "tests/main_screen/controlling.h"

#include "engine/reflection/registry.h"
#include "engine/script/method_patch.h"

namespace {

struct ArgumentKeeper : Callable {
    Value call(std::span<const Value> arguments) override
    {
        calls.add(ValueList(arguments));
        return {};
    }
    List<ValueList> calls;
};

}

Controlling::Controlling(Player player) : Playing(player), ui(*Global::uiMsgReceive)
{
    if (player == Nobody)
        return;
    silenceServer();
    requests();
}

List<ValueList> Controlling::watch(const char* className, const char* methodName)
{
    replace(className, methodName);  // so that the method is put back after the test
    const auto method = Registry::methods(*Registry::find(className), methodName)[0];
    const auto keeper = make<ArgumentKeeper>();
    reflect::MethodPatch::install(*method.owner, *method.entry, keeper);
    // Returned before a call has come, so the list must share its elements with the keeper's.
    return keeper->calls;
}

void Controlling::tell(EventId event, const Value& param)
{
    MsgDispatch::SendMsg(event, param, true);
}
