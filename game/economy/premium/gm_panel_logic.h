#pragma once

#include "core/model_manager.h"

namespace GMPrivilege {
struct PrivigeBuyDataStu;
}

namespace LogicLibrary {

// Of the premium tier, so far only how many of its tokens may be spent, and what raises that.
class GMPanelLogic : public ModelBase {
public:
    static inline int32_t AlreadyToKen = 0;  // today, still

    Map<int32_t, Ref<GMPrivilege::PrivigeBuyDataStu>> PrivilegeItem_Dic, PartnerItem_Dic;  // packs
};

}
