/*
 * Offers items of the bag one at a time, to be worn, used or put up for sale. A tick each second
 * takes the first entry of ItemList as CurShowItem and shows it, or counts down the offer on
 * screen. The button, the close button and the end of the countdown meet in HideObj, which notes
 * the reason in MsgType. Once the offer is hidden, ScaleDown acts on that reason and clears
 * CurShowItem, which lets the next tick show another offer. The same tick drives the animation of
 * worn pieces.
 */
#include "equipment/dress_tip/dress_equip_tip_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "equipment/common/equip_pos.h"
#include "equipment/common/forge_page.h"
#include "equipment/dress_tip/use_types.h"
#include "growth/god_powers/god_power_part.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "ui/kit/shaking.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

void DressEquipTipData::onCreate()
{
    using Tip = DressEquipTipData;
    using Id = InterMsg::InterProtocol;
    listen(LocalMsgType::ResetGameData, &Tip::endOffers);
    for (const int32_t end : {LocalMsgType::BACKLOGIN, LocalMsgType::BACKSELECTCHAR,
                              LocalMsgType::LOGINPANEL, Id::cNotifySessionClosed})
        listen(end, &Tip::BackLogin);
    listen(LocalMsgType::LEVELUP, &Tip::LEVELUP);
    listen(Id::cNotifyItemChange, &Tip::Process_Item_Change);
    listen(Id::cNotifyEveryDayWindowid, &Tip::processWindowid);
    listen(Id::S_C_Sort_Item_Begin, &Tip::Sort_Item_Begin);
    listen(Id::S_C_Sort_Item_End, &Tip::Sort_Item_End);
}

void DressEquipTipData::onStart()
{
    startUp();
}

void DressEquipTipData::startUp()
{
    constexpr double beforeAuctionOffers = 10;
    UIManager::ChangeSpecificLayer(node(), UILayerType::BackgroundTip);
    // Brings the offer and the slot area into their hidden state, from which the first animations
    // start.
    hideAtOnce();
    SetMaxPowerDic(EquipPos::none);
    InitEquipItem();
    showUpAuction = false;
    auctionWait.request(beforeAuctionOffers);
}

void DressEquipTipData::SetUpAuctionState()
{
    showUpAuction = true;
}

// Ends the login, so what was offered once in it is forgotten. A lost connection doesn't end the
// login, and only calls endOffers.
void DressEquipTipData::BackLogin()
{
    endOffers();
    BenCiDengLuTiShiGuoDeWuPin.clear();
}

// Ends all offers, because the server will tell the whole bag anew, maybe that of another
// character. What is offered once in a login will be offered again if the player hasn't answered
// yet.
void DressEquipTipData::endOffers()
{
    // This has to run before hideAtOnce, which takes the offer on screen out of ItemList. That
    // offer's type would then stay remembered and wouldn't be offered again.
    for (const Item& offer : ItemList)
        BenCiDengLuTiShiGuoDeWuPin.remove(offer->mTypeID);
    hideAtOnce();
    ItemList.clear();
    autoItemList.clear();
    betterEquipPosList.clear();
    quene.clear();
}

void DressEquipTipData::hideAtOnce()
{
    HideObj(WithoutUse, false);
    AutoUseHideObj(false);
}

void DressEquipTipData::onFrame()
{
    time += Clock::frameTime();
    if (time < 1)
        return;
    // Keeps the remainder, so that the seconds don't drift: 0.98 plus a frame of 0.05 leaves 0.03.
    // After a long frame, the missed ticks follow one per frame.
    time -= 1;
    tick();
}

void DressEquipTipData::tick()
{
    // CurShowItem stays set until the hiding animation ends, so the next offer can't start before
    // that.
    if (!CurShowItem && !ItemList.empty()) {
        CurShowItem = ItemList.front();
        // A ShowingTime of 0 means no countdown, and the offer stays until the player answers.
        // Starting from 3, the third tick closes it.
        ShowObj();
    } else if (ShowingTime > 0) {
        if (--ShowingTime < 1)
            HideObj(CountDownOver, true);
        else
            SetButton();
    }
    showNextChange();
}

void DressEquipTipData::ShowObj()
{
    constexpr Vec3 shownAt{-279, 405, 0};
    const Definition def =
        stillHeld(CurShowItem) ? ClientState::TryGetItemDesp(CurShowItem->mTypeID) : nullptr;
    // The item may have left the bag while it waited in the list. The offer is then dropped, and a
    // later tick takes the next.
    if (!def)
        return HideObj(WithoutUse, false);
    showOffer(def);
    // ScaleDown left the offer at scale 0 beside the screen, so it gets its size back before it
    // slides in.
    mObj->setLocalScale({1, 1, 1});
    Tweens::moveLocal(mObj, shownAt, 0.2f);
    shaking.start(shakeTwice(item));
}

void DressEquipTipData::showOffer(const Definition& def)
{
    const itemdefDB& row = *def->DB;
    const Item held = stillHeld(CurShowItem);
    const bool isWorthWearing = isBetter(CurShowItem), isForSale = row._business_task_price > 0;
    mObj->setActive(true);
    // Only a better piece that neither needs the button nor is for sale counts down. ShowingTime
    // is set before SetButton, which writes it on the button.
    ShowingTime =
        isWorthWearing && !useType::needsTheButton(row._use_type) && !isForSale ? maxShowTime : 0;
    SetButton();
    BGLabel->setText(Global::GetTip(isWorthWearing ? "p_10210"
                                    : isForSale    ? "P&D_E_T_D&1"
                                                   : "p_10211"));
    TipArrow->setActive(isWorthWearing);
    NumObj->setActive(!isWorthWearing);
    NumLabel->setText(isWorthWearing ? "" : std::to_string(held->mZipNum));
    mName->setText(EquipUtil::GetEffectLabelColor(row._quality) + row._name + "[-]");
    showItem(item, held->mTypeID, 0, [&](ItemParam& icon) {
        icon.mItem = held;
        icon.BgClick = {this, &DressEquipTipData::Item_Click};
    });
}

