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
    void SetSelect(bool isChosen, const Text& picture);
    void ItemClick();

    Ref<Sprite> sprite_bg;
    Ref<Label> typeName_lbl;
    Ref<Node> redPoint_go;

    int32_t typeId = 0;
    List<int32_t> itemIdList;  // the pieces of the part
};

// A fashion piece in a list. On the pages of pieces a tap chooses it, on the pages of suits a tap
// shows its tip.
class FashionRightItemData : public Component, public Listener {
public:
    enum Page { OfPart, OfSuit };
    enum State { Locked, Owned, Worn };

    static bool isListed(int32_t piece);  // known, and already open to the hero

    void Init(int32_t piece, Page page);  // hides the row of a piece that isn't listed
    void RefreshItem(const Ref<fashion::FashionData>& data);
    void RefreshRedPoint();
    void LoadEffect();
    void SetSelect(bool isChosen);
    void ItemClick();

    bool canBeActivated() const;   // the player has its material
    int32_t GetSortValue() const;  // pieces with higher values stand in front
    // Returns how long the piece still lasts, or below 0 if it lasts for good. For a locked piece
    // it is the whole time.
    int32_t secondsLeft() const;

    Ref<Sprite> quality_spr, icon_spr, tag_spr, effect_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, tag_lbl, star_lbl;
    Ref<Node> star_go, redPoint_go, select_go;

    Ref<fashionsystemDB> db;
    int32_t _id = 0, starLvl = 0, state = Locked;
    // The tip of a suit's piece leads to the page of its part. Pieces that aren't offered alone are
    // shown even if the other pages don't list them.
    bool isOfferedAlone = true;

protected:
    void onCreate() override;

private:
    void showTag();
    void SetSortValue();
    void showTip();

    Page modelId = OfPart;
    int32_t sortValue = 0;
    int32_t duration = -1;  // seconds, or below 0 if the piece lasts for good
    double endTime = 0;     // of an owned piece that doesn't last
    EffectSlot flash{this};
};
