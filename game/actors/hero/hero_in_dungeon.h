#pragma once

#include "engine/names.h"

class FubenNavigate;
class Player3DMain;

// Leads the hero through a dungeon while auto-combat finds nothing to fight: along the map's route
// of monsters, or without one to its middle and its corners in turn.
class Player3DFBNavigate : public Object {
public:
    void Init(const Ref<Player3DMain>& hero);
    void FubenNavigateIndexCheck();  // marks the points that the hero has come near as passed
    void FubenNavigateWithSpan();    // sends him on, at most once a second
    void FunbenNavigate();           // sends him to the next destination
    void JsonFightMonster(const Ref<FubenNavigate>& nav, int32_t startx, int32_t starty,
                          const List<Vec2>& route);
    static bool IsInRange(int32_t srcX, int32_t srcY, int32_t desX, int32_t desY, int32_t range);

private:
    void tourMap(FubenNavigate& nav);
    // Returns false if the hero can't stand there.
    bool headFor(FubenNavigate& nav, int32_t x, int32_t y);

    uint32_t navigateTime = 0;  // when he was last sent on, in ms since the start
    Ref<Player3DMain> self;
};
