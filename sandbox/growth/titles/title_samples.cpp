#include "sandbox/growth/titles/title_samples.h"

#include "growth/titles/title.h"
#include "growth/titles/title_panel.h"
#include "growth/titles/title_tab.h"
#include "messages/TitleSystem.h"
#include "sandbox/equipment/forge_samples.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

void TitleSamples::titlepanel()
{
    ForgeSamples::enterDressed();
    UIManager::Open("titlepanel", {}, 1000);
    soon([] {
        constexpr int32_t worn = 1002, lent = 1008, day = 86400;
        const auto panel = findNode("UI")->below<TitleData>();
        const auto states = make<TitleSystem::titlestate>();
        for (const int32_t title : {1001, 1002, 1003, 1008}) {
            states->statelist.add(make<TitleSystem::titleInfo>());
            states->statelist.back()->id = title;
            states->statelist.back()->state = title == worn ? TitleDate::Worn : TitleDate::Owned;
            states->statelist.back()->ostime = title == lent ? 2 * day : 0;
        }
        panel->Receive_TitlePanelData(states);
        panel->tabs[0]->Click_TitelBtn();
    });
}

void TitleSamples::titletippanel()
{
    WindowSamples::enterAs(200);
    UIManager::Open("titletippanel", ValueMap{{"clickType", 1}, {"titleId", 1009}});
}
