#pragma once

#include "messages/FriendProto.h"
#include "messages/FriendWndMsg.h"
#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

struct Relations {
    enum Kind { Blacklist = 20, Enemy = 50, Friend = 100 };

    int32_t to(int64_t role) const;  // 0 for a stranger

    std::map<int64_t, int32_t> kinds;
    std::set<int64_t> requests;  // those who ask to become his friends
};

// Friends, enemies, the blacklist, and private lines.
class FriendServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override { tellChange(*session.role); }
    void onLeave(Session& session) override;

    void askFriendship(int64_t asker, int64_t asked);
    // Tells each of the two about the other again.
    void tellNews(const Role& role, const Role& other);
    // Tells all who have him in a list whether he is online.
    void tellPresence(const Role& role, bool isOnline);
    void tellChange(const Role& role);  // tells them his new level, guild or mate
    void whisper(int64_t speaker, int64_t listener, const Text& line);

private:
    void change(Session& session, int64_t other, int32_t kind);
    void handleRequest(Session& session, const FriendProto::C_S_HandleRequest& decision);
    void recommend(Session& session);
    void search(Session& session, const FriendWndMsg::MSG_C2S_FriendFind& wanted);
    void talk(Session& session, int64_t listener, const Text& words, int32_t position);

    void befriend(const Role& role, const Role& asker);
    void relate(const Role& role, const Role& other, int32_t kind);
    void tellRelation(const Role& role, const Role& other, bool isOnline);
    void offer(Session& session, int32_t talk, const std::function<bool(const Role&)>& fits);
};

}
