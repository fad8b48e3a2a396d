/*
 * Keeps one equipment slot's frame, star count, labels and spinner in step with the piece put into
 * it. SetItem stores the piece and the code of its frame; onFrame notices that the code differs
 * from the one drawn last and then draws the frame. SetItem hides the name of the empty slot,
 * while Init and HideTexture show it again.
 */
#include "items/cells/attribute_button.h"

#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "items/equip_util.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/client_state.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/panels/interface_root.h"

void AttributeButton::onStart()
{
    ItemEffect->node()->setActive(false);
    if (Global::uiMsgReceive)
        ItemEffect->setAtlas(InterfaceRoot::current()->Res_ItemEffect);
}

void AttributeButton::onFrame()
{
    if (Loading)
        turnSpinner();
    if (std::exchange(shownColor, EffectColor) != EffectColor)
        EquipUtil::AddItemEffect(ItemEffect, EffectColor, 68);
    EquipUtil::SetSpriteXActive(spriteX, it);
    if (BuiTexture->mainTexture())
        BuiTexture->fitToPixels();
}

void AttributeButton::turnSpinner()
{
    constexpr float stepTime = 0.01f, stepAngle = -8;
    // The spinner is hidden if no loading was announced, if the picture is there, or if its widget
    // is hidden.
    if (!StartLoading || BuiTexture->mainTexture() || !BuiTexture->node()->active())
        return Loading->setActive(false);
    LoadingTime += Clock::unscaledFrameTime();
    // Time adds up until a step is due: with frames of 0.004 the third one reaches 0.012 and turns
    // the spinner.
    if (LoadingTime < stepTime)
        return;
    LoadingTime = 0;
    Loading->setActive(true);
    Loading->rotate({0, 0, stepAngle});
}

void AttributeButton::Init()
{
    if (mUpgradeCount)
        mUpgradeCount->setText({});
    SetLabelTipActive(true);
}

void AttributeButton::SetItem(const Ref<InterMsg::InterItem>& it)
{
    SetLabelTipActive(false);
    ClearData();
    this->it = it;
    // A type without a definition keeps the empty code that ClearData left, so no frame is drawn.
    if (const auto definition = ClientState::TryGetItemDesp(it->mTypeID))
        EffectColor = EquipUtil::GetEffectColor(definition->DB->_quality);
    SetUpgradeCount(it->mUpgradeCount);
}

void AttributeButton::SetUpgradeCount(int32_t upgradeCount)
{
    if (!mUpgradeCount)
        return;
    mUpgradeCount->node()->setActive(upgradeCount > 0);
    if (upgradeCount < 1)
        return;
    mUpgradeCount->setText(EquipUtil::GetStarLabelColor(upgradeCount) +
                           std::to_string(upgradeCount));
    EquipUtil::AddGradeStar(mUpgradeCount, upgradeCount);
}

void AttributeButton::ClearData()
{
    SceneNodeExpand::BQHide(spriteX);
    SceneNodeExpand::BQHide(Loading);
    ItemEffect->node()->setActive(false);
    EffectColor.clear();
    // Forgetting the drawn code too makes onFrame draw the frame again even if the next piece has
    // the same quality.
    shownColor.clear();
}

void AttributeButton::HideTexture()
{
    BuiTexture->node()->setActive(false);
    SetLabelTipActive(true);
    EffectColor.clear();
}

void AttributeButton::SetLabelTipActive(bool isActive)
{
    if (positionName)
        positionName->setActive(isActive);
}

void AttributeButton::OnClick()
{
    if (Target)
        Target->send(ClickMessage, Ref(this));
}
