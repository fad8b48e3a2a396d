#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Keeps each role's mails, of which he has three from the start.
class MailServer : public ServerPart {
public:
    struct Attachment {
        int32_t type, count, strength = 0;
    };
    struct Mail {
        Text title, content;
        std::vector<Attachment> items = {};
        int32_t state = 0, time = 0;

        bool holdsItems() const;
    };
    struct Mailbox {
        std::map<int32_t, Mail> mails;  // by index
    };

    void onOpen() override;
    void onCreateRole(Role& role) override;
    void onEnter(Session& session) override;

    void send(Session& session, Mail mail);
    void send(const Role& role, Mail mail);  // whether he plays or not
    // What he is given whether he is there or not: into his bag, with the mail's words as a notice,
    // or as this mail if he doesn't play here.
    void deliver(const Role& role, Mail mail);
    // What he has earned in something that is over, and never claimed.
    void sendUnclaimed(const Role& role, const Text& event, const Text& rewards);
    static std::vector<Attachment> attachments(const Text& list);  // "4001;3|19011;500"
    // After him, since his bag had no room for it. What comes together shares a mail.
    void sendAfter(Session& session, const Attachment& item);

private:
    void list(Session& session);
    void tellTitle(Session& session, int32_t index);
    void read(Session& session, int32_t index);
    void takeItems(Session& session, int32_t index);
    void unpack(Session& session, const Attachment& item);
    void remove(Session& session, int32_t index);
};

}
