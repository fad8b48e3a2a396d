/*
 * Receives the chat events of the server and spreads each line to the stored lists, the chat panel
 * and the chat box of the main screen. Lines of a channel go through FreshRecieveMessage, and
 * private lines through keepPrivateLine. The player's own channel lines first get his name and
 * looks from AddSelfImsg, then take the same way as those of others. The box shows its texts in a
 * fixed set of rows that are used again and again. Texts and their types lie in separate lists,
 * which must change together.
 */
#include "social/chat/chat_message.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/chat_history.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "social/chat/chat_channels.h"
#include "social/chat/chat_markup.h"
#include "social/friends/contacts.h"
#include "social/friends/friend_chat_param.h"
#include "social/friends/friend_data.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

namespace {

constexpr int linesKept = 200;

template<class Line>
bool readVoice(Line& line, bool isOwn)
{
    // Serves channel lines and private lines alike, as both have the same fields for sound. A line
    // without a voice message is left as it was.
    const std::optional<chat::Voice> voice = chat::voiceIn(line.msg);
    if (!voice)
        return false;
    // The player's own message doesn't count as new, so that AutoPlayerSoundChat skips it unless
    // it is the first.
    line.isNewSound = !isOwn;
    line.soundTime = voice->seconds;
    line.soundKey = voice->key;
    return true;
}

// Turns the sender of a private line into a contact, as the views of friends expect it.
ValueMap strangerOf(const ValueMap& said)
{
    // The views use other names for some fields, so "headIconID" becomes "head_icon" here. The
    // fields in the next loop have the same name on both sides.
    const ValueMap player{{"online_state", 1},
                          {"head_icon", said.get("headIconID")},
                          {"head_bg_id", said.get("headBackgroundID")},
                          {"gender", said.get("sex")}};
    for (const char* told : {"ullRoleID", "name", "title", "job", "level"})
        player.set(told, said.get(told));
    // The private line doesn't tell these, but the keys are set all the same, with empty values.
    for (const char* unknown :
         {"rebornlevel", "comat_effectiveness", "vip_time", "friendliness", "guildName", "mapName"})
        player.set(unknown, Value());
    return player;
}

}

void ChatMessage::onEnable()
{
    using Server = InterMsg::InterProtocol;
    using Local = LocalMsgType;
    // clang-format off
    listen(Server::cNotifyWorldChat,             &ChatMessage::processWorldChat);
    listen(Server::cNotifyGuildChat,             &ChatMessage::processGuildChat);
    listen(Server::cNotifyGroupChat,             &ChatMessage::processTeamChat);
    listen(Server::cNotifyNoramlChat,            &ChatMessage::processNormalChat);
    listen(Server::cResWorldChat,                &ChatMessage::GetResWorld);
    listen(Server::cResGuildChat,                &ChatMessage::GetResGuild);
    listen(Server::cResGroupChat,                &ChatMessage::GetResGroup);
    listen(Server::cResNormalChat,               &ChatMessage::GetResNormal);
    listen(Server::cNotifyPrivateChat,           &ChatMessage::processPrivateChat);
    listen(Server::cResPrivateChat,              &ChatMessage::GetResPrivate);
    listen(Server::cNotifyHornChat,              &ChatMessage::processHornChat);
    listen(Server::cNotifyItemChange,            &ChatMessage::HandleItemChange);
    listen(Server::cNotifyExpChange,             &ChatMessage::RecieveEXPMessage);
    listen(Server::cNotifyMapLeave,              &ChatMessage::OnMapLeave);
    listen(Local::Mouse_Click,                   &ChatMessage::OnMouseEvent);
    listen(Local::CLIENT_GET_ITEM_CHATMESSAGE,   &ChatMessage::ClientHandleItemChange);
    listen("ChatMessage_ChangeTreeDoAnim",       &ChatMessage::ChangeTreeDoAnim);
    listen("ChatMessage_SetPlayingChatSound",    &ChatMessage::SetPlayingChatSound);
    // The events that are named by a text must match their senders letter by letter. autoPlayFrom
    // sends this one.
    listen("ChatMessage_StartAutoPlaySoundChat", &ChatMessage::StartAutoPlaySoundChat);
    listen("ChatMessage_StopAutoPlaySoundChat",  &ChatMessage::StopAutoPlaySoundChat);
    listen("ChatMessage_UpBgSound",              &ChatMessage::UpBgSound);
    listen("ChatMessage_DownBgSound",            &ChatMessage::DownBgSound);
    // clang-format on
}

