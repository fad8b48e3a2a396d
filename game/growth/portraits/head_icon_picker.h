#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace headIcon {
struct S_C_ActHeadIconResult;
struct S_C_HeadIconActivateList;
struct S_C_HeadIconRedPoint;
}
class AttributeHeadIcon;
class AttributeHeadIconGrid;

// The panel in which the player chooses his portrait. It shows those that other features give him,
// and those for sale.
class HeadIconPicker : public CustomBehavior {
public:
    void OnClickChangeIcon();  // wears the chosen portrait
    void OnCloseHeadIcon();

    Ref<AttributeHeadIcon> iconBlueprint;
    Ref<AttributeHeadIconGrid> won_grid, bought_grid;
    Ref<Table> groups_table;
    Ref<ScrollView> portraits_sv;

protected:
    void onCreate() override;
    void onStart() override;

private:
    List<Ref<AttributeHeadIcon>> portraits() const;
    void fill(AttributeHeadIcon& portrait, int32_t id);
    void layOut();
    void SetAttributeIconState(const Ref<headIcon::S_C_HeadIconActivateList>& owned);
    void SetAttributeIconRedPoint(const Ref<headIcon::S_C_HeadIconRedPoint>& marked);
    void markBought(const Ref<headIcon::S_C_ActHeadIconResult>& purchase);
    void SelectItem(const ValueMap& choice);
    void select(int32_t id);

    int32_t selectIconId = -1;  // -1: nothing is chosen yet
};
