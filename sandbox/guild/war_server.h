#pragma once

#include "sandbox/server/server_part.h"

namespace GuildWar {
struct Msg_S2C_GuildWar_Update_War_Info;
}

namespace sandbox {

struct Guild;
struct Land;

// The guild war. Who comes to its ground begins it, if none is on, and fights for three columns
// against a guild that has nobody there but takes columns by itself: the title's holder, if he can.
// The first war of a day pays him, by mail if he has fought and isn't there at its end.
class GuildWarServer : public ServerPart {
public:
    struct Today {  // a role's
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
    enum Camp : int32_t { NoCamp, Defenders, FirstAttackers };  // each guild has its own

    struct Column {
        int32_t x, y;
        Text owner = {};
        int32_t camp = NoCamp;
        uint32_t thing = 0;  // 0 until it stands again

        Bytes side() const;  // which its owners don't attack
    };
    struct War {
        double seconds = 0;  // below 0 it is still to begin
        double sinceNews = 0, sinceRaid = 0;
        Land* land;
        std::vector<Column> columns;
        std::vector<uint32_t> fallen = {};  // others stand in their places
        std::map<Text, int32_t> scores = {};
        std::map<int64_t, int32_t> presence = {};  // how many seconds each role was there

        std::vector<int64_t> participants() const;  // who were there long enough to be paid
    };

    void tellOwner(Session& session);
    void tellFighters(Session& session);
    void tellColumns(Session& session);
    void tellScores(Session& session);
    void tellBeginning(Session& session);  // the war is on, and where its columns are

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
    Text awardFor(const Role& role);  // once a day; `holder` is the winner already

    Text& holder() const { return atHome<GuildWarServer>().holder_; }

    Text holder_ = "【1服】青云门";
    std::map<Text, int32_t> camps_;  // of guilds that have ever attacked
    std::optional<War> war_;
    std::map<int64_t, double> atGate_;  // who stands there, and for how long
};

}
