/*
 * Lets the player pick a material for the talisman at mPosition, mark attributes and ask for the
 * fusion. The members target, material, locked and taken hold the choice, and showMarks redraws
 * the marks and updates the lock's cost when one of them changes. The picker answers through the
 * materialChosen message, and the server's result comes back as RefreshWingRhPanel. Both talismans
 * are snapshots, so they are read again or dropped when the item at their position changes.
 */
#include "growth/talismans/talisman_fusion.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "growth/talismans/refining_logic.h"
#include "growth/talismans/talisman.h"
#include "growth/talismans/talisman_cells.h"
#include "growth/talismans/talisman_picker.h"
#include "growth/wings/wing_cost.h"
#include "messages/Wing.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "tables/SpiritSymbolDB.h"
#include "ui/panels/ui_manager.h"

using Logic = WingLianLingPanelLogic;

// Carries the position of the talisman that the player has chosen as material.
static constexpr const char* materialChosen = "WingLianLingRuHeSelectRefresh";

// The place counts from 0. A row beyond the talisman's attributes is hidden and keeps its old
// content.
void FusedAttribute::show(const LianLingItemData& talisman, int32_t place)
{
    const bool isThere = place < talisman.auxiliary.size();
    node()->setActive(isThere);
    if (!isThere)
        return;
    const LianLingItemData::Attribute& attribute = talisman.auxiliary[place];
    name_lbl->setText(
        Global::GetTip("WingLianLing_Tip_9", Global::GetAttributeName(attribute.code),
                       Global::GetAttributeNum(attribute.code, float(attribute.value))));
    guaIcon_spr->setSpriteName(Logic::guaSprite(attribute.gua, 2));
}

void FusedAttribute::MarkClick()
{
    Global::OpenCloseSound();
    marked();
}

void WingLingFuRhPanelData::onCreate()
{
    listen(materialChosen, &WingLingFuRhPanelData::SelectLingFuRefreshShow);
    listen(Logic::RefreshWingRhPanel, &WingLingFuRhPanelData::OperateBackRefresh);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &WingLingFuRhPanelData::itemChanged);
    // Marks count from 1 because 0 means none, so row 0 reports attribute 1.
    for (int32_t i = 0; i < own.size(); ++i)
        own[i]->marked = {Ref(this), [this, i] { lock(i + 1); }};
    for (int32_t i = 0; i < offered.size(); ++i)
        offered[i]->marked = {Ref(this), [this, i] { take(i + 1); }};
}

// If an item at one of the two positions changes, it may no longer be the talisman that the player
// chose.
void WingLingFuRhPanelData::itemChanged(const ChangedItem& change)
{
    if (material && change.position == material->mPosition)
        forgetMaterial();
    if (change.position == mPosition)
        readTarget();
}

void WingLingFuRhPanelData::readTarget()
{
    target = Logic::GetLianLingItemData(mPosition);
    if (target)
        showTarget();
    else
        ClosePanel();
}

void WingLingFuRhPanelData::Init(const Value& param)
{
    mPosition = numberIn(param);
    readTarget();
    if (!target)
        return;
    showMaterial();
    const Ref<SpiritSymbolDB> kind = target->kind();
    // The first entry is the price of the fusion, the second the extra price of a lock.
    const List<Text> costs = TableText::entries(kind ? kind->_costInfo4 : "");
    if (!costs.empty())
        fusionCost->show(costs[0]);
    if (costs.size() > 1)
        lockCost->show(costs[1]);
}

void WingLingFuRhPanelData::showTarget()
{
    item1->InitShow(target, false);
    for (int32_t i = 0; i < own.size(); ++i)
        own[i]->show(*target, i);
    // A lock outlives a change of the talisman unless its place is gone: with lock 2 and one
    // attribute left, it falls back to none.
    if (locked > target->auxiliary.size())
        locked = 0;
    showMarks();
}

void WingLingFuRhPanelData::showMaterial()
{
    addIconBg_btn->setActive(!material);
    nameItem2_lbl->node()->setActive(!material);
    item2->node()->setActive(bool(material));
    // An empty talisman takes the place of the missing material, so that the offered rows hide
    // themselves.
    const auto shown = material ? material : make<LianLingItemData>();
    for (int32_t i = 0; i < offered.size(); ++i)
        offered[i]->show(*shown, i);
    if (material)
        item2->InitShow(material, false, {this, &WingLingFuRhPanelData::AddIconBgClick});
    // A new material starts with its first attribute taken, or with none if it has no attributes.
    take(shown->auxiliary.empty() ? 0 : 1);
}

void WingLingFuRhPanelData::lock(int32_t attribute)
{
    // A second click on the locked attribute unlocks it, and a click on another one moves the
    // lock. With take there is no such way back: a click can only move that mark.
    locked = locked == attribute ? 0 : attribute;
    showMarks();
}

void WingLingFuRhPanelData::take(int32_t attribute)
{
    taken = attribute;
    showMarks();
}

void WingLingFuRhPanelData::showMarks()
{
    for (int32_t i = 0; i < own.size(); ++i)
        own[i]->mark_btn->setSpriteName(locked == i + 1 ? "img_suo3" : "img_suo4");
    for (int32_t i = 0; i < offered.size(); ++i)
        offered[i]->mark_btn->setSpriteName(taken == i + 1 ? "tick" : "none");
    // The lock's cost is set to buying only while an attribute is locked and the fusion's own cost
    // buys what is missing.
    lockCost->setBuying(fusionCost->buysMissing() && locked != 0);
}

void WingLingFuRhPanelData::AddIconBgClick()
{
    WingLingFuSelectPanelData::open(
        mPosition, [](int32_t position) { MsgDispatch::SendMsg(materialChosen, position); });
}

void WingLingFuRhPanelData::SelectLingFuRefreshShow(int32_t position)
{
    // The message carries just a position, so the talisman is read anew. If it's gone, the window
    // shows no material.
    material = Logic::GetLianLingItemData(position);
    showMaterial();
}

void WingLingFuRhPanelData::AutoBuyGouClick()
{
    // AutoBuyClick comes first, since showMarks reads buysMissing from the same cost.
    fusionCost->AutoBuyClick();
    showMarks();
}

void WingLingFuRhPanelData::RongHeClick()
{
    constexpr int32_t fuse = 1;
    if (!target || !material)
        return Global::Alert("WingLianLing_Tip_24", true);
    const auto wish = make<Wing::C_S_SpiritSymbolFusionTransform>();
    wish->nType = fuse;
    wish->nTargetPos = target->mPosition;
    wish->nAssistPos = material->mPosition;
    wish->nAssistSelectAttr = taken;
    wish->nLockAttr = locked;
    wish->bSelectAutoBuy = fusionCost->buysMissing();
    ModelManager::Get<Logic>()->transform(wish);
}

void WingLingFuRhPanelData::OperateBackRefresh(const Ref<Wing::S_C_SpiritSymbolFusionTransform>&)
{
    // The talisman is read again to show its new attributes, and the material is dropped, so the
    // next fusion needs a new choice.
    readTarget();
    forgetMaterial();
}

void WingLingFuRhPanelData::forgetMaterial()
{
    material = nullptr;
    showMaterial();
}

void WingLingFuRhPanelData::HelpClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(247);
}

void WingLingFuRhPanelData::ClosePanel()
{
    UIManager::Close("winglingfurhpanel");
}
