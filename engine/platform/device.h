#pragma once

#include "engine/base/value.h"

namespace engine {

// Small values that are kept from one start to the next: numbers and texts by key. Each change is
// on disk at once.
namespace Settings {

bool has(const Text& key);
// A missing value, or one of another kind, gives the default.
Text getText(const Text& key, Text otherwise = {});
int getInt(const Text& key, int otherwise = 0);
float getFloat(const Text& key, float otherwise = 0);
void set(const Text& key, const Value& value);  // a text, an int or a float
void remove(const Text& key);

}

enum class Platform { Android, IPhone, Mac, Windows, Other };
enum class Network { None, Carrier, Local };
enum class MovieMode { EndsOnTouch, PlaysToTheEnd };

// What the client knows of the device on which it runs, and what it can ask of it.
namespace Device {

// The channel through which the player came to the game: its ids, and the account that a login
// gives.
struct Channel {
    Text id, agent, initUrl, account;
    Map<Text, Text> info;
};

// All values and functions of Device. They come from the system and from "deployment.yaml" in the
// package folder. Tests and the window change them.
struct Setup {
    Platform platform = Platform::Android;
    int screenWidth = 1280, screenHeight = 720, memoryMb = 0;
    Text id, hostName, model, osText, productName, version;
    Text dataPath, packagePath;  // folders, without a slash at the end
    Channel channel;
    List<Text> moviePlayer;  // a command; the movie's path is added to it

    std::function<Network()> network;
    std::function<float()> battery;
    std::function<bool(const Text& url)> openExternal;
    std::function<void(const Text& text)> setClipboard;
    std::function<void(const Text& path, MovieMode)> playMovie;
    std::function<void(bool)> keepAwake;
};
Setup& setup();
void usePackage(const Text& folder);  // also takes over its "deployment.yaml"

Platform platform();
int screenWidth();
int screenHeight();
int memoryMb();
Text id();  // made at the first start, and kept
Text hostName();
Text model();
Text osText();
Text productName();
Text version();
Text dataPath();
Text packagePath();
Network network();
float battery();  // 0 to 1

bool openExternal(const Text& url);  // web addresses only; false when nothing was opened
void setClipboard(const Text& text);
void playMovie(const Text& path, MovieMode mode);  // returns when the movie has ended
void keepAwake(bool awake);

}

}
