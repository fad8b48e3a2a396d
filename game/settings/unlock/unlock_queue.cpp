/*
 * Shows announcements one after another in the order they were added. One routine takes them from
 * the front of the list and opens the next when the panel has gone.
 */
#include "settings/unlock/unlock_queue.h"

#include "assets/cache/assets_manager.h"
#include "engine/base/clock.h"
#include "settings/functions/system_open_util.h"
#include "settings/unlock/unlock_param.h"
#include "ui/panels/ui_manager.h"

void UnlockQueue::add(const Ref<UnlockParam>& param)
{
    waiting.add(param);
    // A running routine finds the new entry by itself; one that has emptied the list has ended and
    // must be started again.
    if (!announcing.running())
        announcing.start(announceAll());
}

void UnlockQueue::Dipsose()
{
    announcing.stop();
}

Routine UnlockQueue::announceAll()
{
    constexpr int32_t unlockPanel = 1186;
    const Text bundle = AssetsManager::ab_dir + "unlockpanel.assetbundle";
    while (!waiting.empty()) {
        while (UIManager::IsPanelDisplay("unlockpanel"))
            co_await nextFrame();
        const Ref<UnlockParam> next = waiting.front();
        waiting.removeAt(0);
        SystemOpenUtil::OpenPanel(unlockPanel, next);
        if (!AssetsManager::_instance()->IsNewerThanPackage(bundle))
            continue;
        // An updated panel opens only when it has been downloaded, if that works at all.
        const double latest = Clock::realTime() + 5;
        // Without this wait the loop would see no panel yet and open the next announcement too
        // early. After five seconds the next one gets its turn anyway.
        co_await until([latest] {
            return UIManager::IsPanelDisplay("unlockpanel") || Clock::realTime() > latest;
        });
    }
}
