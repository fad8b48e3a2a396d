#pragma once

#include "core/custom_behavior.h"
#include "growth/mounts/training/skill_book_offer.h"
#include "tables/DBVector2.h"

namespace engine {
class Grid;
class Label;
}

// An entry of the picker. It is grey while the player doesn't have its item.
class BookItemData : public Component {
public:
    void SetInfo(int32_t offered, const Text& item, const Ref<SkillBookDate>& picker);
    void BgClick();
    void BuyClick();

    Ref<Node> item_tf, other_go, buy_btn;
    Ref<Label> name_lbl, have_lbl, buyBtn_lbl;

    int32_t key = 0;  // of the picker's entry

private:
    bool canUse() const;

    DBVector2 need;
    Ref<SkillBookDate> date;
};

// The picker. It offers skill books or bloodlines, and tells the page that opened it which one the
// player took.
class SkillBookPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a SkillBookDate
    void SetInfo(const Ref<SkillBookDate>& date);
    void CloseClick();

    Ref<Label> title_lbl, down_lbl;
    Ref<Grid> item_grid;
    Ref<BookItemData> item_pref;
};
