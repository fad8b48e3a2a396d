/*
 * Puts the loading screen into the long-standing window and opens it by message, after one step in
 * which the new node can start.
 */
#include "sandbox/samples/map_loading.h"

#include "core/event_bus.h"
#include "core/event_ids.h"
#include "core/global.h"
#include "engine/resource.h"
#include "engine/scene.h"
#include "ui/ui_msg_receive.h"

void MapLoadingSamples::maploading()
{
    instantiate(builtin<Node>("maploading"), Global::uiMsgReceive->longstandingWindow);
    App::step(0.02);  // it reads its tips
    MsgDispatch::SendMsg(LocalMsgType::OPENMAPLOADING, 0);
}
