#pragma once

#include "sandbox/server/server_part.h"

namespace MarrySystem {
struct C_S_ProposeResult;
struct C_S_SendPropose;
}

namespace sandbox {

// Passes on proposals and their answers, and divorces couples. Stand-ins accept after a moment.
class ProposalServer : public ServerPart {
public:
    static constexpr int32_t patience = 60;  // seconds until a proposal lapses

    void onOpen() override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

private:
    struct Proposal {
        int64_t suitor, beloved;
        int32_t ring;
        double age = 0;
        bool isOf(int64_t role) const { return suitor == role || beloved == role; }
    };

    void propose(Session& session, const MarrySystem::C_S_SendPropose& request);
    void answerSuitor(Session& session, const MarrySystem::C_S_ProposeResult& decision);
    void withdraw(Session& session);
    void divorce(Session& session);

    Text obstacle(const Role& suitor, const Role* beloved, int32_t ring) const;
    void accept(const Proposal& proposal);
    void end(const Proposal& proposal, const Text& news);  // tells the news to both
    std::optional<Proposal> taken(const std::function<bool(const Proposal&)>& isMeant);

    std::vector<Proposal> pending_;
};

}
