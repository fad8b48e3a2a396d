#pragma once

#include "engine/names.h"

// An empty slot of the bag, the depot or a similar grid. The items lie above the slots.
class BagNullItemData : public Component {
public:
    void SetData(bool isOfBag);
    void ShowLock(bool show);
    void OnBgClick();

    Ref<Node> lock_go;
    bool isBagOrDepot = true;
};
