#pragma once

#include "core/model_manager.h"

namespace Misc {
struct Msg_S_C_SystemOpen_Award_State;
struct SystemOpenAwardState;
}

enum class SystemOpenAwardsGetStates { None, CanGet, HasGot };

// Each function brings a reward when the player reaches it. This asks the server which are waiting,
// and claims them.
class FunctionPreviewProxy : public BaseProxy {
public:
    static constexpr char refreshEvent[] = "REFRESH_FUNCTION_PREVIEW_PANEL";  // with all states
    static constexpr int32_t redPoint = 1305;                                 // a reward is waiting

    static void RequestFunctionPreviewInfos();
    static void RequestGetAwards(int32_t configId);

    void RegisterProxy() override;
    void DisposeProxy() override;
    void ReceiveFunctionPreviewInfos(const Ref<Misc::Msg_S_C_SystemOpen_Award_State>& states);
};
