#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

namespace Zdfb {
struct IconFlag;
}

// A button beside the map that calls players into the team. The server offers it in team dungeons.
class ZuDuiYaoQingData : public BQBaseData {
public:
    void Button_Click();

    Ref<Node> mLoge;
    Ref<Label> mTimeDown;  // seconds until the next call; empty while the button is ready

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class ZuDuiYaoQingLogic : public ViewLogic<ZuDuiYaoQingData> {
public:
    ZuDuiYaoQingLogic();

    void Button_Click();

    int32_t mCDTime = 15;  // seconds between two calls
    RoutineHandle Temp;

private:
    void bind() override;
    void offer(const Ref<Zdfb::IconFlag>& flag);
    void withdraw();
};

}
