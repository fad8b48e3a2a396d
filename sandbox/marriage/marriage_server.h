#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// A player's marriage. What a couple shares, as the ring and its love, is kept for each of the two.
struct Marriage {
    enum Status : int32_t { Single = 0, Married = 3, Divorced = 4 };
    bool isMarried() const { return status == Married; }

    Status status = Single;
    int64_t mate = 0;
    Text mateName;
    int64_t wedding = 0;  // in seconds of local time since 1970; 0 before the wedding
    int32_t ring = 0;     // the item type of the couple's ring
    int32_t ringLevel = 1;
    int32_t love = 0;
};

// Keeps who is married to whom. The hall, proposals, rings, weddings and the hot spring have server
// parts of their own.
class MarriageServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;

    void marry(const Role& one, const Role& other, int32_t ring);
    void celebrate(const Role& role);  // sets the couple's wedding to the present time
    void divorce(const Role& role);
    void changeRing(const Role& role, int32_t ring);  // gives the new ring to the whole couple
    void raiseRing(const Role& role);                 // raises only this role's ring, by one level
    void addLove(const Role& role, int32_t love);     // adds to the love of both
    void tellCouple(int64_t role);                    // tells this role all about his marriage
    void tellName(const Role& role);                  // tells the role's new name to his mate
    static Bytes describe(const Role& role);          // for a client that has just met the role

private:
    void askCouple(Session& session);
    void tellCouple(int64_t role, bool isMateOnline);
    std::vector<const Role*> bothOf(const Role& role) const;
    void tellBoth(const Role& role);
    void tellStatus(const Role& role);
    void tellPresence(const Session& session, bool isOnline);
};

}
