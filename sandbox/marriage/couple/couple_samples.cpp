/*
 * Shows the panels of a couple and their rings with invented data. Most samples first enter as a
 * married player, because the panels ask the world for his state. Data then reaches a panel in one
 * of three ways: through MarrySystemLogic as if the server had answered, through the parameter it
 * is opened with, or straight into a single row. The builders for the couple and the ring are
 * shared, so a change there shows in several samples.
 */
#include "sandbox/marriage/couple/couple_samples.h"

#include "marriage/couple/marry_fan_item_data.h"
#include "marriage/couple/marry_system_logic.h"
#include "marriage/ring/marry_ring_panel_data.h"
#include "marriage/ring/marry_select_ring_panel_data.h"
#include "messages/CommonSpace.h"
#include "messages/MarriageRing.h"
#include "messages/MarrySystem.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::MarrySystemLogic;

// The player must have entered before his state can be set, since world::self() is that player.
// The items are learnt so that rings and souls can be shown by their ids.
static void enterMarried()
{
    WindowSamples::enterAs(120);
    Sample::learnItems();
    world::self()->mMarryState = MarrySystemLogic::Married;
}

// The two ring levels differ, 4 and 6, so a panel that mixes up the partners can be told by sight.
static Ref<MarrySystem::S_C_MarriagePanel> sampleCouple()
{
    const auto couple = make<MarrySystem::S_C_MarriagePanel>();
    couple->strTargetRoleId = "904";
    couple->nMarryDay = 1790000000;
    couple->nWingId = 2081;
    couple->nMyRingLevel = 4;
    couple->nMateRingLevel = 6;
    couple->nLoveValue = 2400;
    return couple;
}

static Ref<MarriageRing::S_C_Ring_Panel> sampleRing()
{
    const auto ring = make<MarriageRing::S_C_Ring_Panel>();
    ring->nRingID = 2004;
    ring->nRingLevel = 4;
    ring->nUpgradeValue = 30;
    ring->nLoveAdd = 20;
    // Each of the three souls has 5 in use out of 12, so the panel shows rows that are begun but
    // not full.
    for (const int32_t item : {2084, 2085, 2086}) {
        const auto soul = make<MarriageRing::sRingSoul>();
        soul->nSoulID = item;
        soul->nNowUse = 5;
        soul->nCanUse = 12;
        soul->nNextLevelAdd = 3;
        ring->listSoulInfo.add(soul);
    }
    return ring;
}

void CoupleSamples::marrycouplepanel()
{
    enterMarried();
    openPanel("marrycouplepanel");
    // The data is handed over a little later, when the panel is there to take it.
    soon([] { MarrySystemLogic().UpdateMarriageData(sampleCouple()); });
}

// No marriage is needed here, because the row gets everything from the data it is given.
void CoupleSamples::marryfanitem()
{
    const auto fan = make<MarrySystem::Relationship_Data>();
    fan->nIntimacy = 99;
    fan->nButtonState = 1;
    fan->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
    fan->PlayerInfo->strRoleName = "苏晚晴";
    fan->PlayerInfo->nGender = 201;
    fan->PlayerInfo->nJob = 101;
    fan->PlayerInfo->nLevel = 96;
    open<MarryFanItemData>("marryfanitem")->SetData(2, fan);
}

void CoupleSamples::marryringpanel()
{
    enterMarried();
    openPanel("marryringpanel");
    soon([] { MarrySystemLogic().UpdateMarryRingData(sampleRing()); });
}

// This panel takes its data from the parameter, so the ring and the type must be set before it is
// opened, and nothing has to follow later.
void CoupleSamples::marryringfosterpanel()
{
    enterMarried();
    const auto param = make<LogicLibrary::MarryRingParam>();
    param->typeID = LogicLibrary::MarryRingParam::Defence;
    param->S_C_Ring_Panel = sampleRing();
    UIManager::Open("marryringfosterpanel", param);
}

void CoupleSamples::marryselectringpanel()
{
    enterMarried();
    openPanel("marryselectringpanel");
    // The choice of rings is filled by the couple's data, not by that of the ring panel.
    soon([] { MarrySystemLogic().UpdateMarriageData(sampleCouple()); });
}

void CoupleSamples::marryselectringitem()
{
    enterMarried();
    // The row is filled directly and needs no answer through MarrySystemLogic, but its item ids
    // must have been learnt by enterMarried.
    open<MarrySelectRingItemData>("marryselectringitem")->SetData(2081, 19008, 520, 2080);
}
