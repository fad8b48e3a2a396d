#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

class BookItemData;

enum class UtilBookType { MountSkill, MountBlood };

// What the picker offers: skill books, or bloodlines with what each costs.
struct SkillBookDate : Object {
    using ClickBuyBtn = Callback<Ref<BookItemData>>;  // gets the tapped entry
    using ClickBg = Callback<Ref<BookItemData>>;

    // Books, or the attributes of bloodlines, in the order in which they are shown. Each has an
    // item type and how many make it usable, such as "8241;2".
    Map<int32_t, Text> itemDic;
    UtilBookType bookType = UtilBookType::MountSkill;
    Text titleName, DownTip;
    Text btnName;  // the caption of a button on each entry; empty for no button
    ClickBuyBtn buyBtnCallBack;
    ClickBg bgBtnCallBack;
};
