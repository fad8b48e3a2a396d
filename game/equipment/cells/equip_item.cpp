/*
 * Fills a cell with a piece or a bare type, and answers taps on it. The overloads of SetEquipInfo
 * build on one another: the one with an owner calls the one with an item, and that calls the one
 * with a type, which empties the cell first. What an outer overload knows beyond the type
 * therefore has to be stored after the inner call. EquipTips is separate, a text with a timer that
 * closes its panel.
 */
#include "equipment/cells/equip_item.h"

#include "core/global.h"
#include "items/equip_util.h"
#include "items/tips/item_tip.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"

void EquipItem::Init()
{
    ClearData();
    quality->node()->setActive(false);
    icon->node()->setActive(false);
    if (characterTip)
        characterTip->setActive(true);
}

void EquipItem::SetEquipInfo(const Ref<InterMsg::InterItem>& it, int32_t owner)
{
    // ClearData doesn't touch targetID, so the owner survives the calls below and is still there
    // for the tip.
    targetID = owner;
    SetEquipInfo(it);
}

void EquipItem::SetEquipInfo(const Ref<InterMsg::InterItem>& it)
{
    SetEquipInfo(it->mTypeID);
    // Must follow the call above, whose ClearData drops interItem. ShowUpgrade then reads the
    // level from it.
    interItem = it;
    ShowUpgrade();
    if (mLevelLabel)
        EquipUtil::SetEquipType(mLevelObj, mLevelLabel, mTypeId);
}

void EquipItem::SetEquipInfo(int32_t typeId)
{
    ClearData();
    mTypeId = typeId;
    isEmpty = false;
    if (characterTip)
        characterTip->setActive(false);
    // Without a definition there is neither an icon nor a quality to show, and the return also
    // keeps the lookup below from dereferencing null.
    if (!ItemBox{quality, icon}.show(typeId))
        return;
    icon->node()->setActive(true);
    SetQuality(ClientState::TryGetItemDesp(typeId)->DB->_quality);
}

void EquipItem::SetQuality(int32_t grade)
{
    constexpr int32_t frameSize = 68;
    EffectColor = EquipUtil::GetEffectColor(grade);
    quality->node()->setActive(!EffectColor.empty());
    EquipUtil::AddItemEffect(quality, EffectColor, frameSize);
}

void EquipItem::ShowUpgrade()
{
    // A bare type counts as level 0, which hides the mark.
    const int32_t level = interItem ? interItem->mUpgradeCount : 0;
    if (mUpgradeLabel) {
        mUpgradeLabel->setText(EquipUtil::GetStarLabelColor(level) + std::to_string(level));
        EquipUtil::AddGradeStar(mUpgradeLabel, level);
    }
    if (mUpgradeObj)
        mUpgradeObj->setActive(level > 0);
}

void EquipItem::ShowXiexia()
{
    xiexia = true;
}

void EquipItem::ClearData()
{
    interItem = nullptr;
    ItemBox{quality, icon, mLevelObj, mLevelLabel, nullptr, mUpgradeObj, mUpgradeLabel}.clear();
    isEmpty = true;
    // mTypeId keeps its old value, so isEmpty is what tells whether the cell holds something.
    EffectColor.clear();
}

void EquipItem::ClickHandler()
{
    // Listeners hear of taps on empty cells too; the tip needs a filled one.
    clickHandler(Ref(this));
    if (isEmpty)
        return;
    ItemTip{.type = interItem ? 0 : mTypeId, .item = interItem, .wearer = targetID}.showNext();
}

void EquipItem::Xiexiahandler()
{
    // A bare type has no record and so no position to undress.
    if (interItem)
        Global::mInterClient->UndressItem(interItem->mPosition);
}

void EquipTips::Init(const Value& param)
{
    ShowEquipTips(param.is<Text>() ? param.exact<Text>() : Text());
}

void EquipTips::ShowEquipTips(const Text& text)
{
    constexpr double shownSeconds = 30;
    EquipTipLabel->setText(text);
    closing.after(shownSeconds, {this, &EquipTips::CloseShowEquipTips});
}

void EquipTips::CloseShowEquipTips()
{
    UIManager::Close("equiptipspanel");
}
