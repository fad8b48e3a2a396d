/*
 * Creates the icons that the server lists and runs the four groups, whose icons open a framed list
 * of members. ChangeSubIconActive shows a group's icon only while it has something to offer.
 * ShowHuoDongSub then opens one list at a time and starts CheckClick, which watches for a tap
 * beside it. One index, 0 to 3, ties together the results of group() and the entries of SubObj and
 * SubKuang, so their order must agree.
 */
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/platform/input.h"
#include "main_screen/icons/icons_manager_logic.h"
#include "messages/GameActivity.h"
#include "messages/OnLineSendRechargeCard.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"

namespace LogicLibrary {

namespace {

constexpr int32_t activityGroup = 0, offerGroup = 3;

Map<int32_t, Ref<GameActivity::IconPic>> listedIcons()
{
    if (!Global::mInterClient)
        return {};
    return Global::mInterClient->mSubIcons;
}

int shownMembers(const Ref<Grid>& grid)
{
    return int(std::ranges::count_if(grid->node()->children().view(),
                                     [](const Ref<Node>& member) { return member->active(); }));
}

bool hasOffers()
{
    const auto card = Global::mInterClient ? Global::mInterClient->rechargeCardMsg : nullptr;
    // The offer group also holds buttons that gatherOtherButtons() takes from other panels. Its
    // icon is therefore kept when there is a card or the tools function is open, even if no member
    // is active.
    return (card && card->nHide == 0) || isFunctionOpen(FunctionId::tools);
}

std::optional<Vec2> endedTap()
{
    // A single finger counts only when it is lifted. With no finger, or with several, the release
    // of the mouse button is looked at instead.
    if (const List<Touch> fingers = Input::touches(); fingers.size() == 1)
        return fingers[0].phase == Phase::Ended ? std::optional(fingers[0].position) : std::nullopt;
    return Input::buttonUp(0) ? std::optional(Input::pointer()) : std::nullopt;
}

}

void IconsManagerLogic::InitSubIcon()
{
    const Map<int32_t, Ref<GameActivity::IconPic>> listed = listedIcons();
    // Icons that have left the list are only hidden and stay in SubIconObjs, ready to be used
    // again if the server lists the function once more.
    for (const auto& [function, icon, _] : SubIconObjs)
        if (icon && !listed.has(function))
            icon->component<IconButtonData>()->Unlist();
    for (const auto& [function, record, _] : listed) {
        // A reference into the map, so that a new widget is stored by the assignment below. Its
        // first parent is temporary: InitButtonLogic moves it to the grid of its table row.
        Ref<Node>& icon = SubIconObjs[function];
        if (!icon)
            icon = Global::AddWidget(Data->unconfigure, Data->SubIconBlueprint);
        InitButtonLogic(icon->component<IconButtonData>(), function, record->nCountDown);
    }
}

void IconsManagerLogic::ChangeSubIconActive()
{
    for (int32_t index = 0; index < Data->SubObj.size(); ++index) {
        const auto [icon, members] = group(index);
        icon->node()->setActive(shownMembers(members) > 0 || (index == offerGroup && hasOffers()));
    }
    Reposition();
}

IconsManagerLogic::Group IconsManagerLogic::group(int32_t index) const
{
    switch (index) {
    case 1: return {Data->btnMerge1, Data->MergeGrid1};
    case 2: return {Data->btnMerge2, Data->MergeGrid2};
    case 3: return {Data->btnMerge3, Data->MergeGrid3};
    default: return {Data->btnHuoDong, Data->SubGrid};
    }
}

void IconsManagerLogic::ShowHuoDongSub(int32_t index)
{
    if (index < 0 || index > offerGroup)
        index = activityGroup;
    const auto [icon, members] = group(index);
    const Ref<Node> list = Data->SubObj[index];
    // Has to be read before the lists are hidden; afterwards an open list would look closed and
    // the second click would open it again. A group without active members doesn't open.
    const bool opens = !list->active() && shownMembers(members) > 0;
    HideSubIcon(-1);
    list->setActive(opens);
    if (!opens)
        return;

    members->reposition();
    // The frame is sized before the list is hung up, because hangBelow reads its width.
    SetSubKuangSize(index);
    hangBelow(list, Data->SubKuang[index], icon);
    if (isViewShown()) {
        cc.start(CheckClick(index, icon->node()));
    }
}

// The list's place is its frame's upper left corner.
void IconsManagerLogic::hangBelow(const Ref<Node>& list, const Ref<Sprite>& frame,
                                  const Ref<IconButtonData>& icon)
{
    constexpr float drop = 48;
    const Vec3 middle = list->parent()->toLocal(icon->node()->position());
    const auto width = float(frame->width());
    // Centres the frame below the icon but keeps its right edge at or left of 0. With a width of
    // 382, an icon at -300 gives -491, while one at -100 would give -291 and is held at -382.
    list->setLocalPosition({std::min(middle.x - width / 2, -width), middle.y - drop});
}

void IconsManagerLogic::HideSubIcon(int32_t index)
{
    const bool all = index < 0 || index >= Data->SubObj.size();
    for (int32_t i = 0; i < Data->SubObj.size(); ++i)
        if (all || i == index)
            Data->SubObj[i]->setActive(false);
}

void IconsManagerLogic::SetSubKuangSize(int32_t index)
{
    constexpr int perRow = 4, cellWidth = 78, cellHeight = 90;
    // Up to three members make one row that grows with them: three give 278 by 96. From four on
    // the width is fixed and the rows are rounded up, so five give two rows and 382 by 192.
    const int members = shownMembers(group(index).members);
    const Ref<Sprite> frame = Data->SubKuang[index];
    if (members < perRow)
        frame->setSize(members * cellWidth + 44, 96);
    else
        frame->setSize(382, (members + perRow - 1) / perRow * cellHeight + 12);
    // CheckClick finds the frame by what lies under the tap, so the collider has to match the new
    // size.
    frame->fitCollider();
}

// Closes the group when the player taps beside it. It waits a frame, so that a tapped icon still
// gets its click.
Routine IconsManagerLogic::CheckClick(int32_t index, Ref<Node> groupIcon)
{
    while (Data->SubObj[index]->active()) {
        co_await nextFrame();
        const std::optional<Vec2> tap = endedTap();
        if (!tap)
            continue;
        // A tap on the group's own icon is left to that icon, whose click closes the list. If it
        // were closed here as well, the click would find it closed and open it again.
        if (const Ref<Node> hit = Ui::nodeAt(*tap);
            hit != groupIcon && hit != Data->SubKuang[index]->node()) {
            co_await nextFrame();
            HideSubIcon(index);
        }
    }
}

void IconsManagerLogic::SubisClicked(int32_t id)
{
    if (id == FunctionId::firstRecharge)
        setNeedShow(false);
    const Ref<GameActivity::IconPic> record = listedIcons().get(id);
    // Only a listed icon with position 0 can change the activity group's glow.
    if (!record || record->nPos != 0 || id == IconButtonData::premium)
        return;
    const auto glowsInGroup = [&](const Ref<Node>& member) {
        return member && member->active() && member->parent() == Data->SubGrid->node() &&
               member->component<IconButtonData>()->objOpenEffect->active();
    };
    // OnClick has put out the clicked icon's glow before sending the message, so the group keeps
    // glowing only for its other new members.
    Data->btnHuoDong->ShowEffect(std::ranges::any_of(SubIconObjs.values().view(), glowsInGroup));
}

}
