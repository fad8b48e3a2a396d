#pragma once

#include "net/window_reply.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "tests/kit/playing.h"

namespace ItemType = sandbox::ItemType;

// The veteran, who stays in the game for weeks.
struct Weeks : Playing {
    static void passDay()
    {
        sandbox::HeldClock::turnTo(23, 59, 59);
        pass(4);
    }
    void buySilverFund()
    {
        client->IconTalk("foundation", {}, "silver");
        const bool isServed = until([this] { return !requests(Id::cReqIconTalk).empty(); });
        EXPECT_TRUE(isServed);  // otherwise the next day could begin before
    }
    // Returns the last reply of this kind that comes when `ask` has run.
    template<class Reply>
    Ref<Reply> told(int32_t window, int32_t talk, const std::function<void()>& ask)
    {
        heard_.clear();
        ask();
        frames();
        Ref<Reply> last;
        for (const WindowReply& reply : taken<WindowReply>(heard_))
            if (const Ref<Reply> found = reply.as<Reply>(window, talk))
                last = found;
        return last;
    }
    int64_t diamonds() const
    {
        return session().role->state<sandbox::Belongings>().count(ItemType::diamonds);
    }
    // Returns the items that mails with this title have brought, with their counts.
    static std::map<int32_t, int32_t> mailed(const sandbox::Role& role, const Text& title)
    {
        std::map<int32_t, int32_t> items;
        for (const auto& [index, mail] : role.state<sandbox::MailServer::Mailbox>().mails)
            if (mail.title == title)
                for (const auto& item : mail.items)
                    items[item.type] += item.count;
        return items;
    }

private:
    ValueList heard_ = hear(Id::cResCommonLuaMsg);
};
