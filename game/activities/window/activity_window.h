#pragma once

#include "activities/window/activity_button.h"
#include "activities/window/activity_goal.h"
#include "core/time/answer_slot.h"

namespace GameActivity {
struct NotifyActivityChange;
struct NotifyActivityInfo;
struct NotifyActivitybt;
struct NotifyPanelInfo;
}
namespace SServerGiftSpace {
struct ActivityTotalInfo;
struct ActivitybtList;
}
namespace engine {
class Grid;
class ScrollView;
class TextureWidget;
}

// Where the free reward of one activity lies, whose picture leaves room elsewhere.
struct ZeroBuyItemPos : Object {
    int32_t actId = 0;
    Vec3 Pos;
};

// The window for all activities that the server invents. It says which there are, which layout the
// page of each has, what can be won, and what state each goal is in.
class HuoDongCtrlData : public CustomBehavior {
public:
    using Goal = ActivityGoal::Goal;
    static constexpr int32_t recharge = 1108, shop = 1026;  // functions that a page leads to

    void Init(const Value& param) override;  // the function whose activities these are, as text
    void TopButton_Click();                  // the claim of a page with a single reward
    void LeadOn_Click();                     // to what an activity is about, or to its ranking
    void OnClickHelpBtn();
    void Close_Click();

    void claim(const Goal& goal);
    void leaveFor(int32_t function);

    // The activities, whose buttons stand in a zigzag.
    Ref<ScrollView> BTScroll;
    Ref<ActivityButton> BTBlueprint;
    float btnLeftStartPosX = 20, btnLeftStartPosY = 250;
    int32_t btnLeftOffsetPosX = 70, btnLeftOffsetPosY = 100;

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
    Ref<Grid> SpecialObj;  // what the reward consists of
    Ref<Node> zeroCost;    // only where it costs nothing
    Ref<Sprite> topBT, got;
    Ref<Node> topRedPoint;
    List<Ref<ZeroBuyItemPos>> zeroBuyItemPos;

protected:
    void onCreate() override;

private:
    void CreatLButtons(const Ref<GameActivity::NotifyActivitybt>& activities);
    void ChangeLeftBtnSelectBg();
    Ref<GameActivity::NotifybtInfo> activity(int32_t id) const;

    void ShowPanel(const Ref<GameActivity::NotifyPanelInfo>& page);
    void Showother();
    void ShowSpecial();
    void InfoChange(const Ref<GameActivity::NotifyActivityInfo>& head);
    void ShowTime();
    void ShowTopButton();
    void UpdateActiveChange(const Ref<GameActivity::NotifyActivityChange>& change);

    void ShowGifts(const Ref<SServerGiftSpace::ActivitybtList>& gifts);
    void InitPanel(const Ref<SServerGiftSpace::ActivityTotalInfo>& gift);

    int32_t kind() const;  // of the page
    Goal firstGoal() const;

    Ref<GameActivity::NotifyActivitybt> btInfo;
    Ref<GameActivity::NotifyPanelInfo> Info;
    Ref<GameActivity::NotifyActivityInfo> totalInfo;  // the head, also where it has come alone
    Vec3 specialPlace;
    std::map<int32_t, AnswerSlot> claims;  // by the numbers of the goals
    CountdownSlot timeCount{this};
};
