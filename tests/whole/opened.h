#pragma once

#include "protocol/records/map.h"
#include "tests/kit/playing.h"

// Opens functions one after the other, and finds the buttons of their windows.
class Opened : public Playing {
public:
    static constexpr int parts = 8;  // of a test over all functions, to run side by side
    static auto inParts() { return testing::Range(0, parts); }

protected:
    explicit Opened(Player player = Veteran);

    bool hasLeft() const { return client->mMap->mMap_ID != home_; }
    void comeHome();

    static List<int32_t> functionsOf(int part);  // but those that leave the game
    void open(int32_t function);
    // Lets so much time pass for what has begun. Answers and rows come frame by frame, so the first
    // frames are as short as a player's.
    static void settle(double seconds);
    // Hands over each button of the windows once, in a window that is open, and tells where it is.
    // With windows behind, also those that come into sight with a tap on one of them.
    using Act = std::function<void(const Text& place, const Ref<Node>& button)>;
    void forEachButton(int part, const Act& act, int windowsBehind = 0);

    static bool leavesTheGame(const Node& button);
    static bool isButton(const Ref<Node>& node);
    // Those within reach, by their paths, so that a window that was opened anew has them again.
    // Whether a finger reaches one takes long to find out, so it is tried for the asked ones alone.
    using Asked = std::function<bool(const Text& path)>;
    static std::map<Text, Ref<Node>> buttonsBelow(const Ref<Node>& top, const Asked& isAsked = {});
    static std::map<Text, Ref<Node>> buttonsOfWindows(const Asked& isAsked = {});
    static Ref<Node> buttonAt(const Text& path);  // or none
    static Text pathOf(Ref<Node> node, const Ref<Node>& top);

    const Text notOpen = "该功能暂未开放";

private:
    // Each way leads to an open window.
    void actThere(const std::function<void()>& way, int windowsBehind, std::set<Text>& seen,
                  const Act& act);
    void hideDialogs();

    const Text home_ = client->mMap->mMap_ID;
    std::set<int32_t> standing_;  // what was there before the first window
};
