/*
 * Feeds bag pieces to a worn growth piece to raise its level. ShowStrongTag loads the food and the
 * rows, then selects a row through SelectStrongItem, and a change of the ticks leads to
 * CheckStrongAddExp, which previews the result. ClickStrongBtn sends the request,
 * OnStrengthenResult starts the moving bar in StartAddExp, and endStrengthening draws the piece
 * anew. These steps share mLastLevel, which is -1 while no result is awaited and otherwise the
 * level from which the bar runs, and mLastExpValue, the fill at which it starts.
 */
#include "equipment/growth/four_system_equip_panel_data.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "items/cells/item_face.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/player_sys_eqp.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/player_sys_eqp_strengthenDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using namespace growthEquipment;

// A need of 0, which showStrongPiece sets at the top level, counts as a full bar. The share can
// exceed 1, as 150 of 100 gives 1.5, so callers must limit it themselves.
static float shareOfBar(int64_t experience, int32_t needed)
{
    return needed > 0 ? float(experience) / float(needed) : 1;
}

static List<DBVectorL2> attributesAt(const Item& piece, int32_t level)
{
    const auto row = levelRow(piece, level);
    return TableText::longPairs(row ? row->_attrib : "");
}

// A click_pos of 0 means that no piece was asked for. The food is loaded before it is ticked, and
// tickFood comes last because SelectAll reads mIsMaxStrongLv, which SelectStrongItem sets.
void FourSystemEquipPanelData::ShowStrongTag(int32_t click_pos)
{
    // Ends whatever an earlier visit left in motion. With the timer stopped, QualityMoveEnd won't
    // hide the list, so it is hidden here and the arrow is turned back with a duration of 0.
    mStrongSucEffect.hide();
    thumb_spr->node()->setActive(false);
    qualityMove.stop();
    qualityList_go->setActive(false);
    RotationTween::begin(qualityArrow_go, 0, {});
    // The last chosen quality outlives the tab in uiMsgReceive. Option nodes are named by their
    // quality, so the number finds the node.
    if (const Ref<Node> option = qualityOptions_tf->find(
            std::to_string(Global::uiMsgReceive->fourSysEquipSelectQuality)))
        offerFood(option);

    mStrongEqpItemDataList = showRows(strong_grid, strongItem_pref, mCurPos.size());
    Ref<FourStrongEquipItemData> first;
    for (int32_t i = 0; i < mCurPos.size(); ++i) {
        const Ref<FourStrongEquipItemData> row = mStrongEqpItemDataList[i];
        row->Init(mCurPos[i], itemFace::heldAt(mCurPos[i]));
        // A requested position counts only if a piece is worn there. Otherwise the front row is
        // selected below, which may be an empty slot.
        if (!first && row->mIt && (click_pos == 0 || click_pos == row->mPos))
            first = row;
    }
    SelectStrongItem(first ? first : mStrongEqpItemDataList.front());
    tickFood();
}

// Returns whether the piece is better than the worn one, and the best that the player has for its
// place, now or at a later level. Of the same phase, the most strengthened piece is the best.
static bool isWorthWearing(const Item& piece)
{
    // Pairs compare the phase first, so phase 5 at +0 beats phase 4 at +12. A missing piece ranks
    // (0, 0), so an empty slot loses to a piece of phase 1.
    const auto rank = [](const Item& item) {
        const Ref<itemdefDB> row = itemRow(item);
        return row ? std::pair(row->_phase, item->mUpgradeCount) : std::pair(0, 0);
    };
    const int32_t subType = itemRow(piece)->_sub_type;
    // The comparison is strict, so of two equal pieces the one met first is the best. The other
    // one stays ticked as food.
    const auto isBestAt = [&](int32_t level) {
        Item best;
        for (const auto& [at, item, _] : Global::mInterClient->FourSysEquipInBag)
            if (const Ref<itemdefDB> row = itemRow(item); row && row->_sub_type == subType &&
                                                          row->_need_param <= level &&
                                                          rank(item) > rank(best))
                best = item;
        return best == piece;
    };
    // A worn piece lies at the negative of its sub type. The second call lifts the level limit: if
    // one piece is the best that can be worn now and a higher phase needs a later level, both are
    // spared.
    return rank(piece) > rank(itemFace::heldAt(-subType)) &&
           (isBestAt(levelForPiece(piece->mTypeID)) || isBestAt(INT32_MAX));
}

