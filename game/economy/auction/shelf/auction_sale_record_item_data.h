#pragma once

#include "core/custom_behavior.h"
#include "messages/ConsignmentAuction.h"

namespace engine {
class Label;
}

// A line of the sale records. It tells what became of one good.
class AuctionSaleRecordItemData : public CustomBehavior {
public:
    void InitData(const Ref<ConsignmentAuction::SCMsg_Event>& record);

    Ref<Label> mNameLab, mResultLab, mMoneyLab;
    Ref<Node> mMoneyIcon;
};
