/*
 * Runs the panel shown for a dead hero. FuHuoData holds the widgets and passes its events on
 * through the Logic callbacks, which FuHuoLogic fills in bind. BQUIInit opens the panel and starts
 * a countdown whose end sends the same request as the city button, while NowRevival asks for a
 * revival on the spot. Close hides the panel, stops the countdown and marks the request in rising
 * as answered.
 */
#include "combat/revival/revival.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "items/item_util.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"

#include <fmt/format.h>

using LogicLibrary::FuHuoLogic;

namespace {

constexpr const char* layerOfTheDead = "DIE";  // the only layer that is drawn while he lies dead

void riseInCity()
{
    constexpr int32_t inCity = 100, free = 0;
    Global::mInterClient->Relive(inCity, free);
}

}

void FuHuoData::onCreate()
{
    // FuHuoLogic's constructor hands the same "FuHuo_Awake" to ViewLogic, so the two have to be
    // changed together.
    pairWith("FuHuoLogic", "FuHuo_Awake");
}

void FuHuoData::Init(const Value& param)
{
    // A parameter that isn't a text becomes an empty one, for which showKiller hides the name.
    LogicBQUIInit(param.is<Text>() ? param.exact<Text>() : Text());
}

void FuHuoData::NowRevival()
{
    LogicNowRevival({});
}

void FuHuoData::BackCityRevival()
{
    LogicBackCityRevival({});
}

void FuHuoData::Function_Click(const Ref<Node>& sender)
{
    LogicFunction_Click(sender);
}

void FuHuoData::Close()
{
    LogicClose({});
}

void FuHuoData::onFrame()
{
    // Checked on each frame, since a parent that came to another layer would take the panel out of
    // sight. The comparison saves setting the layer when it is already right.
    if (mObj->active() && mObj->parent()->layer() != layerNumber(layerOfTheDead))
        mObj->parent()->setLayerBelow(layerOfTheDead);
}

void FuHuoData::onDestroy()
{
    LogicOnDestroy({});
}

FuHuoLogic::FuHuoLogic() : ViewLogic("FuHuo_Awake") {}

void FuHuoLogic::bind()
{
    Data->LogicBQUIInit = {this, &FuHuoLogic::BQUIInit};
    Data->LogicNowRevival = {this, &FuHuoLogic::NowRevival};
    Data->LogicBackCityRevival = {this, &FuHuoLogic::BackCityRevival};
    Data->LogicFunction_Click = {this, &FuHuoLogic::Function_Click};
    Data->LogicClose = {this, &FuHuoLogic::Close};
    Data->LogicOnDestroy = {this, &FuHuoLogic::LogicOnDestroy};
}

// The count-down that brings the hero back to life starts first, so that he gets up whatever fails
// behind it.
void FuHuoLogic::BQUIInit(const Text& killer)
{
    constexpr int32_t secondsToChoose = 60;
    // The panel has to be active before the countdown runs, because showTime stops the countdown
    // when it finds mObj inactive.
    Data->mObj->setActive(true);
    Data->node()->setLayerBelow(layerOfTheDead);
    mTime.start(secondsToChoose, [this](int32_t left) { showTime(left); }, [] { riseInCity(); });
    showKiller(killer);
    showCost();
    for (const Ref<Node>& shortcut : Data->allFunction)
        shortcut->setActive(SystemOpenUtil::CheckUIDOpen(shortcut->name()));
    markChosen(nullptr);
}

// Marks the shortcut that the player has tapped. The panel that it opens lies below this one until
// the hero lives.
void FuHuoLogic::markChosen(const Ref<Node>& chosen)
{
    for (const Ref<Node>& shortcut : Data->allFunction)
        shortcut->find("chosen")->setActive(shortcut == chosen);
}

void FuHuoLogic::NowRevival()
{
    constexpr int32_t inPlace = 101, cost = 100;
    InterClient& client = *Global::mInterClient;
    Global::OpenCloseSound();
    // The level is checked before rising.ask(), so that a refused tap doesn't take up the slot. A
    // hero of exactly the required level may rise.
    if (client.mMainCharacter->mLevel < client.mInpositionReliveLevel)
        return Global::Alert("F_H_L_11001", true, client.mInpositionReliveLevel);
    if (rising.ask())
        client.Relive(inPlace, cost);
}

void FuHuoLogic::BackCityRevival()
{
    riseInCity();
}

void FuHuoLogic::Function_Click(const Ref<Node>& sender)
{
    markChosen(sender);
    SystemOpenUtil::OpenPanel(BQUtil::ParseInt(sender->name()));
}

void FuHuoLogic::Close()
{
    rising.answered();
    // Stopped here so that the countdown's end can't ask for a return to the city once the panel
    // has closed.
    mTime.stop();
    Data->killName->setText("");
    Data->mObj->setActive(false);
}

void FuHuoLogic::LogicOnDestroy()
{
    // The countdown writes to widgets of Data through showTime, so it must not outlive them.
    mTime.stop();
}

void FuHuoLogic::showCost()
{
    constexpr int32_t pill = 1240, mostShown = 99, price = 10;
    // Without a client the panel falls back to showing the price, 10. With a pill it shows the
    // number in stock up to a limit: 250 pills appear as 99.
    const bool hasPill = Global::mInterClient && Global::mInterClient->BagItemNumDic.has(pill);
    Data->fuhuoType->node()->setActive(hasPill);
    Data->CostType->node()->setActive(!hasPill);
    Data->fuhuoNum->setText(
        std::to_string(hasPill ? std::min(ItemUtil::CountItemNumber(pill), mostShown) : price));
    if (hasPill && !Data->fuhuoType->mainTexture())
        showItemPicture(Data->fuhuoType, std::to_string(pill));
}

// The server may write more behind the killer's name, after a "?".
void FuHuoLogic::showKiller(const Text& killer)
{
    // "Wolf?x" gives the name "Wolf", and "?x" gives the tip F_H_L_11000 because nothing stands
    // before the "?". An empty text, or just "||", hides the label.
    const Text told = replaceAll(killer, "||", "");
    const Text name = told.substr(0, told.find('?'));
    Data->killName->setText(
        told.empty()
            ? Text()
            : StringHelper::GetShortName(name.empty() ? Global::GetTip("F_H_L_11000") : name));
    Data->killName->node()->setActive(!told.empty());
}

void FuHuoLogic::showTime(int32_t left)
{
    if (!Data->mObj->active())
        return mTime.stop();
    Data->countdownFont->setText(
        fmt::format("{}({})", ColorFormatHelper::GetEnoughColorHex(false), left));
}
