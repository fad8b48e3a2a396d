#pragma once

#include "sandbox/server/server_part.h"

namespace Wing {
struct C_S_ClickButton;
struct C_S_ClickHideButton;
}
struct WingDB;

namespace sandbox {

// How far a role's wing is cultivated.
struct Plumage {
    const WingDB& row() const;
    bool isBreakDue() const;

    int32_t key = 100;
    int32_t growth = 0;
    bool isHidden = false, hasBegun = false;
    std::map<int32_t, int32_t> elixirs;  // taken, by item type
};

// Cultivates wings, lets them break through, and feeds them elixirs.
class WingServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onLevelChange(Session& session) override;

    void tellPower(Session& session);
    static bool hasWork(const Role& role);  // whether the wing can be cultivated, or break through

private:
    enum Outcome { None, Refused, Done, GoesOn };

    void open(Session& session, const Request& request);
    void click(Session& session, const Request& request);
    Outcome cultivate(Session& session, bool buysMissing);
    Outcome breakThrough(Session& session, bool buysMissing);
    void hide(Session& session, const Request& request);
    void showElixirs(Session& session);
    void takeElixir(Session& session, int32_t position, int32_t type, int32_t count, int32_t,
                    int32_t);
    void tell(Session& session, Outcome outcome);
};

}
