#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

// The panel of the fallen hero: he rises where he lies, for a price, or in the city.
class FuHuoData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the killer, as the server names him
    void NowRevival();
    void BackCityRevival();
    void Function_Click(const Ref<Node>& sender);
    void Close();

    Ref<Node> mObj;
    Ref<Label> killName;
    Ref<Sprite> CostType;          // shown if he pays with money
    Ref<TextureWidget> fuhuoType;  // shown if he pays with a pill
    Ref<Label> fuhuoNum, countdownFont;
    List<Ref<Node>> allFunction;  // each node is named after the function that it opens

    Callback<Text> LogicBQUIInit;
    Callback<Ref<Node>> LogicFunction_Click;
    DataCallLogic LogicNowRevival, LogicBackCityRevival, LogicClose, LogicOnDestroy;

protected:
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class FuHuoLogic : public ViewLogic<FuHuoData> {
public:
    FuHuoLogic();

    void BQUIInit(const Text& killer);
    void NowRevival();
    void BackCityRevival();
    void Function_Click(const Ref<Node>& sender);
    void Close();
    void LogicOnDestroy();

private:
    void bind() override;
    void markChosen(const Ref<Node>& chosen);
    void showCost();
    void showKiller(const Text& killer);
    void showTime(int32_t left);

    CountdownSlot mTime{this};
    DeedSlot rising;
};

}
