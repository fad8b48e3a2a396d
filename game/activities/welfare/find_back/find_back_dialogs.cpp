#include "activities/welfare/find_back/find_back_dialogs.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/quick_taps.h"
#include "engine/widgets/widget.h"
#include "messages/Activitywindow.h"
#include "net/inter_client.h"
#include "tables/ActivitywindowDB.h"

using namespace Activitywindow;

namespace {

// The keys of the texts for one way: a caption and a sentence with the price, first for all missed
// activities, then for one.
struct WayWords {
    const char *allCaption, *all, *oneCaption, *one;
    const char* money;  // the picture of the currency
};

// In the order of FindBackWay.
constexpr WayWords wayWords[] = {
    {},
    {"", "TIP_REBACK_TITLE_TIPS1", "", "", ""},
    {"R_B_P_L_10971", "TIP_REBACK_TITLE_TIPS2", "T_Z_H_I_3", "B_I_L_10968", "19011"},
    {"R_B_P_L_10972", "TIP_REBACK_TITLE_TIPS3", "T_Z_H_I_4", "B_I_L_10970", "19008"},
};

const WayWords& wordsFor(FindBackWay way)
{
    return wayWords[int32_t(way)];
}

Text captionOrUsual(const char* key)
{
    return key && *key ? Global::GetTip(key) : "资源找回";
}

Rewards pairUp(const List<int32_t>& items, const List<double>& counts)
{
    Rewards rewards;
    for (int32_t at = 0; at < std::min(items.size(), counts.size()); ++at)
        rewards.entries.push_back({items[at], int64_t(counts[at])});
    return rewards;
}

}

Rewards findBackRewards(const ActivitywindowDB& activity, const FindBackData& missed,
                        FindBackWay way)
{
    constexpr int32_t listsItself = 1;
    const bool isAll = way == FindBackWay::Diamonds;
    if (missed.nFlag != listsItself)
        return Global::ParseAwardMsg(isAll ? activity._front_perc_100_resource
                                           : activity._front_perc_70_resource);
    return isAll ? pairUp(missed.nItemId_ten, missed.nCount_ten)
                 : pairUp(missed.nItemId_seven, missed.nCount_seven);
}

void ReBackPanelData::onCreate()
{
    listen(5, 3, &ReBackPanelData::SetData);
}

// Opens the dialog for all missed activities, and asks the server for the price and the goods.
void ReBackPanelData::choose(FindBackWay way, int64_t price, const FindBackTally& tally)
{
    const WayWords& words = wordsFor(way);
    mShowType = way;
    ChangeButton();
    ChangeFont();
    node()->setActive(true);
    title->setText(captionOrUsual(words.allCaption));
    way_lbl->setText(Global::GetTip(words.all, std::to_string(price)));
    icon->node()->parent()->setActive(way != FindBackWay::Free);
    icon->setSpriteName(words.money);
    need_label->setText(StringHelper::GetMoneyShortNum(price));
    showRewards(GoodsParent, {});
    HideData();
    for (const auto& [type, amount] : tally.amounts)
        ShowData(type, amount);
    if (!asking.running())
        askForGoods();
}

void ReBackPanelData::ChangeButton() {}

void ReBackPanelData::ChangeFont() {}

// An answer doesn't say which way it is about. So a new question waits for the answer to the last
// one, but not for long, since some answers get lost.
void ReBackPanelData::askForGoods()
{
    constexpr double patience = 2;
    askedWay = mShowType;
    if (askedWay == FindBackWay::None)
        return;
    Global::mInterClient->LuaMsg("activitywindow", 400, std::to_string(int32_t(askedWay)));
    asking.after(patience, {this, &ReBackPanelData::askForGoods});
}

void ReBackPanelData::SetData(const Ref<FindBackAward>& award)
{
    asking.stop();
    if (askedWay != mShowType)
        return askForGoods();
    if (mShowType == FindBackWay::None)
        return;
    need_label->setText(StringHelper::GetMoneyShortNum(award->nNeedMoney));
    showRewards(GoodsParent, pairUp(award->nItemId, award->nCount));
}

void ReBackPanelData::QueDing()
{
    constexpr int32_t confirms = 10;
    if (mShowType != FindBackWay::None)
        Global::mInterClient->LuaMsg("activitywindow", 400,
                                     std::to_string(int32_t(mShowType) * confirms));
    Colse();
}

void ReBackPanelData::Colse()
{
    mShowType = FindBackWay::None;
    node()->setActive(false);
}

void ReBackPanelData::ShowData(int32_t id, int64_t num)
{
    if (mResourceNum >= mResourceList.size())
        return;
    const int32_t place = mResourceNum++;
    mIconList[place]->setSpriteName(std::to_string(id));
    reBackDataList[place]->setText(StringHelper::GetMoneyShortNum(num));
    mResourceList[place]->setActive(true);
}

void ReBackPanelData::HideData()
{
    mResourceNum = 0;
    for (const Ref<Node>& place : mResourceList)
        place->setActive(false);
}

void ReBackPanelData::CreateGood(const Map<Text, int64_t>& goods)
{
    Rewards rewards;
    for (const auto& [type, count, _] : goods)
        rewards.entries.push_back({BQUtil::ParseInt(type), count});
    showRewards(GoodsParent, rewards);
}

void BackItemData::SetData(const Ref<ActivitywindowDB>& activity, const Ref<FindBackData>& missed,
                           FindBackWay way)
{
    id = activity->_id;
    activity_ = activity;
    missed_ = missed;
    way_ = way;
    node()->setActive(true);
    const int64_t price =
        int64_t(missed->nUnDoneNum) *
        (way == FindBackWay::Gold ? activity->_need_gold : activity->_need_diamond);
    title->setText(captionOrUsual(wordsFor(way).oneCaption));
    jinB->setText(way == FindBackWay::None
                      ? Text(activity->_name)
                      : Global::GetTip(wordsFor(way).one, std::to_string(price)));
    // Each of the three ways brings other rewards, so without a way none are shown.
    showRewards(iconGird,
                way == FindBackWay::None ? Rewards() : findBackRewards(*activity, *missed, way));
    OK_Btn->setActive(way != FindBackWay::None);
    ways_go->setActive(way == FindBackWay::None);
}

bool BackItemData::asksAbout(int32_t activity) const
{
    return node()->active() && id == activity;
}

void BackItemData::OK_Click()
{
    Button_Click(std::to_string(int32_t(way_) - 1));
}

void BackItemData::Free_Click()
{
    Button_Click("0");
}

void BackItemData::Gold_Click()
{
    offer(FindBackWay::Gold);
}

void BackItemData::Diamonds_Click()
{
    offer(FindBackWay::Diamonds);
}

// The button that pays appears where the tapped one was, and a double tap must not reach it.
void BackItemData::offer(FindBackWay way)
{
    if (!activity_)
        return;
    Ui::refuseQuickTaps();
    SetData(activity_, missed_, way);
}

// No second tap can repeat the request, because the first one closes the dialog.
void BackItemData::Button_Click(const Text& kind)
{
    const int32_t way = BQUtil::ParseInt(kind) + 1;
    Global::mInterClient->LuaMsg("activitywindow", 200, std::to_string(id * 10 + way));
    Colse();
    MsgDispatch::SendMsg(LocalMsgType::ZHAOHUI_REPOSITION);  // for scripts that add to the page
}

void BackItemData::Colse()
{
    node()->setActive(false);
}
