#pragma once

#include "core/time/slots.h"
#include "engine/animation/tween.h"
#include "main_screen/icons/icons_manager_data.h"

namespace GameActivity {
struct NotifySingleIcon;
}
namespace PushPanelNamespace {
struct PushPanel;
}
struct main_btn_configDB;

namespace LogicLibrary {

// Puts each function icon where the table main_btn_config wants it, folds them away and back, and
// opens the lists of the four groups.
class IconsManagerLogic : public ViewLogic<IconsManagerData> {
public:
    struct ButtonParam : Object {
        int32_t UID = 0;
        int32_t mLine = 0;  // 0 if the icon stays when the others fold away
        Vec3 mPos;          // where the icon stands while it isn't folded away
        RoutineSlot twCor{this};
    };

    static constexpr int32_t allGroups = 999;

    // icons_manager_logic.cpp: the icons and their places.
    IconsManagerLogic();
    void LogicStart();
    void LogicOnDestroy();
    void InitButtonLogic(const Ref<IconButtonData>& button, int32_t id, int32_t limittime);
    void RefreshBtn(int32_t row, const Ref<Node>& button);
    void HotluaInitButtonLogic();  // makes two more icons; scripts may replace this
    void BackLogin();
    void processSevenDayWindown(int32_t window);
    void FRESH_SUB_ICON();
    void cNotifyWindowIcon();
    void LevelUpChangeBtnShow();
    void OnRefreshDebrisProgress(const Ref<Stream>& payload);
    void OnCheckOpenDebrisBtn();

    // icon_folding.cpp: the icons fold away and back.
    void RefershShow();
    void StartWaitRepositionTasklet();
    Routine WaitReposition();
    void Reposition();
    void GridReposition();
    void InitPos();
    void ResetBtnPos();
    void ShowStateChange(bool show);
    int32_t GetFrame(int32_t line);  // the next icon's turn in the wave of this line
    Routine SlideIcon(Ref<IconButtonData> icon, int32_t turn, Vec3 target, Ease ease, bool show);
    Routine WaitRefershShow(bool show);

    // The arrow has a red point while an icon has one that it folds away.
    static bool CheckNeedRecordRedPoint(const Ref<main_btn_configDB>& row);
    void RefreshRedPoint(bool state);
    Routine StartRefresh_Add(bool state);
    void RefreshRedPoint_Add(bool state);

    // icon_groups.cpp: the groups of icons. Group 0 is that of the activities.
    void InitSubIcon();
    void ChangeSubIconActive();
    void ShowHuoDongSub(int32_t index);
    void HideSubIcon(int32_t index);
    void SetSubKuangSize(int32_t index);
    Routine CheckClick(int32_t index, Ref<Node> groupIcon);
    void SubisClicked(int32_t id);

    // first_recharge_tip.cpp: the window that praises the first recharge.
    void announceFirstRecharge(const Ref<PushPanelNamespace::PushPanel>& push);
    Routine WaitNeedShow();
    bool NeedShow() const;
    void setNeedShow(bool show);
    void PlayAnim();
    void OpenShouChong();
    void CloseShouChong();
    void cNotifyMapLeave();

    static Map<int32_t, bool> pickUpRedPointDic;  // by function; true if the icon is red
    static List<int32_t> pickUpRedPointIDList;

    Map<Ref<IconButtonData>, Ref<ButtonParam>> buttonDic;
    Map<int32_t, Ref<Node>> SubIconObjs;  // all icons that the server has ever listed, by function
    Map<int32_t, Ref<Node>> PreviewDic;
    bool isShowing = false;  // whether the icons are unfolded
    float tweenTime = 0.4f;
    List<Ref<Grid>> groupsAskedIfRed;  // groups that are being asked whether they are red

private:
    struct Group {
        Ref<IconButtonData> icon;
        Ref<Grid> members;
    };

    void bind() override;
    void placeActivityGrid();
    void gatherOtherButtons();
    void updateIcons();
    void showWheelPicture(const Ref<GameActivity::NotifySingleIcon>& notice);
    void unfold();
    void showAchievementIcon();
    Ref<Grid> gridOfRow(int32_t row) const;
    Group group(int32_t index) const;
    static void hangBelow(const Ref<Node>& list, const Ref<Sprite>& frame,
                          const Ref<IconButtonData>& icon);
    void placeTipWindow();
    bool isViewShown() const;

    bool _needShow = false;
    Ref<IconButtonData> lastIcon;
    Map<int32_t, int32_t> LineFrameDic;
    RoutineSlot wfs{this}, wrt{this}, cc{this}, refreshRPCor{this};
};

}
