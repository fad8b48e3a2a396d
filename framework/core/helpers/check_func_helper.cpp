/*
 * Small stateless checks on flags, clicks and callbacks; the click time lives with the caller.
 */
#include "core/helpers/check_func_helper.h"

#include "core/time/timers.h"

bool CheckFuncHelper::CheckBinary(int32_t intFlag, int32_t rightPosition)
{
    // The range test comes first to keep the shift within 0 to 31. For 6, positions 2 and 3 are
    // set.
    return rightPosition >= 1 && rightPosition <= 32 && (intFlag >> (rightPosition - 1) & 1);
}

bool CheckFuncHelper::CheckClickTime(float& clickTime)
{
    static constexpr float secondsBetweenClicks = 0.3f;
    const float now = RealTime::time();
    // A refused click leaves clickTime alone: after one at 10.0, 10.2 fails but 10.4 passes.
    if (clickTime > 0 && clickTime + secondsBetweenClicks >= now)
        return false;
    clickTime = now;
    return true;
}

void CheckFuncHelper::SafeCallBack(const Callback<Value, Value>& callback, const Value& retVal,
                                   const Value& param)
{
    if (retVal && ShouldCallbackBeCalled(callback))
        callback(retVal, param);
}

bool CheckFuncHelper::ShouldCallbackBeCalled(const Callback<Value, Value>& callback)
{
    return callback.live();
}

bool CheckFuncHelper::ShouldParamNotBeDestroyed(const Value& param)
{
    return param.kind() != Kind::Reference || param.is<Ref<Object>>();
}
