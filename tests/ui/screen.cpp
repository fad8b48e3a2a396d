#include "tests/ui/screen.h"

#include "boot/assets/package_only.h"
#include "config/json_db.h"
#include "engine/bundle.h"
#include "engine/device.h"
#include "engine/files.h"
#include "engine/label.h"
#include "engine/loaded.h"
#include "engine/panel.h"
#include "engine/scene.h"
#include "engine/template.h"
#include "tests/ui/finger.h"

// The package has the templates of the client; those of the tests and the texts come to it once.
static void addResources()
{
    Loaded::add(0, "plainpanel", buildTemplate("plainpanel", {}));
    const Text path = Device::packagePath() + "/and/json/jsondb.assetbundle";
    const auto tables = Bundle::read(readFile(path).value(), path);
    JsonDB::Init(tables->get("jsondb").as<ClientConfigDB>());
}

Screen::Screen()
{
    static const bool areAdded = (addResources(), true);
    (void)areAdded;
    usePackageOnly();
    for (const Ref<Node>& node : readScene())
        if (node->name() == "UI") {
            root = instantiate(node);
            root->setName("UI");
        }
    App::step(0.02);
}

Screen::~Screen()
{
    UIManager::CloseAll();
    destroyNow(root);
    App::step(0.02);  // what was on the way is let go
}

void Screen::tap(const Ref<Node>& widget)
{
    tapWithFinger(widget);
}

void Screen::pass(double seconds)
{
    for (; seconds > 0; seconds -= 0.1)
        App::step(0.1);
}

Text Screen::read(const Ref<Node>& button)
{
    return Label::strip(button->find("caption")->component<Label>()->text());
}

int Screen::depthOf(const Ref<Node>& panel)
{
    return panel->below<Panel>(true)->depth();
}

void PlainPanelData::Init(const Value& param)
{
    openedWith = param;
}