void ChatMessage::onStart()
{
    Global::saveLastWords = Global::saveLastName = "";
    Global::lastChatType = ChatType::SYSTEM;
    // The tips need their panel. Without it the rest of the chat still works.
    if (!TipPanel)
        return;
    UIManager::ChangeSpecificLayer(TipPanel, UILayerType::ForegroundTip);
    Global::uiMsgReceive->startRoutine(InitTips());
}

void ChatMessage::onDisable()
{
    // Takes back what onEnable registered, or an object that is enabled again would handle each
    // event twice.
    unlistenAll();
}

// The lines of other players, and the player's own lines, which the server sends back.

// clang-format off
void ChatMessage::processWorldChat(const ValueMap& said)  { FreshRecieveMessage(ChatType::WORLD, said); }
void ChatMessage::processGuildChat(const ValueMap& said)  { FreshRecieveMessage(ChatType::GUILD, said); }
void ChatMessage::processTeamChat(const ValueMap& said)   { FreshRecieveMessage(ChatType::TEAM, said); }
void ChatMessage::processNormalChat(const ValueMap& said) { FreshRecieveMessage(ChatType::FUJIN, said); }
void ChatMessage::GetResWorld(const ValueMap& said)       { processWorldChat(AddSelfImsg(said)); }
void ChatMessage::GetResGuild(const ValueMap& said)       { processGuildChat(AddSelfImsg(said)); }
void ChatMessage::GetResGroup(const ValueMap& said)       { processTeamChat(AddSelfImsg(said)); }
void ChatMessage::GetResNormal(const ValueMap& said)      { processNormalChat(AddSelfImsg(said)); }
// clang-format on

ValueMap ChatMessage::AddSelfImsg(const ValueMap& said)
{
    // The player's own character must exist by the time the server answers.
    const InterMsg::InterCharacter& self = *world::self();
    // Writes into the map that was passed in, and hands the same map on.
    said.set("job", self.mJob);
    said.set("level", self.mLevel);
    said.set("name", self.mName);
    // Marks the line as the player's own. FreshRecieveMessage reads this into isRight.
    said.set("right", 1);
    said.set("vipflag", self.mVip);
    said.set("headBackgroundID", self.GetFashionIconBg());
    said.set("chatBubbleID", self.GetFashionChatItemBg());
    said.set("headIconID", self.GetHeadIcon());
    said.set("sex", self.mGender);
    return said;
}

void ChatMessage::FreshRecieveMessage(int32_t channel, const ValueMap& said)
{
    if (!said)
        return;
    // Comes first, so that the steps below work on a line of limited length without line breaks.
    const Text words = chat::inOneLine(said.at("msg").to<Text>());
    const auto line = make<ChatItemParam>();
    line->type = line->itemType = channel;
    line->msg = FormatNameArea(words);
    line->name = said.at("name").to<Text>();
    line->job = said.at("job").to<int32_t>();
    line->title = said.at("title").to<int32_t>();
    line->level = said.at("level").to<int32_t>();
    line->roleid = said.get("ullRoleID", 0).to<int64_t>();
    // All links of the server's own lines run, so this takes any link out of the names in them.
    if (line->roleid < 1)
        line->msg = BuildPlayerName(line->msg);
    line->eqid = said.get("eqid", 0).to<int32_t>();
    line->vipLv = said.get("vipflag", 0).to<int32_t>();
    line->isRight = said.get("right") == Value(1);
    readLooks(said, *line);
    // Needs the final msg and isRight, so it stands after both. A voice message gets no state of a
    // red packet.
    if (!readVoice(*line, line->isRight))
        line->msg = chat::withRedPacketState(line->msg);

    // Only the channels from WORLD to ZHUBO have a list of their own. A line of another channel
    // still reaches the panel and the box.
    const bool hasTab = channel >= ChatType::WORLD && channel <= ChatType::ZHUBO;
    // A world line enters the world list only if its flag is 0. The Normal list below takes it in
    // any case.
    if (hasTab && (channel != ChatType::WORLD || said.get("flag") == Value(0)))
        keepChatLine(NewChatType(channel), line);
    if (hasTab)
        keepChatLine(NewChatType::Normal, line);
    MsgDispatch::SendMsg("ChatPanel_SendMsg", line, true);
    // The setting concerns the box alone, so the lists and the panel have been served before this
    // return. Channels without a list can't be hidden.
    if (hasTab && !chat::isShownInBox(channel))
        return;

    // Starts again from the plain words, because the box gets its own links and not the changes
    // made to line->msg.
    const Text linked = BuildPlayerName(ItmeFilter(words));
    said.set("msg", linked);
    // The name becomes a link in front of the text. "Li" gives
    // "[url=event:local_name_Li][00FF00]Li：[-][/url]", and a line without a name gets no prefix.
    const Text name = StringHelper::GetShortName(line->name);
    const Text speaker =
        name.empty() ? "" : "[url=event:local_name_" + name + "][00FF00]" + name + "：[-][/url]";
    showInBox(line, speaker + FormatNameArea(ReplaceTag(linked)));
}