// Nothing brings back a piece that was fed. So the player must tick himself what he could wear.
void FourSystemEquipPanelData::tickFood()
{
    // SelectAll flips this mark, so hiding it first makes the call tick all filled cells instead
    // of clearing them.
    selectAll_go->setActive(false);
    SelectAll();
    for (const Ref<FourSystemBagItemData>& food : mStrongEmptyDataList)
        if (food->isTicked() && isWorthWearing(itemFace::heldAt(food->mPos))) {
            // The tick is tested before the worth, because isWorthWearing reads the item's table
            // row and an empty cell has no item. Once one piece is left out, the mark for all no
            // longer holds.
            food->UnSelect();
            selectAll_go->setActive(false);
        }
    CheckStrongAddExp();
}

// Chooses the piece to strengthen. A result that is still to come belongs to the former piece, and
// won't be shown.
void FourSystemEquipPanelData::SelectStrongItem(const Ref<FourStrongEquipItemData>& row)
{
    if (!row)
        return;
    // Also reached from the end of StartAddExp with the same row. The -1 makes OnStrengthenResult
    // ignore an answer that arrives after a change of choice.
    mSliderCor.stop();
    mLastLevel = -1;
    thumb_spr->node()->setActive(false);
    // The old background goes off before the new one goes on. In the other order, selecting the
    // same row again would leave it without its mark.
    if (mSelectStrongItemData)
        mSelectStrongItemData->ChangeSelectBg(false);
    mSelectStrongItemData = row;
    row->ChangeSelectBg(true);

    // Must be set before showStrongPiece, which derives the button, the need and the bar from it.
    mIsMaxStrongLv = isAtTop(row->mIt);
    strongDetails_go->setActive(bool(row->mIt));
    showNotice(mStrongTipsGo, strongTips_tf, row->mIt ? "" : row->name_lbl->text());
    if (row->mIt)
        showStrongPiece(row->mIt);
    else
        mStrongSucEffect.hide();
}

void FourSystemEquipPanelData::showStrongPiece(const Item& piece)
{
    const auto present = levelRow(piece, piece->mUpgradeCount);
    showGrowthPiece(strongItem_tf, piece, PubItemUIType::FourSysEqpStr);
    mStrongPowerData->SetPower(piece->mComat_effectiveness, false);
    level_lbl->setText(fmt::format("+{}", piece->mUpgradeCount));
    strong_btn->setActive(!mIsMaxStrongLv);
    maxLevel_go->setActive(mIsMaxStrongLv);
    // At the top the need is 0, which shareOfBar turns into a full bar. A piece below the top
    // whose level has no table row gets an empty bar. Otherwise 30 of 120 gives 0.25, which
    // StartAddExp later takes as its starting fill.
    mUpgradeNeedExp = present && !mIsMaxStrongLv ? present->_exp : 0;
    mLastExpValue =
        present || mIsMaxStrongLv ? shareOfBar(piece->mSubUpgradeCount, mUpgradeNeedExp) : 0;
    exp_spr->setFillAmount(mLastExpValue);
    CheckStrongAddExp();
}

// Shows the level and the attributes that the ticked pieces would give.
void FourSystemEquipPanelData::CheckStrongAddExp()
{
    const Item piece = strongPiece();
    if (!itemRow(piece))
        return;
    // The level stands alone at the top, so it is centred. Below the top it moves left to make
    // room for the next level.
    nextLevel_lbl->node()->setActive(!mIsMaxStrongLv);
    level_lbl->setPivot(mIsMaxStrongLv ? Pivot::Centre : Pivot::Right);
    level_lbl->node()->setLocalPosition({mIsMaxStrongLv ? -80.f : -120.f, 0, 0});
    if (mIsMaxStrongLv) {
        exp_lbl->setText(Global::GetTip("TIP_GODSKILL_MAXLEVEL"));
        return showAttributes(piece, piece->mUpgradeCount);
    }

    // Starts from what the piece has already gathered in its level. With 30 gathered, 150 from
    // food and a need of 120, the label reads 180/120 while the preview bar stops at 1.
    int64_t experience = piece->mSubUpgradeCount;
    for (const Ref<FourSystemBagItemData>& food : mStrongEmptyDataList)
        if (food->isTicked())
            experience += experienceOf(itemFace::heldAt(food->mPos));
    const int32_t level = levelReached(piece, experience);
    previewExp_spr->setFillAmount(std::min(shareOfBar(experience, mUpgradeNeedExp), 1.f));
    exp_lbl->setText(fmt::format("{}/{}", experience, mUpgradeNeedExp));
    nextLevel_lbl->setText(fmt::format("+{}", level));
    showAttributes(piece, level);
}

