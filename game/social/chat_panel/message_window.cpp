#include "social/chat_panel/chat_panel_logic.h"

#include "core/global.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "net/chat_history.h"
#include "social/chat_panel/chat_item_data.h"
#include "social/chat_panel/chat_panel_data.h"

namespace LogicLibrary {

static constexpr float firstRowY = 580;

static float topOf(const Ref<ChatItemData>& row)
{
    return row->node()->localPosition().y;
}

void ChatPanelLogic::CreateChatItems()
{
    for (const Ref<ChatItemData>& row : std::exchange(mRows, {}))
        destroy(row->node());
    mCurChannelChatList = chatLinesOf(mNowType);
    const int lines = mCurChannelChatList.size();
    for (int line = std::max(lines - mostRows, 0); line < lines; ++line)
        addRowBelow(mCurChannelChatList[line]);
    follow(true);
}

// Shows a new line, which already stands at the end of the list. If the player reads far above it,
// the rows stay as they are.
void ChatPanelLogic::AddMsgToList(const Ref<ChatItemParam>& line)
{
    constexpr int32_t mostCounted = 999;
    if (mOpenSlide) {
        if (nextPosition() == mCurChannelChatList.size() - 1)
            addRowBelow(line);
        return follow(true);
    }
    newMsgNum = std::min(newMsgNum + 1, mostCounted);
    mData->mMsgNum->node()->parent()->setActive(true);
    mData->mMsgNum->setText(std::to_string(newMsgNum));
    const bool isFarUp = mRows.size() >= mostRows && mData->mScrollBar->value() < 0.4f;
    if (!isFarUp && nextPosition() == mCurChannelChatList.size() - 1) {
        addRowBelow(line);
        mData->mMsgItemList->updateBars();
    }
}

// The rows. Once there are `mostRows` of them, the row at the other end is used for a new line.

Ref<ChatItemData> ChatPanelLogic::CreateMsgItem()
{
    return Global::AddWidget<ChatItemData>(mData->mMsgItemParent, mData->mMsgItem);
}

void ChatPanelLogic::addRowBelow(const Ref<ChatItemParam>& line)
{
    const float top = mRows.empty() ? firstRowY : topOf(mRows.back()) - mRows.back()->height();
    const Ref<ChatItemData> row = mRows.size() < mostRows ? CreateMsgItem() : mRows.front();
    mRows.remove(row);
    mRows.add(row);
    row->GetData(mData, line);
    row->node()->setLocalPosition({0, top});
}

void ChatPanelLogic::addRowAbove(const Ref<ChatItemParam>& line)
{
    const float bottom = topOf(mRows.front());
    const Ref<ChatItemData> row = mRows.size() < mostRows ? CreateMsgItem() : mRows.back();
    mRows.remove(row);
    mRows.insert(0, row);
    row->GetData(mData, line);
    row->node()->setLocalPosition({0, bottom + row->height()});
}

int ChatPanelLogic::positionOf(const ChatItemData& row) const
{
    int position = mCurChannelChatList.size() - 1;
    while (position >= 0 && mCurChannelChatList[position] != row.mCurChatParam)
        --position;
    return position;
}

int ChatPanelLogic::nextPosition() const
{
    return mRows.empty() ? 0 : positionOf(*mRows.back()) + 1;
}

// Near the first or last row, the next lines on that side take the place of the lines at the other
// end.
void ChatPanelLogic::OnDraging()
{
    if (!mData || mRows.size() < mostRows || std::exchange(mUpdateItem, true))
        return;
    const float share = mData->mScrollBar->value();
    const int first = positionOf(*mRows.front()), next = nextPosition();
    const int older = share < 0.1f ? std::min(mOneMaxItemNum, first) : 0;
    const int newer =
        share > 0.9f ? std::min(mOneMaxItemNum, mCurChannelChatList.size() - next) : 0;
    for (int step = 1; step <= older; ++step)
        addRowAbove(mCurChannelChatList[first - step]);
    for (int step = 0; step < newer; ++step)
        addRowBelow(mCurChannelChatList[next + step]);
    if (older > 0 || newer > 0)
        mData->mMsgItemList->updateBars();
    mUpdateItem = false;
}

// Following the newest line.

void ChatPanelLogic::mScrollBarValue()
{
    const bool isAtTheEnd = mData->mScrollBar->value() > 0.97f || mData->mScrollBar->barSize() >= 1;
    if (mOpenSlide && !isAtTheEnd)
        follow(false);
    else if (!mOpenSlide && isAtTheEnd && nextPosition() == mCurChannelChatList.size())
        follow(true);
}

void ChatPanelLogic::listStopped()
{
    if (mData->mMsgItemList->node()->localPosition().y != followedAt)
        mScrollBarValue();
}

void ChatPanelLogic::Slide_Button()
{
    follow(!mOpenSlide);
}

void ChatPanelLogic::Click_NumMsg()
{
    follow(true);
}

void ChatPanelLogic::follow(bool isOn)
{
    if (isOn && nextPosition() < mCurChannelChatList.size())
        return CreateChatItems();
    mOpenSlide = isOn;
    newMsgNum = 0;
    mData->mMsgNum->node()->parent()->setActive(false);
    mData->SliderButton_Label->setText(Global::GetTip(isOn ? "C_P_L_10588" : "C_P_L_10587"));
    mData->SliderButton_Label->node()->setLocalPosition({isOn ? 12.f : -12.f, 0});
    mData->SliderIcon->setLocalPosition({isOn ? -24.f : 24.f, 0});
    if (isOn)
        ChangePanelPosition();
    followedAt = mData->mMsgItemList->node()->localPosition().y;
}

// Places the rows from the top again. Otherwise each new line would stand lower than the last,
// until after hours of talk the positions were too large to be exact.
void ChatPanelLogic::ChangePanelPosition()
{
    float y = firstRowY;
    for (const Ref<ChatItemData>& row : mRows) {
        row->node()->setLocalPosition({0, y});
        y -= row->height();
    }
    mData->mMsgItemList->resetPosition();
}

}
