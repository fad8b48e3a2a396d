#pragma once

#include "protocol/records/map.h"
#include "tests/kit/playing.h"

// Opens functions one after the other, and finds the buttons of their windows.
class Opened : public Playing {
public:
    static constexpr int parts = 8;  // a test over all functions runs in so many parts side by side
    static auto inParts() { return testing::Range(0, parts); }

protected:
    explicit Opened(Player player = Veteran);

    bool hasLeft() const { return client->mMap->mMap_ID != home_; }
    void comeHome();

    // Returns the functions of one part, without those that lead out of the game.
    static List<int32_t> functionsOf(int part);
    void open(int32_t function);
    // Lets time pass for what has begun. Answers and rows of lists come frame by frame, so the
    // first frames are as short as a player's.
    static void settle(double seconds);
    // Calls `act` once for each button in the windows of the functions. The window is open then,
    // and `place` tells the function and the button's path. With `windowsBehind` 1, it does the
    // same in the windows that these buttons open.
    using Act = std::function<void(const Text& place, const Ref<Node>& button)>;
    void forEachButton(int part, const Act& act, int windowsBehind = 0);

    static bool leavesTheGame(const Node& button);
    static bool isButton(const Ref<Node>& node);
    // Returns the buttons that a finger can reach, by their paths, which lead to them also in a
    // window that was opened anew. Whether a finger reaches a button takes long to find out, so
    // only buttons are tried whose path `isAsked` accepts.
    using Asked = std::function<bool(const Text& path)>;
    static std::map<Text, Ref<Node>> buttonsBelow(const Ref<Node>& top, const Asked& isAsked = {});
    static std::map<Text, Ref<Node>> buttonsOfWindows(const Asked& isAsked = {});
    static Ref<Node> buttonAt(const Text& path);  // none if no finger can reach it
    static Text pathOf(Ref<Node> node, const Ref<Node>& top);

    const Text notOpen = "该功能暂未开放";

private:
    // `way` opens the window whose buttons are tried.
    void actThere(const std::function<void()>& way, int windowsBehind, std::set<Text>& seen,
                  const Act& act);
    void hideDialogs();

    const Text home_ = client->mMap->mMap_ID;
    // The nodes that lay over the windows before any button was tapped.
    std::set<int32_t> standing_;
};
