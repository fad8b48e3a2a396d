/*
 * Defines state that DisplayMap shares, and the setters that tie side effects to it. Ending a task
 * forgets its id, switching auto tasks on closes a panel, and a new UI camera size is announced.
 * Code that writes the fields directly would skip these effects, which is why forgetDestination
 * goes through the setters.
 */
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

Text DisplayMap::mMapName;
Ref<DisplayGround> DisplayMap::mGround;
Ref<DisplayLayer> DisplayMap::mLayerMid;
Ref<Player3DMain> DisplayMap::mTarget;
Ref<Node> DisplayMap::Hero;
Ref<ToolsPlantLoader> DisplayMap::mPlantLoading;
Ref<InterSource::NetLoaderMapData> DisplayMap::netLoader;
Ref<InterSource::NetLoaderMaster> DisplayMap::netloaderM;
Text DisplayMap::mLastFindMap, DisplayMap::_mLastFindTargetName, DisplayMap::mContinuFindRoud;
ValueMap DisplayMap::DigDic = nullptr;
List<Vec2> DisplayMap::mNpcMapLinePosList;
Text DisplayMap::mNpcMapEndName, DisplayMap::mNpcPosShowText;
Text DisplayMap::mLastTarget, DisplayMap::mNPCTalkTarget;
Text DisplayMap::mServerName, DisplayMap::mServerId, DisplayMap::mServerCrossId;
Text DisplayMap::mLoginName, DisplayMap::mGameArea;

Text DisplayMap::mLastFindTargetName()
{
    return _mLastFindTargetName;
}

void DisplayMap::setMLastFindTargetName(const Text& name)
{
    _mLastFindTargetName = name;
    LoggerHelper::Debug("测试id?mLastFindTargetName---------------------->>>" + name);
}

bool DisplayMap::mIsDoingTask()
{
    return _IsDoingTask;
}

void DisplayMap::setMIsDoingTask(bool isDoing)
{
    _IsDoingTask = isDoing;
    // The id is cleared only when a task ends; whoever starts one must set the id separately.
    if (!isDoing)
        mIsDoingTaskID = 0;
}

bool DisplayMap::IsAutoTask()
{
    return isAutoTask;
}

void DisplayMap::setIsAutoTask(bool isAuto)
{
    isAutoTask = isAuto;
    if (isAuto && UIManager::IsPanelDisplay("storylinedebrispanel"))
        UIManager::Close("storylinedebrispanel");
}

float DisplayMap::UICameraSize()
{
    return mUICameraSize;
}

void DisplayMap::setUICameraSize(float size)
{
    // Stored before the message goes out, so that a handler can already read the new size.
    mUICameraSize = size;
    MsgDispatch::SendMsg(LocalMsgType::CHANGE_UI_SIZE);
}

bool DisplayMap::IsMapLimitUseSkill(bool)
{
    // The argument plays no part: no map limits skills through this check.
    return false;
}

void DisplayMap::forgetDestination()
{
    mStartFindTarget = mIsCrossAuto = mIsDoTask = false;
    setMLastFindTargetName("");
    mLastFindTargetID = 0;
    // Also resets mIsDoingTaskID, through the setter.
    setMIsDoingTask(false);
}
