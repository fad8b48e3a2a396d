/*
 * Opens the windows around talismans with data made here, so that each can be looked at in a known
 * state. hold sends the client a list of items, and openRefining opens the page and feeds it a
 * reply written by hand. Every sample starts with openRefining, so that items and page are in
 * place, and most then open a window of their own. The positions they pass have to fit what was
 * laid out there.
 */
#include "sandbox/growth/talismans/talisman_samples.h"

#include "core/global.h"
#include "growth/talismans/refining_logic.h"
#include "growth/talismans/talisman_fusion.h"
#include "growth/talismans/talisman_picker.h"
#include "growth/talismans/talisman_tip.h"
#include "messages/Wing.h"
#include "net/inter_client.h"
#include "sandbox/growth/talismans/talisman_items.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

using namespace sandbox;
using Logic = WingLianLingPanelLogic;

namespace {

constexpr int32_t inTheBag = 11000, worn = 21000;

// Gives the player talismans of these types, by position, as the server would.
void hold(const std::map<int32_t, int32_t>& typesByPosition)
{
    // A generator made without a seed starts from the same value each time, and the map is walked
    // by position, so the talismans come out alike in each run.
    std::minstd_rand chance;
    const auto changes = make<item::s_c_item_list_res>();
    for (const auto& [position, type] : typesByPosition) {
        const Belongings::Item item = talismans::roll(type, chance);
        const auto talisman = talismans::read(position, item);
        if (position == worn) {  // This one has a lit star and a closed chain.
            // The star is lit because its trigram equals the position given to read; write turns
            // that into the bonus. The chain leads to the next trigram, where a talisman of type 2
            // has to hang.
            talisman->auxiliary[0].gua = worn;
            talisman->pairedGua = worn + 1;
            talisman->wantedType = 2;
        }
        talismans::write(item, *talisman);
        item->pos = position;
        changes->itemList.add(item);
    }
    Global::mInterClient->UpdateItemSystemDate(Global::ProtoSerialize(changes));
}

// Opens the page of spirit refining, on which the last trigram is still closed.
void openRefining()
{
    constexpr int32_t refining = 123402;
    WindowSamples::enterAs(149);
    Sample::learnItems();
    // Three lie in the bag and three hang in the first trigrams. The samples below count on
    // inTheBag and worn being taken, and on worn + 3 being free.
    hold({{inTheBag, 190104},
          {inTheBag + 1, 191102},
          {inTheBag + 2, 193103},
          {worn, 190105},
          {worn + 1, 191104},
          {worn + 2, 192103}});
    SystemOpenUtil::OpenPanel(refining);
    const auto panel = make<Wing::S_C_RefineSpiritPanel>();
    // These totals are fixed and not worked out from the talismans. The 1250 stand for 12.5
    // percent, and equal the 1050 and 200 in winglianlingtippanel.
    panel->nCe = 12860;
    panel->nWingAdd = 1250;
    for (const int32_t gua : Logic::guaIds()) {
        const auto state = make<Wing::gossipArrayData>();
        state->nId = gua;
        state->nLevel = 3;
        for (const int32_t kind : {100, 200}) {
            state->expList.add(make<Wing::expData>());
            state->expList.back()->nId = kind;
            state->expList.back()->nExp = kind == 100 ? 80 : 50;
        }
        panel->gossipArrayList.add(state);
    }
    ModelManager::Get<Logic>()->ReceivePanelInfo(panel);
}

}

void TalismanSamples::winglianlingmainpanel()
{
    openRefining();
}

void TalismanSamples::gwuplvpanel()
{
    openRefining();
    UIManager::Open("gwuplvpanel");
}

void TalismanSamples::winglianlingtippanel()
{
    openRefining();
    const auto totals = make<Wing::S_C_RefineSpiritAllAttr>();
    totals->nGossipArrayAdd = 1050;
    totals->nSoulChainAdd = 200;
    for (const int32_t attribute : {1, 2, 3, 4}) {
        totals->attributeList.add(make<Wing::sAttribute>());
        totals->attributeList.back()->key = attribute;
        // Gives 330, 260, 190 and 120.
        totals->attributeList.back()->value = 400 - attribute * 70;
    }
    UIManager::Open("winglianlingtippanel", totals, 1000);
}

void TalismanSamples::winglingfuselectpanel()
{
    openRefining();
    // Nothing hangs in this trigram, so the choice is for an empty place.
    WingLingFuSelectPanelData::open(worn + 3, {});
}

void TalismanSamples::llingitemtippanel()
{
    openRefining();
    LLingItemTipPanelData::open(Logic::GetLianLingItemData(worn), true);
}

void TalismanSamples::winglingfurhpanel()
{
    openRefining();
    UIManager::Open("winglingfurhpanel", worn);
    // Put off until the window has opened, as the panel is looked up among the nodes and used at
    // once.
    soon([] {
        const auto panel = findNode("UI")->below<WingLingFuRhPanelData>();
        panel->SelectLingFuRefreshShow(inTheBag);
        panel->AutoBuyGouClick();
    });
}

void TalismanSamples::winglingfugzpanel()
{
    openRefining();
    UIManager::Open("winglingfugzpanel", worn);
}

void TalismanSamples::wingfenjiepanel()
{
    openRefining();
    // The server decomposes talismans from the bag, so this takes one from there and not a worn
    // one.
    UIManager::Open("wingfenjiepanel", inTheBag);
}
