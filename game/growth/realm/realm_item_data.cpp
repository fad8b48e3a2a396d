/*
 * Fills one row from a source's record in one of two modes, as a task to go to or as missed runs
 * to buy back. Both modes call showTask first, which looks up mDB. The texts set after it and both
 * click handlers read mDB, so a row must be filled before it can be clicked.
 */
#include "growth/realm/realm_item_data.h"

#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "items/equip_util.h"
#include "messages/Realm.h"
#include "tables/zhenyuanDB.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

void RealmItemData::SetSource(const Ref<Realm::sGetZhenYuanInfo>& source)
{
    showTask(source->nZhenYuanId);
    const bool isFinish = source->nZhenYuanGetTimes >= mDB->_times;
    label_singleNum_lbl->setText(fmt::format("+{}", mDB->_getnum));
    label_frequency_lbl->setText(fmt::format("{}/{}", source->nZhenYuanGetTimes, mDB->_times));
    btn_find->setActive(false);
    btn_go->setActive(!isFinish);
    Go_Finish->setActive(isFinish);
}

void RealmItemData::SetMissed(const Ref<Realm::sGetZhenYuanInfo>& source)
{
    const int32_t missed = source->nCanFindNum;
    showTask(source->nZhenYuanId);
    // Widened before the product, so that it is made in 64 bits. With 3 missed runs worth 20 each,
    // the row shows "+60" and "x3".
    label_singleNum_lbl->setText(fmt::format("+{}", int64_t(missed) * mDB->_getnum));
    label_frequency_lbl->setText(fmt::format("x{}", missed));
    btn_find->setActive(true);
    btn_go->setActive(false);
    Go_Finish->setActive(false);
}

void RealmItemData::showTask(int32_t id)
{
    constexpr int32_t frameSize = 50;
    mDB = JsonDB::Get_zhenyuanDB(id);
    EquipUtil::SetItemQua(taskIconBg_spr, mDB->_quality, frameSize);
    showItemPicture(taskIcon_tex, mDB->_icon);
    label_name_lbl->setText(EquipUtil::GetEffectLabelColor(mDB->_quality) + mDB->_taskname);
}

void RealmItemData::ClickItem()
{
    // The link is copied out before CloseAll, so runLink doesn't depend on this row still being
    // there.
    const Text way = mDB->_eventStr;
    UIManager::CloseAll();
    Game::runLink(way);
}

void RealmItemData::ClickFind()
{
    find(mDB->_taskid);
}
