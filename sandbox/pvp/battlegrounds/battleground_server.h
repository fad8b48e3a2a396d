#pragma once

#include "sandbox/server/server_part.h"

#include <array>
#include <list>

namespace CommonSpace {
struct ItemNode;
}

namespace sandbox {

// The peak fight and the war for the flags. Players who sign up while others are sought fight in
// one battle. Stand-ins fill the other places: there monsters fall for them, and their points come
// by themselves.
class BattlegroundServer : public ServerPart {
public:
    enum Battle { PeakFight, FlagWar };

    struct Today {
        std::array<bool, 2> hadRankAward = {};  // of each battle
    };

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onLeave(Session& session) override { cancel(session); }
    void onTick(double seconds) override;
    void noteFall(Session& winner, Session& fallen);  // of two players

private:
    struct Fighter {
        int64_t role;
        int32_t kills = 0, standInsBeaten = 0, falls = 0;
        bool hasGoneOn = false;  // to another battle
        int32_t points() const;
        bool isOwedAReward() const;  // also when he isn't there at the end
    };
    struct Match {
        enum Stage { Searching, Found, Fighting, Over };

        Battle battle;
        int32_t line;
        Stage stage = Searching;
        double seconds = 0;                  // of this stage
        std::vector<Fighter> fighters = {};  // dealt to the camps in turn
        std::array<int32_t, 3> others = {};  // points of the stand-ins: red, blue and yellow

        int32_t campOf(const Fighter& fighter) const;
        std::array<int32_t, 3> scores() const;
    };

    template<Battle battle>
    void signUp(Session& session);
    void cancel(Session& session);
    template<Battle battle>
    void enter(Session& session);
    template<Battle battle>
    void invite(Session& session);
    void leave(Session& session);

    double secondsToMatch(const Match& match) const;
    bool isOnAGround(const Session& session) const;
    bool fightsElsewhere(const Fighter& fighter) const;
    bool isPutOff(const Match& match) const;
    void keepFighters(Match& match);
    bool isDeserted(Match& match);
    void announce(Match& match);
    void begin(Match& match, Session& first);
    void goOn(Match& match, double seconds);
    void end(Match& match);
    void sendReward(const Role& absent, const List<Ref<CommonSpace::ItemNode>>& items);

    std::pair<Match*, Fighter*> find(const Session& session, Match::Stage stage);
    std::pair<Match*, Fighter*> fightOf(const Session& session);
    std::vector<std::pair<Session*, Fighter*>> present(Match& match);  // on its ground
    void creditKill(Match& match, Session& session, Fighter& fighter);
    void tellField(Session& session, const Match& match, const Fighter& fighter);
    void tellTeams(Match& match);
    void tellRanking(Session& session, const Match& match, const Fighter& fighter);

    std::list<Match> matches_;
    int32_t lastLine_ = 0;
};

}
