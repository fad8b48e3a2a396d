#pragma once

#include "sandbox/server/server_part.h"

namespace DanMu {
struct C_S_SendDanMu;
}

namespace sandbox {

// Passes on what players say. A game master answers whoever writes to him.
class ChatServer : public ServerPart {
public:
    struct Talker {
        double nextBarrage = 0;  // when he may send the next free barrage, by Clock::realTime()
    };

    void onOpen() override;
    static void speakAsGameMaster(Session& session, const Text& words);
    // Returns what others get when a player speaks nearby, in his guild or in his team.
    static Bytes spoken(int32_t notice, const Role& speaker, const Text& line);
    // Returns the line as others get it. If it shows the item or pet at this position, all clients
    // are told about that first.
    Text withDetails(const Session& session, const Text& line, int32_t position);

private:
    void talkNearby(Session& session, const Text& line, int32_t position);
    void talkToGuild(Session& session, const Text& line, int32_t position);
    void talkToTeam(Session& session, const Text& line, int32_t position);
    void talkToWorld(Session& session, const Text& line, int32_t position);
    void passOn(Session& session, int32_t echo, int32_t notice, const Text& line,
                const std::vector<Session*>& hearers);
    // Players who have blocked the speaker hear nothing.
    static void tell(const Session& speaker, const Bytes& words,
                     const std::vector<Session*>& hearers);

    void blowHorn(Session& session, const Text& line);
    void askGameMaster(Session& session, const Text& line);
    void openBarrage(Session& session);
    void sendBarrage(Session& session, const DanMu::C_S_SendDanMu& barrage);
    void tellPersonalService(Session& session);

    int32_t shown_ = 0;  // counts the things shown in lines; only used at home, for all servers
};

}
