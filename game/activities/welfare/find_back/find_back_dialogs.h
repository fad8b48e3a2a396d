#pragma once

#include "activities/welfare/find_back/find_back_page.h"
#include "items/cells/item_cells.h"

// What one missed activity brings back in that way, all times together.
Rewards findBackRewards(const ActivitywindowDB& activity,
                        const Activitywindow::FindBackData& missed, FindBackWay way);

// Finds all missed activities back at once, in the way that was chosen for it.
class ReBackPanelData : public CustomBehavior {
public:
    void choose(FindBackWay way, int64_t price, const FindBackTally& tally);
    FindBackWay way() const { return mShowType; }  // none while it is closed
    void QueDing();
    void Colse();

    // For scripts: the looks of the way that was chosen.
    void ChangeButton();
    void ChangeFont();

    // The four places for what it brings in all; scripts may fill them, too.
    void ShowData(int32_t id, int64_t num);
    void HideData();
    void CreateGood(const Map<Text, int64_t>& goods);  // instead of the server's

    Ref<Label> title, way_lbl, need_label;
    Ref<Sprite> icon;
    List<Ref<Node>> mResourceList;
    List<Ref<Sprite>> mIconList;
    List<Ref<Label>> reBackDataList;
    Ref<Grid> GoodsParent;

protected:
    void onCreate() override;

private:
    void askForGoods();
    void SetData(const Ref<Activitywindow::FindBackAward>& award);

    FindBackWay mShowType = FindBackWay::None;
    int32_t mResourceNum = 0;
    FindBackWay askedWay = FindBackWay::None;
    RoutineSlot asking;  // also while it is closed, since the answer still comes
};

// Finds one back. Without a way it offers all three, and the price before one that costs something.
class BackItemData : public CustomBehavior {
public:
    void SetData(const Ref<ActivitywindowDB>& activity,
                 const Ref<Activitywindow::FindBackData>& missed, FindBackWay way);
    bool asksAbout(int32_t activity) const;
    FindBackWay way() const { return way_; }
    void OK_Click();
    void Free_Click();
    void Gold_Click();
    void Diamonds_Click();
    void Colse();

    Ref<Label> title, jinB;
    Ref<Grid> iconGird;
    Ref<Node> OK_Btn, ways_go;

private:
    void Button_Click(const Text& kind);  // "0" free, "1" gold, "2" diamonds
    void findBack(FindBackWay way);
    void offer(FindBackWay way);

    int32_t id = 0;
    Ref<ActivitywindowDB> activity_;
    Ref<Activitywindow::FindBackData> missed_;
    FindBackWay way_ = FindBackWay::None;
};
