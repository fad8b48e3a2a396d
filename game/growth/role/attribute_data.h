#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"

class AttributeRow;
class PubPlayerShowData;

// The page 战斗属性, which lists the hero's fight attributes.
class AttributeData : public CustomBehavior {
public:
    void OnClickAttributeTip();

    Ref<Grid> attribute_grid;
    Ref<AttributeRow> attribute_pref;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void UpdateAttribute();

    Ref<PubPlayerShowData> playerShowData;
};
