#pragma once

#include "engine/names.h"

#include <map>

namespace sandbox {

class World;

// Plays the road into the game as a new player would: looks at the screen, taps what is there, and
// answers dialogs. It takes a picture of each station, and prints a line for it.
class Tour : public Component {
public:
    // Runs the program's frames until the tour has ended. False when it has not arrived.
    static bool play(const Text& pictureFolder);

    // What can go wrong on the way, by name. False for an unknown one.
    static bool cause(const Text& trouble, World& world);
    static Text troubles();

private:
    struct Station {
        const char* name;
        bool (Tour::*isReached)() const;
        Routine (Tour::*act)();
        double rest;  // seconds for which it must stay, so that the picture shows it whole
    };
    static std::span<const Station> stations();

    Routine travel();
    const Station* present() const;
    void record(const Text& station);
    void end(const Text& words);

    bool seesDialog() const;
    bool seesUpdate() const;
    bool seesBulletin() const;
    bool seesLogin() const;
    bool seesServers() const;
    bool seesRoleCreation() const;
    bool isInGame() const;

    Routine answerDialog();
    Routine awaitUpdate();
    Routine closeBulletin();
    Routine leaveLogin();
    Routine chooseServer();
    Routine createRole();
    Routine arrive();
    Routine tap(Text widget);

    Text folder_;
    int pictures_ = 0;
    std::map<Text, int> visits_;
    bool hasArrived_ = false;
};

}
