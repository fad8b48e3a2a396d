/*
 * Brings up the main screen with an open chat panel and feeds it messages without a server. build
 * prepares assets, character and message dispatch, steps the app until the panel is ready, and
 * checks that one line arrives. hear packs a notice of world chat and gives it to the client's
 * parser, so build has to come first.
 */
#include "sandbox/social/chat/chat_stage.h"

#include "assets/cache/package_only.h"
#include "combat/skills/skill_cd_manager.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "sandbox/server/session.h"
#include "social/chat/chat_message.h"
#include "social/chat_panel/chat_panel_data.h"
#include "ui/panels/ui_manager.h"

namespace sandbox {

void ChatStage::build()
{
    usePackageOnly();
    usePackagedTables();
    addInterface();
    WindowSamples::enterAs(300);
    Global::mInterClient->mMainCharacter->mJob = 100;
    Global::AtlasDic.set("RVMQ_Atlas3", builtin<Atlas>("RVMQ_Atlas3"));
    Node::create("Game")->add<SkillCDManager>();
    instantiate(builtin<Node>("mainpanel"), Global::uiMsgReceive->outputPanel)->setActive(true);
    Global::uiMsgReceive->_ChatMessage->node()->setActive(true);
    // Hands what the client parses to MsgDispatch; hear relies on this.
    Global::mInterClient->fdispatchmsg.add(&MsgDispatch::SendMsg);
    for (int frame = 0; frame < 200; ++frame) {  // until all has loaded and settled
        // At 0.02 seconds a frame, the panel opens after 3 seconds and has 1 more to settle.
        if (frame == 150)
            UIManager::Open("chatpanel");
        App::step(0.02);
    }
    hear("你好");
    App::step(0.02);
    const auto panel = findNode("UI")->below<ChatPanelData>();
    // Fails here rather than let callers run on a panel that shows nothing.
    if (!panel || panel->mMsgItemParent->childCount() == 0)
        throw Fault("a line doesn't reach the chat panel");
}

void ChatStage::hear(const Text& line)
{
    constexpr int32_t none = 0, job = 101, level = 30, woman = 201;
    InterMsg::ByteArray frame(message(InterMsg::InterProtocol::cNotifyWorldChat, uint32_t(7),
                                      int64_t(7), none, job, none, level, Text("阿青"), line, none,
                                      none, none, none, woman));
    Global::mInterClient->ParseMsg(frame);
}

}
