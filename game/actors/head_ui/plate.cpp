/*
 * Fills, places and hides the rows of text and pictures over one object of the map. SetObjectData
 * ties the plate to an id, reads the object's record into ig and lets bindItem or bindFigure fill
 * the rows. Figures also enter PlateEvents, which calls the plate again when something changes.
 * Update moves the plate and checks now and then whether the hero is near enough for the name and
 * title. Whenever rows come or go, RecalculateHeadInfoRect has to lay them out again, since it
 * also sets the height that box returns.
 */
#include "actors/head_ui/plate_events.h"
#include "actors/head_ui/scene_head_name_item_data.h"
#include "actors/head_ui/scene_ui_manager.h"
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/base/clock.h"
#include "engine/render/renderer.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/tweener.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/records/ghost.h"
#include "protocol/records/item_def.h"
#include "settings/setting3d_static.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"
#include "tables/modelNameHightDB.h"
#include "ui/kit/any_node.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/map/display_object_item.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;
using InterMsg::InterItemDef;

namespace {

// Lays rows on top of each other.
class RowStack {
public:
    static constexpr int32_t bottom = 6, gap = 2;

    explicit RowStack(float x) : x(x) {}

    // Places a row by its middle and moves the top up for the next one. The first row, 20 high,
    // has its middle at 6 + 10 = 16 and moves the top to 28; a second row of 10 then has its
    // middle at 33.
    Vec3 put(const AnyNode& row, int32_t height)
    {
        const Vec3 middle{x, float(top + height / 2)};
        row->setLocalPosition(middle);
        top += height + gap;
        return middle;
    }
    float height() const { return float(top); }

private:
    float x;
    int32_t top = bottom;
};

bool saysSomething(const Ref<Label>& line)
{
    return line->node()->active() && !line->text().empty();
}

// Reads a range of cells for x and y. If the text has fewer than two parts, both become INT32_MAX,
// so isNearHero finds every distance near enough and the range sets no limit.
void readRange(const Text& cells, int32_t& x, int32_t& y)
{
    const List<Text> parts = TableText::entries(cells);
    x = parts.size() < 2 ? INT32_MAX : BQUtil::ParseInt(parts[0]);
    y = parts.size() < 2 ? INT32_MAX : BQUtil::ParseInt(parts[1]);
}

bool isPlayerType(int32_t type)
{
    return type == InterGhost::GHOST_TYPE_PLAYER || type == InterGhost::GHOST_TYPE_THIS;
}

// Returns how much higher the name of a rider has to be. A mount goes before a ship, and the ship
// counts only on a cell where one swims. Without either the result is 0.
int32_t seatHeight(const InterGhost& rider)
{
    int32_t model = rider.GetMountModelID();
    if (model == 0 && DisplayMap::IsSwimArea(rider.mX, rider.mY))
        model = rider.mShipID;
    return model == 0 ? 0
                      : DisplayGround::GetMountingY(model, rider.mGhostGender) +
                            DisplayGround::GetMountingNameY(model, rider.mGhostGender);
}

}

void SceneHeadNameItemData::onCreate()
{
    showVipLv = BQUtil::ParseInt(Global::GetGlobalConfig("SHOW_VIP_LV"));
    Reset();
}

void SceneHeadNameItemData::SetObjectData(uint32_t userTempID, const Ref<Node>& target,
                                          int32_t objectType)
{
    // This has to come before the id changes, because PlateEvents looks the plate up by its old
    // id.
    RemoveListener();
    currentUserTempID = userTempID;
    followTarget = target;
    currentObjectType = objectType;
    // Without a target there is nothing to follow, so the plate's head info is given up through
    // its registry key.
    if (!target)
        return SceneUIManager::DestroySceneObjectHeadInfo(registryKey);
    if (!DisplayMap::mLayerMid)
        return;
    ig = world::record(userTempID);
    if (!ig)
        return LoggerHelper::Debug("SceneHeadNameItemData.SetName,ig==null");

    readRanges();
    if (!(objectType == InterGhost::GHOST_TYPE_MAP_ITEM ? bindItem() : bindFigure()))
        return;
    SetModelHeight(ig);
    // The rows of other figures wait until their distance is checked.
    showRows(!player || player->mIsMain);
    // The time starts full, so the next Update checks the ranges without a wait.
    checkTitleShowCountTime = rangeCheckSeconds;
    RecalculateHeadInfoRect();
}

