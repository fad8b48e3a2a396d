#pragma once

#include "social/player_card/person.h"

// A chart that the server keeps, and how its rows are shown.
struct Chart {
    enum Type : int32_t {
        Level = 100,
        Reputation = 114,
        Pets = 115,
        Officials = 118,
        Couples = 122,
        SoulRings = 129
    };
    enum Column { Guild, PetName, Levels, Mate, Number, ShortNumber, Title, Nothing };

    int32_t type;
    const char* headings[3];  // the keys of the texts above the three columns
    Column second, third;     // the first column is always the name

    // Returns none for an unknown chart, whose rows have only names.
    static const Chart* find(int32_t type);
};

// Somebody in a chart: a player, a guild with its level, or a couple.
struct RankedPlayer {
    static RankedPlayer of(const ValueMap& row);
    Text text(Chart::Column column, int32_t place) const;

    int32_t page = 0;
    Person player, mate;
    int32_t rebirths = 0, mateRebirths = 0;
    Text petName;
    int64_t pet = 0;
    int64_t value = 0;  // the number by which the entry is ranked
};

// What the rows of the charts have in common.
struct Ranking3DUtil {
    static Text GetQiSprite(int32_t place);  // the flag of the first three; empty for the others
    static void showPlace(int32_t place, const Ref<Sprite>& flag, const Ref<Label>& number);
    // Tells the player's place in the chart that came last.
    static Text ownPlaceText(const char* unrankedKey);
    static Text rebirthText(int32_t rebirths);
};
