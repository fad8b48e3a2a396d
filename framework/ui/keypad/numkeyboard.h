#pragma once

#include "ui/panels/view_logic.h"

// A keypad beside the field of a count. The event NUM_KEY_BOARD opens it, and its opener hears the
// count after each key, as "Numkeyboard_CompleteEnter". The keys of a real keyboard work too.
class NumkeyboardData : public CustomBehavior {
public:
    // The parameter is a map with any of "max", "min", "default", "depth", "sortingOrder",
    // "outMaxTips", "outMinTips", and "pos", the place of the count's field in the world.
    void Init(const Value& param) override;

    void Zero_Click();
    void One_Click();
    void Two_Click();
    void Three_Click();
    void Four_Click();
    void Five_Click();
    void Six_Click();
    void Seven_Click();
    void Eight_Click();
    void Nine_Click();
    void Delet_Click();
    void Enter_Click();
    void Beside_Click();

protected:
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class NumkeyboardLogic : public ViewLogic<NumkeyboardData> {
public:
    NumkeyboardLogic();

    void BQUIInit(const ValueMap& options);
    void InputNum(const Text& digit);
    void Delet_Click();
    void Enter_Click();
    void Beside_Click();
    void OnDestroy(const Ref<NumkeyboardData>& view);

protected:
    void bind() override;

private:
    template<char digit>
    void digitClick();
    void Delet();
    bool isTooLow() const;
    void tellMinimum() const;
    void report(bool atOnce = true) const;

    int32_t mMinNum = 0;  // 0: no minimum
    int32_t maxNum = 99;
    // The notice for a count above the maximum. Without it the opener hears
    // "Numkeyboard_MaxInputAlert".
    Text mOutMaxTips;
    // The notice for a count below the minimum, which then becomes the minimum. Without it the
    // player is only told the minimum.
    Text mOutMinTips;
    bool FirstInput = true;  // the next digit replaces the count
    int32_t totoalInputNum = 0;
};

}
