#include "boot/loading/map_loading.h"
#include "engine/widgets/panel.h"
#include "tests/kit/playing.h"
#include "ui/dialog/confirm_window.h"
#include "ui/help/pub_help.h"

namespace {

struct StandingWindows : Playing {};

// These windows come with the scene, and rise over whatever other window is open.
TEST_F(StandingWindows, HaveALayerOfTheirOwn)
{
    const Ref<Node> ui = findNode("UI");
    for (const Ref<Component>& window :
         {Ref<Component>(ui->below<MapLoading>(true)), Ref<Component>(ui->below<PubHelpData>(true)),
          Ref<Component>(ui->below<ConfirmWindow>(true))}) {
        ASSERT_TRUE(window);
        EXPECT_TRUE(window->node()->component<Panel>()) << window->node()->name();
    }
}

}
