#pragma once

#include "core/model_manager.h"

namespace SupporResPavilion {
struct ItemNode;
}

// A row of the resource-support pavilion, so far only what it sells.
class SupportResourceGeItemData : public Component {
public:
    int32_t GetSelfId() const;                                 // of supporResPavilionDB
    Ref<SupporResPavilion::ItemNode> GetSelfItemNode() const;  // none before the first purchase

    int32_t selfId = 0;
    Ref<SupporResPavilion::ItemNode> selfItemNode;
};

namespace LogicLibrary {

class SupportResourceGePanelLogic : public ModelBase {
public:
    void RequestBuyItem(int32_t id, int32_t buyNum);
};

}
