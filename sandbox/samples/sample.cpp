/*
 * Shows a template by its name: the first subclass of Sample with a static method of that name is
 * called, and if there is none, the veteran opens it. The other methods are tools with which
 * samples open and fill their panels.
 */
#include "sandbox/samples/sample.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "sandbox/samples/veteran_visit.h"
#include "sandbox/subclasses.h"
#include "ui/panels/ui_manager.h"

void Sample::show(const Text& name)
{
    for (const Class* type : sandbox::subclassesOf(typeid(Sample)))
        if (Registry::has(type->name, name)) {
            Registry::callStatic(type->name, name);
            return;
        }
    sandbox::VeteranVisit::open(name);
}

Ref<Node> Sample::openPanel(const Text& name)
{
    // The callback holds this local by reference, so it must run before the function returns. If
    // it does not run, the result is null.
    Ref<Node> opened;  // set at once, since the package's templates need no loading
    UIManager::Open(name, {}, 0, {}, [&](const Ref<Node>& panel) { opened = panel; });
    return opened;
}

void Sample::learnItems()
{
    for (const auto& [type, row, removed] : JsonDB::itemdefDBDict)
        ClientState::mItemDesp2.set(type, make<InterMsg::InterItemDef>(type, row));
}

// Takes the way of a real reply: serialized, and sent under the event of its window and talk.
void Sample::tellReply(int32_t window, int32_t talk, const Ref<Object>& message)
{
    MsgDispatch::SendMsg(EventId::ofReply(window, talk), Global::ProtoSerialize(message), true);
}

// Takes the callback by value, since the routine outlives the call that started it.
static Routine answerAfterItsStart(Callback<> answer)
{
    for (int32_t frame = 0; frame < 10; ++frame)
        co_await nextFrame();
    answer();
}

void Sample::soon(const Callback<>& answer)
{
    Global::mInterClient->startRoutine(answerAfterItsStart(answer));
}
