/*
 * Fills a panel with totals from the server: it subscribes once on creation, sends a request on
 * every enable, and writes its texts and attribute rows only when the reply arrives.
 */
#include "growth/beauties/beauty_totals.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "messages/BeautySystem.h"
#include "tables/BeautyDB.h"
#include "ui/kit/attribute_lines.h"

#include <fmt/format.h>

void BeautyShuXingZongPanel::onCreate()
{
    listen(126, 3, &BeautyShuXingZongPanel::Receive_AttrData);
}

void BeautyShuXingZongPanel::onEnable()
{
    Global::SendLuaMsg("BeautySystem", 104);
}

void BeautyShuXingZongPanel::Receive_AttrData(const Ref<BeautySystem::S_C_OpenAllData>& totals)
{
    zhanLiValue_lbl->setText(std::to_string(totals->nAllCE));
    // With 3 unlocked and 20 rows in the table this reads "3/20".
    activateValue_lbl->setText(
        fmt::format("{}/{}", totals->unLockAllBeauty, JsonDB::BeautyDBDict.size()));
    showAttributes(attrgrid_grid, AttItem, attributeLines(totals->attributeList));
}

void BeautyShuXingZongPanel::ClosePanel()
{
    Global::OpenCloseSound();
    node()->setActive(false);
}
