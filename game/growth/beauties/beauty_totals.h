#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
}
namespace BeautySystem {
struct S_C_OpenAllData;
}
class AttributeRow;

// The sum of what all beauties give. It asks the server anew each time it is shown.
class BeautyShuXingZongPanel : public BQBaseData {
public:
    void ClosePanel();

    Ref<Label> activateValue_lbl, zhanLiValue_lbl;
    Ref<Grid> attrgrid_grid;
    Ref<AttributeRow> AttItem;

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void Receive_AttrData(const Ref<BeautySystem::S_C_OpenAllData>& totals);
};
