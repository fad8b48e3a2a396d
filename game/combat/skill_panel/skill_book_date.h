#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

enum class UtilBookType { MountSkill, MountBlood };

// What the panel of skill books offers.
struct SkillBookDate : Object {
    using ClickBuyBtn = Callback<Ref<Component>>;  // with the book's entry
    using ClickBg = Callback<Ref<Component>>;

    SkillBookDate(const Map<int32_t, Text>& itemDic, UtilBookType bookType, const Text& titleName,
                  const Text& DownTip, const Text& btnName, const ClickBuyBtn& buyBtnCallBack,
                  const ClickBg& bgBtnCallBack)
        : itemDic(itemDic),
          bookType(bookType),
          titleName(titleName),
          DownTip(DownTip),
          btnName(btnName),
          buyBtnCallBack(buyBtnCallBack),
          bgBtnCallBack(bgBtnCallBack)
    {
    }

    Map<int32_t, Text> itemDic;  // the words on each book, by its item type
    UtilBookType bookType;
    Text titleName, DownTip, btnName;
    ClickBuyBtn buyBtnCallBack;
    ClickBg bgBtnCallBack;
};
