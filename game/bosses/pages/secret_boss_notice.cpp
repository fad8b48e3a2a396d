/*
 * Opens the panel whose id stands in one fixed row of the notice table, or nothing if the row is
 * missing or its id isn't positive.
 */
#include "bosses/pages/secret_boss_notice.h"

#include "config/json_db.h"
#include "core/global.h"
#include "settings/functions/system_open_util.h"
#include "tables/special_noticeDB.h"
#include "ui/panels/ui_manager.h"

void SecretBossNoticeData::ClickBtn()
{
    constexpr int32_t secretBosses = 4;
    const Ref<special_noticeDB> row = JsonDB::Get_special_noticeDB(secretBosses);
    if (row && row->_open_uid > 0)
        SystemOpenUtil::OpenPanel(row->_open_uid);
}

void SecretBossNoticeData::Close()
{
    UIManager::Close("secretbossnotice");
}
