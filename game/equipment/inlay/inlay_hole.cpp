/*
 * Draws one gem hole and turns a click on it into the action that fits its state. A position
 * arrives through Equip_Click, which finds the matching piece and hole in the stored record. From
 * these, refresh works out the lock, the gem, an offer from the bag and the raise and replace
 * flags. Hole_Click reads only these stored results, so they must be renewed whenever the position
 * or the bag changes.
 */
#include "equipment/inlay/inlay_hole.h"

#include "core/ask_game.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/gems/gem_requests.h"
#include "equipment/inlay/gem_replacing.h"
#include "items/equip_util.h"
#include "items/tips/item_tip.h"
#include "messages/StoneInlay.h"
#include "net/item_row.h"
#include "tables/itemdefDB.h"
#include "ui/kit/named_picture.h"
#include "ui/kit/questions.h"

void InlayHoleData::onCreate()
{
    pairWith("InlayHoleLogic", "InlayHole_Awake");
}

void InlayHoleData::onDisable()
{
    xqEff.hide();
}

void InlayHoleData::Hole_Click()
{
    tellLogic("InlayHole_Hole_Click");
}

namespace LogicLibrary {

InlayHoleLogic::InlayHoleLogic() : ViewLogic("InlayHole_Awake") {}

void InlayHoleLogic::bind()
{
    // The order of the parents in the scene decides which hole this is: a parent at index 2 gives
    // mIndex 3, which Equip_Click compares with nStonePos.
    mIndex = Data->node()->parent()->index() + 1;
    listenToView("InlayHole_Hole_Click", &InlayHoleLogic::Hole_Click);
    listen("EquipInlay_CommonLuaMsg", &InlayHoleLogic::CommonLuaMsg);
    listen("Inlay_Equip_Click", &InlayHoleLogic::Equip_Click);
    listen("EquipInlay_Process_Item_Change", &InlayHoleLogic::Process_Item_Change);
    LuaCall();
}

void InlayHoleLogic::LuaCall() {}

int32_t InlayHoleLogic::Compared(int32_t left, int32_t right)
{
    return left < right ? -1 : 1;
}

// Keeps the record. The page tells the position to show right after it, and then the hole is drawn.
void InlayHoleLogic::CommonLuaMsg(const Ref<gems::Record>& record)
{
    mainInfo = record;
    // The record counts as the answer to an inlay or raise request, so the shared slot is released
    // here.
    filling.answered();
}

void InlayHoleLogic::Process_Item_Change(int32_t position)
{
    // Offers and flags depend on the gems in the bag, so a bag change draws the same position
    // again from the stored record. Before a position is known there is nothing to draw.
    if (mPos != gems::nowhere && EquipUtil::IsItemInBag(position))
        Equip_Click(mPos);
}

void InlayHoleLogic::Equip_Click(int32_t position)
{
    mPos = position;
    isLocked = true;  // it stays locked until the record has come
    const Ref<gems::Piece> piece = gems::shownAt(mainInfo, position);
    // Leaving here keeps isLocked true, so Hole_Click does nothing for a position without a piece.
    if (!Data || !piece)
        return;
    for (const Ref<gems::Hole>& hole : piece->stoneList)
        if (hole->nStonePos == mIndex)
            return refresh(*piece, hole);
    // The piece has no entry for this hole. The null makes refresh draw it as locked, with an
    // empty lock text.
    refresh(*piece, nullptr);
}

void InlayHoleLogic::refresh(const gems::Piece& piece, const Ref<gems::Hole>& hole)
{
    // A needed level of 0 means open. With 3, say, the hole is locked and its label names level 3.
    isLocked = !hole || hole->nNeedVipLevel != 0;
    Data->LockTip->setActive(isLocked);
    Data->LockLabel->setText(
        hole ? Global::GetTip("TIP_SHEHUNPANEL_TARGETUNLOCKTIP", hole->nNeedVipLevel) : "");

    // A null hole is locked too, so the short circuit keeps it from being dereferenced. mTypeID
    // must be set first, because the offer and both flags are derived from it.
    mTypeID = isLocked ? 0 : hole->nItemID;
    offer = isLocked || mTypeID != 0 ? gems::Offer() : GemStock::offerFor(piece.nStoneType);
    couldLevelUp = GemStock::canRaise(mTypeID);
    // Raising goes before replacing, so the two flags are never true together.
    couldReplace = !couldLevelUp && GemStock::holdsBetterThan(mTypeID);
    // An empty hole shows the offered gem as a preview, which GetDesp tells apart by its type.
    GetDesp(mTypeID != 0 ? mTypeID : offer.typeId);
    showHints();

    if (arrival.hasGained(mPos, mTypeID)) {
        Data->xqEff.play("baoshitongyong_effect", Data->xqEffParent);
        MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "insertgem", true);
    }
}

