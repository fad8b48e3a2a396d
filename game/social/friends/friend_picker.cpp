/*
 * Runs the picker that puts emoticons, bag items and pets into the friend chat's input. Opening it
 * or pressing a tab leads to ChangeSmalieType, which shows one page and fills it afresh. The bag
 * is split further into pages of 24 items, and CreateBagItem keeps mNowBagPage and BagSumPage for
 * the paging buttons.
 */
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/platform/input.h"
#include "engine/widgets/events.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "social/friends/friend_data.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"

static constexpr int32_t itemsOnPickerPage = 24;

void FriendData::OpenSmilePanel()
{
    mSmilepanel->setActive(!mSmilepanel->active());
    if (mSmilepanel->active())
        ChangeSmalieType("0");
}

// Closes the picker when the player presses anything else.
void FriendData::onFrame()
{
    if (!mSmilepanel->active() || !Input::buttonDown(0))
        return;
    const Ref<Node> pressed = Ui::nodeAt(Input::pointer());
    // Walks up from the pressed node, so a press on any child of these two nodes counts as inside
    // and leaves the picker open.
    for (Ref<Node> at = pressed; at; at = at->parent())
        if (at == mSmilepanel || at == mBiaoqing_KuangCol)
            return;
    // A press that hits no node at all also leaves it open.
    mSmilepanel->setActive(!pressed);
}

void FriendData::pickerTabClick(const Ref<Node>& tab)
{
    ChangeSmalieType(std::to_string(tab->index()));
}

void FriendData::ChangeSmalieType(const Text& page)
{
    // The values are positions in pickerPages and indexes of the tab nodes, so all three must keep
    // the same order. The second tab has index 1, arrives as "1" and opens Bag.
    enum { Emoticons, Bag, Pets };
    const int32_t chosen = BQUtil::ParseInt(page);
    for (int32_t tab = 0; tab < pickerPages.size(); ++tab)
        pickerPages[tab]->setActive(tab == chosen);
    markTabs(Smile_Button_Effect, chosen);
    if (chosen == Emoticons)
        ChatBiaoQingItemData::fill(mBiaoQingItemParent, mBiaoQingItem,
                                   ChatBiaoQingItemData::FriendChat);
    else if (chosen == Bag)
        CreateBagItem(0);
    else if (chosen == Pets) {
        ChatSlaveData::fill(mSlaveParent, mSlaveItem, ChatSlaveData::FriendChat);
        mNoSlaveTitle->setActive(shownRows<ChatSlaveData>(mSlaveParent).empty());
    }
}

void FriendData::CreateBagItem(int32_t page)
{
    const List<Ref<InterMsg::InterItem>> bag = Global::mInterClient->BagItemDic.values(), shown;
    // With 50 items, page 2 runs from 48 to min(50, 72), which gives two rows.
    for (int32_t i = page * itemsOnPickerPage;
         i < std::min(bag.size(), (page + 1) * itemsOnPickerPage); ++i)
        shown.add(bag[i]);
    ChatBagItemData::fill(mBagParent, mBagItem, shown, ChatBagItemData::FriendChat);

    mNowBagPage = page;
    // Rounds up: 50 items give 73 / 24 = 3 pages. An empty bag gives 0, which the label shows as
    // "1/1" and which makes turnBagTo refuse every page.
    BagSumPage = (bag.size() + itemsOnPickerPage - 1) / itemsOnPickerPage;
    bagPage_lbl->setText(std::to_string(page + 1) + "/" + std::to_string(std::max(BagSumPage, 1)));
}

void FriendData::PageUp()
{
    turnBagTo(mNowBagPage - 1);
}

void FriendData::PageDown()
{
    turnBagTo(mNowBagPage + 1);
}

void FriendData::turnBagTo(int32_t page)
{
    if (page >= 0 && page < BagSumPage)
        CreateBagItem(page);
}

void FriendData::GetBiaoQingName(const Text& code)
{
    ChatBiaoQingItemData::append(*mInput, code);
}

void FriendData::GetBagOrZhanChongName(const ValueList& choice)
{
    mInput->setValue(picked.pick(choice, mInput->value()));
}
