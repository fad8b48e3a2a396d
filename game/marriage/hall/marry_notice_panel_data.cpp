/*
 * Fills a notice about marriage from a table and words its button by whether marriage is open at
 * the player's level. A level change fills it again, so the button's words keep up while the panel
 * is open. Pressing the button tests the level anew, leads on if marriage is open, and closes the
 * panel either way.
 */
#include "marriage/hall/marry_notice_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/special_noticeDB.h"
#include "tables/system_openDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

static constexpr int32_t marriage = 1167;

static bool isMarriageOpen()
{
    constexpr int32_t byLevel = 1;
    // A missing row, or one that opens by something other than level, counts as closed.
    const Ref<system_openDB> row = JsonDB::Get_system_openDB(marriage);
    return row && row->_t_active_way == byLevel && world::self()->mLevel >= row->_t_level_active;
}

void MarryNoticePanelData::onStart()
{
    constexpr double downTimer = 10;
    // Close_Click clears the flag, so a later opening stays until it is closed by hand, unless the
    // flag is set again.
    if (Global::isGuideMarry)
        MarryNotice.after(downTimer, {this, &MarryNoticePanelData::Close_Click});
    glow.show("effect_firstrechargebtn", effectParent_spr);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &MarryNoticePanelData::ShowContent);
    ShowContent();
}

void MarryNoticePanelData::ShowContent()
{
    constexpr int32_t ofMarriage = 1;
    if (const Ref<special_noticeDB> notice = JsonDB::Get_special_noticeDB(ofMarriage))
        content_lbl->setText(notice->_desp_in);
    goOn_lbl->setText(Global::GetTip(isMarriageOpen() ? "M_N_P_2" : "M_N_P_1"));
}

void MarryNoticePanelData::GoOn_Click()
{
    if (isMarriageOpen())
        SystemOpenUtil::OpenPanel(marriage);
    Close_Click();
}

void MarryNoticePanelData::Close_Click()
{
    Global::isGuideMarry = false;
    UIManager::Close("marrynoticepanel");
}
