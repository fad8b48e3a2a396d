#include "social/chat/chat_message.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "engine/base/utf8.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/chat_history.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "social/barrage/barrage_logic.h"
#include "social/chat/chat_channels.h"
#include "social/chat/chat_markup.h"
#include "social/gifts/flower_system_logic.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

// Returns the tabs of the chat panel that show a notice. There are none for a notice that appears
// only elsewhere, such as a barrage.
static std::vector<NewChatType> tabsOfNotice(int32_t lv, int32_t flags)
{
    using enum NewChatType;
    const struct {
        int32_t lv, flags;
        std::vector<NewChatType> tabs;
    } exceptions[] = {
        {1, 3, {Normal}},
        {10, 0, {Normal}},
        {100, 0, {}},
        {1000, 1, {}},
        {1000, 2, {}},
        {1000, 10, {}},
        {2000, 0, {}},
        {10000, 0, {}},
        {10000, 2, {FUJIN}},
        {10000, 3, {Normal}},
        {10000, 13, {WORLD, Normal}},
    };
    if (flags == 4)
        return {};
    for (const auto& exception : exceptions)
        if (exception.lv == lv && exception.flags == flags)
            return exception.tabs;
    return {SYSTEM};
}

static Text withItsMarksRead(const Text& said)
{
    using Chat = ChatMessage;
    return chat::withRedPacketState(
        Chat::BuildPlayerName(Chat::BuildItem(Chat::ReplaceTag(Chat::FormatNameArea(said)))));
}

void ChatMessage::ShowSystemMessage(const ValueMap& notice)
{
    const auto lv = notice.at("lv").to<int32_t>(), flags = notice.at("flags").to<int32_t>();
    const auto said = notice.at("msg").to<Text>();
    constexpr int longestWarMail = 8192;  // the report of a guild war lists many names
    if (lv == 20 && flags >= 1 && flags <= 3)
        keepWarMail(withItsMarksRead(Text(firstUnits(said, longestWarMail))));
    const Text text = withItsMarksRead(chat::shortened(said));
    if (const std::vector<NewChatType> tabs = tabsOfNotice(lv, flags); !tabs.empty()) {
        const auto line = make<ChatItemParam>();
        line->type = line->itemType = ChatType::SYSTEM;
        line->msg = text;
        readLooks(notice, *line);
        for (const NewChatType tab : tabs)
            keepChatLine(tab, line);
        MsgDispatch::SendMsg("ChatPanel_SendMsg", line, true);
        if (chat::isShownInBox(ChatType::SYSTEM))
            showInBox(line, text);
    }
    actOnNotice(lv, flags, text);
}

Routine ChatMessage::GetData(ValueMap notice)
{
    co_await realSeconds(0.1);
    ShowSystemMessage(notice);
}

// Shows a notice elsewhere than in the chat too. Each digit of `lv` may ask for something.
void ChatMessage::actOnNotice(int32_t lv, int32_t flags, const Text& text)
{
    using namespace LogicLibrary;
    if (BarrageLogic::isBarrage(lv, flags))
        ModelManager::Get<BarrageLogic>()->UpdateBarrageData(flags - 1, text);
    if (lv == 2000 && flags == 0)
        ModelManager::Get<FlowerSystemLogic>()->OnFlowerResult(text);
    if (!isMapLoaded())
        return;

    if (lv % 10 == 1 && flags != 0 && flags % 10 != 1)
        MsgDispatch::SendMsg(LocalMsgType::ADDTASKTIPS, text);
    if (lv % 100 / 10 == 1 && flags == 4)
        MsgDispatch::SendMsg(LocalMsgType::ADDTASKTIPS, text);
    if (lv % 1000 == 100)
        addTip(MessageTip::MessageType::System, text);
    if (lv == 999 && flags == 0)
        addTip(MessageTip::MessageType::Get, text);
    if (lv % 100000 == 10000 && flags != 10)
        MsgDispatch::SendMsg(LocalMsgType::ADDACTIVITYTIPS,
                             ValueMap{{"msg", text}, {"flag", flags}});
}

// Keeps the report of a guild war as a mail on this device. In the file each mail ends with "@", so
// an "@" in its text becomes the wide "＠".
void ChatMessage::keepWarMail(const Text& text)
{
    const List<Text> mails = UIMsgReceive::mLocalEmail;
    // This reads the reports of earlier days, which would otherwise be lost.
    Global::uiMsgReceive->LocalEmailInit();
    while (!mails.empty() && mails.size() >= Global::mInterClient->mMaxWarEmailNum)
        mails.removeAt(0);
    mails.add("0#" + replaceAll(text, "@", "＠"));
    Text file;
    for (const Text& mail : mails)
        file += mail + "@";
    FileHelper::WriteBytes(
        UIMsgReceive::localEmailPath(Global::mInterClient->mMainCharacter->mName),
        Bytes(file.begin(), file.end()));
}

bool ChatMessage::isMapLoaded()
{
    return DisplayMap::mGround && DisplayMap::mGround->initflag == DisplayGround::loaded;
}
