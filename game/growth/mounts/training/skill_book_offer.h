#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "tables/DBVector2.h"

class BookItemData;

enum class UtilBookType { MountSkill, MountBlood };

// What the picker offers: skill books, or bloodlines with what each costs.
struct SkillBookDate : Object {
    using ClickBuyBtn = Callback<Ref<BookItemData>>;  // gets the tapped entry
    using ClickBg = Callback<Ref<BookItemData>>;

    struct Entry {
        int32_t key = 0;  // a book, or a bloodline's attribute
        DBVector2 need;   // an item type, and how many make the entry usable
    };

    std::vector<Entry> itemDic;  // in the order in which they are shown
    UtilBookType bookType = UtilBookType::MountSkill;
    Text titleName, DownTip;
    Text btnName;  // the caption of a button on each entry; empty for no button
    ClickBuyBtn buyBtnCallBack;
    ClickBg bgBtnCallBack;
};
