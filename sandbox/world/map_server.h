#pragma once

#include "sandbox/server/server_part.h"
#include "sandbox/world/land.h"

namespace sandbox {

// Keeps the maps with their lines: where everybody is, whom a player sees, and how he walks and
// travels. Other parts add, move and change things through it. It tells the clients by itself what
// comes into their sight and what leaves it.
class MapServer : public ServerPart {
public:
    static constexpr int32_t sightCells = 22;

    Turn turn() const override { return Turn::Map; }
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    // map_server.cpp: the players.
    // Takes a player to another map or line. Returns false if his fight holds him where he is.
    bool travel(Session& session, const Text& map, int32_t x, int32_t y, int32_t line = 1);
    void place(Session& session, int32_t x, int32_t y);  // moves him on his own map, at once
    // Takes a player next to another one, also to another map. Returns false if he isn't admitted
    // there.
    bool join(Session& session, const Session& other);
    void openBarrier(Land& land, int32_t key);
    // Tells him which level he needs, if he isn't admitted.
    bool admits(Session& session, const Text& map);

    // map_sight.cpp: the lands and their things.
    Land& landOf(const Session& session);
    std::vector<Land*> visitedLands();  // those where a player is now
    std::vector<Session*> playersOn(const Land& land) const;
    Thing& add(Land& land, Thing thing);  // gives the thing its id
    void remove(Land& land, uint32_t id);
    void step(Thing& thing, int32_t x, int32_t y);  // moves it to a neighbouring cell
    // Sends messages to all players who see a thing or another player. Nobody sees himself.
    void tellWatchers(uint32_t object, const Bytes& messages) const;
    // Tells all who see the object, and the object itself if it is a player.
    void tellAround(uint32_t object, const Bytes& messages) const;

private:
    void walk(Session& session, int32_t y, int32_t x, int32_t time, int32_t dir, int32_t step);
    void face(Session& session, int32_t dir);
    void leap(Session& session, int32_t fromX, int32_t fromY, int32_t x, int32_t y, int32_t jump);
    void fly(Session& session, const Text& map, int32_t x, int32_t y, int32_t level,
             const Text& target, int32_t type);
    void changeLine(Session& session, int32_t line);
    void enterMap(Session& session);
    void tellLines(Session& session);
    void useGates(Session& session);

    void look(Session& session);
    void vanish(uint32_t object);

    std::map<std::pair<Text, int32_t>, Land> lands_;
    uint32_t lastThing_ = 1'000'000;  // the ids of roles are lower
};

}