void InlayHoleLogic::GetDesp(int32_t typeId)
{
    const Ref<itemdefDB> gem = itemRow(typeId);
    Data->GemObj->setActive(bool(gem));
    if (!gem)
        return;
    showNamedPicture(Data->GemICON, Data->GemICONTex, std::to_string(gem->_icon_id));
    // A gem that is really in the hole keeps its full colour. An offered one is drawn black at 122
    // / 255, about 48 percent opaque.
    const Color tint = typeId == mTypeID ? Color{1, 1, 1, 1} : Color{0, 0, 0, 122 / 255.f};
    Data->GemICON->setColor(tint);
    Data->GemICONTex->setColor(tint);
}

void InlayHoleLogic::showHints()
{
    const bool couldInlay = offer.bagPosition != gems::nowhere;
    Data->CouldInlayTip->setActive(couldInlay);
    Data->mTip->node()->setActive(couldLevelUp);
    Data->effParent->node()->setActive(couldInlay || couldLevelUp);
    // The flag is set before the message goes out, so that a listener which reads hasReplace
    // already finds the new value.
    Data->hasReplace = couldReplace;
    MsgDispatch::SendMsg("GemSystemHasReplaceGems");
}

void InlayHoleLogic::Hole_Click()
{
    if (mPos == gems::nowhere)
        return Global::Alert(Global::GetTip("E_A_L_10626"), false);
    // The order of the checks from here on sets the priority: put in an offered gem, raise the
    // present one, then show a tip.
    if (isLocked)
        return;
    if (offer.bagPosition != gems::nowhere) {
        if (filling.ask())
            gemRequests::inlay(mPos, mIndex, offer.bagPosition);
        return;
    }
    // While a guide runs, a click can put a gem in but can neither raise one nor open a tip.
    if (Game::isGuiding())
        return;
    if (couldLevelUp)
        return LevelupCallBack();
    // The hole is empty and the bag has nothing for it, so the tip only describes the offered type
    // and has no buttons.
    if (mTypeID == 0)
        return ItemTip{.type = offer.typeId}.showNext();

    // A late record may take the page to another position while the tip is open. Then the buttons
    // of the tip do nothing.
    const auto whileShown = [&](void (InlayHoleLogic::*action)()) {
        return [self = Ref(this), position = mPos, action] {
            if (self->mPos == position)
                (*self.*action)();
        };
    };
    const List<Ref<ButtonParam>> buttons{
        tipButton("F_I_P_2", whileShown(&InlayHoleLogic::DigoutCallBack))};
    if (couldReplace)
        buttons.add(tipButton("I_R_upgrade", whileShown(&InlayHoleLogic::ReplaceCallBack)));
    ItemTip{.type = mTypeID, .buttons = buttons}.showNext();
}

void InlayHoleLogic::DigoutCallBack()
{
    ModelManager::Get<GemReplacing>()->extract(mPos, mIndex);
}

void InlayHoleLogic::LevelupCallBack()
{
    // Inlaying asks the same slot, so a raise is sent only if no such request holds it.
    if (filling.ask())
        gemRequests::levelUp(mPos, mIndex);
}

void InlayHoleLogic::ReplaceCallBack()
{
    LevelupCallBack();
}

}
