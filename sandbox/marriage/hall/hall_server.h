#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace MarrySystem {
struct C_S_Attention_Somebody;
struct C_S_MarriageSeeking;
struct C_S_Relationship_Panel;
struct C_S_Rem_Relationship;
struct Relationship_Data;
}

namespace sandbox {

struct Followed {
    std::set<int64_t> roles;
};

// The notices of those who look for a partner, and who follows whom.
class HallServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;

    bool isSeeking(int64_t role) const;  // whether he has a notice in the hall

    // Tells the player whether he can now follow the poster of a notice, befriend or propose.
    void tellStep(const Role& role, int64_t poster) const;

private:
    struct Notice {
        int64_t role;
        Text words;
        bool isOnTop;
        int64_t time;
    };

    void tellNotices(Session& session);
    void post(Session& session, const MarrySystem::C_S_MarriageSeeking& wish);
    void follow(Session& session, const MarrySystem::C_S_Attention_Somebody& wish);
    void askRelations(Session& session, const MarrySystem::C_S_Relationship_Panel& wish);
    void endRelation(Session& session, const MarrySystem::C_S_Rem_Relationship& wish);
    void sendAdmirer(Session& session);

    bool pays(Session& session, int32_t moneyType) const;
    void tellRelations(Session& session, int32_t type) const;
    Ref<MarrySystem::Relationship_Data> describe(const Role& role, const Role& other) const;

    std::vector<Notice>& notices() const { return atHome<HallServer>().notices_; }

    std::vector<Notice> notices_;  // all servers use the list of the home server
};

}
