/*
 * Asks the server to gather the last found target. Showing or stopping the progress only switches
 * a flag and doesn't affect that request.
 */
#include "world/interact/tools_plant_loader.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "world/map/display_map.h"

void ToolsPlantLoader::StartToCollectPlant()
{
    SendCollectMsgToServer();
}

void ToolsPlantLoader::SendCollectMsgToServer()
{
    Global::mInterClient->CollectPlant(DisplayMap::mLastFindTargetID);
}

void ToolsPlantLoader::ShowLoadingProcess()
{
    mShowLoading = true;
}

void ToolsPlantLoader::StopLoading()
{
    mShowLoading = false;
}
