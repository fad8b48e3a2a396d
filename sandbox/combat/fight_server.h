#pragma once

#include "sandbox/actors/bonus_server.h"
#include "sandbox/combat/fighter.h"

#include <random>

struct skilldefDB;

namespace sandbox {

// Serves the casts and blows of players and monsters. The skill's row says what it does. It hits a
// moment after the cast, if the caster and the target are still there.
class FightServer : public ServerPart {
public:
    void onOpen() override;
    void onTick(double seconds) override;

    std::optional<Fighter> find(Land& land, uint32_t id) const;  // only if it is alive
    // Returns false if the skill still cools down or a buff forbids it. The target is 0 if he casts
    // at a cell.
    bool cast(Land& land, const Fighter& caster, const Ref<skilldefDB>& skill, uint32_t target,
              int32_t x, int32_t y);
    void wound(Land& land, const Fighter& victim, const Fighter& attacker, int64_t damage,
               int32_t flags = 0);

private:
    struct Blow {
        double due;
        Land* land;
        uint32_t caster, target;
        int32_t x, y;
        Ref<skilldefDB> skill;
    };

    void useSkill(Session& session, int32_t skill, int32_t angle, int32_t x, int32_t y,
                  uint32_t target, int32_t endX, int32_t endY);
    void hit(const Blow& blow);
    std::vector<uint32_t> victimsOf(const Blow& blow, const Fighter& caster) const;
    bool mayFight(const Fighter& caster, const Fighter& other) const;
    bool isSafe(const Fighter& player) const;
    // Whether his attack mode spares the other player.
    static bool spares(const Role& caster, const Role& other);
    void strike(const Blow& blow, const Fighter& caster, const Fighter& victim);
    int32_t bonusOf(const Fighter& fighter, Bonus kind) const;  // 0 for a monster
    int32_t dealtPercent(const Fighter& caster, const Fighter& victim) const;
    int32_t draw(int32_t low, int32_t high);

    double now_ = 0;  // in seconds
    std::vector<Blow> blows_;
    // By the caster's object and the skill.
    std::map<std::pair<uint32_t, int32_t>, double> readyAt_;
    std::minstd_rand chance_;  // a generator of its own, so that every run is the same
};

}
