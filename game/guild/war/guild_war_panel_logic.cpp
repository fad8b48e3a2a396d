/*
 * Receives the messages of the guild war and sends them on to the panels, each kind under its own
 * key. The two messages that come before the fight also bring the time that remains, which is
 * turned into a count-down first. The result has no key: it opens the settlement panel directly.
 */
#include "guild/war/guild_war_panel_logic.h"

#include "core/global.h"
#include "messages/GuildWar.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "ui/color_format_helper.h"
#include "world/map/display_map.h"

namespace LogicLibrary {

using Logic = GuildWarPanelLogic;

// Shows a count-down, as if the server's own notice had come.
static void countDown(int32_t seconds)
{
    Global::mInterClient->dispatchMsg(
        InterMsg::InterProtocol::cNotifyFBCountDown,
        ValueMap{{"flag", 0}, {"limittime", seconds}, {"msg", Global::GetTip("G_W_P_L_10810")}});
}

void Logic::SetStartStatus(const Ref<GuildWar::Msg_S2C_GuildWar_Send_Ready_Info>& ready)
{
    countDown(ready->nRemainTime);
    MsgDispatch::SendMsg(SET_START_STATUS, ready);
}

void Logic::UpdateMonsterData(const Ref<GuildWar::Msg_S2C_GuildWar_Send_Init>& start)
{
    countDown(start->nRemainTime);
    // Set before the message goes out, so that a listener who reads the flag while handling it
    // finds the new value.
    DisplayMap::mGuildWarHaveDefend = start->bHaveOwner;
    MsgDispatch::SendMsg(UPDATE_MONSTER_DATA, start);
}

// clang-format off
void Logic::UpdateWarData(const Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info>& columns) { MsgDispatch::SendMsg(UPDATE_WAR_DATA, columns); }
void Logic::UpdateScoreData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Score>& scores) { MsgDispatch::SendMsg(UPDATE_SCORE_DATA, scores); }
void Logic::SetHelpInfo(const Ref<GuildWar::Msg_S2C_GuildWar_send_help_info>& help) { MsgDispatch::SendMsg(SET_HELP_INFO, help); }
// clang-format on

void Logic::OnFightingResult(const Ref<GuildWar::Msg_S2C_GuildWar_Send_Result>& result)
{
    constexpr int32_t seconds = 60;
    // Each part closes its own colour with "[-]", so the two can be joined without the first
    // colouring the second.
    const auto colored = [](NewPanelColor color, const Text& words) {
        return ColorFormatHelper::NewGetPanelColorStr(color, true) + words + "[-]";
    };
    // A flat list in which each item id is followed by its count: 2 of item 501 and 1 of item 77
    // give 501, 2, 77, 1.
    const List<int32_t> rewards;
    for (const Ref<GuildWar::sGuildWarItemInfo>& item : result->itemList)
        rewards.addAll({item->nItemID, item->nCount});
    // bSuccess chooses only the title; the name of the winning guild is shown in both cases.
    SystemOpenUtil::OpenPanel(
        FunctionId::settlement,
        ValueMap{{"time", seconds},
                 {"title", Text(result->bSuccess ? "word_gongfangsheng" : "word_shoufangsheng")},
                 {"otherTip", colored(NewPanelColor::blue_dark_2, Global::GetTip("G_W_P_L_10809")) +
                                  colored(NewPanelColor::green_lihgt_6, result->strWinGuildName)},
                 {"rewards", rewards}});
}

}
