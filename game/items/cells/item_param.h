#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/widgets/widget.h"

namespace engine {
class ScrollView;
}
namespace InterMsg {
struct InterGhost;
struct InterItem;
}
class PubItemInitData;

// The panel that an icon stands on, which chooses the buttons of its tip.
enum class PubItemUIType {
    Default,
    HorseSystem,
    WingSystem,
    FazhenSystem,
    TraceSystem,
    FourSysEqpBag,
    FourSysEqpStr,
    FourSysSuit,
    FourSysWear,
    Jade,
    Cloak,
    Trump,
    GodEquipSystem,
};

// What the common item icon shows, where and how. The icon reads this record at each refresh.
struct ItemParam : Object {
    using OnClickBg = Callback<Ref<PubItemInitData>>;
    static constexpr int32_t noPosition = std::numeric_limits<int32_t>::max();

    static Ref<ItemParam> BuildItemParam(const Ref<Node>& parent, int32_t itemID, int64_t itemNum);

    // The item.
    int32_t mTypeID = -1;
    int64_t mZipNum = 0;             // the count, or how many are needed
    Ref<InterMsg::InterItem> mItem;  // a held item; if there is none, the hero's item at mPos
    int32_t mPos = noPosition;
    Text IconName;             // the picture, if the type isn't in the table of items
    int32_t otherQuality = 0;  // the quality in that case

    // The place.
    Ref<Node> mParent;
    Vec3 mLocalPos;
    Vec3 mLocalScale{1, 1, 1};         // 0.1 in all three makes the icon pop up
    Vec3 Anim2Scale{1, 1, 1};          // the scale that it pops up to
    Ref<ScrollView> secondScrollView;  // an outer list, which a drag on the icon moves too

    // The count.
    std::optional<Text> showText;  // shown in place of the count
    bool shortNum = true;          // counts from 100000 on are shown in ten thousands
    bool mAlwaysShowNum = false;   // shows a count of 0 or 1, too
    bool ShowNumInBag = false;     // shows how many are held, and mZipNum if it isn't 0
    bool ShowComparNum = false;    // shows mComparNum and mZipNum, such as "3/5"
    int32_t mComparNum = 0;
    bool freshNum = false;  // the count follows the bag and the purse

    // The look.
    bool ShowQualityBg = true;
    bool IsSetGrey = false;
    // When the count changes, the icon turns grey if none is held, and takes taps only then.
    bool IsFreshGrey = false;
    bool ShowTag = false;            // marks the item as better, worse or forbidden
    int32_t TargetPos = noPosition;  // where the piece is worn that it is compared with
    bool BiaoQian = false;           // shows the mark in the corner
    int32_t VipLevel = 0;
    bool ShowItemLevel = false;  // shows the phase of a god grain
    bool IsFashionState = false;
    int32_t FashionState = 0;  // 0 if the player doesn't own the fashion
    bool ShowItemName = false;
    Vec3 mItemNamePos{0, -46, 0};
    int32_t mItemNameLabelFontSize = 16;
    Pivot mItemNameLabelPivot = Pivot::Centre;

    // The click.
    bool CanClick = true;
    bool ShowSelect = true;  // a tap opens the item's tip
    PubItemUIType UIType = PubItemUIType::Default;
    // At a tap, the method `CallBackMethod` of this node is called with this record.
    Ref<Node> CallBackTarget;
    Text CallBackMethod;
    OnClickBg BgClick;  // called at a tap, in place of all that

    // The client doesn't use these. Scripts may set and read them.
    bool ShowHardenLvEffect = false;
    int64_t playerRoleId = 0;
    Ref<InterMsg::InterGhost> otherIg;
};
