#pragma once

#include "core/model_manager.h"

namespace headIcon {
struct S_C_ActHeadIconResult;
struct S_C_HeadIconActivateList;
struct S_C_HeadIconRedPoint;
}

namespace LogicLibrary {

// Tells the panels which portraits the player owns, and which of them are new.
class AttributeLogic : public ModelBase {
public:
    static constexpr const char* AttributeIconState = "attribute_SetAttributeIconState";
    static constexpr const char* AttributeIconRedPoint = "attribute_SetAttributeIconRedPoint";

    void SetAttributeIconState(const Ref<headIcon::S_C_HeadIconActivateList>& owned);
    void SetAttributeIconRedPoint(const Ref<headIcon::S_C_HeadIconRedPoint>& marked);
};

// Tells the panels whether the player has bought a portrait.
class AttributeBuyTipLogic : public ModelBase {
public:
    static constexpr const char* AttributeActiveResult = "attribute_GetAttributeActiveResult";

    void SetAttributeIconState(const Ref<headIcon::S_C_ActHeadIconResult>& result);
};

}
