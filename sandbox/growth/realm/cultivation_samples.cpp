/*
 * Opens two panels for viewing: the realm panel with a hand-made reply, and the attribute panel
 * for a player set up by ForgeSamples.
 */
#include "sandbox/growth/realm/cultivation_samples.h"

#include "messages/Realm.h"
#include "sandbox/equipment/forge_samples.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"

void CultivationSamples::realmpanel()
{
    constexpr int32_t page = 1176;
    WindowSamples::enterAs(200);
    learnItems();
    SystemOpenUtil::OpenPanel(page);
    const auto all = make<Realm::Msg_S2C_All_RealmInfo>();
    all->realmInfo = make<Realm::sRealmInfo>();
    all->realmInfo->nCfgId = 13;
    all->realmInfo->nZhenYuanNum = 180;
    // The first element names its type, so that the braced ones after it convert to it. Source 103
    // alone has missed runs.
    for (const auto& [source, runs, missed] :
         {std::tuple{102, 10, 0}, {103, 2, 3}, {104, 0, 0}, {101, 1, 0}}) {
        all->zhenYuanList.add(make<Realm::sGetZhenYuanInfo>());
        all->zhenYuanList.back()->nZhenYuanId = source;
        all->zhenYuanList.back()->nZhenYuanGetTimes = runs;
        all->zhenYuanList.back()->nCanFindNum = missed;
    }
    // The same window and reply number as in CultivationServer::show.
    tellReply(2005, 1, all);
}

void CultivationSamples::attributepanel()
{
    constexpr int32_t page = 1074;
    ForgeSamples::enterDressed();
    SystemOpenUtil::OpenPanel(page);
}
