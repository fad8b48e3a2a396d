#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity2 {
struct c_s_guildAssist_bargain;
struct c_s_guildAssist_buy;
struct c_s_guildAssist_invite;
}

namespace sandbox {

struct Guild;

// The shop whose prices fall when members help each other (砍价互助). Stand-ins help whoever asks
// their guild, and ask for help themselves.
class BargainServer : public ServerPart {
public:
    struct Bargains {
        // Who has helped him, by the number of the offer.
        std::map<int32_t, std::set<int64_t>> helpers;
        std::map<int32_t, int32_t> bought;
        // The offers for which he has asked his guild's help, with the members who were told.
        std::map<int32_t, std::set<int64_t>> invited;
        int32_t helpsLeft = 3;
    };
    struct Talk {
        List<Text> records;  // the latest first
    };

    void onOpen() override;

private:
    struct Call {
        int64_t asker;
        int32_t offer;
    };

    void tellShop(Session& session);
    void invite(Session& session, const GameActivity2::c_s_guildAssist_invite& request);
    void callMates(Session& asker, int32_t offer);
    void buy(Session& session, const GameActivity2::c_s_guildAssist_buy& order);
    void tellCalls(Session& session);
    void help(Session& session, const GameActivity2::c_s_guildAssist_bargain& answer);
    std::vector<Call> callsTo(const Session& session);
    bool isComplete(int64_t asker, int32_t offer);  // whether the price can't fall any more
    bool cut(const Guild& guild, int64_t asker, int32_t offer, int64_t helper);
};

}
