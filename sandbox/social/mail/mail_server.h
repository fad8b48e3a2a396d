#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Keeps each role's mails. Every new role has two, and the smith writes to it later.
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
        bool hasHeardFromSmith = false;
    };

    void onOpen() override;
    void onCreateRole(Role& role) override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

    void send(Session& session, Mail mail);
    void send(const Role& role, Mail mail);  // also reaches a role who isn't in the game
    // Gives a player items whether he is in the game or not. If he is on this server, they go into
    // his bag, and a notice shows the mail's words. Otherwise he gets the mail.
    void deliver(const Role& role, Mail mail);
    // Sends the rewards of an event that is over, which the role has earned but not claimed.
    void sendUnclaimed(const Role& role, const Text& event, const Text& rewards);
    // Reads a list such as "4001;3|19011;500".
    static std::vector<Attachment> attachments(const Text& list);
    // Sends the player an item for which his bag has no room. Several such items share one mail
    // until he reads it.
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
