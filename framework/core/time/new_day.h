#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// Tells of each midnight by the server's clock. An open page that shows what there is today then
// repeats its opening request:
//
//   listen(NewDay::begins, &TreasureHunt::Ask);
class NewDay : public Component {
public:
    static constexpr char begins[] = "NewDay_Begins";

protected:
    void onStart() override;

private:
    Routine watch() const;
};

// Sends it now, and again on each new day that begins while the page is there.
void requestEachDay(const Ref<Component>& page, std::function<void()> request);

// Stands beside the view that has called it.
class DailyRequest : public Component, public Listener {
public:
    std::function<void()> send;

protected:
    void onCreate() override;

private:
    void repeat();
};