void ChatMessage::readLooks(const ValueMap& said, ChatItemParam& line)
{
    // If the server doesn't tell the sex, the line keeps its default. The other looks fall back to
    // 0.
    line.sex = said.get("sex", line.sex).to<int32_t>();
    line.headBackgroundID = said.get("headBackgroundID", 0).to<int32_t>();
    line.chatBubbleID = said.get("chatBubbleID", 0).to<int32_t>();
    line.headIconID = said.get("headIconID", 0).to<int32_t>();
}

void ChatMessage::processPrivateChat(const ValueMap& said)
{
    const auto partner = said.at("ullRoleID").to<int64_t>();
    const auto line = make<FriendChatParam>();
    line->msg = FormatNameArea(chat::inOneLine(said.at("msg").to<Text>()));
    line->job = textOf(said.get("job"));
    readVoice(*line, false);

    // This relies on copies of a Map sharing their contents: what is set below must reach
    // mListPrivate.
    const Map<int64_t, ValueMap> partners = world::self()->mListPrivate;
    // A known partner keeps his entry, and only "isNew" changes in it.
    if (!partners.has(partner))
        partners.set(partner, strangerOf(said));
    partners.at(partner).set("isNew", true);
    keepPrivateLine(partner, line);
    MsgDispatch::SendMsg(LocalMsgType::PRIVATEMESSAGE, partners.at(partner), true);
}

// Keeps the player's own private line when the server sends it back. The panel in which he wrote it
// may be closed by now, so the addressee is found here.
void ChatMessage::GetResPrivate(const ValueMap& echo)
{
    // Tries the id in the answer, then the name, then the last partner. A role of 0 means that
    // nobody was found.
    ValueMap addressee = Contacts::of(BQUtil::ParseInt64(textOf(echo.get("uid"))));
    if (Contacts::roleOf(addressee) == 0)
        addressee = Contacts::named(echo.get("targetname"));
    if (Contacts::roleOf(addressee) == 0)
        addressee = Contacts::of(FriendData::lastPartner);
    const int64_t partner = Contacts::roleOf(addressee);
    // Without an addressee there is no list to put the line in, so it is dropped.
    if (partner == 0)
        return;
    Contacts::meet(addressee);
    const auto line = make<FriendChatParam>();
    line->msg = echo.at("msg").to<Text>();
    line->right = true;
    line->job = std::to_string(world::self()->mJob);
    // Reads the voice from msg, so msg must be set before.
    readVoice(*line, true);
    keepPrivateLine(partner, line);
}

void ChatMessage::keepPrivateLine(int64_t partner, const Ref<FriendChatParam>& line)
{
    // Both stores get the same line object, so a change such as isNewSound shows in both. As the
    // stores are copied into this loop, the adding relies on copies sharing their contents.
    for (const auto& store : {Global::FriendChatDic, Global::PrivateChatDic}) {
        const List<Ref<FriendChatParam>>& lines = store[partner];
        // Makes room before the line is added, so that adding here doesn't take a partner's list
        // beyond 200 lines.
        if (lines.size() >= linesKept)
            lines.removeAt(0);
        lines.add(line);
    }
    MsgDispatch::SendMsg("sendFriendMsg", ValueMap{{"roleid", partner}, {"friendChatParam", line}},
                         true);
}

void ChatMessage::OpenPrivatePanel(const ValueMap& player)
{
    SystemOpenUtil::OpenPanel(FunctionId::privateChat, player);
}

// The chat box of the main screen.

void ChatMessage::showInBox(const Ref<ChatItemParam>& line, const Text& text)
{
    if (AllRecieveMessage.size() > linesKept) {
        // Both lists lose the same place, so that the type at an index still belongs to the text
        // at that index.
        AllRecieveMessage.removeAt(0);
        AllMessageType.removeAt(0);
    }
    AllRecieveMessage.add(text);
    AllMessageType.add(line->type);
    MsgDispatch::SendMsg(LocalMsgType::CHAT_GET_MSG_FROM_SERVER,
                         ValueMap{{"type", line->type}, {"msg", text}});
    // These two lists only hand the text to AddChat, which takes it off again. The lists above are
    // the ones that keep it.
    RecieveMessage.add(text);
    messageType.add(line->type);
    AddChat(line, line->isRight);
}

