#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

namespace fashion {
struct FashionData;
}
struct fashionpartDB;
struct fashionsystemDB;

// A part of the figure in the list of a fashion page.
class FashionLeftItemData : public Component {
public:
    void Init(const Ref<fashionpartDB>& part);
    void RefreshItem(int32_t redPoints);
    void SetSelect(bool isChosen);
    void ItemClick();

    Ref<Sprite> sprite_bg;
    Ref<Label> typeName_lbl;
    Ref<Node> redPoint_go;

    int32_t typeId = 0;
    List<int32_t> itemIdList;  // its pieces
};

// A fashion piece. On the page of its part a tap chooses it, on a suit's page it tells of it.
class FashionRightItemData : public Component, public Listener {
public:
    enum Page { OfPart, OfSuit };
    enum State { Locked, Owned, Worn };

    static bool isListed(int32_t piece);  // known, and open to the hero

    void Init(int32_t piece, Page page);
    void RefreshItem(const Ref<fashion::FashionData>& data);
    void RefreshRedPoint();
    void LoadEffect();
    void SetSelect(bool isChosen);
    void ItemClick();

    bool canBeActivated() const;   // its material is at hand
    int32_t GetSortValue() const;  // the higher, the further in front
    int32_t secondsLeft() const;   // of a locked piece, how long it will last; below 0: for good

    Ref<Sprite> quality_spr, icon_spr, tag_spr, effect_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, tag_lbl, star_lbl;
    Ref<Node> star_go, redPoint_go, select_go;

    Ref<fashionsystemDB> db;
    int32_t _id = 0, starLvl = 0, state = Locked;
    bool isOfferedAlone = false;  // a suit's piece: the tip leads to the page of its part

protected:
    void onCreate() override;

private:
    void showTag();
    void SetSortValue();
    void showTip();

    Page modelId = OfPart;
    int32_t sortValue = 0;
    int32_t duration = -1;  // seconds
    double endTime = 0;     // of an owned piece that doesn't last
    EffectSlot flash{this};
};
