#pragma once

#include "engine/names.h"

// The empty cell that every grid of slots has behind its items.
class BagNullItemData : public Component {
public:
    void SetData(bool isOfBag);
    void ShowLock(bool show);
    void OnBgClick();

    Ref<Node> lock_go;
    bool isBagOrDepot = true;
};
