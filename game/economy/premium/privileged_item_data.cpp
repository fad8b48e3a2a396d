/*
 * Fills the card of a pack: InitData turns a privilege's table row into a Pack, show puts it on
 * the widgets, and ChangeDownBtn then chooses between the buying button and the one for the day's
 * award. show has to come first, since it stores the grade that ChangeDownBtn passes to the offer
 * again. A click either pays through the offer or calls the claim callback.
 */
#include "economy/premium/privileged_item_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "economy/premium/gm_panel_logic.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "items/cells/item_cells.h"
#include "messages/GMPrivilege.h"
#include "tables/GMPrivilegeCardDespDB.h"
#include "tables/GMPrivilegeDB.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::GMPanelLogic;

// Keys without a row are left out. For "3|1|7" without a row 1 the list holds the texts of 3 and
// 7, and the caller numbers what is left without a gap.
static List<Text> linesOf(const Text& privileges)
{
    const List<Text> lines;
    for (const int32_t id : TableText::numbers(privileges))
        if (const Ref<GMPrivilegeCardDespDB> row = JsonDB::GMPrivilegeCardDespDBDict.get(id))
            lines.add(row->_desp);
    return lines;
}

void PartnerItemData::InitData(int32_t number, const Text& words)
{
    title_lbl->setText(std::to_string(number));
    desp_lbl->setText(words);
}

void PrivilegedItemData::InitData(const Ref<GMPrivilegeDB>& privilege,
                                  const Ref<GMPrivilege::PrivigeDailyAwardsDataStu>& awards)
{
    constexpr int32_t lastWithPicture = 3;
    const Text id = std::to_string(privilege->_id);
    // The row's columns give price, grade and awards. The privileges come from the global config
    // instead, under a key that ends with the id, such as GMPrivilegeType_2.
    Pack pack = Pack::of(*privilege);
    pack.privileges = Global::GetGlobalConfig("GMPrivilegeType_" + id);
    if (privilege->_id <= lastWithPicture)
        pack.picture = "img_gmtq_hhrxct_" + id;
    show(pack);
    const auto logic = ModelManager::Get<GMPanelLogic>();
    ChangeDownBtn(GMPanelLogic::isBought(logic->PrivilegeItem_Dic, privilege->_id),
                  awards ? awards->nDailyAwardState : 0);
}

void PrivilegedItemData::show(const Pack& pack)
{
    grade_ = pack.grade;
    offer.show(grade_);
    // A price above 0 from the offer wins over the table's, so the offer must already show this
    // grade.
    const float price = offer.price();
    price_lbl->setText(
        Global::GetTip("xianshiFuZeng_Moneny", price > 0 ? price : float(pack.price)));
    bg_tex->node()->setActive(!pack.picture.empty());
    if (!pack.picture.empty())
        showCommonPicture(bg_tex, pack.picture);
    showRewards(upItemGrid_grid, pack.actAwards);
    showRewards(downItemGrid_grid, pack.dailyAwards);
    showRows(TeQuanGrid_grid, PartnerItemData_pre, linesOf(pack.privileges),
             [](PartnerItemData& line, const Text& words, int32_t place) {
                 line.InitData(place + 1, words);
             });
}

void PrivilegedItemData::ChangeDownBtn(bool isBought, int32_t awardState)
{
    // A bought pack gives the offer grade 0, the value for a pack that can't be bought. Otherwise
    // the grade stored by show is used again.
    offer.show(isBought ? 0 : grade_);
    buyBtn_go->setActive(!isBought);
    GetDayAwardBtn_go->setActive(isBought);
    showAward({GetDayAwardBtn_go, redPoint_go}, awardOf(awardState));
}

void PrivilegedItemData::CountTime(int32_t secondsLeft)
{
    countTime_lbl->node()->setActive(secondsLeft > 0);
    if (secondsLeft > 0)
        countTime_lbl->setText(TimeFormatHelper::ConvertTime(secondsLeft, false));
}

void PrivilegedItemData::LogicCharge()
{
    offer.pay();
}

void PrivilegedItemData::Click_GetAward()
{
    claim();
}
