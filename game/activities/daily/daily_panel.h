#pragma once

#include "activities/daily/daily_active_item.h"
#include "activities/daily/daily_item.h"

namespace Activitywindow {
struct DisplayInfo;
struct Display_panel;
struct HuoYueDu;
}
namespace engine {
class Grid;
class ScrollView;
}

class UI3DModel;

// A page of the window 日常: what the player can do today, or the events of the whole server. A
// player who has been active enough opens boxes with rewards.
class DailyPanelData : public CustomBehavior {
public:
    static constexpr int32_t dailyPage = 1093, eventPage = 1095;

    void Init(const Value& param) override;  // takes the function of the page
    void Describe(const Ref<DailyItemData>& row);
    void GoIn(const Ref<DailyItemData>& row);
    void ClickGoIn();  // goes to the activity whose details are shown
    void ClickHideDesPanel();

    // For scripts, which sort events of their own with these.
    int32_t SetCurActivityOpenTime(const Text& timeStr) const;  // "20:30" as minutes, or -1
    int32_t SetSortStateNum(int32_t state, int32_t curActivityOpenTime) const;

    Ref<Label> label_LimitActivity_lbl;
    Ref<ScrollView> leftScroll_sv;
    Ref<Grid> grid_leftParent_grid;
    Ref<DailyItemData> Go_DailyItem;

    Ref<Sprite> sprite_Schedule_spr;  // the bar of the activity points
    Ref<Label> label_Explanation_lbl;
    Ref<Grid> grid_ActiveParent_grid;
    Ref<DailyActiveItemData> Go_DailyActiveItem;

    Ref<Node> Go_DesPanel, rewardWords;
    Ref<ScrollView> DespPanelSV_sv;
    Ref<Label> label_ActivityName_lbl, label_ActivityTime_lbl, label_ActivityDes_lbl;
    Ref<Grid> grid_RewardParent_grid;
    Ref<Sprite> modelParent_spr;

protected:
    void onCreate() override;

private:
    void Ask();
    void OnLevel();
    void InitRewards();
    void InitItems();
    void UpdatePanel(const Ref<Activitywindow::Display_panel>& page);
    void sortDaily(const Ref<Activitywindow::Display_panel>& page);
    void sortEvents(const Ref<Activitywindow::Display_panel>& page);
    void OnSomeActivityData(const Ref<Activitywindow::DisplayInfo>& activity);
    void OnActivePointData(const Ref<Activitywindow::HuoYueDu>& points);
    void OnRedPointFresh();
    void ShowModel(int32_t model);
    void InitGuide();
    void place(const List<Ref<DailyItemData>>& rows) const;
    Ref<DailyItemData> rowOf(int32_t activity) const;

    int32_t UID = dailyPage;
    int32_t activeMaxValue = 100;
    // The id of the activity whose details are shown. Its row isn't kept, because a new level moves
    // the rows.
    int32_t described = 0;
    Ref<DailyItemData> awaitedEvent;  // joined once the server has told which events are open
    bool areEventsTold = false;
    Ref<UI3DModel> ui3DModel;
};
