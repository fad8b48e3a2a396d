#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity {
struct C2S_ButtonClick;
struct NotifyPanelInfo;
}

namespace sandbox {

inline constexpr int32_t activityWindow = 61;  // the window that all replies about activities name

// The states of a goal that the local world uses. game/activities/window/activity_state.cpp knows
// all of them.
namespace GoalState {
inline constexpr int32_t notYet = 0, toClaim = 1, claimed = 2, recharge = 3, notReached = 4;
inline constexpr int32_t lacksGoods = 7, toExchange = 8, exchanged = 9;
}

// An activity that the server invents. Its page, and what a press there does, belong to the feature
// that adds it.
struct Activity {
    using Page = Ref<GameActivity::NotifyPanelInfo>;

    int32_t id = 0;
    // The function whose window has a button for the activity, or 0 if it has a panel of its own.
    int32_t group = 0;
    Text name, picture;
    std::function<Page(Session&)> page;  // without its id, which ActivityServer fills in
    std::function<void(Session&, int32_t goal)> press;  // Goal 0 is the page's own button.
};

// Answers the client's requests about activities. A feature adds its activity by id:
//
//   part<ActivityServer>().add({.id = 20065, .page = ..., .press = ...});     // in onOpen
class ActivityServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onTick(double seconds) override;

    void add(Activity activity);
    // Sends the page again, after a change of more than its states.
    void tellPage(Session& session, int32_t id) const;
    static void tellState(Session& session, int32_t goal, int32_t state);

private:
    void list(Session& session, const Text& group);
    void open(Session& session, const Text& id);
    void press(Session& session, const GameActivity::C2S_ButtonClick& click);
    void tellRedPoints(Session& session) const;
    Activity::Page pageOf(Session& session, int32_t id) const;  // null for an unknown activity

    std::map<int32_t, Activity> activities_;
    double sinceLook_ = 0;  // seconds since the last look at the red points
};

}
