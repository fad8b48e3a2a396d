/*
 * Finds the global list that belongs to a channel and adds new lines to it, up to a fixed length.
 */
#include "net/chat_history.h"

#include "core/global.h"

List<Ref<ChatItemParam>> chatLinesOf(int32_t channel)
{
    switch (NewChatType(channel)) {
    case NewChatType::Normal: return Global::ZongHeChatList;
    case NewChatType::WORLD: return Global::ShiJieChatList;
    case NewChatType::GUILD: return Global::GongHuiChatList;
    case NewChatType::TEAM: return Global::DuiWuChatList;
    case NewChatType::FUJIN: return Global::FuJinChatList;
    case NewChatType::ZHUBO: return Global::ZhuBoChatList;
    case NewChatType::SYSTEM: return Global::XiTongChatList;
    default: return {};
    }
}

void keepChatLine(NewChatType channel, const Ref<ChatItemParam>& line)
{
    constexpr int longestList = 200;
    // For a channel without a tab this is a new empty list that nobody keeps, but the line still
    // gets the channel in its showTypes.
    const List<Ref<ChatItemParam>> lines = chatLinesOf(int32_t(channel));
    if (lines.size() >= longestList) {
        lines.removeAt(0);
        // If the next message is at 5, it is at 4 after the removal. An index of 0 stays and then
        // means the new first line.
        if (channel == Global::mAutoChatSoundType && Global::mAutoSoundChatIndex > 0)
            --Global::mAutoSoundChatIndex;
    }
    lines.add(line);
    line->showTypes.add(int32_t(channel));
}
