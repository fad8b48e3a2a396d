/*
 * Draws one equipment slot and answers taps on it, for the hero while mIg is null and for another
 * player otherwise. InitPos stores the position and the player, then CheckPos finds the piece and
 * draws either it or the empty look. A single tap waits for a possible second one before it opens
 * a tip or an offer, and a double tap takes the piece off. The tag for a better piece and the
 * taking off are for the hero alone.
 */
#include "equipment/worn/role_equip_data.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "items/moving_items.h"
#include "items/tips/item_tip.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

namespace slotFunction {
constexpr int32_t shirt = 1145, talisman = 1168, jewelry = 1342, guard = 1345, jewelryHunt = 134301;
}

static void offerFunction(const Text& textKey, int32_t function)
{
    ask(Global::GetTip(textKey), [function] { SystemOpenUtil::OpenPanel(function); });
}

void RoleEquipData::onCreate()
{
    // A position set before creation means that InitPos has already drawn the slot, which must not
    // be cleared again.
    if (mPostion == EquipPos::none)
        InitDefault();
}

void RoleEquipData::InitPos(int32_t pos, const Ref<InterMsg::InterGhost>& ig)
{
    mPostion = pos;
    mIg = ig;
    node()->setName("Pos" + std::to_string(pos));
    mQuaBG_Icon->setSpriteName(Global::GetEquipPosDefaultSpriteName(pos));
    mQuaBG_Icon->fitToPixels();
    Global::SetGrey(mQuaBG_Icon, true);
    CheckPos();
}

void RoleEquipData::CheckPos()
{
    constexpr int32_t lightningQuality = 5;
    const int32_t type = findPiece();
    // Everything below adjusts a slot that is drawn as filled. If showWorn reports false,
    // InitDefault brings back the empty look and also hides the effects and the tag.
    if (!box().showWorn(type, mInterItem, mFrameEffect, mQuaEffect))
        return InitDefault();
    // This has to follow showWorn, which receives mLevelObj through box() and could switch it on.
    if (EquipUtil::IsGuardEquipPos(mPostion))
        mLevelObj->setActive(false);
    mQuaBG_Icon->node()->setActive(false);
    addBtn_go->setActive(false);
    spirit.show("equip_append_spirit_effect", effect_tf,
                !mIg && mInterItem && mInterItem->mSpiritLevel != 0);
    lightning.show("shandian_effect", qualityEffect_spr,
                   ClientState::TryGetItemDesp(type)->DB->_quality == lightningQuality);
    CheckCE();
}

// Returns the other player if one was given, or else the hero. The result is null while there is
// no client, which findPiece allows for.
Ref<InterMsg::InterGhost> RoleEquipData::wearer() const
{
    if (mIg || !Global::mInterClient)
        return mIg;
    return Global::mInterClient->mMainCharacter;
}

// Finds the piece in the slot, and returns its type. An amulet is no item, so its type follows
// from its level.
int32_t RoleEquipData::findPiece()
{
    // For the amulet this stays null even when one is worn, so callers must test the position
    // before they take a null record for an empty slot.
    mInterItem = nullptr;
    if (!EquipUtil::IsTalisman(mPostion)) {
        mInterItem = mIg ? mIg->mInfoItems.get(mPostion) : itemFace::heldAt(mPostion);
        return mInterItem ? mInterItem->mTypeID : 0;
    }
    return wearer() && wearer()->mTalismanLevel >= 1 ? wearer()->GetTalismanItemID() : 0;
}

void RoleEquipData::InitDefault()
{
    mInterItem = nullptr;
    box().clearWorn(mFrameEffect, mQuaEffect);
    mQuaBG_Icon->node()->setActive(true);
    spirit.hide();
    lightning.hide();
    stateTag->setActive(false);
    addBtn_go->setActive(!mIg && EquipUtil::IsGuardEquipPos(mPostion));
}

ItemBox RoleEquipData::box() const
{
    return {mQuaBG, mIcon, mLevelObj, mLevelLabel, star_go};
}

// Looks through the bag for a piece that the hero could wear in this slot and that has more power
// than the worn one. The first match shows the tag and ends the search.
void RoleEquipData::CheckCE()
{
    stateTag->setActive(false);
    if (mIg)
        return;
    // Without a record, as for the amulet, the worn power counts as 0.
    const int64_t wornPower = mInterItem ? mInterItem->serverEquipCE : 0;
    const int32_t job = Global::mInterClient->mMainCharacter->mJob;
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic) {
        const Ref<InterItemDef> definition = ClientState::TryGetItemDesp(item->mTypeID);
        if (!definition)
            return;
        const itemdefDB& row = *definition->DB;
        // A needed job of 0 suits every job. The power must be strictly greater: against 500 worn,
        // a piece with 500 is passed over and one with 501 counts.
        if (InterItemDef::IsEquip(row._item_id) && (row._need_job == 0 || row._need_job == job) &&
            InterItemDef::GetEquipPosition(row._item_id) == mPostion &&
            EquipUtil::IsEnoughLevelToEquip(definition) && item->serverEquipCE > wornPower)
            return stateTag->setActive(true);
    }
}

int32_t RoleEquipData::GetInitGuardEquipType() const
{
    // The whole-number division comes first, so two neighbouring positions share a type: 20 and 21
    // would both give 10 * -10000 = -100000.
    return mPostion / 2 * -10000;
}

