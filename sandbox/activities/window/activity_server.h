#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity {
struct C2S_ButtonClick;
struct NotifyPanelInfo;
}

namespace sandbox {

inline constexpr int32_t activityWindow = 61;  // that replies to activities name

// What the client can make of a goal; game/activities/window/activity_state.cpp has all numbers.
namespace GoalState {
inline constexpr int32_t notYet = 0, toClaim = 1, claimed = 2, recharge = 3, notReached = 4;
inline constexpr int32_t lacksGoods = 7, toExchange = 8, exchanged = 9;
}

// An activity that the server invents. What is on its page, and what a press there does, belongs to
// the feature that adds it.
struct Activity {
    using Page = Ref<GameActivity::NotifyPanelInfo>;

    int32_t id = 0;
    int32_t group =
        0;  // the function whose window has a button for it; 0: it has a panel of its own
    Text name, picture;
    std::function<Page(Session&)> page;                 // its id is filled in
    std::function<void(Session&, int32_t goal)> press;  // 0: the page's own button
};

// Finds them by their ids.
//
//   part<ActivityServer>().add({.id = 20065, .page = ..., .press = ...});     // in onOpen
class ActivityServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onTick(double seconds) override;

    void add(Activity activity);
    void tellPage(Session& session, int32_t id) const;  // again, after a change of more than states
    static void tellState(Session& session, int32_t goal, int32_t state);

private:
    void list(Session& session, const Text& group);
    void open(Session& session, const Text& id);
    void press(Session& session, const GameActivity::C2S_ButtonClick& click);
    void tellRedPoints(Session& session) const;
    Activity::Page pageOf(Session& session, int32_t id) const;  // none for an unknown one

    std::map<int32_t, Activity> activities_;
    double sinceLook_ = 0;  // at the red points
};

}
