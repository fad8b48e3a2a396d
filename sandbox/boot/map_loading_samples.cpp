/*
 * Shows the map loading screen: the node is created, gets one frame to set itself up, and only
 * then receives the event that opens it.
 */
#include "sandbox/boot/map_loading_samples.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/scene/scene.h"
#include "main_screen/controller/ui_msg_receive.h"

void MapLoadingSamples::maploading()
{
    instantiate(builtin<Node>("maploading"), Global::uiMsgReceive->longstandingWindow);
    App::step(0.02);  // In this frame it reads its tips.
    MsgDispatch::SendMsg(LocalMsgType::OPENMAPLOADING, 0);
}
