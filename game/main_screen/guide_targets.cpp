/*
 * Maps guide step ids to nodes of the main screen and to the clicks that carry the steps out, and
 * brings the area that holds a target into view. EnterMap does the set-up: it fills the list of
 * guide maps and the dictionary of targets in GuideManagerLogic, then requests the guide state.
 * The constant tables serve both uses, so GetTargetTrans finds where a step points and Switch
 * finds what to reveal from the same rows. An id that neither the tables nor the special cases
 * know falls through to the Hotlua methods.
 */
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_panel_data.h"
#include "main_screen/bottom/down_center_button_data.h"
#include "main_screen/bottom/down_controller_data.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/mini_map/little_map_data.h"
#include "main_screen/notify/little_chat.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/guide_step_configDB.h"
#include "tables/mapinfoDB.h"
#include "tasks/list/mini_task_controller_data.h"

using LogicLibrary::GuideManagerLogic;
using enum GuideIdentify;

namespace {

using Icons = IconsManagerData;
using TopIcon = Ref<IconButtonData> Icons::*;

// The parts of the main screen that may be out of sight, numbered as scripts know them.
enum Area { InSight, FunctionButtons, CombatPad, TopIcons };

struct ButtonTarget {
    GuideIdentify id;
    Area area;
    // Counts from 0 in the bar's buttonList for functionButtons, but in the pad's ButtonTrans for
    // skillButtons. Ids may share an index, as the three steps at 10 do.
    int32_t index;
};
struct IconTarget {
    GuideIdentify id;
    // A pointer to member rather than a node, so the icon is looked up in the current
    // IconsManagerData whenever the row is used.
    TopIcon icon;
    // Rows with InSight are passed over by areaOf, so Switch doesn't unfold the icons for them.
    Area area = TopIcons;
};
struct ButtonStep {
    GuideIdentify id;
    int32_t index;
    // Has to fit the index: that one says where the guide points, this one what the click does.
    void (DownControllerData::*click)();
};

// clang-format off

// The button that the icon of a new function flies to.
constexpr ButtonTarget functionButtons[] = {
    {GuideUnlockSkill,          FunctionButtons, 0},
    {GuideUnlockBag,            InSight,         1},
    {GuideUnlockCharacter,      FunctionButtons, 2},
    {GuideUnlockPet,            FunctionButtons, 3},
    {GuideUnlockMount,          FunctionButtons, 4},
    {GuideUnlockUpgrade,        FunctionButtons, 6},
    {GuideUnlockStone,          FunctionButtons, 6},
    {GuideUnlockGuild,          FunctionButtons, 7},
    {GuideUnlockReborn,         FunctionButtons, 8},
    {GuideUnlockAlchemy,        FunctionButtons, 10},
    {GuideUnlockAstrology,      FunctionButtons, 10},
    {GuideUnlockXianMai,        FunctionButtons, 10},
    {GuideUnlockArtifact,       FunctionButtons, 11},
    {GuideUnlockMarry,          FunctionButtons, 12},
    {GuideUnlockFashion,        FunctionButtons, 13},
    {GuideUnlockGodSkillNotice, FunctionButtons, 16},
    {GuideUnlockWing,           FunctionButtons, 18},
};
constexpr ButtonTarget skillButtons[] = {
    {GuideUnlockSkill_1,  CombatPad, 0},
    {GuideUnlockSkill_2,  CombatPad, 1},
    {GuideUnlockSkill_3,  CombatPad, 2},
    {GuideUnlockSkill_4,  CombatPad, 3},
    {GuideUnlockSkillGod, CombatPad, 7},
};
constexpr IconTarget functionIcons[] = {
    {GuideUnlockActivity,      &Icons::btnHuoDong},
    {GuideUnlockCrossServer,   &Icons::btnMatch},
    {GuideUnlockMatch,         &Icons::btnMatch},
    {GuideUnlockBoss,          &Icons::btnBoss},
    {GuideUnlockWelfare,       &Icons::btnFuLi},
    {GuideUnlockExchange,      &Icons::btnShangCheng},
    {GuideUnlockRank,          &Icons::btnRank},
    {GuideUnlockAchieveTarget, &Icons::btnAchieveTarget},
    {GuideUnlockDaily,         &Icons::btnMeiri},
    {GuideUnlockCopy,          &Icons::btnFuBen},
    {GuideUnlockAuctionBuy,    &Icons::btnAuctionBuy},
};

// The steps that lead from the main screen into a panel.
constexpr ButtonStep buttonSteps[] = {
    {GuidePet,          3,  &DownControllerData::OnPet},
    {GuideEquipUpgrade, 6,  &DownControllerData::OnDuanZao},
    {GuideSociality,    14, &DownControllerData::OnFriend},
};
constexpr IconTarget iconSteps[] = {
    {GuideChaoJiShiZhuang, &Icons::btnChaoJiShiZhuang},
    {GuideExperienceSelf,  &Icons::btnFuBen},
    {GuideExperienceTeam,  &Icons::btnFuBen},
    {GuideBossPerson,      &Icons::btnBoss},
    {GuideCopyMaterial,    &Icons::btnMeiri, InSight},
    {GuideArena,           &Icons::btnMeiri, InSight},
};

// clang-format on

template<class Row, size_t size>
const Row* rowOf(const Row (&table)[size], int32_t id)
{
    // Ids arrive as plain numbers and are cast for the comparison. The first match wins, so a
    // second row with the same id in one table would have no effect.
    const Row* row = std::ranges::find(table, GuideIdentify(id), &Row::id);
    return row == std::end(table) ? nullptr : row;
}

// The next four functions return none if the main screen lacks the part.
template<class T>
Ref<Node> nodeOf(const Ref<T>& part)
{
    return part ? part->node() : nullptr;
}

Ref<Node> functionButton(int32_t index)
{
    const Ref<DownControllerData> bar = DownControllerData::Instance;
    // The list may hold fewer buttons than the tables know: index 18 needs at least 19 entries.
    return bar && index < bar->buttonList.size() ? nodeOf(bar->buttonList[index]) : nullptr;
}

Ref<Node> skillButton(int32_t index)
{
    const Ref<RotaryContrillers> pad = Global::uiMsgReceive->Rotary;
    return pad && index < pad->ButtonTrans.size() ? nodeOf(pad->ButtonTrans[index]->Bg) : nullptr;
}

template<class T>
Ref<T> atTop(Ref<T> Icons::* part)
{
    const Ref<LittleMapData> map = Global::uiMsgReceive->littleMap;
    // Unary * binds tighter than .*, so the icons manager is dereferenced first and then the
    // member that part names is picked.
    return map && map->iconsManagerData ? *map->iconsManagerData.*part : nullptr;
}

std::optional<Area> areaOf(int32_t id)
{
    // Two loops are needed because the tables differ in row type. A row in sight doesn't end the
    // search: GuideUnlockBag has one, yet the result for it is none.
    for (const ButtonTarget* row : {rowOf(functionButtons, id), rowOf(skillButtons, id)})
        if (row && row->area != InSight)
            return row->area;
    for (const IconTarget* row : {rowOf(functionIcons, id), rowOf(iconSteps, id)})
        if (row && row->area != InSight)
            return row->area;
    if (rowOf(buttonSteps, id))
        return FunctionButtons;
    // Both point at top icons through addFixedTargets and have no row in the tables.
    if (GuideIdentify(id) == GuideTokenShop || GuideIdentify(id) == GuideTarget)
        return TopIcons;
    return {};
}

// Switch asks this after areaOf has found nothing, so an id listed here must not also get a row
// with a hidden area.
bool isInTaskList(GuideIdentify id)
{
    return id == GuideFlyShoes || id == GuideUnlockRewardTask || id == GuideRewardTask;
}

// Takes a plain number because HotluaGetSwitchType returns one. InSight and unknown numbers do
// nothing.
void reveal(int32_t area)
{
    if (area == TopIcons)
        MsgDispatch::SendMsg("littleMap_ShowHideAllIcon", true);
    if (area == CombatPad)
        MsgDispatch::SendMsg(LocalMsgType::SHOW_SKILL_BUTTON, {}, true);
    // One switch serves both areas: ShowButtons gets true for FunctionButtons and false for
    // CombatPad.
    if ((area == FunctionButtons || area == CombatPad) && DownControllerData::Instance)
        DownControllerData::Instance->ShowButtons(area == FunctionButtons);
}

}

