/*
 * Opens the dragon god windows with a made-up god instead of one told by a server. openPage
 * chooses that god in DragonGodPanelLogic before it opens a page, while the suit window gets its
 * god as an argument.
 */
#include "sandbox/growth/dragon_gods/dragon_god_samples.h"

#include "growth/dragon_gods/balls/dragon_ball_panel_data.h"
#include "growth/dragon_gods/dragon_god_panels.h"
#include "messages/DragonGod.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

static LogicLibrary::DragonGodPanelLogic::God dragon(int32_t id, int32_t star)
{
    const auto god = make<DragonGod::DragonGodData>();
    god->nDragonGodId = id;
    // star > 0 becomes 1 or 0 here. So dragon(1, 2) is awakened, has grade 1 and four parts of 2
    // stars, and is worth 5200 * 2 = 10400.
    god->nGrade = god->nDragonGodState = star > 0;
    god->nModelDressFg = star > 0;
    god->nTotalCE = 5200 * star;
    for (int32_t part = 1; part <= 4; ++part) {
        god->partList.add(make<DragonGod::DragonGodPartData>());
        god->partList.back()->nPartId = part;
        god->partList.back()->nStar = star;
    }
    return god;
}

template<class Page>
static void openPage(const Text& name)
{
    WindowSamples::enterAs(200);
    Sample::learnItems();
    // The choice must come first, since Init gets an empty argument that names no god.
    ModelManager::Get<LogicLibrary::DragonGodPanelLogic>()->choose(dragon(1, 2));
    Sample::open<Page>(name)->Init({});
}

void DragonGodSamples::dragongodactivepanel()
{
    openPage<DragonGodActivePanelData>("dragongodactivepanel");
}

void DragonGodSamples::dragongodpanel()
{
    openPage<DragonGodPanelData>("dragongodpanel");
}

void DragonGodSamples::dragonballpanel()
{
    openPage<DragonBallPanelData>("dragonballpanel");
}

void DragonGodSamples::dragongodsuitpanel()
{
    WindowSamples::enterAs(200);
    UIManager::Open("dragongodsuitpanel", dragon(1, 1));
}
