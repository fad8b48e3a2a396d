/*
 * Greets the player with a gift and asks the server for it once. Both PlayGradientAlpha and
 * onDestroy ask; the first of them sets hasAsked, and the other then sends nothing. The reward row
 * at the end merely hands its id to a callback, if one is set.
 */
#include "activities/welfare/offers/greeting.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"

void BTNewPlayerPanelData::onStart()
{
    startRoutine(WaitForCloseUI());
    showRewards(item_grid, Global::GetGlobalConfig("LOGIN_GIVE_ITEM"));
    showCommonPicture(word_tex, "word_kqztwz1");
    if (const Text effect = Global::GetGlobalConfig("NEWPLAYERTIPS_EFFECT");
        !effect.empty() && effect != "0")
        light.show(effect, effect_tf);
}

// The gift is also asked for if another panel, a talk or the hero's death has closed this one.
void BTNewPlayerPanelData::onDestroy()
{
    askForGift();
    NewPlayerTipsData::onDestroy();
}

void BTNewPlayerPanelData::askForGift()
{
    if (!std::exchange(hasAsked, true))
        Global::SendLuaMsg("misc", 109);
}

void BTNewPlayerPanelData::PlayGradientAlpha()
{
    constexpr float rainSeconds = 10;
    NewPlayerTipsData::PlayGradientAlpha();
    // The base class runs on every call, but the sound, the effect and the request belong to the
    // first one only.
    if (std::exchange(isLeaving, true))
        return;
    askForGift();
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "vod-bt001", true);
    Global::ShowUIEffectPanel("hongbao_effect", rainSeconds);
}

void BTNewPlayerPanelData::Close()
{
    UIManager::Close("btnewplayerpanel");
}

void AwardpanelData::GetrewardClick()
{
    if (GetrewardLogic)
        GetrewardLogic(id);
}
