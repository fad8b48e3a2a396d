/*
 * Declares a dialog that keeps no attributes of its own: what it lists goes straight from the
 * server's reply into the rows.
 */
#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace fashion {
struct S_C_ResFashionActAllAttr;
}
class FashionAllAttrItemData;
class PubPowerData;

// The dialog 总属性, which shows what all of the player's fashion gives together.
class FashionAllAttrPanelData : public CustomBehavior {
public:
    void Close();

    Ref<Node> allPower_tf, pubPower_pref;
    Ref<ScrollView> allAttribute_sv;
    Ref<Grid> allAttribute_grid;
    Ref<FashionAllAttrItemData> fashionAllAttrItem_pref;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void ResFashionActAllAttr(const Ref<fashion::S_C_ResFashionActAllAttr>& sum);

    // Made in onCreate, so it exists before the first reply sets the power.
    Ref<PubPowerData> pubPowerData;
};
