#pragma once

#include "items/cells/held/swipe.h"
#include "ui/panels/view_logic.h"

namespace bagdepotsystem {
struct bagslotcost;
}
namespace engine {
class Label;
}

// A slot of the bag or the depot, which finds its own place on pages of twenty slots. A tap on a
// locked slot offers to open it.
class BagDepotItemBGData : public BQBaseData {
public:
    void InitPos(int32_t pos, bool isSell);
    void ExtendPos();
    void DragStart();
    void DragEnd();

    Ref<Node> mLockObj, mLockTip, mEffect;
    Ref<Label> StateLabel;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class BagDepotItemBGLogic : public ViewLogic<BagDepotItemBGData> {
public:
    BagDepotItemBGLogic();

    void InitPos(const ValueMap& place);
    void SetPos();
    void CheckLock();
    void ExtendPos();
    void unLocked();
    void DragStart();
    void DragEnd();
    void OnDestroy();

    int32_t mPostion = std::numeric_limits<int32_t>::max();
    bool isSell = false;  // the slot belongs to the page for decomposing, beside the bag
    bool isLocked = false;

private:
    void bind() override;
    void checkBagSlot();
    void offer(const Ref<bagdepotsystem::bagslotcost>& cost);
    bool isOfBag() const;
    bool isOfDepot() const;

    Swipe swipe;
};

}
