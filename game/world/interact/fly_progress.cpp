/*
 * Times the wait before a teleport. Begin stores the request and starts the bar, onFrame fills it
 * and then asks the server, and OnAfterFlyCheckResult either flies or shows an alert. The request
 * is kept in flyParam throughout, because the answer carries only a yes or no.
 */
#include "world/interact/fly_progress.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/widgets/widget.h"
#include "net/inter_client.h"
#include "world/interact/fly_param.h"

void FlyProgress::onCreate()
{
    listen(LocalMsgType::FLY_PROGRESS_BEGIN, &FlyProgress::Begin);
    listen(LocalMsgType::FLY_AFTER_CHECK_RESULT, &FlyProgress::OnAfterFlyCheckResult);
    listen(LocalMsgType::ResetGameData, &FlyProgress::forget);
}

// Called when the game's data is reset. A player who comes back after a lost connection hasn't
// asked for this teleport.
void FlyProgress::forget()
{
    flyParam = nullptr;
    objContent->setActive(false);
}

void FlyProgress::Begin(const Ref<FlyParam>& param)
{
    constexpr float cancelled = -1;
    flyParam = param;
    if (!param)
        return LoggerHelper::Error("FlyProgress---------------->>>flyParam is null!");
    flyTime = param->flyTime;
    nowTime = 0;
    // A time of 0 still activates the bar, so that the next onFrame completes it and sends the
    // request.
    objContent->setActive(flyTime != cancelled);
}

void FlyProgress::onFrame()
{
    if (!objContent->active())
        return;
    nowTime += Clock::frameTime();
    // Avoids dividing by zero when there is no wait.
    if (flyTime > 0)
        spriteFg->setFillAmount(nowTime / flyTime);
    if (nowTime < flyTime)
        return;

    // Hidden before sending, so that later frames return early and the server is asked once.
    objContent->setActive(false);
    // The answer to the first request goes to the main screen's controller.
    if (flyParam && flyParam->type == FlyParam::toChosenMap)
        Global::SendLuaMsg("ClientOperThroughServer", 200, flyParam->mapName);
    else if (flyParam)
        Global::SendLuaMsg("ClientOperThroughServer", 301);
}

void FlyProgress::OnAfterFlyCheckResult(bool allowed)
{
    // An answer that arrives after forget has no destination left, so it is only logged.
    if (!flyParam)
        return LoggerHelper::Error("OnAfterFlyCheckResult----------------------->>>null!");
    if (allowed)
        Global::mInterClient->Fly(flyParam->mapName, flyParam->x, flyParam->y, flyParam->level,
                                  flyParam->npcID, flyParam->type);
    else
        Global::Alert("F_P_10539", true);
    Global::UISlideIn();
}
