#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace DragonGod {
struct DragonGodData;
}
class AttributeRow;
struct DragonGodBallSuitDB;

// The dialog 龙珠套装. It shows what nine worn balls give together, which depends on the phase of
// the poorest one.
class DragonGodSuitPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // `param` is a DragonGod::DragonGodData
    void ClosePanel();

    Ref<Node> curDesc_go, incomplete_go, next_go, maxLvTipLabel_go;
    Ref<Label> curTitle_lbl, nextTitle_lbl, nextCondition_lbl;
    Ref<Grid> cur_grid, next_grid;
    Ref<AttributeRow> attribute_pref;

private:
    using God = Ref<DragonGod::DragonGodData>;

    void SetCurTltle();
    void SetNextTitle();
    Ref<DragonGodBallSuitDB> suit() const;  // of the phase that the god's balls have reached

    God god;
};
