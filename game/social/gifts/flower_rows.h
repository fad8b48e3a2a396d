#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "social/gifts/flower_system_logic.h"

struct flower_systemDB;

// A row with a flower that the player can give.
class FlowerItemData : public CustomBehavior {
public:
    void SetData(const Ref<flower_systemDB>& flower);
    void GiveClick();

    Ref<Node> item_tf;
    Ref<Label> name_lbl;

    Callback<Ref<flower_systemDB>> given;

private:
    Ref<flower_systemDB> flowerDB;
};

// A row with somebody who can get flowers.
class FlowerMemberItemData : public CustomBehavior {
public:
    void SetData(const Ref<LogicLibrary::FlowerMember>& receiver);
    void IconClick();
    void AddFriendClick();
    void BgClick();

    Ref<Sprite> iconQuality_spr, icon_spr;
    Ref<Label> level_lbl, name_lbl, intimacy_lbl, love_lbl;
    Ref<Node> offline_go, addFriend_btn, friend_go, marry_go;

    Ref<LogicLibrary::FlowerMember> member;
    Callback<Ref<LogicLibrary::FlowerMember>> chosen;
};
