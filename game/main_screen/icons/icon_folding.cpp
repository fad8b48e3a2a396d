/*
 * Lays out the icon grids and slides the icons out of sight and back. ShowStateChange starts one
 * slide for each active icon that folds, and the one noted as lastIcon also starts the wait after
 * which isShowing changes and the layout is renewed. mPos holds an icon's unfolded place; slides
 * and layouts aim at it or at a point 720 above it.
 */
#include "main_screen/icons/icons_manager_logic.h"
#include "tables/main_btn_configDB.h"

namespace LogicLibrary {

static constexpr Vec3 outOfSight{0, 720};

// While the icons are unfolded, all requests of a frame lead to one layout.
void IconsManagerLogic::RefershShow()
{
    if (isShowing)
        StartWaitRepositionTasklet();
    else
        Reposition();
}

void IconsManagerLogic::StartWaitRepositionTasklet()
{
    // A request made while the view is hidden is dropped, as enabling the view calls RefershShow()
    // again.
    if (isViewShown() && !wrt.running())
        wrt.start(WaitReposition());
}

Routine IconsManagerLogic::WaitReposition()
{
    co_await endOfFrame();
    Reposition();
}

void IconsManagerLogic::Reposition()
{
    // The places must be read after the grids are laid out and before folded icons are lifted.
    // Read later, mPos would hold the lifted height: an icon at -40 is lifted to 680 and would
    // then unfold to 680.
    GridReposition();
    InitPos();
    for (const auto& [icon, placed, _] : buttonDic)
        if (!isShowing && placed->mLine != 0 && icon->node()->active() && placed->mPos.x <= 0)
            icon->node()->setLocalPosition(placed->mPos + outOfSight);
    for (const int32_t index : {0, 1, 2})
        SetSubKuangSize(index);
    for (const int32_t index : {0, 1, 2, 3})
        group(index).icon->OnUpdateRedPoint();  // an icon may have come into the group or gone
    // Every layout closes an open group.
    HideSubIcon(allGroups);
    if (Data->firstRechargeWindow->active())
        placeTipWindow();
}

void IconsManagerLogic::GridReposition()
{
    for (const Ref<Grid>& grid :
         {Data->FixGrid, Data->UpGrid, Data->DownGrid, Data->ActivityGrid, Data->BigNewGrid,
          Data->IconGrid, Data->SubGrid, Data->MergeGrid1, Data->MergeGrid2, Data->MergeGrid3})
        grid->reposition();
}

void IconsManagerLogic::InitPos()
{
    for (const auto& [icon, placed, _] : buttonDic)
        placed->mPos = icon->node()->localPosition();
}

void IconsManagerLogic::ResetBtnPos()
{
    // pickUp_go is visible while the icons are folded, so its opposite is the present state. This
    // repeats that state and doesn't toggle it.
    if (Data->pickUp_go)
        MsgDispatch::SendMsg("IconsManager_ShowStateChange", !Data->pickUp_go->active(), true);
}

void IconsManagerLogic::ShowStateChange(bool show)
{
    HideSubIcon(allGroups);
    LineFrameDic.clear();
    const List<Ref<IconButtonData>> moving = buttonDic.keys();
    moving.removeIf([&](const Ref<IconButtonData>& icon) {
        return buttonDic.at(icon)->mLine == 0 || !icon->node()->active();
    });
    // The end of an earlier slide that is still waiting must not set isShowing back to the older
    // state.
    wfs.stop();
    if (!isViewShown()) {  // the icons take their places when they are seen again
        isShowing = show;
        for (const Ref<IconButtonData>& icon : moving) {
            buttonDic.at(icon)->twCor.stop();
            Tweens::kill(icon->node());
        }
    } else if (!moving.empty()) {
        lastIcon = moving.back();
        for (const Ref<IconButtonData>& icon : moving) {
            ButtonParam& placed = *buttonDic.at(icon);
            placed.twCor.start(SlideIcon(icon, GetFrame(placed.mLine),
                                         show ? placed.mPos : placed.mPos + outOfSight,
                                         show ? Ease::OutBack : Ease::InBack, show));
        }
    }
    setNeedShow(false);
}

int32_t IconsManagerLogic::GetFrame(int32_t line)
{
    // Counts the icons of each line from 0, which staggers them: the third gets 2 and starts
    // 2/120, about 0.017 seconds, after the first.
    return LineFrameDic[line]++;
}

// Only the height moves, so that an icon may change its place in the row meanwhile.
Routine IconsManagerLogic::SlideIcon(Ref<IconButtonData> icon, int32_t turn, Vec3 target, Ease ease,
                                     bool show)
{
    co_await seconds(turn / 120.0);
    Tweens::kill(icon->node());
    Tweens::moveLocalY(icon->node(), target.y, tweenTime)->ease(ease);
    if (icon == lastIcon)
        wfs.start(WaitRefershShow(show));
}

Routine IconsManagerLogic::WaitRefershShow(bool show)
{
    // The extra 0.1 seconds let the slides finish, as the layout that follows sets places
    // directly. isShowing changes only now, so a layout during the slide still sees the old state.
    co_await seconds(tweenTime + 0.1);
    isShowing = show;
    RefershShow();
}

bool IconsManagerLogic::CheckNeedRecordRedPoint(const Ref<main_btn_configDB>& row)
{
    constexpr int32_t foldingRows[] = {1, 2, 3, 4, 6, 7};
    // Icons in rows 0, 5 and 8 have grids too, but don't count for the arrow's red point.
    return row->_need_move == 1 && std::ranges::count(foldingRows, row->_row) > 0;
}

void IconsManagerLogic::RefreshRedPoint(bool state)
{
    // Requests within the second share one refresh. Only the first one's state is passed on, but a
    // later red still counts, as the whole dictionary is searched at the end.
    if (isViewShown() && !refreshRPCor.running())
        refreshRPCor.start(StartRefresh_Add(state));
}

Routine IconsManagerLogic::StartRefresh_Add(bool state)
{
    co_await seconds(1);
    RefreshRedPoint_Add(state);
}

void IconsManagerLogic::RefreshRedPoint_Add(bool state)
{
    if (Data->pickUpRedPoint)
        Data->pickUpRedPoint->setActive(state || pickUpRedPointDic.values().contains(true));
}

}
