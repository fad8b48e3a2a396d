#pragma once

#include "engine/names.h"

namespace engine {
class ScrollView;
class Sprite;
class Widget;
}

// The questions that the framework must ask of the game, which lies above it. The line above each
// group names the folder of game/ whose answers.cpp answers them.
namespace Game {

// actors
Ref<Node> copyForInterface(const Ref<Node>& effect);  // a copy that the interface's camera sees

// boot
Text channelSetting(const Text& key);  // empty if the channel has no such setting
Text operatorDomain();                 // its first call also settles config::useHttps
bool showsDownloadsInPercent();
void preloadDependencies();
void prepareToQuit();
Text priceText(int32_t price);  // with the sign of the channel's currency
void pay(int32_t offer);

// growth
void scrollList(const Ref<ScrollView>& view, float units);  // down, or up below 0

// guides
bool isGuiding();
void endGuideOfClosedWindow();

// items
Text qualityEffect(int32_t quality);  // the colour of the glow around an item; empty for none
void showQualityEffect(const Ref<Sprite>& frame, const Text& colour, int32_t size);
void addItemTag(const Ref<Widget>& picture, int32_t typeId);

// settings
bool isFunctionOpen(int32_t function);
void openFunction(int32_t uid, const Value& param = {});
Text tabOfFunction(int32_t uid);
void playFunctionEffect(int32_t uid);

// social
int32_t mailCount();

// tasks
void runLink(const Text& link);

// world
float interfaceZoom();
// Returns a menu that came with the tables, or null if the package's own file counts.
const Text* downloadedMenu(const Text& fileName);
void showSubTab(const Ref<Sprite>& button, bool selected);

}
