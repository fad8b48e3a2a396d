#pragma once

#include "activities/window/activity_button.h"
#include "activities/window/activity_goal.h"
#include "core/time/answer_slot.h"

#include <set>

namespace GameActivity {
struct NotifyActivityChange;
struct NotifyActivitybt;
struct NotifyPanelInfo;
}
namespace engine {
class ScrollView;
class TextureWidget;
}

// The base of a window for a group of activities that the server invents. The server sends the list
// of the activities, and the page of the one that the player chooses. What other windows have asked
// for is ignored.
class ActivityGroupData : public CustomBehavior {
public:
    using Goal = ActivityGoal::Goal;

    void choose(const ActivityButton& activity);
    void claim(const Goal& goal);
    void leaveFor(int32_t function);
    virtual void Close_Click() = 0;

    // The buttons of the activities, which may stand in a zigzag.
    Ref<ScrollView> BTScroll;
    Ref<ActivityButton> BTBlueprint;
    float btnLeftStartPosX = 20, btnLeftStartPosY = 250;
    int32_t btnLeftOffsetPosX = 70, btnLeftOffsetPosY = 100;

protected:
    void onCreate() override;
    void askForGroup(const Text& function, const Text& system = "GameActivity");

    void CreatLButtons(const Ref<GameActivity::NotifyActivitybt>& activities);
    void ShowPanel(const Ref<GameActivity::NotifyPanelInfo>& page);
    virtual void showPage(bool isAnother) = 0;  // isAnother: another page than before
    // Shows the new state of a goal.
    virtual void showChange(const GameActivity::NotifyActivityChange& change) = 0;
    virtual Text system() const;  // the system that takes the claims

    Ref<GameActivity::NotifybtInfo> activity(int32_t id) const;
    void showPicture(const Ref<TextureWidget>& widget) const;  // the picture of the page

    Ref<GameActivity::NotifyActivitybt> btInfo;
    Ref<GameActivity::NotifyPanelInfo> Info;
    bool readsOn = false;  // the window has asked for the same page again by itself

private:
    void askAgain();
    void askForShownPage();
    void askFor(const ActivityButton& activity);
    void ChangeLeftBtnSelectBg();
    void UpdateActiveChange(const Ref<GameActivity::NotifyActivityChange>& change);
    void endClaims(int32_t activity);

    static inline int32_t questions = 0;  // how often all windows have asked for a group
    int32_t question = 0;                 // the number of this window's last question
    Text askedFunction, askedSystem;
    int32_t chosen = 0;               // the activity whose tab was tapped last
    std::multiset<int32_t> awaited;   // activities whose pages are on their way
    std::multiset<int32_t> repeated;  // those of them that the player hasn't asked for
    std::map<std::pair<int32_t, int32_t>, DeedSlot> claims;  // by activity and goal
    RoutineSlot claimsEnd{this};
};