// Fills the plate of an item on the ground. Such a plate doesn't enter PlateEvents, so no event
// changes it later.
bool SceneHeadNameItemData::bindItem()
{
    const auto item = world::object(currentUserTempID).as<DisplayObjectItem>();
    if (!item) {
        LoggerHelper::Debug("SceneHeadNameItemData.SetName,dropItem==null");
        return false;
    }
    const Ref<InterMsg::InterItemDef> kind = InterClient::TryGetItemDesp(ig->mCloth);
    if (!kind)
        return false;
    item->mName = item->ghostName = ig->mName;
    // The colour comes from the quality of the item's kind and is written into the record, from
    // where UpdateName gets it.
    ig->mNameColor = EquipUtil::GetEffectLabelColorInt(kind->DB->_quality);
    // Only gold shows its amount, in short form before the name.
    const Text amount =
        ig->mCloth == InterItemDef::ITEM_GOLD_ID ? StringHelper::GetShortNum(ig->mNumber) : "";
    UpdateName(ig, amount + ig->mName, ig->mNameColor, nullptr);
    return true;
}

// Fills the plate of a player, monster, NPC or other figure. Returns false if its model isn't
// there yet; the plate then isn't entered for events, and SetObjectData stops before it sets the
// height.
bool SceneHeadNameItemData::bindFigure()
{
    player = world::model(currentUserTempID);
    if (!player) {
        LoggerHelper::Debug("SceneHeadNameItemData.SetName,displayObject==null");
        return false;
    }
    SetName(ig, player);
    if (currentObjectType == InterGhost::GHOST_TYPE_MONSTER)
        UpdateBossReliveTime(ig);
    else if (currentObjectType == InterGhost::GHOST_TYPE_NPC)
        UpdateNpcTaskStateIcon(ig);
    else if (isPlayerType(currentObjectType)) {
        UpdateRealm(ig, player);
        UpdateTitle(ig, player);
        UpdateCrossServerFlag(ig);
        UpdateDynamicOwner(ig);
        if (world::mapId() == "ghz")
            UpdateGuildWarCampTitle(ig);
    }
    UpdateHPColor(ig, player->hpBarColor);
    UpdateHP(ig, ig->mHp, ig->mMaxHp);
    // The plate enters last, when the id, record and model are set, because PlateEvents files it
    // by id and at once uses the record to rename a pet.
    AddListener();
    return true;
}

void SceneHeadNameItemData::readRanges()
{
    const Ref<mapinfoDB> map = world::mapRow();
    readRange(map ? map->_title_range : "", titleX, titleY);
    readRange(map ? map->_name_range : "", nameX, nameY);
}

void SceneHeadNameItemData::SetInfoShow(bool show)
{
    isFlying = !show;
    isShowTopInfo = show;
    root_go->setActive(show);
}

void SceneHeadNameItemData::OnClose()
{
    // Reset sets the id to 0, and PlateEvents needs the id to find the plate, so the plate has to
    // leave first.
    RemoveListener();
    Reset();
}

void SceneHeadNameItemData::Reset()
{
    // The routines are stopped before the parts are cleared, so that they can't change a plate
    // that already belongs to another object.
    delayToHideHpBarTasklet.stop();
    bossReliveTasklet.stop();
    hideTitle();
    for (const AnyNode& part : std::initializer_list<AnyNode>{
             npcTaskStatus_spr, followName_lbl, hpProgress_sd, petOwnerName_lbl, guildName_lbl,
             coupleName_lbl, name_lbl, bossDieTime_lbl, camp_lbl, guildWarFaction_spr, realm_lbl,
             team_lbl, vip_go, bossOwner_spr, reliveBtn_go})
        part->setActive(false);
    followName_lbl->setText("");
    bossReliveId = 0;
    currentUserTempID = 0;
    followTarget = nullptr;
    player = nullptr;
    ig = nullptr;
    realmName.clear();
    isShowHp = false;
}

