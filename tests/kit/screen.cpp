/*
 * Builds a bare interface and a connected client without starting the main scene. The constructor
 * loads the packaged tables, then adds the root, a panel for widgets and the common dialog, and
 * connects to the server last. Tests put widgets or copies of templates under these nodes, or use
 * openPlainly() to send one function to an empty panel. That function is diverted by a patch on
 * SystemOpenUtil, which passes other functions on to the original method.
 */
#include "tests/kit/screen.h"

#include "assets/cache/package_only.h"
#include "boot/preload/net_loader_master.h"
#include "config/json_db.h"
#include "engine/assets/loaded.h"
#include "engine/assets/resource.h"
#include "engine/script/method_patch.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/item.h"
#include "sandbox/samples/veteran_visit.h"

Screen::Screen()
{
    usePackageOnly();
    usePackagedTables();
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    // An earlier test may have added the template already, so it is built just once.
    if (!Loaded::find(0, "plainpanel"))
        Loaded::add(0, "plainpanel", buildTemplate("plainpanel", {}));
    root = addInterface();
    panel = addNode(root)->add<Panel>()->node();
    instantiate(builtin<Node>("commtip"), Global::uiMsgReceive->longstandingWindow);

    client = sandbox::connectTo(*server);
    // No login runs here, so the session gets its account by hand. enterGame() looks for roles
    // under the same name.
    session().account = "tester";
    frames(1);
}

Screen::~Screen()
{
    // The panels are closed while the interface they belong to still exists.
    UIManager::CloseAll();
    destroyNow(root);
    frames(1);
}

void Screen::enterGame()
{
    // A character that the test has made itself is kept, and a new one is created just for an
    // account without any.
    if (accounts.rolesOf("tester").empty())
        server->create({.account = "tester", .name = "云游", .job = 101});
    const sandbox::Role role = accounts.rolesOf("tester").front();
    client->EnterGame(role.name, role.id);
    frames(10);
}

Ref<Node> Screen::copyOf(const Text& name) const
{
    return instantiate(builtin<Node>(name), root);
}

Ref<Node> Screen::addNode(const Ref<Node>& parent)
{
    const Ref<Node> node = Node::create("node", parent);
    node->setLayer(parent->layer());
    return node;
}

void Screen::load()
{
    // Forty steps of 0.0001 advance the clock by 0.004 in total, so loading gets many turns while
    // timers barely move.
    for (int i = 0; i < 40; ++i)
        sandbox::HeldClock::step(0.0001);
}

int Screen::depthOf(const Ref<Node>& panel)
{
    return panel->below<Panel>(true)->depth();
}

void Screen::hold(int32_t position, int32_t type, int32_t count) const
{
    const auto item = make<InterMsg::InterItem>();
    item->mTypeID = type;
    item->mZipNum = count;
    hero().mItems.set(position, item);
}

namespace {

// Opens one function as "plainpanel", and all other functions as usual.
struct PlainOpener : Callable {
    Value call(std::span<const Value> given) override
    {
        // The first argument is the function's number and the second its parameter, as in
        // OpenPanel() itself.
        if (given[0] != Value(function))
            return reflect::MethodPatch::callOriginal(*open.owner, *open.entry, given);
        UIManager::Open("plainpanel", given[1]);
        return {};
    }

    int32_t function = 0;
    // The first method of that name is the one patched, and it must be the same that
    // callOriginal() goes back to.
    const Member<Method> open =
        Registry::methods(*Registry::find("SystemOpenUtil"), "OpenPanel")[0];
};

}

void Screen::openPlainly(int32_t function)
{
    client->serverSystemOpenDic.set(function, 1);
    replace("SystemOpenUtil", "OpenPanel");  // so that the end of the test removes the patch
    const auto opener = make<PlainOpener>();
    opener->function = function;
    reflect::MethodPatch::install(*opener->open.owner, *opener->open.entry, opener);
}

void PlainPanelData::Init(const Value& param)
{
    openedWith = param;
}
