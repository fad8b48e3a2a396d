#pragma once

#include "sandbox/server/server_part.h"

#include <array>
#include <list>

namespace CommonSpace {
struct ItemNode;
}

namespace sandbox {

// The battles 仙魔争霸 and 三界对决. Players who sign up at about the same time fight in one
// battle. Stand-ins fill the other places: in their stead monsters fall, and their points come by
// themselves.
class BattlegroundServer : public ServerPart {
public:
    enum Battle { PeakFight, FlagWar };

    struct Today {
        std::array<bool, 2> hadRankAward = {};  // one for each battle
    };

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onLeave(Session& session) override { cancel(session); }
    void onTick(double seconds) override;
    void noteFall(Session& winner, Session& fallen);  // notes that one player has beaten another

private:
    struct Fighter {
        int64_t role;
        int32_t kills = 0, standInsBeaten = 0, falls = 0;
        bool hasGoneOn = false;  // he has gone on to another battle
        int32_t points() const;
        bool isOwedAReward() const;  // also if he isn't there at the end
    };
    struct Match {
        enum Stage { Searching, Found, Fighting, Over };

        Battle battle;
        int32_t line;
        Stage stage = Searching;
        double seconds = 0;                  // since this stage began
        std::vector<Fighter> fighters = {};  // they belong to the camps in turn
        std::array<int32_t, 3> others = {};  // the points of the stand-ins: red, blue and yellow

        int32_t campOf(const Fighter& fighter) const;
        bool hasStandIns(int32_t camp) const;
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
    // Those who are on the battle's ground.
    std::vector<std::pair<Session*, Fighter*>> present(Match& match);
    void creditKill(Match& match, Session& session, Fighter& fighter);
    void tellField(Session& session, const Match& match, const Fighter& fighter);
    void tellTeams(Match& match);
    void tellRanking(Session& session, const Match& match, const Fighter& fighter);

    std::list<Match> matches_;
    int32_t lastLine_ = 0;
};

}