void SceneHeadNameItemData::AddListener()
{
    PlateEvents::enter(this);
}

void SceneHeadNameItemData::RemoveListener()
{
    PlateEvents::leave(this);
}

bool SceneHeadNameItemData::isOwn(const Record& record) const
{
    return record && record->mID == currentUserTempID;
}

void SceneHeadNameItemData::Update(const HeadView* view)
{
    // The countdown over a dead boss stays at this height, so that it is always in sight.
    constexpr float countDownY = 30;
    follow(view, bossDieTime_lbl->node()->active() ? std::optional(countDownY) : std::nullopt);

    // The time stops once it is full. While there is no hero, it stays full, so the check is made
    // in the first frame that has one.
    if (checkTitleShowCountTime < rangeCheckSeconds) {
        checkTitleShowCountTime += Clock::frameTime();
        return;
    }
    if (!player || player->mIsMain || !DisplayMap::mTarget)
        return;
    checkTitleShowCountTime = 0;
    // Both checks have to run, because each one switches rows. If both calls stood in the
    // condition, a change of the first would skip the second.
    const bool titleChanged = checkTitleRange();
    if (checkNameRange() || titleChanged)
        RecalculateHeadInfoRect();
}

// Returns the space that the plate takes, or an empty rectangle while it can't be seen. The team,
// camp, realm and name stand side by side, so their widths are added; the other lines lie above
// them, so only the widest counts. Parts of 40 and 100 with a guild name of 180 give a width of
// 180, half of it on each side of the middle.
Rect SceneHeadNameItemData::box() const
{
    if (selfPanel->alpha() == 0 || !name_lbl->node()->activeInTree())
        return {};
    int32_t width = 0;
    for (const Ref<Label>& part : {team_lbl, camp_lbl, realm_lbl, name_lbl})
        if (saysSomething(part))
            width += part->width();
    for (const Ref<Label>& line : {guildName_lbl, petOwnerName_lbl, coupleName_lbl})
        if (saysSomething(line))
            width = std::max(width, line->width());
    const Vec3 place = node()->localPosition();
    return {place.x - float(width) / 2, place.y, float(width), height_};
}

// Slides the rows up or down to the wanted height instead of letting them jump. With frames of
// 0.05 seconds a step is at most 8, so the way from 0 to 20 goes over 8 and 16, and the last step
// is cut to 4.
void SceneHeadNameItemData::lift(float units)
{
    constexpr float unitsPerSecond = 160;
    if (lift_ == units)
        return;
    const float step = unitsPerSecond * Clock::frameTime();
    lift_ += std::clamp(units - lift_, -step, step);
    TransformUtil::SetY(root_go, lift_);
}

// Measures x and y apart, so the range is a rectangle of cells around the hero, with its edge
// included. Without a hero everything is near.
bool SceneHeadNameItemData::isNearHero(int32_t cellsX, int32_t cellsY) const
{
    const Ref<Player3DMain>& hero = DisplayMap::mTarget;
    return !hero || (std::abs(player->mLogicPositionX - hero->mLogicPositionX) <= cellsX &&
                     std::abs(player->mLogicPositionY - hero->mLogicPositionY) <= cellsY);
}

// Shows or hides the title by distance and returns whether that changed the rows. The active state
// of title_render serves as the memory of the last result.
bool SceneHeadNameItemData::checkTitleRange()
{
    // A title that is missing, comes from a status or is switched off in the settings isn't judged
    // by distance.
    if (!isShowTitle || ig->mUsedTitles[0] == 0 || ig->mUsedTitles[0] == statusTitle ||
        Setting3DStatic::hideOtherTitle || Setting3DStatic::hideTitle)
        return false;
    const bool isNear = isNearHero(titleX, titleY);
    if (isNear == title_render->node()->active())
        return false;
    title_render->node()->setActive(isNear);
    title_tex->node()->setLocalScale(isNear ? Vec3{1, 1, 1} : Vec3());
    return true;
}

