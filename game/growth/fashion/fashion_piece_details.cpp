/*
 * Draws the details of the chosen piece and offers the next step it can take. RefreshMsg is the
 * way in after a choice or a server reply, and passes the piece on to the methods for attributes,
 * buttons, time and stars. RefreshRightDownBtn also runs alone when the player's items change, so
 * it looks up the piece itself. All of them read the state kept in the piece's row, which must be
 * up to date before they run.
 */
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/templates/furnish.h"
#include "growth/fashion/fashion_attr_rows.h"
#include "growth/fashion/fashion_looks.h"
#include "growth/fashion/fashion_pieces_page.h"
#include "growth/fashion/fashion_rows.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "items/cells/item_cells.h"
#include "tables/fashionsystemDB.h"
#include "tables/fashionsystem_attri_csv_jsonDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using LogicLibrary::FashionSystemPanelLogic;

void FashionPiecesPage::RefreshMsg()
{
    // Null while no piece is chosen, as between the choice of a part and the reply about it.
    const Ref<FashionRightItemData> piece = chosenPiece();
    down_go->setActive(bool(piece));
    if (!piece)
        return;
    // Comes after down_go is shown, because it hides it again when the table has no attributes for
    // the piece's stars.
    RefreshRightAttr(*piece);
    RefreshRightDownBtn();
    RefreshDress(piece->state);
    SetTime(*piece);
    fashionLooks::showStars(starList, piece->starLvl);
}

void FashionPiecesPage::RefreshRightAttr(const FashionRightItemData& piece)
{
    const auto level = FashionSystemPanelLogic::attributesOf(piece._id, piece.starLvl);
    if (!level) {
        LoggerHelper::Debug(
            fmt::format("时装==空==id-->{}==starLvl-->{}=={}", piece._id, piece.starLvl,
                        FashionSystemPanelLogic::FashionGetAttrConfigId(piece._id, piece.starLvl)));
        down_go->setActive(false);
        return pubPowerData->SetPower(0, false);
    }
    itemName_lbl->setText(level->_name);
    showFashionAttributes(attribute_grid, fashionAttrItem_pref, level, piece.state);
    // The power counts the attributes alone. The conversion rates listed above add nothing to it.
    pubPowerData->SetPower(Attributes(level->_attributecolumn).fightPower(), false);
}

void FashionPiecesPage::SetTime(const FashionRightItemData& piece)
{
    const int32_t seconds = piece.secondsLeft();
    // Read here and captured by value, since the countdown calls the lambda after this method has
    // returned.
    const Text ended = Global::GetTip("F_I_P_D_11365");
    // Ends the countdown of the piece shown before. The first two cases below start none, so an
    // old one would go on writing over their text.
    timeLeft.stop();
    if (seconds < 0)
        date_lbl->setText(Global::GetTip("F_I_P_D_11363"));
    else if (piece.state == FashionRightItemData::Locked)
        date_lbl->setText(Global::GetTip("F_I_P_D_11364") +
                          TimeFormatHelper::Second2Display2(seconds));
    else
        timeLeft.start(seconds, date_lbl, {}, [ended](int32_t left) {
            return left < 1
                       ? ended
                       : Global::GetTip("Remain_time") + TimeFormatHelper::Second2Display2(left);
        });
}

void FashionPiecesPage::RefreshDress(int32_t state)
{
    dress_btn->setActive(state != FashionRightItemData::Locked);
    setCaption(dress_btn,
               Global::GetTip(state == FashionRightItemData::Worn ? "G_S_P_D_11280" : "L_C_S_P_3"));
}

void FashionPiecesPage::RefreshRightDownBtn()
{
    const Ref<FashionRightItemData> piece = chosenPiece();
    if (!piece)
        return;
    if (piece->state != FashionRightItemData::Locked) {
        const auto level = FashionSystemPanelLogic::attributesOf(piece->_id, piece->starLvl);
        // With a level but no next one, the piece has all its stars. With no level at all, null is
        // passed and every group is hidden.
        if (!level || level->_next_id < 1)
            return offer(level ? highest_go : nullptr);
        return offer(upGrade_go, level->_add_star_consume._key, level->_add_star_consume._value);
    }
    const auto [item, count] = piece->db->_material_id;
    costNum_lbl->setText(std::to_string(piece->db->_price));
    achieveDesp_lbl->setText(piece->db->_get_desp);
    // The order matters: a piece that can be activated is offered that even if it also has a
    // price. Buying shows no material, while the last case still shows which one is needed.
    if (piece->canBeActivated())
        offer(active_go, item, count);
    else if (piece->db->_price > 0)
        offer(buy_go);
    else
        offer(achieve_go, item, count);
}

// Shows the next step that the piece can take, and the material for it.
void FashionPiecesPage::offer(const Ref<Node>& step, int32_t item, int32_t count)
{
    // A null step equals none of the groups, so it hides all five.
    for (const Ref<Node>& group : {active_go, buy_go, achieve_go, upGrade_go, highest_go})
        group->setActive(group == step);
    if (item > 0)
        showCost(itemTrans_tf, item, count);
    else
        hideItem(itemTrans_tf);
}

void FashionPiecesPage::AchieveClick()
{
    // Passes the click on to the item cell that showCost put there. Without a cell, nothing
    // happens.
    if (const auto material = itemTrans_tf->below<PubItemInitData>())
        material->On_Click();
}
