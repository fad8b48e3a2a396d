/*
 * Draws one worn position in the list of a gem page, with the slot's default icon and a red point.
 * SetInfo keeps the piece and redraws at once. A click sends the row itself as its craft's
 * message, so the receiver can ask it for the position and piece.
 */
#include "equipment/gems/gem_position_row.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "engine/widgets/widget.h"
#include "messages/StoneInlay.h"

void GemPositionRow::SetPos(int32_t pos)
{
    mPos = pos;
    node()->setName(std::to_string(pos));
    icon_spr->setSpriteName(Global::GetEquipPosDefaultSpriteName(pos));
}

int32_t GemPositionRow::GetPos() const
{
    return mPos;
}

void GemPositionRow::SetInfo(const Ref<gems::Piece>& info)
{
    mInfo = info;
    FreshUI();
}

Ref<gems::Piece> GemPositionRow::GetInfo() const
{
    return mInfo;
}

void GemPositionRow::FreshUI()
{
    // Without a piece the red point stays as it was last set.
    if (!mInfo)
        return;
    const auto canBeRaised = [this](const Ref<gems::Hole>& hole) {
        return hole->nItemID != 0 && craft.canRaise(*hole, mInfo->nStoneType);
    };
    redPoint_go->setActive(mInfo->bCanInlay ||
                           std::ranges::any_of(mInfo->stoneList.view(), canBeRaised));
}

void GemPositionRow::BgClick()
{
    MsgDispatch::SendMsg(craft.positionClick, Ref(this));
}
