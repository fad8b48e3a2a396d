#include "tests/ui/screen.h"

#include "assets/cache/package_only.h"
#include "engine/widgets/label.h"
#include "engine/assets/loaded.h"
#include "engine/widgets/panel.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "tests/ui/finger.h"

// The package has the templates of the client; those of the tests and the texts come to it once.
static void addResources()
{
    Loaded::add(0, "plainpanel", buildTemplate("plainpanel", {}));
    usePackagedTables();
}

Screen::Screen()
{
    static const bool areAdded = (addResources(), true);
    (void)areAdded;
    usePackageOnly();
    root = addInterface();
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
