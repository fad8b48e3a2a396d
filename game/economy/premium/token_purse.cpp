/*
 * Writes two labels: the player's tokens, refreshed at creation and on each money notification,
 * and the day's quota, which is written when a caller asks for it.
 */
#include "economy/premium/token_purse.h"

#include "core/text/string_helper.h"
#include "economy/premium/gm_panel_logic.h"
#include "engine/widgets/label.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::GMPanelLogic;

void TokenPurse::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &TokenPurse::GameMoneyChange);
    GameMoneyChange();
}

void TokenPurse::GameMoneyChange()
{
    haveMoney_lbl->setText(StringHelper::GetMoneyShortNum(world::self()->mGMPanelToken));
}

void TokenPurse::SetTodayLimit(int32_t total, int32_t spent)
{
    todaylimit_lbl->setText(fmt::format("{}/{}", spent, total));
}

// AlreadyToKen counts here as what is left of the limit: with MaxToken 500 and AlreadyToKen 200
// the label reads "300/500".
void TokenPurse::showQuota()
{
    SetTodayLimit(GMPanelLogic::MaxToken, GMPanelLogic::MaxToken - GMPanelLogic::AlreadyToKen);
}
