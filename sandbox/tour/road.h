#pragma once

#include "engine/base/log.h"
#include "engine/platform/input.h"
#include "sandbox/server/server_part.h"

// GCC wrongly reports a lambda in a co_await as a leak of a type without linkage.
#pragma GCC diagnostic ignored "-Wsubobject-linkage"

namespace sandbox {

class World;

// A way of a player through one feature, by the same widgets that a player uses. It begins with the
// first start of the client, in a world of its own. Every class that derives from this one is a
// road of the tour, and `FlyShoesRoad` is called "fly-shoes". A road fails if something that it
// waits for doesn't come, or if the client logs an error that it hasn't allowed. Widgets are named
// as for Finger.
class Road : public Component {
public:
    virtual Routine travel() = 0;

    // Starts the road. Its pictures are saved as `pathStart` + "-01-" and so on. If `world` is
    // null, another program holds the world.
    void begin(World* world, const Text& pathStart);
    bool hasEnded() const { return hasEnded_; }
    const std::vector<Text>& failures() const { return failures_; }

protected:
    static constexpr double patience = 30;  // in seconds of the game

    // Go through the start and the login to the main screen.
    Routine enterAsVeteran(Text account = "veteran");
    Routine enterAsBeginner();

    Routine tap(Text widget);  // waits until a finger can reach the widget
    // Opens a function by its button, and unfolds the buttons first if they are hidden.
    Routine openFunction(Text caption);
    Routine type(Text input, Text text);
    Routine drag(Text widget, Vec2 units, double heldSeconds = 0);  // in units of the interface
    Routine press(Key key, double heldSeconds = 0);
    Routine see(Text widget);
    Routine see(Text label, Text words);  // waits until the label's text contains the words
    Routine seeGone(Text widget);
    Routine expect(Text outcome, std::function<bool()> hasCome, double seconds = patience);
    Routine picture(Text name);  // waits until all that slides or fades has come to rest

    Routine goTo(Text map, int32_t x, int32_t y);  // The server puts the player there at once.

    void allowError(const Text& words);  // Errors that contain these words don't fail the road.

    bool holdsWorld() const { return world_ != nullptr; }
    World& world() const { return *world_; }
    Session& player() const;  // the player's session on the server
    template<class Part>
    Part& part() const
    {
        return server().part<Part>();
    }

    // The steps of the way to the main screen, for roads that stop at one of them.
    Routine reachLogin();
    Routine start();
    Routine createRole(Text name);
    Routine arrive();
    Routine enter(Text map);  // waits until he has arrived on that map

    void savePicture(const Text& name);  // saves a picture of the present frame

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
