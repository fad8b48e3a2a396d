/*
 * Runs the count-down on a single node, which is made at the first use and then kept. The manager
 * passes the callback and the time to the component, which shows the node and schedules its own
 * Close. An early end goes through the same Close, so both ways hide the node and run the
 * callback.
 */
#include "ui/widgets/count_down.h"

#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/assets/resource.h"
#include "ui/panels/interface_root.h"

void CountDownData::PlayAni(const Callback<Value>& finishCallback, float delayTime)
{
    mfinishCallback = finishCallback;
    SceneNodeExpand::BQHideShow(node());
    // Otherwise the Close of the previous count-down would end this one too soon.
    cancelCalls("Close");
    callLater("Close", delayTime);
}

// The count-down ends before the callback runs, because that may start the next one.
void CountDownData::Close()
{
    cancelCalls("Close");
    node()->setActive(false);
    mfinishCallback({});
}

CountDownManager& CountDownManager::Instance()
{
    static const auto instance = make<CountDownManager>();
    return *instance;
}

void CountDownManager::PlayCountDownAni(const Callback<Value>& finishCallback, float delayTime)
{
    if (!CountDownAni) {
        const auto blueprint = builtin<Node>("CountDownEffect/BossCountDown");
        if (!blueprint)
            return;
        CountDownAni = Global::AddWidget(InterfaceRoot::current()->Windows, blueprint);
    }
    CountDownAni->component<CountDownData>()->PlayAni(finishCallback, delayTime);
}

void CountDownManager::CloseCountDownAni()
{
    if (CountDownAni)
        CountDownAni->component<CountDownData>()->Close();
}
