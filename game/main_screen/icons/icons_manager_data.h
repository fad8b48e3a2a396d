#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"

// An icon that opens its function.
class IconButtonData : public Component {
public:
    void OnButtonClicked();

    int32_t UID = 0;
};

// The function icons at the top of the main screen.
class IconsManagerData : public CustomBehavior {
public:
    Ref<IconButtonData> btnHuoDong, btnMatch, btnBoss, btnFuLi, btnShangCheng, btnRank;
    Ref<IconButtonData> btnAchieveTarget, btnMeiri, btnFuBen, btnAuctionBuy;
    Ref<IconButtonData> btnChaoJiShiZhuang, btnGM;
    Ref<Sprite> btnGMBg_spr;
    Ref<Grid> SubGrid, MergeGrid1, MergeGrid2, MergeGrid3;  // the icons that one icon gathers

protected:
    void onCreate() override;
};
