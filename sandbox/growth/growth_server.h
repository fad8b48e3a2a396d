#pragma once

#include "sandbox/server/server_part.h"

struct DBVector2;

namespace sandbox {

// How far a role has come with its growth systems.
struct Growth {
    struct System {
        int32_t stage = 0;
        int32_t points = 0, breakPoints = 0;
        int64_t pointsEnd = 0;  // when the points are lost, in seconds since 1970; 0 for never
        int32_t advances = 0;
        std::array<int32_t, 2> elixirs{};
        std::map<int32_t, int32_t> skills;  // the levels of the passive skills
    };

    System& of(int32_t system);
    int32_t grade(int32_t system) const;
    void reach(int32_t system, int32_t grade);
    int64_t power() const;
    int64_t power(int32_t system) const;  // from its stars, skills and elixirs

    std::map<int32_t, System> systems;
};

// Lets growth systems advance, break through, learn skills, and take elixirs.
class GrowthServer : public ServerPart {
public:
    struct Known {
        int32_t id;
        const char* name;
        int32_t window;  // the window that its replies name
        // The red point for a better piece of equipment, or 0 for none. The next but one is for a
        // piece that can be forged.
        int32_t equipment;
    };
    static std::span<const Known> known();
    // Returns whether only a break-through leads on.
    static bool isBreakDue(const Growth::System& system);
    // Returns the level that decides which pieces a system can wear. Mounts and soul rings wear the
    // same pieces, so the higher level counts for both.
    static int32_t levelOf(const Role& role, int32_t system);
    static constexpr int32_t mount = 200;

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

    void tellLevel(Session& session, int32_t system);

private:
    enum Reason { Asked, PointsWon, StarWon, GradeWon, BreakPointsWon };
    static const Known& knownAs(const Text& name);

    void show(Session& session, const Request& request);
    void welcome(Session& session, int32_t system);
    void advance(Session& session, const Request& request);
    void raiseByItem(Session& session, const Request& request);
    void breakThrough(Session& session, const Request& request);
    void raiseSkill(Session& session, const Request& request);
    void tellElixir(Session& session, const Request& request);
    void takeElixirs(Session& session, const Request& request);

    bool pay(Session& session, DBVector2 cost, bool helpedByMoney);
    Reason addPoints(Session& session, int32_t system, int32_t points);
    Reason feedStep(Session& session, int32_t most);  // returns Asked if the player has no material
    Reason enter(Session& session, int32_t system, int32_t stage);
    void refuse(Session& session, const Known& system, const Text& words);
    void tellState(Session& session, const Known& system, Reason reason, int32_t crit = 1);
    void tellAttributes(Session& session, const Known& system);
    void tellSkills(Session& session, const Known& system);
};

}
