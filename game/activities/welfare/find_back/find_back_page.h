#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace Activitywindow {
struct FindBackAward;
struct FindBackData;
struct FindBack_panel;
}
namespace engine {
class Grid;
class Label;
class Sprite;
}
class BackItemData;
class ReBackPanelData;
struct ActivitywindowDB;

// How missed rewards are paid for, by the server's numbers. More money brings more of them back.
enum class FindBackWay : int32_t { None, Free, Gold, Diamonds };

// How much one way brings back in all of the four resources, by item type.
struct FindBackTally {
    std::map<int32_t, int64_t> amounts;

    void add(const Text& resources, int32_t times);  // "19001#1000|19011#20"
};

// The row of an activity that the player has missed.
class TaskZhaoHuiItemData : public CustomBehavior {
public:
    void GetData(const Ref<ActivitywindowDB>& activity,
                 const Ref<Activitywindow::FindBackData>& missed);
    // For scripts. Shows the rewards that the table has for the activity.
    void SetShowItem(int32_t id, const Ref<ActivitywindowDB>& activity);
    void ZhaoHui();  // asks for the way
    void Gold_Click();
    void Diamonds_Click();

    Ref<Label> ConName, times_lbl, ylLab, xyLab;
    Ref<Grid> mGetBack_Parant;

private:
    void ReBack_click(const Text& kind);  // "1" gold, "2" diamonds, else it asks for the way
    void offer(FindBackWay way);

    Ref<ActivitywindowDB> activity_;
    Ref<Activitywindow::FindBackData> missed_;
};

// The page 资源找回, which brings back the rewards of missed activities, one by one or all at once.
class ZhaoHuiPanelData : public CustomBehavior {
public:
    void Ask();
    void Free_Click();
    void Gold_Click();
    void Diamonds_Click();

    Ref<Node> wuZhaoHui, zhaoHui;  // shown without missed activities, and with some
    Ref<TaskZhaoHuiItemData> row_pref;
    Ref<Grid> m_ItemGrid;
    Ref<Label> yl_lbl, xy_lbl;         // prices for all, in gold and in diamonds
    Ref<ReBackPanelData> ReBackPanel;  // the dialog for all
    Ref<BackItemData> backItem;        // the dialog for one

protected:
    void onCreate() override;

private:
    using Missed = std::pair<Ref<ActivitywindowDB>, Ref<Activitywindow::FindBackData>>;

    void ShowList(const Ref<Activitywindow::FindBack_panel>& list);
    void renewQuestions(const List<Missed>& missed);
    void findAll(FindBackWay way);

    std::map<FindBackWay, FindBackTally> tallies;
    int64_t mAll_gold = 0, mAll_diamond = 0;
};
