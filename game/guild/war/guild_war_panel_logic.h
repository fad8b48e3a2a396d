/*
 * Names the messages by which news of the guild war reaches the panels, and the methods that send
 * them. A listener has to take the same message type as the method behind its key, since the
 * object is passed on unchanged.
 */
#pragma once

#include "core/model_manager.h"

namespace GuildWar {
struct Msg_S2C_GuildWar_Answer_Score;
struct Msg_S2C_GuildWar_Send_Init;
struct Msg_S2C_GuildWar_Send_Ready_Info;
struct Msg_S2C_GuildWar_Send_Result;
struct Msg_S2C_GuildWar_Update_War_Info;
struct Msg_S2C_GuildWar_send_help_info;
}

namespace LogicLibrary {

// Tells the panels on the ground of the guild war how the war goes, and opens its result.
class GuildWarPanelLogic : public ModelBase {
public:
    // clang-format off
    static constexpr const char* UPDATE_WAR_DATA = "GuildWarPanelLogic_UPDATE_WAR_DATA";
    static constexpr const char* UPDATE_SCORE_DATA = "GuildWarPanelLogic_UPDATE_SCORE_DATA";
    // By the time this arrives, DisplayMap::mGuildWarHaveDefend already holds the value from the
    // same message.
    static constexpr const char* UPDATE_MONSTER_DATA = "GuildWarPanelLogic_UPDATE_MONSTER_DATA";
    // Follows a count-down that was started with the message's remaining time.
    static constexpr const char* SET_START_STATUS = "GuildWarPanelLogic_SET_START_STATUS";
    static constexpr const char* SET_HELP_INFO = "GuildWarPanelLogic_SET_HELP_INFO";
    // clang-format on

    void SetStartStatus(const Ref<GuildWar::Msg_S2C_GuildWar_Send_Ready_Info>& ready);
    void UpdateMonsterData(const Ref<GuildWar::Msg_S2C_GuildWar_Send_Init>& start);
    void UpdateWarData(const Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info>& columns);
    void UpdateScoreData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Score>& scores);
    void SetHelpInfo(const Ref<GuildWar::Msg_S2C_GuildWar_send_help_info>& help);
    // Lists the rewards as ids and counts in turn for the panel it opens.
    void OnFightingResult(const Ref<GuildWar::Msg_S2C_GuildWar_Send_Result>& result);
};

}
