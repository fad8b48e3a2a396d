#pragma once

#include "items/cells/item_param.h"

class RewardItem;

// The common item cell, which UIMsgReceive::CreatPubItem makes.
class PubItemInitData : public Component {
public:
    void Create(const Ref<ItemParam>& param);  // fills it, also anew

    Ref<RewardItem> icon;
};
