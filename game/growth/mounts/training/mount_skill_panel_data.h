#pragma once

#include "growth/mounts/mount_page.h"
#include "growth/mounts/training/skill_book_offer.h"
#include "tables/DBVector2.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace Mount {
struct S_C_LearnSkillResutl;
}

// The page on which the mount learns skills, from a book or without one.
class MountSkillPanelData : public MountPage {
public:
    void OpenBooks();
    void LearnClick();
    void HelpClick();

    List<Ref<Node>> skillItem_tf;  // a holder for each slot
    Ref<Node> book_tf, pupUp_tf, redPoint_go;
    Ref<Sprite> eff_spr, priceIcon_spr;
    Ref<TextureWidget> priceIcon_tex;
    Ref<Label> price_lbl;

protected:
    void onCreate() override;
    void onDisable() override;

private:
    void showSkills();
    void showRedPoint();
    void showPrice();
    DBVector2 price() const;              // an item type and its count
    List<DBVector2> usableBooks() const;  // with the number of each
    void TakeBook(const Ref<BookItemData>& book);
    void LearnResult(const Ref<Mount::S_C_LearnSkillResutl>& result);
    Ref<SkillBookDate> SetBook();
    void learn();

    int32_t skillBookId = 0;  // the item type of the chosen book, or 0
    bool isBookSent = false;  // the chosen book was sent, so the answer removes it
    EffectSlot learned{this};
};