void ChatMessage::AddChat(const Ref<ChatItemParam>& line, bool right)
{
    // A box without rows shows nothing, and AddChatMessage must not be called then, because it
    // reads the last row.
    if (!ChatTextList.empty())
        guard("a row of the chat box",
              [&] { AddChatMessage(line, RecieveMessage.front(), right); });
    // Taken off only now, because AddChatMessage reads the front of messageType while it fills the
    // row. This also happens when there are no rows, so the lists don't grow.
    RecieveMessage.removeAt(0);
    messageType.removeAt(0);
}

// Shows a text in the next free row. In a full box the oldest row moves to the bottom and gets the
// text, so that the other rows needn't be filled again.
void ChatMessage::AddChatMessage(const Ref<ChatItemParam>& line, const Text& text, bool right)
{
    const auto isFree = [](const Ref<ChatMessageChatText>& row) { return !row->node()->active(); };
    // The rows fill from the top, so a visible last row means that the box is full.
    if (!isFree(ChatTextList.back())) {
        const Ref<ChatMessageChatText> oldest = ChatTextList.front();
        // The list and the nodes must be put in the same order, or the next call would take the
        // wrong row for the oldest.
        ChatTextList.removeAt(0);
        ChatTextList.add(oldest);
        oldest->node()->moveLast();
        // Hiding the row makes it the free one that the search below finds.
        oldest->node()->setActive(false);
    }
    // There is always a match: either the last row was free, or the oldest has just been hidden.
    // So the result can be used without a check.
    const Ref<ChatMessageChatText> row = *std::ranges::find_if(ChatTextList.view(), isFree);
    row->node()->setActive(true);
    row->init(line, this, messageType.front(), text, right, true);
    keepNewestInView();
}

// Scrolls to the newest row. Hidden rows can't be measured, so this is called again when the box is
// shown.
void ChatMessage::keepNewestInView()
{
    if (!mMessTable || !mMessTable->node()->activeInTree())
        return;
    const Ref<Node> rows = mMessTable->node();
    // The rows must be laid out before they are measured, or the height would lack the new text.
    mMessTable->reposition();
    const float room = MessPanel->baseClipRegion().w, height = widgetBounds(rows, rows).size().y;
    // With a room of 300, rows 500 high are placed at 500 - 150 = 350. Rows 200 high are placed at
    // 300 - 150 = 150, so a short list stays where it is until it outgrows the box.
    rows->setLocalPosition({rows->localPosition().x, std::max(room, height) - room / 2});
}

void ChatMessage::ChatClick()
{
    UIManager::Open("chatpanel");
}

void ChatMessage::ShowMessageOutChatting(const List<Ref<Label>>&, int32_t channel)
{
    if (channel == ChatType::WORLD || channel == ChatType::COMMON)
        return;
    // Only the height goes back to OriginY. The button keeps its other coordinates.
    const Vec3 place = ChatButton->localPosition();
    ChatButton->setLocalPosition({place.x, OriginY, place.z});
}

Routine ChatMessage::DelayToCloseChatButton()
{
    co_await realSeconds(5);
    ChatButton->setActive(false);
}

void ChatMessage::Clear()
{
    // Empties the stored texts but leaves the rows as they are. ClearChatText hides those.
    AllRecieveMessage.clear();
    AllMessageType.clear();
    RecieveMessage.clear();
    messageType.clear();
    tipMess.clear();
    ClearTipsLabel();
}

void ChatMessage::ClearChatText()
{
    // A hidden row counts as free, so the next text goes into the first row again.
    for (const Ref<ChatMessageChatText>& row : ChatTextList)
        row->node()->setActive(false);
}

// These do nothing, but onEnable registers processHornChat and HandleItemChange, so those two must
// stay declared and defined.
void ChatMessage::processHornChat() {}
void ChatMessage::HandleItemChange() {}
void ChatMessage::ReedFromList() {}
void ChatMessage::AddMessageToChatting() {}
void ChatMessage::CountDown() {}
void ChatMessage::RecieveActivityFlag() {}
void ChatMessage::RecieveActivity() {}
void ChatMessage::moveOver() {}
void ChatMessage::moveOver2() {}
