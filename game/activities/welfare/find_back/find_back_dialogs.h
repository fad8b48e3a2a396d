#pragma once

#include "activities/welfare/find_back/find_back_page.h"
#include "items/cells/item_cells.h"

// Returns what one missed activity brings back in this way. The server lists that for all missed
// times together; if it doesn't, the table's rewards are returned.
Rewards findBackRewards(const ActivitywindowDB& activity,
                        const Activitywindow::FindBackData& missed, FindBackWay way);

// The dialog that brings back all missed activities at once, in the way that the player has chosen.
class ReBackPanelData : public CustomBehavior {
public:
    void choose(FindBackWay way, int64_t price, const FindBackTally& tally);
    FindBackWay way() const { return mShowType; }  // None while the dialog is closed
    void QueDing();
    void Colse();

    // Both are empty. Scripts replace them to give each way its own look.
    void ChangeButton();
    void ChangeFont();

    // These show and clear the four sums of resources. Scripts may use them, too.
    void ShowData(int32_t id, int64_t num);
    void HideData();
    void CreateGood(const Map<Text, int64_t>& goods);  // shows these goods instead of the server's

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
    RoutineSlot asking;  // without an owner, so that it also waits while the dialog is closed
};

// The dialog that brings back one missed activity. Without a way it offers all three. A way that
// costs something shows its price first.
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
    void offer(FindBackWay way);

    int32_t id = 0;
    Ref<ActivitywindowDB> activity_;
    Ref<Activitywindow::FindBackData> missed_;
    FindBackWay way_ = FindBackWay::None;
};
