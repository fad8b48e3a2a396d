/*
 * Shows one line of the horn for showTime seconds, then hides the strip and asks for the next line
 * by an event. mIfShowPanel records whether the chat box has been told of the strip's height, so
 * that each growth is matched by one shrinking.
 */
#include "social/chat/chat_horn_item_data.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"

static constexpr int32_t hornHeight = 91;

void ChatHornItemData::InitMsg(const ValueMap& line)
{
    mMsgLab->setText("[7fd4ff]" + StringHelper::GetShortName(line.at("playerName").to<Text>()) +
                     "[-]" + Global::GetTip("C_H_I_D_11295") + line.at("msg").to<Text>());
    node()->setLocalPosition({-2, -36, 0});
    if (!std::exchange(mIfShowPanel, true))
        MsgDispatch::SendMsg(LocalMsgType::LITTLECHATSIZECHANGE, hornHeight, true);
    // Without this the timer of the previous line would hide the new one too early.
    cancelCalls();
    callLater("StateChange", float(showTime));
}

void ChatHornItemData::ClearData()
{
    cancelCalls();
    node()->setActive(false);
    if (std::exchange(mIfShowPanel, false))
        MsgDispatch::SendMsg(LocalMsgType::LITTLECHATSIZECHANGE, -hornHeight, true);
}

void ChatHornItemData::StateChange()
{
    ClearData();
    MsgDispatch::SendMsg("ShowNextLabaContent", {}, true);
}
