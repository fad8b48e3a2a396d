#pragma once

#include "sandbox/tour/shared_road.h"

class ThreePlayerRoad : public sandbox::SharedRoad {
public:
    int players() const override { return 3; }

protected:
    Text idOf(const Text& name) const;  // the id of a player who is in sight
    void breakLineOf(const Text& name) const;
};

// A player is invited to two teams and chooses one. The leader of the other team then asks to join
// them. Later the founder leaves, so that she leads, and comes back as a member.
class ThreeInTeamRoad : public ThreePlayerRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine joinLast();
};

// Two players share a guild and a team, and the third reads their lines only when he is a member
// too. Then two of them want to buy the same sword, and all three fight the same boss.
class ThreeFriendsRoad : public ThreePlayerRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine speak(Text words);  // says the words in each channel
    Routine race();
    Routine hunt();
};

// A couple's wedding takes place while the wife is on the other server, and a guest who has blessed
// them loses his connection. Both find their presents when they come back.
class MissedWeddingRoad : public ThreePlayerRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine bless();
    Routine stayAbroad();
    Routine findMail(Text words);
};
