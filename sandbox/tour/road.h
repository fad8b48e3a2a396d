#pragma once

#include "engine/base/log.h"
#include "engine/platform/input.h"
#include "sandbox/server/server_part.h"

// GCC takes a lambda in a co_await for a leak of a type without linkage.
#pragma GCC diagnostic ignored "-Wsubobject-linkage"

namespace sandbox {

class World;

// A player's way through one feature, by the real widgets, from a first start in a world of its
// own. Every class that derives from this one is a road of the tour: `FlyShoesRoad` is "fly-shoes".
// A road fails when what it waits for doesn't come, or when the client logs an error that it
// doesn't expect. Widgets are told as Finger tells them.
class Road : public Component {
public:
    virtual Routine travel() = 0;

    // Its pictures go to `pathStart` + "-01-" and so on. Without a world it plays in one that
    // another program holds.
    void begin(World* world, const Text& pathStart);
    bool hasEnded() const { return hasEnded_; }
    const std::vector<Text>& failures() const { return failures_; }

protected:
    static constexpr double patience = 30;  // seconds of the game

    // Through the start and the login, to the main screen.
    Routine enterAsVeteran(Text account = "veteran");
    Routine enterAsBeginner();

    Routine tap(Text widget);  // as soon as a finger can reach it
    Routine
    openFunction(Text caption);  // by its button, which the main screen may have folded away
    Routine type(Text input, Text text);
    Routine drag(Text widget, Vec2 units, double heldSeconds = 0);  // of the interface
    Routine press(Key key, double heldSeconds = 0);
    Routine see(Text widget);
    Routine see(Text label, Text words);  // which its text holds
    Routine seeGone(Text widget);
    Routine expect(Text outcome, std::function<bool()> hasCome, double seconds = patience);
    Routine picture(Text name);  // once what slides or fades has come to rest

    Routine goTo(Text map, int32_t x, int32_t y);  // at once, by the server

    void allowError(const Text& words);  // lines that hold them belong to this road

    bool holdsWorld() const { return world_ != nullptr; }
    World& world() const { return *world_; }
    Session& player() const;  // as the server sees him
    template<class Part>
    Part& part() const
    {
        return server().part<Part>();
    }

    // The stations of the way in, for roads that stop there.
    Routine reachLogin();
    Routine start();
    Routine createRole(Text name);
    Routine arrive();

    void savePicture(const Text& name);  // of this very frame

private:
    GameServer& server() const;
    Routine run();
    void hearLog(const Text& line, const Text& place, LogType type);

    World* world_ = nullptr;
    Text pathStart_;
    int pictures_ = 0;
    std::vector<Text> allowedErrors_, failures_;
    bool hasEnded_ = false;
};

}
