#pragma once

#include "core/custom_behavior.h"

namespace JingYanFuBen {
struct SaoDang;
}
namespace engine {
class Label;
}

// Wins the experience of missed runs back, in one of three ways. The scripts of the experience
// dungeon show it.
class BackJingYanTipData : public CustomBehavior {
public:
    void SetNum(const List<Ref<JingYanFuBen::SaoDang>>& SaoDangInfo);
    void SaoDang();
    void SaoDang100();
    void SaoDang200();
    void Close();

    List<Ref<Label>> GetNum, ButtonLabelList, RateList;  // by way

private:
    void askFor(int32_t way);
    static void sweep(int32_t way);

    List<Ref<JingYanFuBen::SaoDang>> ways;
};
