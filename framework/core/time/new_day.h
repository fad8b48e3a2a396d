#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"
#include "engine/names.h"

// Sends an event at each midnight of the server's clock.
class NewDay : public Component {
public:
    static constexpr char begins[] = "NewDay_Begins";

protected:
    void onStart() override;

private:
    Routine watch() const;
};

// Sends a page's request for what there is today: now, and again on each new day while the page is
// there. The page's next call replaces the request, so the tab that the player has chosen last is
// kept up to date. A page that is hidden at midnight asks when it is shown again. The page of a tab
// also asks whenever a window above it has closed.
//
//   requestEachDay(this, [wish] { Global::SendLuaMsg("NewGMShop", 101, wish); });
void requestEachDay(const Ref<Component>& page, std::function<void()> request);

// Sends the page's request again, because a gained level or other news may have changed the answer.
void repeatRequest(const Ref<Component>& page);

// Whether this answer belongs to a request that was repeated, at midnight or as above. The page
// then stays where the player reads. Call this once for each answer.
bool hasAskedByItself(const Ref<Component>& page);

// The component that keeps the request of a page, on the same node.
class DailyRequest : public Component, public Listener {
public:
    void begin(const Ref<Component>& page, std::function<void()> request);
    void repeat();
    bool takeRepetition();
    bool isOf(const Ref<Component>& page) const { return page_ == page; }

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void newDay();
    void catchUp();
    void send();

    Ref<Component> page_;
    std::function<void()> request_;
    int32_t repetitions_ = 0;  // repeated requests whose answers are still to come
    bool isDue_ = false;
    RefreshSlot shown_{this, &DailyRequest::catchUp};
};
