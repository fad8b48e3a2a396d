/*
 * Fills a notice with its configured text, and shows a welcome line for three seconds when a
 * fitting call arrives.
 */
#include "pvp/realm/realm_notices.h"

#include "config/json_db.h"
#include "protocol/inter_protocol.h"
#include "tables/special_noticeDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using InterMsg::InterProtocol;

void InterServiceNoticeData::onStart()
{
    constexpr int32_t otherServers = 3;
    if (const Ref<special_noticeDB> notice = JsonDB::Get_special_noticeDB(otherServers))
        content_lbl->setText(notice->_desp_in);
}

void InterServiceNoticeData::Close()
{
    UIManager::Close("interservicenotice");
}

void InterServerTipData::onCreate()
{
    // The line stays hidden until ShowTip lets it through.
    mContent->setActive(false);
    listen(InterProtocol::cNotifyEveryDayWindowid, &InterServerTipData::ShowTip);
    listen(InterProtocol::cNotifyMapLeave, &InterServerTipData::Close);
}

// The line disappears with the main screen, and doesn't come back with it.
void InterServerTipData::onDisable()
{
    Close();
}

void InterServerTipData::ShowTip(int32_t call)
{
    constexpr int32_t firstCall = 10001, lastCall = 10004;
    constexpr double duration = 3;
    // Both ends count: 10004 shows the line, 10005 doesn't. A call that comes before the player's
    // own character exists is dropped, not kept for later.
    if (call < firstCall || call > lastCall || !world::self())
        return;
    mContent->setActive(true);
    end.after(duration, {this, &InterServerTipData::Close});
}

void InterServerTipData::Close()
{
    mContent->setActive(false);
}
