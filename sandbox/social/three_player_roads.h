#pragma once

#include "sandbox/tour/shared_road.h"

class ThreePlayerRoad : public sandbox::SharedRoad {
public:
    int players() const override { return 3; }

protected:
    Text idOf(const Text& name) const;  // of one in sight
    void breakLineOf(const Text& name) const;
};

// She is invited to two teams and chooses one; the leader of the other asks to join them. Then the
// first one leaves the lead to her, and comes back as a member.
class ThreeInTeamRoad : public ThreePlayerRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine joinLast();
};

// What two say among themselves stays from the third, until he is one of them. They race for the
// same good, and fight the same boss.
class ThreeFriendsRoad : public ThreePlayerRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine speak(Text words);  // in each channel
    Routine race();
    Routine hunt();
};

// At their wedding she is on the other server, and the guest who blesses them loses his line. Both
// find their presents when they come back.
class MissedWeddingRoad : public ThreePlayerRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine bless();
    Routine stayAbroad();
    Routine findMail(Text words);
};
