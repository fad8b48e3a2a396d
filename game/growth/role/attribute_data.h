#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"

namespace InterMsg {
struct InterGhost;
}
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

namespace AttributeSpace {

// Fills the rows of the page. Scripts also use it for other players.
class AttributeHelper : public Object {
public:
    AttributeHelper() = default;
    explicit AttributeHelper(const Ref<AttributeData>& panel);

    void UpdateAttribute();  // with the hero's own
    void UpdateOtherAttribute(const Ref<InterMsg::InterGhost>& ig);

    Ref<AttributeData> attribute;
};

}
