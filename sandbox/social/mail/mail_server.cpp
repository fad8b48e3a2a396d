/*
 * Keeps mails in the role's state and serves them to the client, which asks for titles, contents
 * and items by a mail's index. Later mails go through send, which picks the index, stamps the time
 * and notifies the reader, while onCreateRole and makeVeteran enter theirs directly under fixed
 * indices. The state of a mail decides whether its items can still be taken and whether a removal
 * of all includes it. Attachments stay listed after they were taken, so the state tells what is
 * left, not the list.
 */
#include "sandbox/social/mail/mail_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "engine/base/clock.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/items/room.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/social/people_server.h"
#include "social/mail/email_data.h"
#include "tables/itemdefDB.h"

namespace sandbox {

static constexpr int32_t smithsSword = 20202, secondsOfDay = 24 * 60 * 60;

// Leaves the time at 0, so whoever uses the letter has to set it: send does so itself, and
// makeVeteran enters it by hand.
static MailServer::Mail letterOfSmith()
{
    return {.title = "铁匠的心意",
            .content = "这把剑我亲手淬炼过三次，愿它护你周全。",
            .items = {{smithsSword, 1, 3}}};
}

static std::map<int32_t, MailServer::Mail>& mailsOf(const Session& session)
{
    return session.role->state<MailServer::Mailbox>().mails;
}

// Returns a message with a list: the number of its entries, and then `fieldsEach` fields for each.
static Bytes listMessage(int32_t id, int32_t fieldsEach, const std::vector<int32_t>& fields)
{
    InterMsg::ByteArray whole;
    whole.write(int16_t(id), int32_t(fields.size()) / fieldsEach);
    for (const int32_t field : fields)
        whole.write(field);
    return finish(whole);
}

bool MailServer::Mail::holdsItems() const
{
    return !items.empty() && state != EmailData::taken;
}

void MailServer::onOpen()
{
    answer(Id::cReqMail, &MailServer::list);
    answer(Id::cReqMailTitle, &MailServer::tellTitle);
    answer(Id::cReqMailData, &MailServer::read);
    answer(Id::cReqMailItem, &MailServer::takeItems);
    answer(Id::C_S_Delete_Mail, &MailServer::remove);
}

void MailServer::onCreateRole(Role& role)
{
    const auto now = int32_t(Clock::unixSeconds());
    role.state<Mailbox>().mails = {
        {1,
         {.title = "致初入江湖的你",
          .content = "少侠：[br][spc][spc]江湖路远，村长在广场北面等你，不妨先去见见他。",
          .time = now - 2 * secondsOfDay}},
        {2,
         {.title = "开服贺礼",
          .content = "感谢少侠光临！[br]一点薄礼，请查收。",
          .items = {{4001, 3}, {19011, 5000}, {8001, 1}},
          .time = now}},
    };
}

void MailServer::makeVeteran(Role& role)
{
    Mailbox& own = role.state<Mailbox>();
    own.hasHeardFromSmith = true;
    own.mails[3] = letterOfSmith();
    own.mails[3].time = int32_t(Clock::unixSeconds()) - secondsOfDay;
}

void MailServer::onEnter(Session& session)
{
    list(session);
}

// The smith writes when the player can wear his sword.
void MailServer::onLevelChange(Session& session)
{
    bool& hasHeard = session.role->state<Mailbox>().hasHeardFromSmith;
    // The level is tested first, so the flag stays false while the player is too low. After that,
    // exchange sets it and returns the old value, so the letter goes out once, however many levels
    // follow.
    if (session.role->level >= JsonDB::Get_itemdefDB(smithsSword)->_need_level &&
        !std::exchange(hasHeard, true))
        send(session, letterOfSmith());
}

void MailServer::send(Session& session, Mail mail)
{
    auto& mails = mailsOf(session);
    // One above the largest index, which the ordered map keeps last: after 1, 2 and 5 comes 6.
    // Gaps aren't filled, but the index of a removed last mail is used again.
    const int32_t index = mails.empty() ? 1 : mails.rbegin()->first + 1;
    mail.time = int32_t(Clock::unixSeconds());
    // Must come before the move below, which takes away the title and items that this message
    // reads.
    session.reply(Id::cNotifyNewMail, index, mail.title, int32_t(!mail.items.empty()));
    mails[index] = std::move(mail);
}

void MailServer::send(const Role& role, Mail mail)
{
    if (Session* reader = part<PeopleServer>().sessionAnywhere(role.id))
        return send(*reader, std::move(mail));
    // Without a client, a session made just for this call carries the role, so that the other send
    // can do the work. The mail is entered through nobody.role, which therefore must lead to the
    // same state as the given role.
    Session nobody(nullptr);
    nobody.role = role;
    send(nobody, std::move(mail));
}

void MailServer::deliver(const Role& role, Mail mail)
{
    Session* here = part<PeopleServer>().sessionOf(role.id);
    if (!here)
        return send(role, std::move(mail));
    for (const Attachment& item : mail.items)
        give(*here, item.type, item.count);
    here->alert(mail.content);
}

void MailServer::sendUnclaimed(const Role& role, const Text& event, const Text& rewards)
{
    if (!rewards.empty())
        send(role, {.title = event,
                    .content = "“" + event + "”中尚未领取的奖励随信送上。",
                    .items = attachments(rewards)});
}

std::vector<MailServer::Attachment> MailServer::attachments(const Text& list)
{
    std::vector<Attachment> items;
    for (const auto& [type, count] : TableText::pairs(list)) {
        // Entries of one type are added up: "4001;3|4001;2" becomes a single attachment with a
        // count of 5.
        const auto known = std::ranges::find(items, type, &Attachment::type);
        if (known == items.end())
            items.push_back({type, count});
        else
            known->count += count;
    }
    return items;
}

void MailServer::sendAfter(Session& session, const Attachment& item)
{
    static constexpr const char* title = "背包已满";
    auto& mails = mailsOf(session);
    // The newest mail is recognised by its title alone, so other mails must not use that title.
    // The test for unread also keeps items out of a mail that was emptied, since takeItems changes
    // its state. An item added here causes no further message or notice.
    if (!mails.empty())
        if (Mail& last = mails.rbegin()->second;
            last.title == title && last.state == EmailData::unread)
            return last.items.push_back(item);
    send(session, {.title = title,
                   .content = "背包没有空位，物品随信送上，整理背包后即可领取。",
                   .items = {item}});
    NoticeServer::notice(session, "背包已满，物品已发送至邮箱");
}

void MailServer::list(Session& session)
{
    std::vector<int32_t> fields;
    for (const auto& [index, mail] : mailsOf(session))
        fields.insert(fields.end(), {index, mail.state, mail.time, int32_t(!mail.items.empty())});
    session.sendMessages(listMessage(Id::cResMail, 4, fields));
}

void MailServer::tellTitle(Session& session, int32_t index)
{
    if (const auto mail = mailsOf(session).find(index); mail != mailsOf(session).end())
        session.reply(Id::cResMailTitle, index, mail->second.state, mail->second.title);
}

void MailServer::read(Session& session, int32_t index)
{
    constexpr int32_t none = 0;
    // Checked first, because operator[] below would create an empty mail for an unknown index.
    if (!mailsOf(session).contains(index))
        return;
    Mail& mail = mailsOf(session)[index];
    // Can only raise the state, so opening a mail again doesn't undo a higher one.
    mail.state = std::max(mail.state, EmailData::read);
    InterMsg::ByteArray whole;
    whole.write(int16_t(Id::cResMailData), mail.content, index, mail.state, mail.time,
                int32_t(mail.items.size()));
    for (const Attachment& item : mail.items)
        whole.write(item.type, item.count, none);
    session.sendMessages(finish(whole));

    // The data above leaves out the strength, so strengthened items follow in messages of their
    // own, tied to the item by mail index and zero-based position.
    for (int32_t position = 0; position < std::ssize(mail.items); ++position)
        if (const Attachment& item = mail.items[size_t(position)]; item.strength > 0)
            session.reply(Id::S_C_EmailItem_StrongInfo_Ntfy, index, position, item.type,
                          item.strength, none, int64_t(none), none, none, 10 * item.strength, none,
                          none, none, none);
}

static bool hasRoomFor(const Belongings& belongings, const MailServer::Mail& mail)
{
    RoomLeft room(belongings);
    return std::ranges::all_of(mail.items, [&](const MailServer::Attachment& item) {
        return room.takes(item.type, item.count);
    });
}

// If the bag has no room for all that a mail holds, everything stays in the mail.
void MailServer::takeItems(Session& session, int32_t wanted)
{
    constexpr int32_t done = 100;
    std::vector<int32_t> changes;
    for (auto& [index, mail] : mailsOf(session)) {
        if (!mail.holdsItems() || (wanted != index && wanted != EmailData::all))
            continue;
        // Tested anew for each mail, because those before it have already gone into the bag. The
        // first that doesn't fit ends the loop, even if a smaller one follows.
        if (!hasRoomFor(session.role->state<Belongings>(), mail)) {
            NoticeServer::notice(session, "背包空间不足");
            break;
        }
        // Set before the items are handed out: sendAfter adds to unread mails only, so it can't
        // lengthen the list that the loop below is walking.
        mail.state = EmailData::taken;
        for (const Attachment& item : mail.items)
            unpack(session, item);
        changes.insert(changes.end(), {index, mail.state});
    }
    if (wanted == EmailData::all)
        session.sendMessages(listMessage(Id::cNotifyEmailChangePack, 2, changes));
    else
        session.reply(Id::cResMailItem, wanted, changes.empty() ? 0 : done, EmailData::taken);
}

void MailServer::unpack(Session& session, const Attachment& item)
{
    Belongings& own = session.role->state<Belongings>();
    const auto free = own.firstFree(0, own.bagSize());
    if (item.strength == 0 || !free)
        return give(session, item.type, item.count);
    // The piece is made, strengthened and put into its cell here, because give is told just a type
    // and a count.
    own.put(*free, ForgeServer::strengthened(Belongings::makeItem(item.type), item.strength));
    part<BelongingsServer>().tellItem(session, *free, 1);
}

// Removes one mail, or all except those that are unread or still hold items.
void MailServer::remove(Session& session, int32_t wanted)
{
    // Indices are collected first, because erasing inside the loop would invalidate the iterator
    // it stands on. A mail asked for by its own index goes even if it is unread or still holds
    // items.
    std::vector<int32_t> gone;
    for (const auto& [index, mail] : mailsOf(session))
        if (wanted == index ||
            (wanted == EmailData::all && mail.state != EmailData::unread && !mail.holdsItems()))
            gone.push_back(index);
    for (const int32_t index : gone)
        mailsOf(session).erase(index);
    session.sendMessages(listMessage(Id::cNotifyDeleteMessages, 1, gone));
}

}
