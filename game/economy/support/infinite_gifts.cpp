/*
 * Keeps a list of the active gifts, followed by the first inactive one, and shows one of them at a
 * time. A full list from the server rebuilds it, and a single update replaces one gift and may add
 * its successor. The arrows, the claim and the activation all start from the gift at page, and a
 * page below zero means that there is no gift to act on.
 */
#include "economy/support/infinite_gifts.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/time/new_day.h"
#include "economy/support/support_pavilion.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/InfiniteResourse.h"
#include "tables/InfiniteResourseDB.h"
#include "tables/RechargeGradeDB.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"

using InfiniteResourse::PanelInfo;
using LogicLibrary::SupportResourceGePanelLogic;

// Carries the id alone. The other fields keep the defaults of a new message.
static Ref<PanelInfo> inactiveGift(int32_t id)
{
    const auto gift = make<PanelInfo>();
    gift->nId = id;
    return gift;
}

void InfiniteResoursePanelData::onCreate()
{
    listen(SupportResourceGePanelLogic::InfiniteResoursePanel_OpenPanel,
           &InfiniteResoursePanelData::InitPanelShow);
    listen(SupportResourceGePanelLogic::InfiniteResoursePanel_UpdateSiglePanel,
           &InfiniteResoursePanelData::UpdateSiglePanel);
    requestEachDay(this, [] {
        ModelManager::Get<SupportResourceGePanelLogic>()->RequestOpenInfiniteResoursePanel();
    });
}

// The panel begins at the first gift with an award to claim. When a new day begins, it stays at the
// gift that the player is reading.
void InfiniteResoursePanelData::InitPanelShow(const Ref<InfiniteResourse::OpenPanel>& told)
{
    constexpr int32_t toClaim = 1;
    // The id must be read before the list is cleared, as the same page may hold another gift
    // afterwards.
    const int32_t read = page < 0 ? 0 : int32_t(gifts[page]->nId);
    const List<Ref<Gift>> all = told->list.clone();
    all.sort([](const Ref<Gift>& a, const Ref<Gift>& b) { return a->nId < b->nId; });
    gifts.clear();
    // The list ends at the first inactive gift. If 1 and 2 are active and 3 and 4 are not, it
    // holds 1, 2 and 3. An inactive gift whose row has a lock star is reduced to its id.
    for (const Ref<Gift>& gift : all) {
        const Ref<InfiniteResourseDB> row = JsonDB::Get_InfiniteResourseDB(gift->nId);
        const bool isKnown = gift->bActive || row->_lock_star == 0;
        gifts.add(isKnown ? gift : inactiveGift(gift->nId));
        if (!gift->bActive)
            break;
    }
    if (const int32_t at = pageOf(read); hasAskedByItself(this) && at >= 0) {
        page = at;
        return SetPanelInfoShow();
    }
    // With states 0, 0, 1 this stops at index 2. With nothing to claim, the first gift is shown.
    int32_t first = 0;
    while (first < gifts.size() && gifts[first]->nGiftState != toClaim)
        ++first;
    turnTo(first < gifts.size() ? first : 0);
}

void InfiniteResoursePanelData::turnTo(int32_t other)
{
    // The arrows pass the neighbouring page unchecked and rely on this test.
    if (other < 0 || other >= gifts.size())
        return;
    page = other;
    SetPanelInfoShow();
    // The text goes back to the top only for a turned page. A redraw after an update keeps the
    // player's place.
    desc_sv->resetPosition();
}

