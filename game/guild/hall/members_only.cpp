/*
 * Closes all panels and opens the list of guilds when the server reports guild state 0.
 */
#include "guild/hall/members_only.h"

#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

void MembersOnly::onCreate()
{
    listen(InterMsg::InterProtocol::cNotGuildStateChange, &MembersOnly::GuildStateChange);
}

void MembersOnly::GuildStateChange(int32_t state)
{
    constexpr int32_t left = 0;
    if (state != left)
        return;
    // This comes first, or the list would be closed as well.
    UIManager::CloseAll();
    SystemOpenUtil::OpenPanel(FunctionId::guildList);
}
