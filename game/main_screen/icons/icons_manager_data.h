#pragma once

#include "engine/widgets/list.h"
#include "main_screen/icons/icon_button_data.h"
#include "ui/panels/view_logic.h"

// The function icons at the top of the main screen, beside the little map. Template "iconsmanager".
class IconsManagerData : public BQBaseData {
public:
    void OpenShouChong();
    void CloseShouChong();

    Ref<Node> pickUp_go;       // a part of the little map, shown while the icons are folded away
    Ref<Node> pickUpRedPoint;  // on the arrow that folds the icons
    Ref<Node> mObj, mObjParent_tf;

    Ref<IconButtonData> btnAchieveTarget, btnRank, btnGM, btnShangCheng, btnFanLi, btnShouChong;
    Ref<IconButtonData> btnHuoDong, btnFuLi, btnBoss, btnCrossServerBoss, btnMeiri, btnDanBi;
    Ref<IconButtonData> btnDuiHuan, btnFuBen, btnMatch, btnMeiRiChongZhi, btnBigNew, btnZhuanPan;
    Ref<IconButtonData> btnZhenxiShizhuang, btnChaoJiShiZhuang, btnZhuanshufuli, btnNewGMShop;
    Ref<IconButtonData> btnTreasurehunt, btnXyzp, btnMerge1, btnMerge2, btnMerge3;
    Ref<IconButtonData> btnAuctionBuy;
    Ref<Sprite> btnGMBg_spr;  // a guide points at it

    Ref<Grid> UpGrid, DownGrid, ActivityGrid, BigNewGrid, FixGrid, IconGrid;
    Ref<Node> unconfigure;  // holds the icons that the table doesn't place

    // The four groups. Each has an icon that opens it, a grid of its members, and a list and a
    // frame around the grid.
    Ref<Grid> SubGrid, MergeGrid1, MergeGrid2, MergeGrid3;
    List<Ref<Node>> SubObj;
    List<Ref<Sprite>> SubKuang;
    Ref<Node> SubIconBlueprint;  // the template for an icon that the server lists

    Ref<Node> firstRechargeWindow;

    DataCallLogic LogicOnEnable, LogicStart, LogicOnDestroy;
    DataCallLogic LogicOpenShouChong, LogicCloseShouChong;

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onDestroy() override;
};
