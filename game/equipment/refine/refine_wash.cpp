/*
 * Takes a wash on the page from the button to the player's decision. DoRefine checks the
 * conditions and sends the request. OnResult finds the row of the new attribute and starts the
 * marker, which onFrame moves until it rests on that row. After that conclude keeps the new
 * attribute or opens the panel to choose. The wash itself is held by draw, which outlives the run
 * of the marker.
 */
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "equipment/refine/refine_panel_data.h"
#include "messages/AllTargetSpace.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"

namespace refining {
constexpr int32_t washRequest = 100;
// The marker's run over the attributes: its rounds, and in seconds its steps and the final rest.
constexpr int32_t quickRounds = 5, leastRounds = 6;
constexpr float quickStep = 0.05f, slowStep = 0.15f, rest = 1.3f;
}

void RefinePanelData::DoRefine()
{
    if (isWashing())
        return;
    if (const char* key = obstacle())
        return Global::Alert(Global::GetTip(key), false);
    const bool isEmpty = mSelectItem->GetAttrId() == 0;
    // An empty text stands for an empty slot, and conclude goes by it later. The checks come
    // first, because begin already starts the wait for an answer.
    if (!draw->begin(isEmpty ? Text() : mSelectItem->attrLab->text()))
        return;

    const Item material = tEquip.held();
    const auto request = make<AllTargetSpace::CSMsg_Refine_Wash>();
    request->iDestPos = mEquip->mPosition;
    request->iDestItemTypeID = mEquip->mTypeID;
    request->iDestRefineAttrIndex = leftAttrItems.indexOf(mSelectItem);
    request->iSrcPos = material->mPosition;
    request->iSrcItemTypeID = material->mTypeID;
    Global::SendLuaMsg("refine", refining::washRequest, request);
}

bool RefinePanelData::isWashing() const
{
    return draw->isAwaited() || marker != Marker::Still;
}

// Returns the text key of the first thing that is missing, or null. DoRefine relies on this to use
// the piece, the material and the chosen row without null checks.
const char* RefinePanelData::obstacle() const
{
    const Item material = tEquip.held();
    if (!mEquip)
        return "R_P_D_11337";
    if (!material)
        return "R_P_D_11338";
    if (!mSelectItem)
        return "R_P_D_11339";
    if (Global::mInterClient->mMainCharacter->mGold < material->DB->_refine_price)
        return "ALERT_PET_MONEY_NOT_ENOUGH";
    return nullptr;
}

// Shows the piece anew after the server has refused a wash or restored the old attribute. If the
// marker still runs, this happens when it has ended.
void RefinePanelData::OnReload()
{
    draw->refused();
    if (!isWashing())
        reload();
}

void RefinePanelData::OnResult(const Ref<Draw::Result>& result)
{
    mResultNewAttr = Draw::describe(result->iNewAttrID);
    // Searches backwards, so of two rows with the same attribute the later one is taken; -1 means
    // none.
    mResultIndex = markedRows - 1;
    while (mResultIndex >= 0 && rightAttrItems[mResultIndex]->GetAttrId() != result->iNewAttrID)
        --mResultIndex;
    if (mResultIndex >= 0)
        placeMarker(0);
    // A run needs two rows or more, which also keeps stepMarker from dividing by zero.
    if (mResultIndex < 0 || markedRows == 1)
        return conclude();
    marker = Marker::Running;
    markerSteps = 0;
    mCountTime = 0;
}

void RefinePanelData::onFrame()
{
    if (marker == Marker::Still)
        return;
    mCountTime += Clock::frameTime();
    if (marker == Marker::Running)
        stepMarker();
    else if (mCountTime >= refining::rest)
        conclude();
}

void RefinePanelData::stepMarker()
{
    using namespace refining;
    constexpr float blink = 0.16f;
    constexpr int32_t blinks = 6;
    // With 4 rows and the result in row 2, steps 0 to 19 are quick and the rest slow. Step 26 is
    // round 6, row 2, where the marker stops after about 2 seconds.
    const int32_t round = markerSteps / markedRows, row = markerSteps % markedRows;
    if (mCountTime < (round < quickRounds ? quickStep : slowStep))
        return;
    mCountTime = 0;
    ++markerSteps;
    placeMarker(row);
    if (round < leastRounds || row != mResultIndex)
        return;
    marker = Marker::Resting;
    // Six passes of 0.16 s take 0.96 s, so the blinking fits into the rest of 1.3 s.
    Tweens::fade(rightSelect->component<Sprite>(), 0.2f, blink)->loops(blinks, Loop::BackAndForth);
}

void RefinePanelData::placeMarker(int32_t row)
{
    rightSelect->setActive(true);
    rightSelect->setPosition(rightAttrItems[row]->node()->position());
}

// Ends the wash. If the slot was empty, the new attribute is kept, because there is no old one to
// go back to.
void RefinePanelData::conclude()
{
    marker = Marker::Still;
    if (draw->before.empty())
        keepNew();
    else
        ShowResult();
}

void RefinePanelData::ShowResult()
{
    mResultLastAttrLab->setText(draw->before);
    mResultNewAttrLab->setText(mResultNewAttr);
    resultPanel->setActive(true);
    UIManager::ChangeInternalLayer(resultPanel, dialogDepth, 0);
}

void RefinePanelData::SucSureBtn()
{
    resultPanel->setActive(false);
    keepNew();
}

void RefinePanelData::keepNew()
{
    draw->keep();
    rightSelect->setActive(false);
    reload();
}

void RefinePanelData::DoBackAttr()
{
    // If the player can't pay, the panel stays open and the wash stays undecided.
    if (!draw->restore())
        return;
    rightSelect->setActive(false);
    resultPanel->setActive(false);
}
