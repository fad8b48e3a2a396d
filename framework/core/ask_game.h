#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
class Widget;
}

// What the framework must ask of the game above it. Each group is answered in the answers.cpp of
// the folder that it names.
namespace Game {

// actors
Ref<Node> copyForInterface(const Ref<Node>& effect);  // seen by the interface's camera

// boot
Text channelSetting(const Text& key);  // empty where the channel has none
Text operatorDomain();                 // settles config::useHttps as well
bool showsDownloadsInPercent();
void preloadDependencies();
void prepareToQuit();
Text priceText(int32_t price);  // in the channel's currency
void pay(int32_t offer);

// guides
bool isGuiding();
void endGuideOfClosedWindow();

// items
Text qualityEffect(int32_t quality);  // the colour of its glow; empty for none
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
const Text* downloadedMenu(const Text& fileName);  // null where the package's own holds
void showSubTab(const Ref<Sprite>& button, bool selected);

}