void InfiniteResoursePanelData::SetPanelInfoShow()
{
    const Ref<Gift> gift = gifts[page];
    const Ref<InfiniteResourseDB> row = JsonDB::Get_InfiniteResourseDB(gift->nId);
    title_lbl->setText(row->_title);
    showCommonPicture(middleIcon_tex, row->_iconName);
    tip_lbl->setText(
        Global::GetTip("InfiniteResoursePanel_Tip_1", Global::NumberToCharacter(row->_lock_star)));
    desc_lbl->setText(row->_desc);

    // The offer takes the gift before its price is read for the button. For an active gift it is
    // then set to 0.
    offer.show(gift->nId);
    activeBtn_lbl->setText(isFree() ? Global::GetTip("InfiniteResoursePanel_Tip_2")
                                    : Global::GetTip("InfiniteResoursePanel_Tip_5", offer.price()));
    if (gift->bActive)
        offer.show(0);
    Global::SetGreyRecursively(freeActive_btn, gift->bActive);
    showAward({everyAward_btn, everyAwardRp_spr}, awardOf(gift->nGiftState));
    left_btn->setActive(page > 0);
    right_btn->setActive(page + 1 < gifts.size());
}

// A gift is paid for only if the recharge grades have a row with its id.
bool InfiniteResoursePanelData::isFree() const
{
    return !JsonDB::RechargeGradeDBDict.has(gifts[page]->nId);
}

int32_t InfiniteResoursePanelData::pageOf(int32_t gift) const
{
    for (int32_t at = 0; at < gifts.size(); ++at)
        if (gifts[at]->nId == gift)
            return at;
    return -1;
}

void InfiniteResoursePanelData::UpdateSiglePanel(
    const Ref<InfiniteResourse::UpdateSiglePanel>& told)
{
    // Both slots are told of the answer before any return, so that a reply without a gift counts
    // too.
    activating.answered();
    claiming.answered();
    const int32_t changed = told->node ? pageOf(told->node->nId) : -1;
    if (changed < 0)
        return;
    gifts[changed] = told->node;
    const Ref<InfiniteResourseDB> row = JsonDB::Get_InfiniteResourseDB(told->node->nId);
    // The successor is added once: when 3 becomes active and names 4 as the next, 4 follows unless
    // the list has it already.
    if (told->node->bActive && row->_next_id > 0 && pageOf(row->_next_id) < 0)
        gifts.add(inactiveGift(row->_next_id));
    // Even if another gift changed, the redraw is needed, as a longer list can bring up the right
    // arrow.
    SetPanelInfoShow();
}

void InfiniteResoursePanelData::LeftClick()
{
    turnTo(page - 1);
}

void InfiniteResoursePanelData::RightClick()
{
    turnTo(page + 1);
}

void InfiniteResoursePanelData::FreeActiveClick()
{
    if (page < 0)
        return;
    if (gifts[page]->bActive)
        return Global::Alert("InfiniteResoursePanel_Tip_6", true);
    // A paid gift goes to the offer. A free one is requested without an id, and only if the slot
    // agrees.
    if (!isFree())
        offer.pay();
    else if (activating.ask())
        ModelManager::Get<SupportResourceGePanelLogic>()->RequestGetInfiniteResourseFreeActive();
}

void InfiniteResoursePanelData::EveryAwardClick()
{
    if (page >= 0 && claiming.ask())
        ModelManager::Get<SupportResourceGePanelLogic>()->RequestGetInfiniteResourseEveryAward(
            gifts[page]->nId);
}

void InfiniteResoursePanelData::PreviewAwardClick()
{
    if (page >= 0)
        UIManager::Open("infiniteresoursepreviewawardpanel", int32_t(gifts[page]->nId));
}

void InfiniteResoursePanelData::CloseClick()
{
    UIManager::Close("infiniteresoursepanel");
}

void InfiniteResoursePreviewAwardPanelData::Init(const Value& param)
{
    // An unknown id leaves the grid untouched.
    if (const auto gift = JsonDB::InfiniteResourseDBDict.get(numberIn(param)))
        showRewards(item_grid, gift->_daily_reward);
    item_sv->resetPosition();
}

void InfiniteResoursePreviewAwardPanelData::CloseClick()
{
    UIManager::Close("infiniteresoursepreviewawardpanel");
}
