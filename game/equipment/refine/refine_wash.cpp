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
constexpr int32_t washRequest = 100, restoreRequest = 101, keepRequest = 102;
constexpr double replyPatience = 5;
// The marker's run.
constexpr int32_t quickRounds = 5, leastRounds = 6;
constexpr float quickStep = 0.05f, slowStep = 0.15f, rest = 1.3f;
}

void RefinePanelData::DoRefine()
{
    if (wash != Wash::None)
        return;
    if (const char* key = obstacle())
        return Global::Alert(Global::GetTip(key), false);

    const auto request = make<AllTargetSpace::CSMsg_Refine_Wash>();
    request->iDestPos = mEquip->mPosition;
    request->iDestItemTypeID = mEquip->mTypeID;
    request->iDestRefineAttrIndex = leftAttrItems.indexOf(mSelectItem);
    request->iSrcPos = tEquip->mPosition;
    request->iSrcItemTypeID = tEquip->mTypeID;
    Global::SendLuaMsg("refine", refining::washRequest, request);

    wash = Wash::Asked;
    isNullAttr = mSelectItem->GetAttrId() == 0;
    mMainRefintAttrDesp = mSelectItem->attrLab->text();
    patience.after(refining::replyPatience, {this, &RefinePanelData::stopWaiting});
}

const char* RefinePanelData::obstacle() const
{
    if (!mEquip)
        return "R_P_D_11337";
    if (!tEquip)
        return "R_P_D_11338";
    if (!mSelectItem)
        return "R_P_D_11339";
    if (Global::mInterClient->mMainCharacter->mGold < tEquip->DB->_refine_price)
        return "ALERT_PET_MONEY_NOT_ENOUGH";
    return nullptr;
}

void RefinePanelData::stopWaiting()
{
    if (wash == Wash::Asked)
        wash = Wash::None;
}

// A running marker reloads when it has ended.
void RefinePanelData::OnReload()
{
    stopWaiting();
    if (wash == Wash::None)
        reload();
}

void RefinePanelData::OnResult(const Ref<Result>& result)
{
    patience.stop();
    mRefineResult = result;
    mResultIndex = markedRows - 1;
    while (mResultIndex >= 0 && rightAttrItems[mResultIndex]->GetAttrId() != result->iNewAttrID)
        --mResultIndex;
    if (mResultIndex >= 0)
        placeMarker(0);
    if (mResultIndex < 0 || markedRows == 1)
        return conclude();
    wash = Wash::Drawing;
    markerSteps = 0;
    mCountTime = 0;
}

void RefinePanelData::onFrame()
{
    if (wash != Wash::Drawing && wash != Wash::Drawn)
        return;
    mCountTime += Clock::frameTime();
    if (wash == Wash::Drawing)
        stepMarker();
    else if (mCountTime >= refining::rest)
        conclude();
}

void RefinePanelData::stepMarker()
{
    using namespace refining;
    constexpr float blink = 0.16f;
    constexpr int32_t blinks = 6;
    const int32_t round = markerSteps / markedRows, row = markerSteps % markedRows;
    if (mCountTime < (round < quickRounds ? quickStep : slowStep))
        return;
    mCountTime = 0;
    ++markerSteps;
    placeMarker(row);
    if (round < leastRounds || row != mResultIndex)
        return;
    wash = Wash::Drawn;
    Tweens::fade(rightSelect->component<Sprite>(), 0.2f, blink)->loops(blinks, Loop::BackAndForth);
}

void RefinePanelData::placeMarker(int32_t row)
{
    rightSelect->setActive(true);
    rightSelect->setPosition(rightAttrItems[row]->node()->position());
}

// An empty slot has nothing to go back to.
void RefinePanelData::conclude()
{
    wash = Wash::None;
    if (isNullAttr)
        keepNew();
    else
        ShowResult();
}

void RefinePanelData::ShowResult()
{
    mResultLastAttrLab->setText(mMainRefintAttrDesp);
    mResultNewAttrLab->setText(describe(mRefineResult->iNewAttrID, false));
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
    Global::SendLuaMsg("refine", refining::keepRequest, nullptr);
    rightSelect->setActive(false);
    reload();
}

void RefinePanelData::DoBackAttr()
{
    const auto request = make<AllTargetSpace::CSMsg_Refine_Wash_Recover>();
    request->uiRecID = int32_t(mRefineResult->uiRecID);
    Global::SendLuaMsg("refine", refining::restoreRequest, request);
    rightSelect->setActive(false);
    resultPanel->setActive(false);
}
