/*
 * Turns chat messages into events. The player's own lines are read and dispatched at once, some
 * with his role id added. For lines of others, onChatLine finds the message's fields in the
 * channels table, adds the channel's text, keeps the line in mChatHistroy and dispatches it. The
 * cross-server horn has a path of its own: both of its messages go through S_C_GetChatMsg, which
 * builds one record, shows it in the strip by way of SetLabaChat and then passes it to the chat
 * panel.
 */
#include "core/events/event_bus.h"
#include "core/global.h"
#include "net/chat_history.h"
#include "net/features.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/chat.h"

// The server answers each line of the player with the line itself (cRes...), and sends the lines of
// other players in messages of their own (cNotify...).
static const Replies chatReplies = {
    {Id::cResMapChat, &InterClient::netResMapChat},
    {Id::cNotifyMapChat, &InterClient::onChatLine},
    {Id::cResPrivateChat, &InterClient::netResPrivateChat},
    {Id::cNotifyPrivateChat, &InterClient::onChatLine},
    {Id::cResGuildChat, &InterClient::netResGuildChat},
    {Id::cNotifyGuildChat, &InterClient::onChatLine},
    {Id::cResGroupChat, &InterClient::netResGroupChat},
    {Id::cNotifyGroupChat, &InterClient::onChatLine},
    {Id::cResNormalChat, &InterClient::netResNormalChat},
    {Id::cNotifyNoramlChat, &InterClient::onChatLine},
    {Id::cResHornChat, &InterClient::netResHornChat},
    {Id::cNotifyHornChat, &InterClient::onChatLine},
    {Id::cResWorldChat, &InterClient::netResWorldChat},
    {Id::cNotifyWorldChat, &InterClient::onChatLine},
    {Id::S_C_Cross_Server_Horn_Chat, &InterClient::onCrossServerHorn},
    {Id::S_C_Cross_Server_Horn_Chat_Ntfy, &InterClient::onCrossServerHorn},
    {Id::S_C_GM_Chat_Ntfy, &InterClient::netS_CGM_Chat_Ntfy},
};

// The player's own lines.

void InterClient::netResMapChat(ByteArray& msg)
{
    // This reply holds nothing but the text, so the event carries a plain text and not a map.
    dispatchMsg(Id::cResMapChat, msg.readText());
}

void InterClient::netResHornChat(ByteArray& msg)
{
    dispatchMsg(Id::cResHornChat, msg.readText());
}

// Does not go through raiseOwnLine: the event names the receiver and has no ullRoleID.
void InterClient::netResPrivateChat(ByteArray& msg)
{
    dispatchMsg(
        Id::cResPrivateChat,
        readFields(msg,
                   {{"title", Int}, {"uid", String}, {"targetname", String}, {"msg", String}}));
}

// Adds who speaks, which the server leaves out.
static void raiseOwnLine(InterClient& client, int32_t id, const ValueMap& line)
{
    line.set("ullRoleID", client.mMainCharacter->roleID);
    client.dispatchMsg(id, line);
}

void InterClient::netResGuildChat(ByteArray& msg)
{
    raiseOwnLine(*this, Id::cResGuildChat, readFields(msg, {{"title", Int}, {"msg", String}}));
}

void InterClient::netResGroupChat(ByteArray& msg)
{
    raiseOwnLine(*this, Id::cResGroupChat, readFields(msg, {{"title", Int}, {"msg", String}}));
}

void InterClient::netResNormalChat(ByteArray& msg)
{
    raiseOwnLine(*this, Id::cResNormalChat, readFields(msg, {{"title", Int}, {"msg", String}}));
}

void InterClient::netResWorldChat(ByteArray& msg)
{
    raiseOwnLine(*this, Id::cResWorldChat,
                 readFields(msg, {{"title", Int}, {"msg", String}, {"flag", Int}}));
}

void InterClient::netS_CGM_Chat_Ntfy(ByteArray& msg)
{
    const ValueMap line = readFields(msg, {{"time", Int}, {"msg", String}});
    // Marks the line for listeners, as no speaker comes with it. Unlike the lines in onChatLine,
    // it is not added to mChatHistroy.
    line.set("GM", true);
    dispatchMsg(Id::S_C_GM_Chat_Ntfy, line);
}

// Lines of other players.

struct Channel {
    // The message that brings the line; onChatLine looks the channel up by it.
    int32_t id;
    const char* name;  // a text key; listeners get the text as "type"
    std::vector<WireField> fields;
};

// The fields that channels share, each with its listener key and wire type. A channel lists them
// in its own wire order, which differs: vip comes after player in guild chat but before it in horn
// chat.
static const WireField object("srcid", UInt), role("ullRoleID", Long), player("name", String),
    vip("vipflag", Int), job("job", Int), title("title", Int), level("level", Int),
    text("msg", String), flag("flag", Int), frame("headBackgroundID", Int),
    bubble("chatBubbleID", Int), icon("headIconID", Int), sex("sex", Int);

// clang-format off
static const std::vector<Channel> channels = {
    {Id::cNotifyMapChat, "P_S_10286", {object, role, player, text}},
    {Id::cNotifyPrivateChat, "F_pri_chat",
     {object, role, player, vip, job, title, level, text, frame, bubble, icon, sex}},
    {Id::cNotifyGuildChat, "P_S_10288",
     {role, player, vip, job, title, level, text, frame, bubble, icon, sex}},
    {Id::cNotifyGroupChat, "O_P_3",
     {role, player, vip, job, title, level, text, frame, bubble, icon, sex}},
    {Id::cNotifyNoramlChat, "P_S_10289",
     {role, player, vip, job, title, level, text, frame, bubble, icon, sex}},
    {Id::cNotifyHornChat, "P_S_10287",
     {object, role, vip, player, text, frame, bubble, icon, sex}},
    {Id::cNotifyWorldChat, "C_word",
     {object, role, vip, job, title, level, player, text, flag, frame, bubble, icon, sex}},
};
// clang-format on