void FourSystemEquipPanelData::showAttributes(const Item& piece, int32_t nextLevel)
{
    const bool grows = nextLevel > piece->mUpgradeCount;
    const List<DBVectorL2> present = attributesAt(piece, piece->mUpgradeCount);
    // Without a gain in level the second list is empty, so no gains are shown. Lines past the size
    // of the present list are rewritten: a gain of 50 becomes the plain value 50.
    const List<AttributeLine> lines =
        attributeLines(present, grows ? attributesAt(piece, nextLevel) : List<DBVectorL2>());
    // Only the next level has these attributes.
    for (int32_t i = present.size(); i < lines.size(); ++i)
        lines[i] = {lines[i].code, lines[i].gain.value_or(0), {}};
    ::showAttributes(attr_grid, attrLine_pref, lines);
}

void FourSystemEquipPanelData::SelectBagItem(const Ref<FourSystemBagItemData>& row)
{
    if (!row)
        return;
    if (mIsMaxStrongLv)
        return Global::Alert("F_S_E_P_D_11556", true);
    row->isTicked() ? row->UnSelect() : row->Select();
    CheckStrongAddExp();
}

// The mark itself holds the state, so each call reverses the last one. Empty cells have position 0
// and are unticked in both directions.
void FourSystemEquipPanelData::SelectAll()
{
    if (mIsMaxStrongLv)
        return Global::Alert("F_S_E_P_D_11556", true);
    const bool ticks = !selectAll_go->active();
    selectAll_go->setActive(ticks);
    for (const Ref<FourSystemBagItemData>& food : mStrongEmptyDataList)
        ticks && food->mPos > 0 ? food->Select() : food->UnSelect();
    CheckStrongAddExp();
}

// Folds or unfolds the list, depending on whether it is visible. Clicks during the move are
// refused, so the direction can't change halfway.
void FourSystemEquipPanelData::ClickQualitySelect()
{
    constexpr float duration = 0.15f, folded = 0.05f;
    if (qualityMove.running())
        return;
    mIsQualityRelease = qualityList_go->active();
    // The list must stay active while it folds, or the move would not be seen. QualityMoveEnd
    // hides it afterwards.
    qualityList_go->setActive(true);
    qualityList_go->setLocalScale({1, mIsQualityRelease ? 1 : folded, 1});
    ScaleTween::begin(qualityList_go, duration, {1, mIsQualityRelease ? folded : 1, 1});
    RotationTween::begin(qualityArrow_go, duration, {0, 0, mIsQualityRelease ? 0.f : 180.f});
    qualityMove.after(duration, {this, &FourSystemEquipPanelData::QualityMoveEnd});
}

void FourSystemEquipPanelData::QualityMoveEnd()
{
    // The flag is true only after folding. Exchanging it also resets it for the next move.
    if (std::exchange(mIsQualityRelease, false))
        qualityList_go->setActive(false);
}

// Tests the move itself, because ClickQualitySelect would refuse to fold after the food had
// already changed. The ticks come after offerFood, which loads the cells anew.
void FourSystemEquipPanelData::SelectQuality(const Ref<Node>& option)
{
    if (qualityMove.running())
        return;
    offerFood(option);
    ClickQualitySelect();
    tickFood();
}

void FourSystemEquipPanelData::offerFood(const Ref<Node>& option)
{
    const int32_t quality = StringExpand::BQToInt(option->name());
    Global::uiMsgReceive->fourSysEquipSelectQuality = quality;
    LoadBagItem(StrongTab);
    quality_lbl->setText(option->find("Lab")->component<Label>()->text());
}

