/*
 * Fills the world level tip once, when it starts, from the help table, the hero's record and the
 * figures kept in Global::uiMsgReceive; later changes to these don't redraw it.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "growth/role/role_msg_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/character.h"
#include "tables/HelpDB.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

void WorldLevelTipData::onStart()
{
    constexpr int32_t aboutWorldLevel = 10;
    // Without a help row the label keeps the text it has. In the row's text "#" marks a line
    // break, so "a#b" becomes two lines.
    if (const Ref<HelpDB> help = JsonDB::Get_HelpDB(aboutWorldLevel))
        worldLevelDespLabel->setText(
            replaceAll(replaceAll(help->_content, "#", "\n"), "[381414]", "[633a14]"));
    worldLevel->setText(Global::GetTotalLevelString(Global::uiMsgReceive->worldLevel, true));
    level->setText(Global::GetTotalLevelString(world::self()->mLevel, true));

    const int32_t bonus = Global::uiMsgReceive->worldLevelExpAddPec;
    // The plus in the format also signs gains: 20 gives "+20%", -15 gives "-15%", and 0 gives
    // "+0%" in the colour of a gain.
    expAdd->setText(fmt::format("{:+}%", bonus));
    expAdd->setColor(bonus < 0 ? ColorFormatHelper::NewGetPanelColor(NewPanelColor::red_light_4)
                               : Color::fromHex(0x43BA27));
}

void WorldLevelTipData::Close()
{
    UIManager::Close("worldleveltip");
}
