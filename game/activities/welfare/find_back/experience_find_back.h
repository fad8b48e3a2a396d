#pragma once

#include "core/custom_behavior.h"

namespace JingYanFuBen {
struct SaoDang;
}
namespace engine {
class Label;
}

// The dialog that brings back the experience of missed runs in the experience dungeon, in one of
// three ways. Scripts of that dungeon open it.
class BackJingYanTipData : public CustomBehavior {
public:
    void SetNum(const List<Ref<JingYanFuBen::SaoDang>>& SaoDangInfo);
    void SaoDang();
    void SaoDang100();
    void SaoDang200();
    void Close();

    List<Ref<Label>> GetNum, ButtonLabelList, RateList;  // one for each way

private:
    void askFor(int32_t way);
    static void sweep(int32_t way);

    List<Ref<JingYanFuBen::SaoDang>> ways;
};