// Food is checked before feeding.ask(), so that a click without food doesn't open a request that
// nothing would answer.
void FourSystemEquipPanelData::ClickStrongBtn()
{
    const Item piece = strongPiece();
    if (!piece || mSliderCor.running())
        return;
    const auto request = make<player_sys_eqp::C_S_Strengthen>();
    request->iSystemID = mSystemID;
    request->iEqpPos = piece->mPosition;
    for (const Ref<FourSystemBagItemData>& food : mStrongEmptyDataList)
        if (food->isTicked())
            request->iConsumeEqpPos.add(food->mPos);
    if (request->iConsumeEqpPos.empty())
        return Global::Alert("F_S_E_P_D_11555", true);
    if (!feeding.ask())
        return;
    // From here until the bar has finished, strongItemChanged leaves the old level and bar on
    // screen.
    mLastLevel = piece->mUpgradeCount;
    Global::SendLuaMsg("PlayerSystemEqpMgr", 100, request);
}

// The answer is noted before the early returns, so the next request isn't held up. The result
// tells only success, so the new level and experience are read from the piece, which
// strongItemChanged must have put into the row before.
void FourSystemEquipPanelData::OnStrengthenResult(
    const Ref<player_sys_eqp::S_C_StrengthenResult>& result)
{
    feeding.answered();
    selectAll_go->setActive(false);
    const Item piece = strongPiece();
    if (!piece || mLastLevel < 0)
        return;
    if (result->iResult != 1)
        return endStrengthening();
    mStrongSucEffect.play("four_sys_eqp_str_effect", strongEffect_spr);
    const auto reached = levelRow(piece, piece->mUpgradeCount);
    if (!reached)
        return endStrengthening();
    // If the piece has gained several levels, the bar shows only the last one.
    mLastLevel = std::max(mLastLevel, piece->mUpgradeCount - 1);
    exp_lbl->setText(fmt::format("{}/{}", piece->mSubUpgradeCount, reached->_exp));
    const float target = shareOfBar(piece->mSubUpgradeCount, reached->_exp);
    // A full share becomes target 0: the bar ends empty on the new level, and endStrengthening
    // then draws the true state.
    mSliderCor.start(StartAddExp(target < 1 ? target : 0, piece->mUpgradeCount));
}

// Moves the bar by one step a frame. From +3 at 0.4 to +5 at 0.25, mLastLevel arrives here as 4:
// the bar fills from 0.4, the level turns to 5, and the fill restarts at 0 and stops at 0.25.
Routine FourSystemEquipPanelData::StartAddExp(float target, int32_t level)
{
    constexpr float step = 0.1f;
    thumb_spr->node()->setActive(true);
    previewExp_spr->setFillAmount(0);
    for (float fill = mLastExpValue;
         mLastLevel < level || (mLastLevel == level && fill < target);) {
        fill += step;
        // On the last level the fill is cut to the target, which ends the loop exactly there. On
        // an earlier level a full bar counts the level up instead.
        if (mLastLevel == level) {
            fill = std::min(fill, target);
        } else if (fill >= 1) {
            level_lbl->setText(std::to_string(++mLastLevel));
            fill = 0;
        }
        exp_spr->setFillAmount(fill);
        thumb_spr->node()->setLocalPosition({fill * float(exp_spr->width()), 0, 0});
        co_await nextFrame();
    }
    thumb_spr->node()->setActive(false);
    co_await nextFrame();
    endStrengthening();
}

void FourSystemEquipPanelData::endStrengthening()
{
    SelectStrongItem(mSelectStrongItemData);
}

// Shows a worn piece that has changed. While a result is awaited, only its power is shown anew,
// because the bar must start from the old state.
void FourSystemEquipPanelData::strongItemChanged(int32_t position)
{
    // The rows stand in the order of mCurPos, so the index of the position is also that of the
    // row. Init gives the row the new piece, which strongPiece() then returns.
    const Ref<FourStrongEquipItemData> row = mStrongEqpItemDataList[mCurPos.indexOf(position)];
    row->Init(position, itemFace::heldAt(position));
    if (row != mSelectStrongItemData)
        return;
    // An emptied slot is selected anew even while a result is awaited, since there is no piece
    // left to move the bar for.
    if (mLastLevel < 0 || !row->mIt)
        SelectStrongItem(row);
    else
        mStrongPowerData->SetPower(row->mIt->mComat_effectiveness, true);
}

void FourSystemEquipPanelData::ShowStrongHelp()
{
    Global::ShowHelp(157);
}

// Null if no row is chosen or the chosen slot is empty, so callers must check it.
Item FourSystemEquipPanelData::strongPiece() const
{
    return mSelectStrongItemData ? mSelectStrongItemData->mIt : nullptr;
}
