#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// What a player has of marriage. What both share stands with both.
struct Marriage {
    enum Status : int32_t { Single = 0, Married = 3, Divorced = 4 };
    bool isMarried() const { return status == Married; }

    Status status = Single;
    int64_t mate = 0;
    Text mateName;
    int64_t wedding = 0;  // when it was, in seconds of local time since 1970
    int32_t ring = 0;     // its item type
    int32_t ringLevel = 1;
    int32_t love = 0;
};

// Who is married to whom. Hall, proposal, ring, wedding and hot spring have parts of their own.
class MarriageServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;

    void marry(const Role& one, const Role& other, int32_t ring);
    void celebrate(const Role& role);                 // their wedding
    void divorce(const Role& role);                   // and his mate
    void changeRing(const Role& role, int32_t ring);  // of both
    void raiseRing(const Role& role);                 // his own, by a level
    void addLove(const Role& role, int32_t love);     // to that of both
    void tellCouple(int64_t role);                    // its data, to him; again after each change
    void tellName(const Role& role);                  // a new one, to his mate
    static Bytes describe(const Role& role);          // for a client that has met the role

private:
    void askCouple(Session& session);
    void tellCouple(int64_t role, bool isMateOnline);
    std::vector<const Role*> bothOf(const Role& role) const;
    void tellBoth(const Role& role);
    void tellStatus(const Role& role);
    void tellPresence(const Session& session, bool isOnline);
};

}
