/*
 * Fills one row of the recharge window from a grade sent by the server and a table row looked up
 * for it. Init must come first, because the price, the gifts and the title all read what it
 * stores. The title is set apart from the rest, as it also needs the memberships, which may not be
 * known yet.
 */
#include "economy/recharge/vip_welfare_item_data.h"

#include "boot/sdk/game_sdk_manager.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "messages/RechargePanelNamespace.h"
#include "messages/Vipwindow.h"
#include "tables/rechargewindowDB.h"
#include "tables/vip_levelDB.h"
#include "ui/kit/common_picture.h"

using RechargePanelNamespace::MoneyInfo;

namespace {

// A former price of zero doesn't count as a discount, which also keeps showPrice from dividing by
// zero.
bool isDiscounted(const MoneyInfo& grade)
{
    return grade.nDiscountFlag == 1 && grade.nDiscountMoney > 0;
}

// Returns the row with the grade's pictures and gifts. A discounted grade has no row of its own. It
// uses that of the grade that it replaces.
Ref<rechargewindowDB> rowOf(const MoneyInfo& grade)
{
    if (!isDiscounted(grade))
        return JsonDB::rechargewindowDBDict.get(grade.nID);
    // The table is keyed by the replaced grade, so a discounted one has to be searched for among
    // the rows.
    for (const auto& [id, row, _] : JsonDB::rechargewindowDBDict)
        if (row->_discount_id == grade.nID)
            return row;
    return nullptr;
}

// Shows a gift, such as "19009;60": the name of its icon, and how many.
void showGift(const Text& gift, const Ref<Sprite>& icon, const Ref<Label>& count)
{
    const List<Text> parts = TableText::entries(gift, ';');
    // A text without a count hides both icon and number, so a row that is filled again shows no
    // old gift.
    icon->node()->setActive(parts.size() > 1);
    count->node()->setActive(parts.size() > 1);
    if (parts.size() < 2)
        return;
    icon->setSpriteName(parts[0]);
    count->setText(parts[1]);
}

}

void VIPWelfareItemData::Init(const Ref<MoneyInfo>& grade)
{
    info = grade;
    row = rowOf(*grade);
    showCommonPicture(textureZuan, grade->strPic);
    showPrice();

    // The amount follows the former price: a grade cut from 60 to 30 still counts 60, and at a
    // proportion of 10 it gives 600 diamonds.
    const int32_t amount = isDiscounted(*grade) ? grade->nDiscountMoney : grade->nMoney;
    const int32_t diamonds =
        amount * BQUtil::ParseInt(Global::GetGlobalConfig("RECHARGE_PROPORTION"));
    const bool givesOtherMoney = Global::GetGlobalConfig("OpenOtherMoneyFlag") == "1";
    labelNumber->setText(Global::GetTip("VIP_TYPE", givesOtherMoney ? amount : diamonds));
    showGifts(diamonds);
}

void VIPWelfareItemData::showPrice()
{
    const bool isCheaper = isDiscounted(*info);
    labelPrice->setText(GameSdkManager::_instance()->GetAmountShow(info->nMoney));
    offer.show(info->nID, labelPrice);
    oriPrice_lbl->node()->setActive(isCheaper);
    discount_lbl->node()->setActive(isCheaper);
    if (!isCheaper)
        return;
    // With 30 now and 60 before, this is 5, or five tenths of the former price.
    const float tenths = float(info->nMoney) / float(info->nDiscountMoney) * 10;
    oriPrice_lbl->setText(GameSdkManager::_instance()->GetAmountShow(info->nDiscountMoney));
    discount_lbl->setText(Global::GetTip("P&U_G_B_T_I&1", decimalText(tenths, 0, 1)));
}

void VIPWelfareItemData::showGifts(int32_t diamonds)
{
    const bool isFirst = info->nFirstFlag == 1;
    // No table row means no gifts. The first purchase and later ones have separate columns.
    const List<Text> gifts = TableText::entries(!row      ? Text()
                                                : isFirst ? row->_addExtra
                                                          : row->_backExtra);
    objContentNormal->setActive(!gifts.empty());
    objFirstFlag->setActive(false);
    if (gifts.empty())
        return;
    showGift(gifts[0], zengIcon_spr, labelGift);
    showGift(gifts.size() > 1 ? gifts[1] : Text(), yuanbaoZengIcon_spr, yuanbaoNum_lbl);
    zeng_grid->reposition();

    // The factor counts whole multiples of the diamonds bought. A first gift of 600 on 300
    // diamonds makes 2, and the text says 3, as the purchase itself is added. A gift smaller than
    // the purchase makes 0 and hides the flag.
    const List<Text> first = TableText::entries(gifts[0], ';');
    const int32_t times =
        isFirst && first.size() > 1 && diamonds > 0 ? BQUtil::ParseInt(first[1]) / diamonds : 0;
    objFirstFlag->setActive(times > 0);
    shouchong_lbl->setText(Global::GetTip("VIP3DWelfarItemLogic_1", times + 1));
}

void VIPWelfareItemData::FreshTitleTex(const Ref<Vipwindow::s_c_vip_level_info_res>& vip)
{
    constexpr int32_t byRecharging = 1;
    // Hidden first, so that an early return leaves no title from a former call.
    title_tex->node()->setActive(false);
    if (!vip || !row || row->_tex_name.empty())
        return;
    const Ref<vip_levelDB> membership = JsonDB::vip_levelDBDict.get(row->_activate_vip_lvl);
    if (!membership || membership->_active_way != byRecharging)
        return;
    for (const Ref<Vipwindow::VipLevelInfo>& level : vip->levelList)
        if (int32_t(level->nType) == row->_activate_vip_lvl) {
            title_tex->node()->setActive(true);
            showCommonPicture(title_tex, row->_tex_name);
        }
}

void VIPWelfareItemData::OnBuy()
{
    offer.pay();
}