bool SceneHeadNameItemData::checkNameRange()
{
    const bool isShown = name_tb->node()->active();
    if (!isNearHero(nameX, nameY)) {
        // A far name that is hidden already needs no work, and ShowName_Hp keeps a name in sight
        // at any distance.
        if (!isShown || player->ShowName_Hp)
            return false;
        showRows(false);
        hpProgress_sd->node()->setActive(false);
        return true;
    }
    // After a wound the name is shown, but the other rows may still be hidden.
    if (isShown && topWidget_go->active())
        return false;
    showRows(true);
    // The health bar comes back only if it was meant to be seen before the rows were hidden.
    hpProgress_sd->node()->setActive(isShowHp);
    return true;
}

void SceneHeadNameItemData::showRows(bool show)
{
    for (const Ref<Node>& row :
         {name_tb->node(), otherName_go, coupleName_npcTaskStatus_go, topWidget_go})
        row->setActive(show);
    followName_lbl->node()->setActive(show && !followName_lbl->text().empty());
}

// Stacks the visible rows from the bottom up. A hidden or empty row takes no space, so the rows
// above it move down.
void SceneHeadNameItemData::RecalculateHeadInfoRect()
{
    constexpr Vec3 ownerBob{0, 11, 0};
    name_tb->repositionLater();
    RowStack rows(name_tb->node()->localPosition().x);
    if (saysSomething(followName_lbl))  // this line is placed by its lower edge
        followName_lbl->node()->setLocalPosition(
            {rows.put(followName_lbl, followName_lbl->height()).x, RowStack::bottom});
    if (hpProgress_sd->node()->active())
        rows.put(hpProgress_sd, hpColor_spr->height());
    if (name_tb->node()->active())
        rows.put(name_tb, name_lbl->height());
    // The guild name, the countdown of a boss and the name of a pet's owner share one node, so
    // they take a single row.
    if (saysSomething(guildName_lbl) || saysSomething(bossDieTime_lbl))
        rows.put(otherName_go, guildName_lbl->height());
    else if (saysSomething(petOwnerName_lbl))
        rows.put(otherName_go, petOwnerName_lbl->height());
    if (saysSomething(coupleName_lbl))
        rows.put(coupleName_lbl, coupleName_lbl->height());
    // A title that is still loading gets its room already, so the rows above it don't jump when it
    // appears. The scale of the quad is used as its height.
    if (const Ref<Node> quad = title_render->node(); isLoadingTitle || quad->active())
        title_tex->node()->setLocalPosition(rows.put(quad, toInt(quad->localScale().y)));
    if (bossOwner_spr->node()->active()) {
        const auto bob = bossOwner_spr->node()->component<PositionTween>();
        // The tween moves the sprite itself, so both its ends have to follow the row: from the
        // row's middle to 11 units above it.
        bob->from = rows.put(bossOwner_spr, bossOwner_spr->height());
        bob->to = bob->from + ownerBob;
    }
    if (guildWarFaction_spr->node()->active())
        rows.put(guildWarFaction_spr, guildWarFaction_spr->height());
    height_ = rows.height();
}

// Sets how far above its target the plate floats. A record with a name height of 100 gives 170; a
// player without one, on a mount that adds 60, gets 180 + 60 = 240. The offset of the clothes is
// added at the end. Records of other objects are ignored.
void SceneHeadNameItemData::SetModelHeight(const Record& record)
{
    constexpr int32_t aboveModel = 70, overItem = 80, overFigure = 180;
    if (!isOwn(record) || !followTarget)
        return;
    int32_t height = record->mNameHeight >= 1 ? record->mNameHeight + aboveModel
                     : currentObjectType == InterGhost::GHOST_TYPE_MAP_ITEM ? overItem
                                                                            : overFigure;
    if (isPlayerType(currentObjectType))
        height += seatHeight(*record);
    if (player && player->dressingClothId >= 1)
        if (const auto clothes = JsonDB::modelNameHightDBDict.get(player->dressingClothId))
            height += clothes->_yOffset;
    nameOffset = {0, float(height), 0};
}
