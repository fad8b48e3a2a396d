#pragma once

#include "activities/window/activity_group.h"

namespace GameActivity {
struct NotifyActivityInfo;
}
namespace SServerGiftSpace {
struct ActivityTotalInfo;
struct ActivitybtList;
}
namespace engine {
class Grid;
}

// The place of the free reward in one activity, whose picture leaves room for it elsewhere.
struct ZeroBuyItemPos : Object {
    int32_t actId = 0;
    Vec3 Pos;
};

// The window for most activities that the server invents. The server says which layout a page has,
// what can be won, and what state each goal is in.
class HuoDongCtrlData : public ActivityGroupData {
public:
    void Init(const Value& param) override;  // takes the function of the group, as text
    void TopButton_Click();                  // the button of a page with a single reward
    void LeadOn_Click();                     // opens what an activity is about, or its ranking
    void OnClickHelpBtn();
    void Close_Click() override;

    // The head of the page.
    Ref<TextureWidget> title_tex;
    Ref<Label> title, timeLabel, otherInfoLabel;
    Ref<Node> help_btn;

    // A page with a list of goals.
    Ref<Node> otherObj;
    Ref<TextureWidget> BigBG;
    Ref<ScrollView> otherPanel;
    Ref<Grid> otherGrid;
    Ref<ActivityGoal> ObjBlueprint, exchangeBlueprint, rankBlueprint;
    Ref<Sprite> leadOn_btn;

    // A page with a single reward.
    Ref<Node> singleObj;
    Ref<TextureWidget> singleBG;
    Ref<Node> special_tf;
    Ref<Grid> SpecialObj;  // what the reward consists of
    Ref<Node> zeroCost;    // shown if the reward costs nothing
    Ref<Sprite> topBT, got;
    Ref<Node> topRedPoint;
    List<Ref<ZeroBuyItemPos>> zeroBuyItemPos;

protected:
    void onCreate() override;
    void showPage(bool isAnother) override;
    void showChange(const GameActivity::NotifyActivityChange& change) override;

private:
    void Showother();
    void ShowSpecial();
    void InfoChange(const Ref<GameActivity::NotifyActivityInfo>& head);
    void ShowTime();
    void ShowTopButton();

    void ShowGifts(const Ref<SServerGiftSpace::ActivitybtList>& gifts);
    void InitPanel(const Ref<SServerGiftSpace::ActivityTotalInfo>& gift);

    int32_t kind() const;  // the layout of the page
    Goal firstGoal() const;

    Ref<GameActivity::NotifyActivityInfo> totalInfo;  // the head, also where it has come alone
    Vec3 specialPlace;
    CountdownSlot timeCount{this};
};