void InterClient::onChatLine(ByteArray& msg, int32_t command)
{
    constexpr int32_t longestHistory = 300;
    // A message bound to this method in chatReplies must have a row in channels, as the seven
    // bound there do.
    const Channel& channel = *std::ranges::find(channels, command, &Channel::id);
    const ValueMap line = readFields(msg, channel.fields);
    line.set("type", Global::GetTip(channel.name));
    // Added before the dispatch, so listeners find the line already in the history.
    mChatHistroy.add(line);
    dispatchMsg(command, line);
    // One line is added per call, so removing one is enough: at 301 lines the oldest goes and 300
    // stay.
    if (mChatHistroy.size() > longestHistory)
        mChatHistroy.removeAt(0);
}

// The horn. All servers hear it.

void InterClient::onCrossServerHorn(ByteArray& msg, int32_t command)
{
    // S_C_GetChatMsg wants a map from id to message. The id tells it which of the two forms it has
    // to read.
    S_C_GetChatMsg({{command, Ref(&msg)}});
}

// Returns the speaker's name behind a word for his server's kind, such as 【一服】. The word is
// green for the player's own server, red for others.
static Text hornName(const Text& name, int32_t serverid, bool isSelfServer)
{
    // The last two digits of the server's id give its kind: 203 gives 3 and so the third label.
    // For a kind outside 1 to 4, the name is returned without word or colour.
    const int32_t kind = serverid % 100;
    if (kind < 1 || kind > 4)
        return name;
    static constexpr std::array<const char*, 4> labels = {"I_C_10272", "I_C_10273", "I_C_10274",
                                                          ""};
    const Text label = labels[size_t(kind - 1)];
    return (isSelfServer ? "[00ff00]" : "[ff0000]") +
           (label.empty() ? label : Global::GetTip(label)) + name;
}

// Reads either form of the horn into one ChatItemParam. The player's own form has only title,
// server and text, so the rest is filled in from the hero; the form for others brings everything.
void InterClient::S_C_GetChatMsg(const Map<int32_t, Ref<ByteArray>>& msg)
{
    const auto line = make<ChatItemParam>();
    // The player's own form does not carry isSelfServer, so it keeps this 1 and his server's word
    // turns green.
    int32_t serverid = 0, isSelfServer = 1;
    Text sender;  // the name as the horn strip shows it, for other players as a link
    if (const Ref<ByteArray>* own = msg.find(Id::S_C_Cross_Server_Horn_Chat)) {
        const InterMsg::InterCharacter& self = *mMainCharacter;
        (*own)->read(line->title, serverid, line->msg);
        line->isRight = true;
        line->roleid = self.roleID;
        line->name = sender = self.mName;
        line->vipLv = self.mVip;
        line->job = self.mGhostJob;
        line->level = self.mLevel;
        line->sex = self.mGender;
        line->headBackgroundID = self.GetFashionIconBg();
        line->chatBubbleID = self.GetFashionChatItemBg();
        line->headIconID = self.GetHeadIcon();
    } else {
        msg.at(Id::S_C_Cross_Server_Horn_Chat_Ntfy)
            ->read(serverid, isSelfServer, line->roleid, line->vipLv, line->job, line->title,
                   line->level, line->name, line->msg, line->headBackgroundID, line->chatBubbleID,
                   line->headIconID, line->sex);
        sender = "[url=event:local_name_" + line->name + "]" + line->name + "[/url]";
    }
    // Built before line->name is changed below, so the strip shows the name without the server's
    // word.
    const ValueMap horn = {
        {"playerName", sender}, {"title", line->title},         {"msg", line->msg},
        {"serverid", serverid}, {"isSelfServer", isSelfServer}, {"VipLv", line->vipLv}};
    guard("the horn strip", [&] { SetLabaChat(horn); });

    line->name = hornName(line->name, serverid, isSelfServer == 1);
    // The line is marked as a horn line but kept under WORLD.
    line->type = line->itemType = int32_t(NewChatType::HORN);
    keepChatLine(NewChatType::WORLD, line);
    MsgDispatch::SendMsg("ChatPanel_SendMsg", line, true);
}

// Shows a horn line in the strip on the main screen. If the strip is showing another line, the new
// one waits in the main screen's list.
void InterClient::SetLabaChat(const ValueMap& tb)
{
    // Without the main screen's controller there is nowhere to show the line, and it is dropped.
    const Ref<Object> controller = Global::uiMsgReceive;
    if (!controller)
        return;
    const auto strip = [&] {
        return callFeature(controller, "GetChatHornItemData").to<Ref<Component>>();
    };
    if (!strip())
        callFeature(controller, "LoadChatHornItemData");
    // Asked for again because the strip may have been loaded just now. A call without a line ends
    // after this, having only made sure that the strip is loaded.
    const Ref<Component> view = strip();
    if (!tb || !view)
        return;
    const auto mainScreen = Registry::get(*controller, "_GamePanelController").to<Ref<Object>>();
    const auto waiting = Registry::get(*mainScreen, "mLabaDataTb").to<List<ValueMap>>();
    // Looks at the list as well as the strip: while older lines wait, a new one goes behind them
    // even if the strip is hidden at that moment, so the order is kept.
    if (!waiting.empty() || view->node()->active()) {
        waiting.add(tb);
        return;
    }
    view->node()->setActive(true);
    callFeature(view, "InitMsg", tb);
}
