/*
 * Sends the hero to where a task or a stored destination points, on foot or by flight.
 * StartToGetTask takes the last link of a task's text and follows it, or passes it on as a message
 * for a guide. Fly and GotoGPSPos both use the destination kept in mMapName, mX, mY and mFlyLevel,
 * so these must be set beforehand; CancelGPS empties them.
 */
#include "actors/hero/player3d_main.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tasks/control/link.h"
#include "tasks/model/task_data.h"
#include "tasks/xml_data_parse.h"
#include "world/map/display_map.h"

using InterMsg::InterTask;

void XmlDataParse::StartToGetTask(const Text& desp, int32_t taskID)
{
    stopRoutine(WaitTask);  // the player has chosen another task meanwhile
    lastClickTaskID = taskID;
    DisplayMap::DigDic = nullptr;
    if (!holds(desp, "[/url]"))
        return;
    const Text link = lastLinkIn(desp);
    if (link.empty())
        return LoggerHelper::Debug("StartToGetTask::异常 e:" + desp);

    DisplayMap::setMIsDoingTask(true);
    for (const auto& entry : mTaskMap)
        if (entry.value->mDesp == desp || entry.key == taskID) {
            DisplayMap::mIsDoingTaskID = entry.key;
            break;
        }
    const bool isForGuide = holds(link, "event:local_guide_");
    // A guide link causes no travel, only the message. A reward or border task gets both, unless a
    // guide is running.
    if (!isForGuide)
        GotoTheTarget(link);
    if (isForGuide || (!Game::isGuiding() && isXSBJTask(link)))
        MsgDispatch::SendMsg("StartToGetTask", link, true);
}

bool XmlDataParse::isXSBJTask(const Text& linkText) const
{
    for (const auto& entry : mTaskMap)
        if ((InterTask::IsRewardTask(entry.key) || InterTask::IsBorderTask(entry.key)) &&
            holds(entry.value->mDesp, linkText))
            return true;
    return false;
}

Routine XmlDataParse::flySoon()
{
    co_await seconds(0.5);
    // The client is checked after the wait, since the connection may have gone in the meantime.
    // The destination is read then too, so a change within the half second still counts.
    if (Global::mInterClient)
        Fly();
}

void XmlDataParse::Fly()
{
    // The flight type serves for one flight: exchange hands it over and resets it to 0, so the
    // next flight doesn't inherit it.
    Fly(mMapName, mX, mY, mFlyLevel, mFlyTargetID, std::exchange(mFlyType, 0));
}

void XmlDataParse::Fly(const Text& toMapName, int32_t toX, int32_t toY, int32_t flyLevel,
                       const Text& flynpcid, int32_t flytype)
{
    Global::mInterClient->Fly(toMapName, toX, toY, flyLevel, flynpcid, flytype);
    PlayFlyEffect();
}

void XmlDataParse::PlayFlyEffect()
{
    // The effect starts right after the request without waiting for an answer, and is left out if
    // there is no hero to show it on.
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero)
        return;
    MsgDispatch::SendMsg(LocalMsgType::PLAY_EFFECT, ValueMap{{"skill_name", "skill406"},
                                                             {"skill_type", 406},
                                                             {"paramID", hero->mParam},
                                                             {"resID", 0},
                                                             {"ownerID", hero->mParam},
                                                             {"paramX", hero->mPixelPositionX()},
                                                             {"paramY", hero->mPixelPositionY()},
                                                             {"local", true}});
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "fly", true);
}

void XmlDataParse::GotoGPSPos()
{
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->StopAutoMove();
    DisplayMap::mLastFindMap = mMapName;
    DisplayMap::mLastFindMapX = mX;
    DisplayMap::mLastFindMapY = mY;
    // Drops the NPC the hero was heading for, so that reaching this destination doesn't begin a
    // talk.
    aimAt("", 0);
    DisplayMap::CrossAutoFindRoad(mMapName, mX, mY, "", mFlyLevel, false);
}

// Leaves mFlyType and mFlyTargetID as they are.
void XmlDataParse::CancelGPS()
{
    mX = mY = mFlyLevel = 0;
    mMapName.clear();
}