void GuidePanelData::EnterMap()
{
    const auto guides = ModelManager::Get<GuideManagerLogic>();
    // The exchange sets the flag and yields its old value, so later calls return here until
    // something clears isInit.
    if (std::exchange(guides->isInit, true))
        return;
    reachedLevel = Global::mInterClient->mMainCharacter->mLevel;
    SetGuideMap();
    SetBtnDic();
    // Comes last, so that the maps and targets are in place before an answer can arrive.
    guides->ReqGuideState();
}

void GuidePanelData::SetGuideMap()
{
    const List<Text> maps = ModelManager::Get<GuideManagerLogic>()->guideMapList;
    // Emptied first, so that a second call doesn't list the maps twice. Maps whose _zhiyhi_type is
    // 0 or less stay out.
    maps.clear();
    for (const auto& map : JsonDB::mapinfoDBDict)
        if (map.value->_zhiyhi_type > 0)
            maps.add(map.value->_scene_id);
}

void GuidePanelData::SetBtnDic()
{
    const auto guides = ModelManager::Get<GuideManagerLogic>();
    guides->allBtnDic.clear();
    // A step is stored under its own _id, while the node comes from _guide_move_target_id, so
    // several steps can fly to one button. Steps whose node isn't found are left out.
    for (const auto& step : JsonDB::guide_step_configDBDict)
        if (GuideType(step.value->_guide_type) == GuideType::Unlock)
            if (const Ref<Node> target = GetTargetTrans(step.value->_guide_move_target_id))
                guides->AddGuideAllBtnDic(step.value->_id, target, {}, false);
    // Has to follow the clear above, which would wipe these entries.
    addFixedTargets();
}

