/*
 * Shows changes of worn equipment as a small animation over the chat box. InitEquipItem builds the
 * cells, OnWornChange matches a change to a request and queues its position, and showNextChange
 * starts the queued animations one after another. In each, the slot area opens if needed, the
 * piece flies into its slot, and AutoUseItemScaleDown makes room for the next. canShowNextItem
 * blocks a second flight, and canShowAutoUse tells that the area is fully hidden. The area closes
 * after a short wait if the queue is empty.
 */
#include "core/global.h"
#include "engine/animation/tween.h"
#include "equipment/dress_tip/dress_equip_tip_data.h"
#include "equipment/worn/role_equip_data.h"
#include "main_screen/notify/little_chat.h"
#include "protocol/records/item.h"
#include "tasks/npc_talk/npc_talk_slide_out.h"
#include "ui/kit/show_rows.h"

void DressEquipTipData::InitEquipItem()
{
    constexpr int32_t slots = 8;
    showRows(equipGrid, roleEquipItem, EquipPos::aroundTheFigure(slots),
             [this](RoleEquipData& cell, int32_t position) {
                 cell.InitPos(position);
                 // Indexed by position, so that a change can find the cell at which its flight
                 // ends.
                 wornCells.set(position, Ref(&cell));
             });
}

void DressEquipTipData::RefreshEquipMsg(int32_t pos)
{
    for (const auto& [position, cell, _] : wornCells)
        if (pos >= 0 || pos == position)
            cell->InitPos(position);
}

// Finds the request to wear a piece that this change answers. The server answers in order, so it
// has refused all older requests.
void DressEquipTipData::OnWornChange(const ChangedItem& change)
{
    for (int32_t i = 0; i < autoItemList.size(); ++i) {
        if (autoItemList[i]->mTypeID != change.typeId)
            continue;
        // Removes the answered request and those before it. With requests A, B and C, a change to
        // B leaves C.
        for (int32_t done = 0; done <= i; ++done)
            autoItemList.removeAt(0);
        // A position without a cell has no slot to fly to. ShowChangItem relies on this check when
        // it looks up the cell.
        if (wornCells.has(change.position))
            quene.add(change.position);
        return;
    }
}

// Shows the next change of a worn piece. This waits during a talk, because the slots lie over the
// chat box, which is out of its place then.
void DressEquipTipData::showNextChange()
{
    const Ref<NpcTalkSlideOut> slide = node()->above<NpcTalkSlideOut>();
    if (quene.empty() || !canShowNextItem || (slide && !slide->isAtRest()))
        return;
    const int32_t position = quene.front();
    quene.removeAt(0);
    ShowChangItem(position);
}

void DressEquipTipData::ShowChangItem(int32_t pos)
{
    constexpr float flightSeconds = 1;
    constexpr Vec3 aboveTheSlots{0, 250, 0}, small{0.5f, 0.5f, 1};
    canShowNextItem = false;
    // The area may be waiting to close after the previous piece, and would otherwise close during
    // this flight.
    areaClosing.stop();
    // Only a hidden area starts from the chat box. One that is open or still closing grows on from
    // where it is.
    if (canShowAutoUse) {
        InitAutoUsePos();
        autoUseObj->setLocalPosition(baseTransPos);
        autoUseObj->setActive(true);
    }
    AutoUsePlayTweenScale(true);

    changeTrans->setActive(true);
    if (!changeItemData)
        changeItemData = Global::AddWidget<RoleEquipData>(changeTrans, roleEquipItem->node());
    changeItemData->InitPos(pos);
    const Ref<Node> flying = changeItemData->node();
    flying->setLocalPosition(aboveTheSlots);
    flying->setLocalScale(small);
    // The cells have to be in place before the target is read from one of them.
    equipGrid->reposition();
    // The cell's position is relative to the grid, so the grid's own is added: a cell at (100,
    // -50) in a grid at (0, 20) gives (100, -30).
    Tweens::moveLocal(
        flying, equipGrid->node()->localPosition() + wornCells.at(pos)->node()->localPosition(),
        flightSeconds);
    // Growing takes as long as the flight, so its end also marks the arrival.
    Tweens::scale(flying, {1, 1, 1}, flightSeconds)->onComplete({Ref(this), [this, pos] {
                                                                     AutoUseItemScaleDown(pos);
                                                                 }});
}

void DressEquipTipData::AutoUseItemScaleDown(int32_t pos)
{
    constexpr double delayCloseTime = 1;
    changeTrans->setActive(false);
    canShowNextItem = true;
    RefreshEquipMsg(pos);
    // The wait lets another change still use the open area; ShowChangItem then stops the closing.
    if (quene.empty())
        areaClosing.after(delayCloseTime, {Ref(this), [this] { AutoUseHideObj(true); }});
}

// Reads the places between which the slots move. They grow out of the chat box.
void DressEquipTipData::InitAutoUsePos()
{
    const Ref<LittleChatPanelData> chat = LittleChatPanelData::Instance;
    // Without the chat box or its anchors, the places read last stay in use.
    if (!chat || !chat->autoUseBaseTrans || !chat->autoUseTargetTrans)
        return;
    const auto placeOf = [this](const Ref<Node>& anchor) {
        const Vec3 place = node()->toLocal(anchor->position());
        return Vec3{place.x, place.y, 0};
    };
    baseTransPos = placeOf(chat->autoUseBaseTrans);
    targetTransPos = placeOf(chat->autoUseTargetTrans);
}

void DressEquipTipData::AutoUsePlayTweenScale(bool up)
{
    constexpr float autoUseAnimDura = 0.5f;
    // False during closing too, until AutoUseScaleDown has hidden the area, so that a new change
    // doesn't make a half-closed area jump.
    canShowAutoUse = false;
    Tweens::kill(autoUseObj);
    Tweens::moveLocal(autoUseObj, up ? targetTransPos : baseTransPos, autoUseAnimDura);
    const Ref<Tween> size = Tweens::scale(autoUseObj, up ? Vec3{1, 1, 1} : Vec3{}, autoUseAnimDura);
    if (!up)
        size->onComplete({this, &DressEquipTipData::AutoUseScaleDown});
}

void DressEquipTipData::AutoUseHideObj(bool playanim)
{
    areaClosing.stop();
    if (playanim)
        return AutoUsePlayTweenScale(false);
    // Ends a running animation first, because it would go on moving and scaling the area after it
    // is hidden.
    Tweens::kill(autoUseObj);
    AutoUseScaleDown();
}

void DressEquipTipData::AutoUseScaleDown()
{
    autoUseObj->setLocalScale({});
    autoUseObj->setActive(false);
    canShowAutoUse = true;
}