void DressEquipTipData::SetButton()
{
    if (!CurShowItem)
        return;
    const bool isForSale = CurShowItem->DB && CurShowItem->DB->_business_task_price > 0;
    const Text deed = Global::GetTip(isBetter(CurShowItem) ? "C_equip"
                                     : isForSale           ? "Good_putaway_tip"
                                                           : "Use_tip");
    // During a countdown the remaining seconds follow the word, as in "(5)".
    ButtonFont->setText(ShowingTime > 0 ? fmt::format("{}({})", deed, ShowingTime) : deed);
}

void DressEquipTipData::Item_Click()
{
    Global::OpenCloseSound();
    forgePage::showTip(stillHeld(CurShowItem));
}

void DressEquipTipData::Button_Click()
{
    HideObj(ByTheButton, true);
}

void DressEquipTipData::Close_Click()
{
    Global::CloseButtonSound();
    HideObj(WithoutUse, true);
}

void DressEquipTipData::HideObj(int32_t msgtype, bool playanim)
{
    constexpr float AnimDura = 0.1f;
    // Stored for CouldUse, which runs from ScaleDown, after the animation if there is one.
    MsgType = msgtype;
    // Stops the countdown, so that a tick during the animation doesn't hide the offer a second
    // time.
    ShowingTime = 0;
    shaking.stop();
    Tweens::kill(mObj);
    if (playanim)
        Tweens::scale(mObj, {}, AnimDura)->onComplete({this, &DressEquipTipData::ScaleDown});
    else
        ScaleDown();
}

void DressEquipTipData::ScaleDown()
{
    constexpr Vec3 besideTheScreen{110, 405, 0};
    mObj->setLocalScale({});
    mObj->setLocalPosition(besideTheScreen);
    mObj->setActive(false);
    // The item is used before ClearItem, which sets CurShowItem to null.
    TrySendUseMsg(CurShowItem);
    ClearItem();
}

void DressEquipTipData::ClearItem()
{
    ItemList.remove(CurShowItem);
    CurShowItem = nullptr;
    EquipPower.clear();
}

void DressEquipTipData::TrySendUseMsg(const Item& offered)
{
    // Looks the item up again, because it may have gone since it was offered. The request needs
    // the position and count of what is held now.
    const Item held = stillHeld(offered);
    if (!held)
        return;
    if (const Definition def = ClientState::TryGetItemDesp(held->mTypeID); def && CouldUse(def))
        use(held, def);
    // The offer is answered whether or not the item was used, so its position no longer counts as
    // holding a better piece.
    betterEquipPosList.removeIf([&](int32_t position) { return position == held->mPosition; });
}

// The order of the cases matters. An item for sale that isn't better to wear opens the auction
// panel and is not used. A title item opens its own panel unless handsOn is set. What is left goes
// to the server as a use request.
void DressEquipTipData::use(const Item& held, const Definition& def)
{
    const itemdefDB& row = *def->DB;
    const int32_t position = held->mPosition, type = held->mTypeID;
    if (!isBetter(held) && row._business_task_price > 0)
        return SystemOpenUtil::OpenPanel(FunctionId::auctionShelf, position);
    if (InterItemDef::IsGodPowerEquip(type))
        return wearGodPower(*held);
    // Looked up only for a better piece, so handsOn is false for items that are merely used.
    const Item worn =
        isBetter(held) ? itemFace::heldAt(InterItemDef::GetEquipPosition(type)) : nullptr;
    const bool handsOn = worn && worn->DB && CheckIfBetterEquip(worn, held);
    if (!handsOn && InterItemDef::IsTitleActiveItem(row._sub_type))
        return openFeaturePanel("titletippanel", ValueMap{{"interitem", held}, {"clickType", 0}});
    // Some types use up the whole stack, mZipNum. Others use mNum but at least 1, so an mNum of 0
    // still sends 1.
    const int32_t count =
        useType::takesTheStack(row._use_type) ? held->mZipNum : std::max(held->mNum, 1);
    Global::mInterClient->BagUseItem(position, type, count, 0, handsOn);
}

bool DressEquipTipData::CouldUse(const Definition& def) const
{
    const itemdefDB& row = *def->DB;
    if (InterItemDef::IsGodPowerEquip(row._item_id))
        return true;
    if (MsgType == WithoutUse)
        return false;
    // By now the offer ended by the button or the countdown. The countdown doesn't use a type that
    // needs the button, unless the item is for sale.
    return row._business_task_price > 0 ||
           (useType::isOffered(row._use_type) &&
            (MsgType == ByTheButton || !useType::needsTheButton(row._use_type)));
}

// Tells whether the worn piece has something that the new one lacks: more upgrades, a higher
// spirit level, or a prayer, which counts only if the new piece's quality is at least equal. With
// 7 upgrades worn and 3 on the new piece it is true. The prayer test reads DB of both pieces, so
// neither may be null there.
bool DressEquipTipData::CheckIfBetterEquip(const Item& equipinrole, const Item& newItem)
{
    return newItem->mUpgradeCount < equipinrole->mUpgradeCount ||
           newItem->mSpiritLevel < equipinrole->mSpiritLevel ||
           (forgePage::hasPrayed(*equipinrole) && !forgePage::hasPrayed(*newItem) &&
            newItem->DB->_quality >= equipinrole->DB->_quality);
}