void RoleEquipData::On_Click()
{
    // Clearing the flag keeps an earlier double tap from swallowing this tap.
    IsDoubleClicked = false;
    if (node()->activeInTree())
        clickWait.start(WaitCheckIsDoubleClick());
}

Routine RoleEquipData::WaitCheckIsDoubleClick()
{
    // Double_Click can set the flag during this pause, and then the single tap does nothing.
    co_await seconds(0.2);
    if (IsDoubleClicked)
        co_return;
    // The amulet is tested first, because its null mInterItem would otherwise make it look like an
    // empty slot.
    if (EquipUtil::IsTalisman(mPostion))
        clickTalisman();
    else if (mInterItem)
        clickPiece();
    else if (!mIg)
        clickEmptySlot();
}

void RoleEquipData::Double_Click()
{
    // The flag is set even if the piece cannot be taken off, so a double tap also holds back the
    // tip of a pending single tap.
    IsDoubleClicked = true;
    if (!mIg && mInterItem && mInterItem->DB && mInterItem->DB->_can_remove == 1)
        Resurrection();
}

void RoleEquipData::clickTalisman()
{
    // Below level 1 there is no amulet. The hero is offered the function for it, while a tap on
    // another player's slot does nothing.
    if (wearer()->mTalismanLevel < 1) {
        if (!mIg)
            offerFunction("TIP_CHARACTER_EMPTY_AMULET", slotFunction::talisman);
        return;
    }
    ItemTip tip{.type = wearer()->GetTalismanItemID()};
    if (!mIg) {
        const List<Ref<ButtonParam>> buttons;
        if (isFunctionOpen(slotFunction::talisman))
            buttons.add(tipButton("E_update_lv", {this, &RoleEquipData::ShengJie2_Click}));
        tip.buttons = buttons;
    }
    tip.showNext();
}

void RoleEquipData::clickPiece()
{
    ItemTip tip{.item = mInterItem};
    if (mIg)
        tip.wearer = int32_t(mIg->mID);  // the player whose gems the tip shows
    else {
        const bool isGuard = EquipUtil::IsGuardEquipPos(mPostion);
        const List<Ref<ButtonParam>> buttons;
        // Strengthening is offered only while steps remain: with _strengthen at 5, a piece at 4
        // gets the button and one at 5 does not.
        if (!EquipUtil::IsSQSJPos(mPostion) && !isGuard && mInterItem->DB &&
            mInterItem->mUpgradeCount < mInterItem->DB->_strengthen &&
            isFunctionOpen(FunctionId::strengthening))
            buttons.add(tipButton("D_C_L_10725", {this, &RoleEquipData::UpGrade_Click}));
        if (EquipUtil::IsJewelryPos(mPostion))
            buttons.add(tipButton("E_update_lv", {this, &RoleEquipData::Go_Jewelry}));
        if (isGuard)
            buttons.add(tipButton("E_update_lv", {this, &RoleEquipData::Go_Guard}));
        buttons.add(tipButton("F_I_P_2", {this, &RoleEquipData::Resurrection}));
        tip.buttons = buttons;
    }
    tip.show();
}

// Runs for the hero only, as the caller has checked mIg. Positions outside these four groups do
// nothing.
void RoleEquipData::clickEmptySlot()
{
    if (EquipUtil::IsSQSJPos(mPostion))
        offerFunction("TIP_CHARACTER_EMPTY_GOD_WEAPON", FunctionId::artifactBuilding);
    else if (EquipUtil::IsShirt(mPostion))
        offerFunction("TIP_CHARACTER_EMPTY_SHIRT", slotFunction::shirt);
    else if (EquipUtil::IsJewelryPos(mPostion))
        SystemOpenUtil::OpenPanel(slotFunction::jewelryHunt);
    else if (EquipUtil::IsGuardEquipPos(mPostion))
        Global::ShowItemTips(GetInitGuardEquipType());
}

void RoleEquipData::OnClickAddBtn()
{
    const List<Ref<ButtonParam>> buttons{
        tipButton("R_acquire", {this, &RoleEquipData::Go_GetGuardEquip})};
    ItemTip{.type = GetInitGuardEquipType(), .buttons = buttons}.show();
}

void RoleEquipData::Resurrection()
{
    // The request goes out only if ask returns true. The slot itself is not redrawn here; that
    // takes a call of CheckPos.
    if (MovingItems::ask(mPostion))
        Global::mInterClient->UndressItem(mPostion);
}

void RoleEquipData::UpGrade_Click()
{
    SystemOpenUtil::OpenPanel(FunctionId::forge, {}, true);
}

void RoleEquipData::Gem_Click()
{
    SystemOpenUtil::OpenPanel(FunctionId::gems, {}, true);
}

void RoleEquipData::Go_Jewelry()
{
    SystemOpenUtil::OpenPanel(slotFunction::jewelry, {}, true);
}

void RoleEquipData::Go_Guard()
{
    SystemOpenUtil::OpenPanel(slotFunction::guard, {}, true);
}

void RoleEquipData::ShengJie2_Click()
{
    SystemOpenUtil::OpenPanel(slotFunction::talisman);
}

void RoleEquipData::Go_GetGuardEquip()
{
    SystemOpenUtil::OpenPanel(FunctionId::mall);
    MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
}

void RoleEquipData::UpIconClick() {}
