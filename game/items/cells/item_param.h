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

// What the common item icon shows, where and how. The icon keeps it and reads it at each refresh.
struct ItemParam : Object {
    using OnClickBg = Callback<Ref<PubItemInitData>>;
    static constexpr int32_t noPosition = std::numeric_limits<int32_t>::max();

    static Ref<ItemParam> BuildItemParam(const Ref<Node>& parent, int32_t itemID, int64_t itemNum);

    // The item.
    int32_t mTypeID = -1;
    int64_t mZipNum = 0;             // the count, or how many are needed
    Ref<InterMsg::InterItem> mItem;  // a held one; without it the own one at mPos
    int32_t mPos = noPosition;
    Text IconName;             // the picture and
    int32_t otherQuality = 0;  // the quality of what has no definition

    // The place.
    Ref<Node> mParent;
    Vec3 mLocalPos;
    Vec3 mLocalScale{1, 1, 1};         // 0.1 in all three lets it pop up,
    Vec3 Anim2Scale{1, 1, 1};          // to this scale
    Ref<ScrollView> secondScrollView;  // an outer list that a drag moves too

    // The count.
    std::optional<Text> showText;  // in its place
    bool shortNum = true;          // in ten thousands from 100000 on
    bool mAlwaysShowNum = false;   // also 0 and 1
    bool ShowNumInBag = false;     // how many are held, against mZipNum if that is 1 or more
    bool ShowComparNum = false;    // mComparNum against mZipNum
    int32_t mComparNum = 0;
    bool freshNum = false;  // it follows the changes of items

    // The look.
    bool ShowQualityBg = true;
    bool IsSetGrey = false;
    bool IsFreshGrey = false;        // grey, and clickable, only while none is held
    bool ShowTag = false;            // better, worse or forbidden,
    int32_t TargetPos = noPosition;  // against what is worn here
    bool BiaoQian = false;           // the corner mark
    int32_t VipLevel = 0;
    bool ShowItemLevel = false;  // the phase of a god grain
    bool IsFashionState = false;
    int32_t FashionState = 0;  // 0: not owned
    bool ShowItemName = false;
    Vec3 mItemNamePos{0, -46, 0};
    int32_t mItemNameLabelFontSize = 16;
    Pivot mItemNameLabelPivot = Pivot::Centre;

    // The click.
    bool CanClick = true;
    bool ShowSelect = true;  // it opens the item's tip
    PubItemUIType UIType = PubItemUIType::Default;
    Ref<Node> CallBackTarget;  // hears of it by the method of that name, with this record
    Text CallBackMethod;
    OnClickBg BgClick;  // in the place of all that

    // Only carried, for the panels that set them.
    bool ShowHardenLvEffect = false;
    int64_t playerRoleId = 0;
    Ref<InterMsg::InterGhost> otherIg;
};
