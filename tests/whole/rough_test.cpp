/*
 * Plays the client at random, with panels, taps, keys and made-up server messages, and then checks
 * that closed panels leave nothing behind. Rough hands a list of deeds to playOn, and each deed
 * picks its target at random and acts inside attempt. LeftBehind opens each function and each
 * panel in several rounds and compares the sums of scene nodes and routines. Both take their
 * panels from panelTemplates, and both allow logged errors, so these alone don't fail a test.
 */
#include "core/model_manager.h"
#include "engine/assets/resource.h"
#include "engine/platform/input.h"
#include "engine/scene/lifecycle.h"
#include "engine/widgets/widget.h"
#include "net/window_routes.h"
#include "protocol/reader.h"
#include "sandbox/subclasses.h"
#include "sandbox/tour/shot.h"
#include "settings/functions/system_open_util.h"
#include "tests/whole/random_play.h"
#include "ui/panels/ui_manager.h"

namespace {

// Returns the templates that show something of the interface.
Lines panelTemplates()
{
    Lines names = sandbox::packagedTemplates();
    // Drops templates that can't be built as well as those without a widget.
    std::erase_if(names, [](const Text& name) {
        const Ref<Node> top = builtin<Node>(name);
        return !top || !top->below<Widget>(true);
    });
    return names;
}

// Returns the type of message that a method takes, or none if it takes anything else.
const protocol::MessageType* messageTakenBy(const Method& method)
{
    // Filled on the first call and kept for later ones, because this function runs for each method
    // of each receiver. The key is the name of the pointer type: a message named Foo is found
    // under "PFoo".
    static std::map<Text, const protocol::MessageType*> byPointer;
    if (byPointer.empty())
        for (const protocol::MessageFile* file : protocol::messagesFiles())
            for (const protocol::MessageType* type : *file)
                byPointer[Text("P") + type->info.name()] = type;
    const Signature& signature = *method.signature;
    // The parameter must be a pointer before its name may be read below.
    if (signature.parameters != 1 || !signature.parameter[0].pointer)
        return nullptr;
    const auto found = byPointer.find(signature.parameter[0].pointer->name());
    return found == byPointer.end() ? nullptr : found->second;
}

// Whatever a player and a server do, the client may log errors, but neither crash nor hang.
class Rough : public RandomPlay {
protected:
    Rough() { allowError(); }

    void openTemplate()
    {
        const Text name = anyOf(templates);
        // The lambda refers to a local variable, so attempt has to run it before it returns.
        attempt("opens " + name, [&] { UIManager::Open(name); });
    }
    void typeAnything()
    {
        const auto key = Key(random.below(128));
        attempt(fmt::format("types, and presses {}", keyName(key)), [&] {
            Input::feed(TypedText{random.text()});
            Input::feed(KeyChange{key, true});
            frames(1);
            Input::feed(KeyChange{key, false});
        });
    }

    void sendRoutedReply()
    {
        // A route gives one entry for each method found under its name, and none if its class
        // isn't registered. A null type marks a method that doesn't take a message; its reply is
        // then sent with a null body.
        std::vector<std::pair<WindowRoute, const protocol::MessageType*>> served;
        for (const WindowRoute& route : WindowRoute::all())
            if (const Class* logic = Registry::find(route.logicClass))
                for (const Member<Method>& method : Registry::methods(*logic, route.method))
                    served.emplace_back(route, messageTakenBy(*method.entry));
        const auto reply = anyOf(served);
        const WindowRoute& route = reply.first;
        attempt(fmt::format("gets reply {}/{}", route.window, route.talk), [&] {
            session().replyToWindow(route.window, route.talk,
                                    reply.second ? anyMessage(*reply.second) : nullptr);
        });
    }
    // Hands a message to any method that takes one. Views and logic objects listen to replies with
    // such methods.
    void handOverMessage()
    {
        // Receivers are the components below the scene's roots, and one object for each subclass
        // of ModelBase.
        List<Ref<Object>> receivers;
        for (const Ref<Node>& top : Lifecycle::roots())
            for (const Ref<Component>& component : top->allBelow<Component>())
                receivers.add(component);
        for (const Class* logic : sandbox::subclassesOf(typeid(ModelBase)))
            guard(logic->name, [&] { receivers.add(ModelManager::Get(logic->name)); });

        // Only methods with a known message type get in, so the type can be dereferenced below
        // without a check. The reference beside each method keeps its receiver alive.
        std::vector<std::pair<Ref<Object>, const Method*>> methods;
        for (const Ref<Object>& receiver : receivers)
            if (receiver)
                for (const Method& method : Registry::classOf(*receiver).methods)
                    if (messageTakenBy(method))
                        methods.emplace_back(receiver, &method);
        // A copy, so that the receiver outlives the call even if the message makes the scene drop
        // it.
        const auto chosen = anyOf(methods);
        const Method& method = *chosen.second;
        attempt(
            fmt::format("{}.{} gets a message", Registry::classOf(*chosen.first).name, method.name),
            [&] {
                const Value message = anyMessage(*messageTakenBy(method));
                Registry::call(*chosen.first, method.name, {&message, 1});
            });
    }

