#pragma once

#include "sandbox/actors/bonus_server.h"
#include "sandbox/combat/fighter.h"

#include <random>

struct skilldefDB;

namespace sandbox {

// Casts and blows, of players and monsters alike. All that a skill does stands in its row; it hits
// a moment after it was cast, if caster and target are still there.
class FightServer : public ServerPart {
public:
    void onOpen() override;
    void onTick(double seconds) override;

    std::optional<Fighter> find(Land& land, uint32_t id) const;  // a living one
    // False while it cools down, or a buff forbids it. The target is 0 for a cast at a cell.
    bool cast(Land& land, const Fighter& caster, const Ref<skilldefDB>& skill, uint32_t target,
              int32_t x, int32_t y);
    void wound(Land& land, const Fighter& victim, const Fighter& attacker, int64_t damage,
               int32_t flags = 0);
    void tellAround(uint32_t object, const Bytes& messages) const;  // who sees him, and himself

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
    static bool spares(const Role& caster, const Role& other);  // in his attack mode
    void strike(const Blow& blow, const Fighter& caster, const Fighter& victim);
    int32_t bonusOf(const Fighter& fighter, Bonus kind) const;  // 0 for a monster
    int32_t dealtPercent(const Fighter& caster, const Fighter& victim) const;
    int32_t draw(int32_t low, int32_t high);

    double now_ = 0;  // seconds
    std::vector<Blow> blows_;
    std::map<std::pair<uint32_t, int32_t>, double> readyAt_;  // by caster and skill
    std::minstd_rand chance_;                                 // so that every run is the same
};

}
