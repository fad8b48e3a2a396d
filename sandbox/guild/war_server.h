#pragma once

#include "sandbox/server/server_part.h"

namespace GuildWar {
struct Msg_S2C_GuildWar_Update_War_Info;
}

namespace sandbox {

struct Guild;
struct Land;

// The guild war (帮会争霸). It begins when a player enters its ground. He fights for three columns
// against a guild that isn't there but takes columns by itself. Each role is rewarded for its first
// war of a day, by mail if it has fought but left before the end.
class GuildWarServer : public ServerPart {
public:
    struct Today {  // kept for each role
        bool isPaid = false;
    };

    void onOpen() override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

    void enter(Session& session);

private:
    static constexpr int32_t window = 27, columnKind = 2601, explanationOfWar = 134;
    static constexpr double prelude = 5, duration = 180;
    static constexpr const char* ground = "ghz";
    enum Talk : int32_t { Owner = 1, Fighters = 3, Columns, Scores, Result, Begin, Ready, Help };
    // Each attacking guild has a camp of its own.
    enum Camp : int32_t { NoCamp, Defenders, FirstAttackers };

    struct Column {
        int32_t x, y;
        Text owner = {};
        int32_t camp = NoCamp;
        uint32_t thing = 0;  // the column's object, or 0 until it stands again

        Bytes side() const;  // tells clients whose it is, since its owners don't attack it
    };
    struct War {
        double seconds = 0;  // since the beginning; below 0 the war is still to begin
        double sinceNews = 0, sinceRaid = 0;
        Land* land;
        std::vector<Column> columns;
        std::vector<uint32_t> fallen = {};  // destroyed columns, which the next tick removes
        std::map<Text, int32_t> scores = {};
        std::map<int64_t, int32_t> presence = {};  // how many seconds each role was there

        // Those who were there long enough to be rewarded.
        std::vector<int64_t> participants() const;
    };

    void tellOwner(Session& session);
    void tellFighters(Session& session);
    void tellColumns(Session& session);
    void tellScores(Session& session);
    void tellBeginning(Session& session);  // tells that the war is on, and where its columns are

    std::vector<Session*> fighters();
    int32_t campOf(const Guild* guild);
    void useGate(Session& session, double seconds);
    void begin(Land& land);
    void close();
    void raise(Column& column);
    void capture(Column& column, const Text& guild, int32_t camp);
    const Guild* absentGuild();
    void raid();
    void passSecond();
    void end();
    // Returns the reward once a day, and then nothing. `holder` must be the winner already.
    Text awardFor(const Role& role);

    Text& holder() const { return atHome<GuildWarServer>().holder_; }

    Text holder_ = "【1服】青云门";
    std::map<Text, int32_t> camps_;  // the camps of all guilds that have ever attacked
    std::optional<War> war_;
    std::map<int64_t, double> atGate_;  // who stands at the gate, and for how many seconds
};

}
