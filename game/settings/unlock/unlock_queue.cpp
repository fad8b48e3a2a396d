#include "settings/unlock/unlock_queue.h"

#include "settings/functions/system_open_util.h"
#include "settings/unlock/unlock_param.h"
#include "ui/panels/ui_manager.h"

void UnlockQueue::add(const Ref<UnlockParam>& param)
{
    waiting.add(param);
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
    while (!waiting.empty()) {
        while (UIManager::IsPanelDisplay("unlockpanel"))
            co_await nextFrame();
        const Ref<UnlockParam> next = waiting.front();
        waiting.removeAt(0);
        SystemOpenUtil::OpenPanel(unlockPanel, next);
    }
}
