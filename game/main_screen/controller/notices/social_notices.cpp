/*
 * Keeps count of unread mail, reads the mail stored on the device, asks for friendships and sends
 * chat lines. The handlers of server mail pass through noteMail and end with tellUnreadMail, so
 * the number on display is sent again after each notice. EmailControllerData::mEmail serves as a
 * set of mail indexes: its values are 0, and only its keys and size matter. Stored mail is kept
 * apart in mLocalEmail.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "core/text/string_helper.h"
#include "main_screen/controller/friend_requests.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/chat.h"
#include "social/mail/email_controller_data.h"
#include "world/map/current_map.h"
#include "world/map/guild_util.h"

#include <fmt/format.h>

namespace {

constexpr int32_t unreadState = 0;

void noteMail(int32_t index, int32_t state)
{
    Map<int32_t, int32_t>& unread = EmailControllerData::mEmail;
    // The map can be null, which isn't the same as empty. As unread is a reference, this creates
    // the shared map itself.
    if (!unread)
        unread = {};
    // The index is the key, so a mail that is told twice still counts once.
    if (state == unreadState)
        unread.set(index, 0);
    else
        unread.remove(index);
}

void tellUnreadMail()
{
    const Map<int32_t, int32_t>& unread = EmailControllerData::mEmail;
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_EMAIL_NUM, unread ? unread.size() : 0, true);
}

}

void UIMsgReceive::Process_INTER_NOTIFY_MAIL(const List<ValueMap>& mails)
{
    emailDic = mails;
    if (mails)
        for (const ValueMap& mail : mails)
            noteMail(mail.at("index").to<int32_t>(), mail.at("istate").to<int32_t>());
    tellUnreadMail();
}

void UIMsgReceive::cResMailTitle(const ValueMap& mail)
{
    if (mail)
        noteMail(mail.at("index").to<int32_t>(), mail.at("istate").to<int32_t>());
    tellUnreadMail();
}

void UIMsgReceive::Process_INTER_NOTIFY_NEW_EMAIL(const ValueMap& mail)
{
    // A new mail counts as unread without a look at its state.
    if (mail)
        noteMail(mail.at("index").to<int32_t>(), unreadState);
    tellUnreadMail();
}

void UIMsgReceive::OnEmailChangePack(const Value& states)
{
    using States = Map<int32_t, int32_t>;
    // Other kinds of values change nothing, but the number is still sent again.
    if (states.is<States>() || states.is<ValueMap>())
        for (const auto& mail : states.to<States>())
            noteMail(mail.key, mail.value);
    tellUnreadMail();
}

// The file has an "@" behind each mail.
void UIMsgReceive::LocalEmailInit()
{
    // Cleared before the checks, so that the mails of a former character don't stay if there is no
    // player or no file.
    mLocalEmail.clear();
    if (!world::self())
        return;
    const Text file = FileHelper::GetFileText(localEmailPath(world::self()->mName));
    if (file.find('@') != Text::npos)
        mLocalEmail.addAll(StringHelper::SplitString(file, '@'));
}

int32_t UIMsgReceive::LocalEmailCount()
{
    int32_t unread = 0;
    // A mail that begins with "0" is unread, and each one adds true, which is 1.
    for (const Text& mail : mLocalEmail)
        unread += mail.starts_with('0');
    return unread;
}

// The name comes from the server, so characters that mean something in a path are written as codes.
Text UIMsgReceive::localEmailPath(const Text& characterName)
{
    Text file;
    // The type has to be unsigned: as signed values, the bytes of letters beyond ASCII could be
    // negative and would pass for control characters. "a/b" becomes "a%2Fb". The percent sign is
    // written as a code too, so a name that already reads "a%2Fb" gets a file of its own.
    for (const unsigned char letter : characterName)
        if (letter < ' ' || letter == 0x7f ||
            std::string_view("/\\:%").find(char(letter)) != Text::npos)
            file += fmt::format("%{:02X}", letter);
        else
            file += char(letter);
    return GameConfigManager::APP_PATH_D + "cache/data/email/" + file + ".txt";
}

// If the player has no friends yet, his list of friends has to be asked for again.
void UIMsgReceive::AddFriend(int64_t roleid)
{
    ModelManager::Get<FriendRequests>()->send(roleid);
    // mFriends can hold other relations too, so it is the title that counts and not the size of
    // the list.
    for (const ValueMap& known : world::self()->mFriends.values())
        if (known.get("title") == Value(FriendRequests::friendship))
            return;
    Global::mInterClient->FriendFresh();
}

void UIMsgReceive::SetOtherPlayerTradeInviteButton()
{
    mainPanelIconNotify->ShowTransactionIcon();
}

void UIMsgReceive::SendChatMsg(NewChatType mNowType, const Text& msg, int32_t pos)
{
    Text line = msg;
    for (const char* linkMarkup : {"url", "vrl", "URL", "VRL"})
        line = replaceAll(line, linkMarkup, "***");
    if (line.empty())
        return;
    InterClient& client = *Global::mInterClient;
    // Lines for the guild or the team go out only if the player belongs to one, and otherwise he
    // is told why not. Types that aren't listed are dropped without a message.
    switch (mNowType) {
    case NewChatType::WORLD:
    case NewChatType::ZHUBO: return client.WorldChat(line, pos);
    case NewChatType::FUJIN: return client.NormalChat(line, pos);
    case NewChatType::GUILD:
        return GuildUtil::IsInGuild() ? client.GuildChat(line, pos)
                                      : Global::Alert("UIM_R_10514", true);
    case NewChatType::TEAM:
        return client.mMainCharacter->mGroupID > 0 ? client.GroupChat(line, pos)
                                                   : Global::Alert("UIM_R_10515", true);
    default: return;
    }
}
