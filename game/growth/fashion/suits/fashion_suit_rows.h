#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

struct fashionsuitDB;

// The base of a row in the list of suits.
class FashionSuitRow : public Component {
public:
    static bool isListed(const Ref<fashionsuitDB>& suit);  // known, and already open to the hero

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
    List<int32_t> itemIdList;  // the suit's pieces
    List<int32_t> countList;   // how many pieces each tier needs
    int32_t hasCount = 0;      // for how many pieces its attributes are active
    int32_t hasItemCount = 0;  // how many pieces the player owns

protected:
    virtual const char* clickEvent() const = 0;
    virtual void showKind() {}
};

// A suit on the page 套装, with a mark for each piece that the player owns.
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

// A suit in the panel 典藏套装, with its kind and how many of its pieces the player owns.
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
