/*
 * Runs a tile in the page's list of gems, showing the picture and number of one gem type and
 * letting the player inlay or compose it. The page first calls InitGem() to set the type, then
 * Equip_Click() with the position on show, which finds the free hole and whether composing is
 * possible. The clicks build on these results: a single click opens a tip with the fitting
 * buttons, and a double click inlays at once. An mTypeID of 0 marks an empty tile.
 */
#include "equipment/inlay/inlay_gem.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/gems/gem_requests.h"
#include "items/equip_util.h"
#include "items/tips/item_tip.h"
#include "messages/StoneInlay.h"
#include "net/item_row.h"
#include "tables/itemdefDB.h"
#include "ui/kit/named_picture.h"
#include "ui/kit/questions.h"

void InlayGemData::onCreate()
{
    pairWith("InlayGemLogic", "InlayGem_Awake");
    mGemLogic = GetLogic<LogicLibrary::InlayGemLogic>();
}

void InlayGemData::InitGem(int32_t typeId)
{
    MsgDispatch::SendMsg("InlayGem_InitGem", ValueMap{{"data", Ref(this)}, {"typeid", typeId}},
                         true);
}

void InlayGemData::CleanGem()
{
    tellLogic("InlayGem_CleanGem");
}

void InlayGemData::One_Click()
{
    tellLogic("One_Click");
}

void InlayGemData::Double_Click()
{
    tellLogic("Double_Click");
}

namespace LogicLibrary {

InlayGemLogic::InlayGemLogic() : ViewLogic("InlayGem_Awake") {}

void InlayGemLogic::bind()
{
    listen("InlayGem_InitGem", &InlayGemLogic::InitGem);
    listenToView("InlayGem_CleanGem", &InlayGemLogic::CleanGem);
    listenToView("One_Click", &InlayGemLogic::One_Click);
    listenToView("Double_Click", &InlayGemLogic::Double_Click);
}

void InlayGemLogic::InitGem(const ValueMap& param)
{
    // The message reaches the logic of every tile, so each checks whether its own view is meant.
    // Without this all tiles would show the same gem.
    if (!Data || param.get("data").to<Ref<InlayGemData>>() != Data)
        return;
    mTypeID = param.get("typeid").to<int32_t>();
    if (const Ref<itemdefDB> gem = itemRow(mTypeID)) {
        EquipUtil::AddItemEffect(Data->GemQua, gem->_quality);
        showNamedPicture(Data->GemICON, Data->GemICONTex, std::to_string(gem->_icon_id));
    }
}

void InlayGemLogic::CleanGem()
{
    constexpr int32_t plain = 0;
    mTypeID = 0;
    // Without a hole, a double click on the empty tile sends nothing.
    inlayPos = gems::nowhere;
    couldCompose = false;
    Data->GemObj->setActive(false);
    EquipUtil::AddItemEffect(Data->GemQua, plain);
}

void InlayGemLogic::ClearGem()
{
    Data->GemQua->setSpriteName("null");
    Data->GemICON->node()->setActive(false);
    Data->GemICONTex->node()->setActive(false);
    Data->GemObj->setActive(false);
}

void InlayGemLogic::Equip_Click(int32_t pos, const Ref<gems::Piece>& entry)
{
    const int32_t count = GemStock::GemNum.get(mTypeID);
    // If the bag has more or fewer of these gems, in whichever stack, the server has answered.
    if (GemStock::GemNum.get(composedType) != heldBefore)
        composing.answered();
    mPos = pos;
    inlayPos = freeHoleIn(*entry);
    couldCompose = GemStock::canCompose(mTypeID);

    const bool couldInlay = inlayPos != gems::nowhere;
    Data->GemObj->setActive(count > 0);
    // A single gem is shown without a number, which appears from 2 on.
    Data->NumObj->setActive(count > 1);
    Data->NumLabel->setText(std::to_string(count));
    // If the gem can be both inlaid and composed, the text for inlaying wins.
    Data->TipObj->setActive(couldInlay || couldCompose);
    Data->TipLabel->setText(couldInlay ? Global::GetTip("E_Can_be_set")
                                       : Global::GetTip("I_G_L_10636"));
}

// Returns the first free hole in the order of the piece's list. The result is nowhere if the gem's
// family differs from that of the piece, if no hole is free, or if the type has no row in the
// table.
int32_t InlayGemLogic::freeHoleIn(const gems::Piece& piece) const
{
    const Ref<itemdefDB> gem = itemRow(mTypeID);
    if (gem && gems::familyOf(gem->_sub_type) == gems::familyOf(piece.nStoneType))
        for (const Ref<gems::Hole>& hole : piece.stoneList)
            if (gems::isFree(*hole))
                return hole->nStonePos;
    return gems::nowhere;
}

void InlayGemLogic::One_Click()
{
    constexpr double doubleClickTime = 0.2;
    IsDoubleClicked = false;
    // The tip waits 0.2 seconds. If a double click comes after 0.1 seconds, it sets
    // IsDoubleClicked, and showTip() then returns without opening anything.
    Data->singleClick.after(doubleClickTime, {this, &InlayGemLogic::showTip});
}

void InlayGemLogic::Double_Click()
{
    IsDoubleClicked = true;
    InlayCallBack();
}

void InlayGemLogic::showTip()
{
    if (IsDoubleClicked || mTypeID == 0)
        return;
    Global::OpenCloseSound();

    // The list may change while the tip is open. Then its buttons do nothing, because this cell
    // shows another gem.
    const auto whileShown = [&](void (InlayGemLogic::*action)()) {
        // The action holds its own reference to this logic and a copy of the type, since it runs
        // long after showTip() has returned.
        return [self = Ref(this), type = mTypeID, action] {
            if (self->mTypeID == type)
                (*self.*action)();
        };
    };
    const List<Ref<ButtonParam>> buttons;
    if (couldCompose)
        buttons.add(tipButton("M_S_P_1", whileShown(&InlayGemLogic::ComposeCallBack)));
    if (inlayPos != gems::nowhere)
        buttons.add(tipButton("I_G_L_10637", whileShown(&InlayGemLogic::InlayCallBack)));
    ItemTip{.type = mTypeID, .buttons = buttons}.showNext();
}

void InlayGemLogic::InlayCallBack()
{
    const int32_t place = GemStock::typeidPosDic.get(mTypeID, gems::nowhere);
    // ask() stands last, so that the slot is not taken when there is no hole or no gem to send.
    if (inlayPos != gems::nowhere && place != gems::nowhere && inlaying.ask(place))
        gemRequests::inlay(mPos, inlayPos, place);
}

void InlayGemLogic::ComposeCallBack()
{
    if (!composing.ask())
        return;
    // Equip_Click() compares the count of this type with the one kept here. If 6 were held and 3
    // are left, the request counts as answered. The type is kept apart from mTypeID, because the
    // tile may show another gem by then.
    composedType = mTypeID;
    heldBefore = GemStock::GemNum.get(mTypeID);
    gemRequests::compose(mTypeID);
}

}
