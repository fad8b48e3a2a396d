/*
 * Offers the strengthening page's further calls: another rule for red points, sorting of the rows,
 * a progress text and lookups in the shop. They work on the same mTargetEquip and Data as the page
 * itself and reuse its SetStullf and showRedPointsFrom. BarAnim and SetStarEffect do nothing here.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "equipment/strengthen/equip_up_grade_logic.h"
#include "protocol/records/item.h"
#include "tables/shop_itemDB.h"
#include "tables/upgradesys_luaDB.h"
#include "ui/kit/show_rows.h"

namespace LogicLibrary {

void EquipUpGradeLogic::FRESH_RED_POINT()
{
    // Material for a single step is enough here, where SetRedPoint asks for five steps of the
    // common stone.
    showRedPointsFrom(1);
}

// Moves the rows with a red point to the top. Only the first t rows count.
void EquipUpGradeLogic::SetRedList(int32_t t)
{
    const auto rows = shownRows<EquipSystemItemData>(Data->wornList->mGrid);
    for (int32_t i = 0, top = 0; i < std::min(t, rows.size()); ++i) {
        if (!rows[i]->RedPoint->active())
            continue;
        const Vec3 place = rows[top]->node()->localPosition();
        rows[top]->node()->setLocalPosition(rows[i]->node()->localPosition());
        rows[i]->node()->setLocalPosition(place);
        // The list is swapped along with the positions, so that later turns read the right places.
        // With points on C and D, the rows A B C D become C B A D and then C D A B.
        std::swap(rows[i], rows[top++]);
    }
}

void EquipUpGradeLogic::SetMAxList(const Item& item)
{
    if (item && !isAtTop(item))
        SetStullf(item);
}

void EquipUpGradeLogic::SetBarCost(int32_t talkid, bool fullexp)
{
    const Ref<upgradesys_luaDB> step = stepOf(mTargetEquip);
    if (!step)
        return;
    // An _exp of 0 has to be caught here, because the share below divides by it.
    if (isAtTop(mTargetEquip) || step->_exp == 0)
        Data->PointLabel->setText(Global::GetTip("TIP_GODSKILL_MAXLEVEL"));
    else {
        // With a _sigleexp of 10, 3 tries done and an _exp of 40 the share is 0.75, shown as 75%.
        // The clamp keeps the text between 0% and 100%.
        const float share = float(step->_sigleexp) * mTargetEquip->mSubUpgradeCount / step->_exp;
        const auto percent = int32_t(fullexp ? 100 : std::clamp(share, 0.f, 1.f) * 100);
        Data->PointLabel->setText(std::to_string(percent) + "%");
    }
    if (talkid != 1)
        BarAnim();
    SetStullf();
}

void EquipUpGradeLogic::BarAnim() {}

void EquipUpGradeLogic::PlayAnim()
{
    // While automatic strengthening runs, the player gets a message and the panel does not slide.
    if (_AutoQH)
        return Global::Alert(Global::GetTip("E_U_G_L_10674"), false);
    slide.play(Data->EquipPanel);
}

bool EquipUpGradeLogic::CheckIsShop(int32_t id)
{
    constexpr int32_t ingotShop = 2;
    for (const auto& [key, offer, _] : JsonDB::shop_itemDBDict)
        if (offer->_shopid == ingotShop && offer->_itemid == id)
            return true;
    return false;
}

int32_t EquipUpGradeLogic::InShopPrice(int32_t id)
{
    constexpr int32_t diamondShop = 1;
    return forgePage::shopPrice(diamondShop, id);
}

void EquipUpGradeLogic::SetMequipData()
{
    Data->star_go->setActive(true);
    Data->EquipLevelObj->setActive(true);
}

void EquipUpGradeLogic::SetStarEffect() {}

}
