#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

struct fashionsuitDB;

// A suit in the list of a page.
class FashionSuitRow : public Component {
public:
    static bool isListed(const Ref<fashionsuitDB>& suit);  // known, and open to the hero

    void Init(const Ref<fashionsuitDB>& suit);
    void RefreshItem(int32_t redPoints);
    virtual void SetSuitNumState(int32_t ownedPieces) = 0;
    virtual void ChangeSelectBg(bool isChosen) = 0;
    void ItemClick();

    Ref<Sprite> quality_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl;
    Ref<Node> redPoint_go;

    Ref<fashionsuitDB> db;
    List<int32_t> itemIdList;  // its pieces
    List<int32_t> countList;   // so many of them each tier needs
    int32_t hasCount = 0;      // so many its active attributes count
    int32_t hasItemCount = 0;  // so many the player owns

protected:
    virtual const char* clickEvent() const = 0;
    virtual void showKind() {}
};

// With a mark for each piece that he owns.
class FashionLeftSuitItemData : public FashionSuitRow {
public:
    void SetSuitNumState(int32_t ownedPieces) override;
    void ChangeSelectBg(bool isChosen) override;

    Ref<Grid> bar_grid;
    List<Ref<Sprite>> barArr;
    Ref<Node> chosen_go;
    Ref<Sprite> effect_spr;

protected:
    const char* clickEvent() const override;

private:
    EffectSlot flash{this};
};

// With its kind, and how many of its pieces he owns.
class FashionPerfectestItemData : public FashionSuitRow {
public:
    void SetSuitNumState(int32_t ownedPieces) override;
    void ChangeSelectBg(bool isChosen) override;

    Ref<Sprite> bg_spr;
    Ref<Label> count_lbl, type_lbl;

protected:
    const char* clickEvent() const override;
    void showKind() override;
};
