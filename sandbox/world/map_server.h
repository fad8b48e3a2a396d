#pragma once

#include "sandbox/server/server_part.h"
#include "sandbox/world/land.h"

namespace sandbox {

// The maps with their lines: who is where, who sees whom, walking and travelling. Other parts move
// and change the things through it; a player meets them and loses sight of them by itself.
class MapServer : public ServerPart {
public:
    static constexpr int32_t sightCells = 22;

    Turn turn() const override { return Turn::Map; }
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    // map_server.cpp: the players.
    void travel(Session& session, const Text& map, int32_t x, int32_t y, int32_t line = 1);
    void place(Session& session, int32_t x, int32_t y);  // on his own map, at once
    // Next to that other player, on whatever map; false where he isn't let in.
    bool join(Session& session, const Session& other);
    void openBarrier(Land& land, int32_t key);
    bool admits(Session& session, const Text& map);  // or tells him which level he lacks

    // map_sight.cpp: the lands and their things.
    Land& landOf(const Session& session);
    std::vector<Land*> visitedLands();  // where a player is now
    std::vector<Session*> playersOn(const Land& land) const;
    Thing& add(Land& land, Thing thing);  // gives it its id
    void remove(Land& land, uint32_t id);
    void step(Thing& thing, int32_t x, int32_t y);  // to a neighbouring cell
    // To all who see that thing or player; a player doesn't see himself.
    void tellWatchers(uint32_t object, const Bytes& messages) const;

private:
    void walk(Session& session, int32_t y, int32_t x, int32_t time, int32_t dir, int32_t step);
    void face(Session& session, int32_t dir);
    void leap(Session& session, int32_t fromX, int32_t fromY, int32_t x, int32_t y, int32_t jump);
    void fly(Session& session, const Text& map, int32_t x, int32_t y, int32_t level,
             const Text& target);
    void changeLine(Session& session, int32_t line);
    void enterMap(Session& session);
    void tellLines(Session& session);
    void useGates(Session& session);

    void look(Session& session);
    void vanish(uint32_t object);

    std::map<std::pair<Text, int32_t>, Land> lands_;
    uint32_t lastThing_ = 1'000'000;  // the ids of roles are below
};

}