    // Built anew for each seed, since the test framework constructs a fixture for each test.
    const Lines templates = panelTemplates();

private:
    Ref<Object> anyMessage(const protocol::MessageType& type)
    {
        const Ref<Object> message = type.create();
        const Bytes payload = random.payload(type);
        // The cast to void* gives the address of the whole, most derived object, even if Object is
        // a base at some offset. The reader fills the fields from there by the type's description.
        protocol::Reader(payload).read(dynamic_cast<void*>(message.get()), type);
        return message;
    }
};

TEST_P(Rough, PlayNeitherCrashesNorHangs)
{
    // Repeated entries give a deed more weight: taps take four of the thirteen places, while
    // opening a function and handing over a message take two each.
    const Deed deeds[] = {
        [&] { openTemplate(); },
        [&] { openFunction(); },
        [&] { openFunction(); },
        [&] { tapWidget(); },
        [&] { tapWidget(); },
        [&] { tapWidget(); },
        [&] { tapWidget(); },
        [&] { swipeAnywhere(); },
        [&] { typeAnything(); },
        [&] { sendRoutedReply(); },
        [&] { handOverMessage(); },
        [&] { handOverMessage(); },
        [&] { random.below(3) ? closeAll() : wait(); },
    };
    playOn(deeds);
}

INSTANTIATE_TEST_SUITE_P(FromSeed, Rough, seeds(), testing::PrintToStringParamName());

struct LeftBehind : Playing {
    // Returns how many nodes the scene holds, without those that only references keep in memory.
    static int nodesInScene()
    {
        // Walks the trees with a stack of its own instead of recursion. The list is a copy, so
        // taking nodes from it leaves the scene's roots alone. Each pass takes one node and counts
        // it: a root with two children gives 3.
        int count = 0;
        for (List<Ref<Node>> waiting(std::span(Lifecycle::roots())); !waiting.empty(); ++count) {
            // Holds its own reference, since the next line removes the one in the list.
            const Ref<Node> node = waiting.back();
            waiting.removeAt(waiting.size() - 1);
            waiting.addAll(node->children());
        }
        return count;
    }
    // Opens and closes something several times. The first rounds fill caches and pools, so only a
    // number that grows in each round is an error.
    static void expectNothingLeft(const Text& what, const std::function<void()>& open)
    {
        // Counts of 120, 130, 130 pass in the third round, because the last one didn't grow. Only
        // four counts that rise each time, such as 120, 121, 122, 123, reach the failure.
        std::vector<int> counts;
        for (int round = 0; round < 4; ++round) {
            guard(what, open);
            frames();
            UIManager::CloseAll();
            pass(1.1);  // a count-down notices only at its next tick that its owner is gone
            counts.push_back(nodesInScene() + countLiveObjects().routines);
            if (round > 0 && counts[size_t(round)] <= counts[size_t(round) - 1])
                return;
        }
        // Doesn't end the test, so one run reports each panel that leaves something.
        ADD_FAILURE() << what << " leaves nodes or routines: " << testing::PrintToString(counts);
    }
};

TEST_F(LeftBehind, IsNothingOfAnyPanelOrFunction)
{
    allowError();
    silenceServer();
    for (const int32_t uid : JsonDB::system_openDBDict.keys())
        expectNothingLeft(fmt::format("function {}", uid), [&] { SystemOpenUtil::OpenPanel(uid); });
    for (const Text& name : panelTemplates())
        expectNothingLeft(name, [&] { UIManager::Open(name); });
}

}