void GuidePanelData::addFixedTargets()
{
    const auto add = [](GuideIdentify step, const Ref<Node>& target, const Callback<>& click) {
        ModelManager::Get<GuideManagerLogic>()->AddGuideAllBtnDic(int32_t(step), target, click,
                                                                  false);
    };
    const Ref<LittleChatPanelData> chat = LittleChatPanelData::Instance;
    add(GuideGetToken, chat ? chat->tokenFuLi_btn : nullptr,
        [chat] { chat->OnClickTokenFuLiBtn(); });

    // Two steps share this node but differ in the click: one presses btnGM, the other opens a
    // panel by its id.
    const Ref<Node> premium = nodeOf(atTop(&Icons::btnGMBg_spr));
    add(GuideTokenShop, premium, [] { atTop(&Icons::btnGM)->OnButtonClicked(); });
    add(GuideFirstRecharge, premium,
        [] { SystemOpenUtil::OpenPanel(int32_t(GuideFirstRechargePanel)); });
    add(GuideTarget, nodeOf(atTop(&Icons::btnAchieveTarget)),
        [] { SystemOpenUtil::OpenPanel(int32_t(GuidePanelTarget)); });

    // The row is copied into the callback and the instance is looked up on the click, so the click
    // reaches the bar that exists then.
    for (const ButtonStep& step : buttonSteps)
        add(step.id, functionButton(step.index),
            [step] { (*DownControllerData::Instance.*step.click)(); });
    for (const IconTarget& step : iconSteps)
        add(step.id, nodeOf(atTop(step.icon)), [step] { atTop(step.icon)->OnButtonClicked(); });
}

Ref<Node> GuidePanelData::GetTargetTrans(int32_t systemId)
{
    // A row settles the matter: if its button is missing, the result is none and the later tables
    // aren't tried.
    if (const ButtonTarget* button = rowOf(functionButtons, systemId))
        return functionButton(button->index);
    if (const ButtonTarget* button = rowOf(skillButtons, systemId))
        return skillButton(button->index);
    if (const IconTarget* icon = rowOf(functionIcons, systemId))
        return nodeOf(atTop(icon->icon));
    if (GuideIdentify(systemId) != GuideStoryLineDebris)
        return GetHotluaAddTargetTrans(systemId);
    const Ref<MiniTaskControllerData> tasks = MiniTaskControllerData::Instance;
    return tasks ? nodeOf(tasks->sectionPic) : nullptr;
}

void GuidePanelData::Switch(int32_t id)
{
    // An id in sight ends in the last branch: GuideCopyMaterial gets no area, HotluaGetSwitchType
    // answers InSight, and reveal does nothing.
    if (const std::optional<Area> area = areaOf(id))
        reveal(*area);
    else if (GuideIdentify(id) == GuideStoryLineDebris)
        MiniTaskControllerData::Instance->OnCheckOpenDebrisBtn();
    else if (isInTaskList(GuideIdentify(id)))
        MiniTaskControllerData::Instance->TaskItemPanelOffset();
    else
        HotluaAddSwitch(id);
}

Ref<Node> GuidePanelData::GetHotluaAddTargetTrans(int32_t)
{
    // None makes SetBtnDic leave the step out.
    return nullptr;
}

int32_t GuidePanelData::HotluaGetSwitchType(int32_t)
{
    return InSight;
}

void GuidePanelData::HotluaAddSwitch(int32_t id)
{
    reveal(HotluaGetSwitchType(id));
}
