#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"
#include "engine/names.h"

// Tells of each midnight by the server's clock.
class NewDay : public Component {
public:
    static constexpr char begins[] = "NewDay_Begins";

protected:
    void onStart() override;

private:
    Routine watch() const;
};

// How a page asks for what there is today: now, and again on each new day while it is there. Its
// next request takes the place of this one, so the tab that he has chosen last follows the day. A
// page that is hidden at midnight asks when it is seen again, and a tab's page also whenever the
// window above it has closed.
//
//   requestEachDay(this, [wish] { Global::SendLuaMsg("NewGMShop", 101, wish); });
void requestEachDay(const Ref<Component>& page, std::function<void()> request);

// The same again, because a gained level or other news may have changed the answer.
void repeatRequest(const Ref<Component>& page);

// Whether the page has repeated its request by itself, at midnight or as above, and this is the
// answer: that one leaves the player where he reads. Called once for each answer.
bool hasAskedByItself(const Ref<Component>& page);

// Stands beside the page that has called it.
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
    int32_t repetitions_ = 0;  // whose answers are still to come
    bool isDue_ = false;
    RefreshSlot shown_{this, &DailyRequest::catchUp};
};
