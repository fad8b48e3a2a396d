/*
 * Puts pictures on a plate: the title, an NPC's task icon, the owner's mark and the guild war
 * camp. Only the title arrives late: UpdateTitle clears the old picture and asks UITextureManager
 * for the new one, and one of two callbacks hands it to showTitle. The flags isLoadingTitle and
 * isShowTitle tell hideTitle whether there is a texture to clear. The other marks are set at once
 * from the record.
 */
#include "actors/actor/player3d.h"
#include "actors/head_ui/scene_head_name_item_data.h"
#include "actors/head_ui/scene_ui_manager.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "engine/render/renderer.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tweener.h"
#include "protocol/records/ghost.h"
#include "settings/setting3d_static.h"
#include "tables/npcdefDB.h"
#include "tables/titleDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/ui_texture_param.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

// The settings beat everything, even statusTitle, which is only exempt from the model's
// ShowRoleTitle. Title 0 means none.
static bool showsTitle(const Player3D& model, int32_t title)
{
    const bool isSwitchedOff =
        Setting3DStatic::hideTitle ||
        (model.mIsMain ? Setting3DStatic::hideSelfTtile : Setting3DStatic::hideOtherTitle);
    return title != 0 && !isSwitchedOff &&
           (model.ShowRoleTitle || title == SceneHeadNameItemData::statusTitle);
}

void SceneHeadNameItemData::UpdateTitle(const Record& record, const Ref<Player3D>& model)
{
    if (!isOwn(record) || !model)
        return;
    const int32_t title = record->mUsedTitles[0];
    LoggerHelper::Debug(
        fmt::format("头顶称号==name-->{}==id-->{}", record->mUsedTitlesNames[0], title));
    // Must come before isLoadingTitle is set below, as it resets that flag and drops the former
    // title's picture.
    hideTitle();
    if (showsTitle(*model, title)) {
        isLoadingTitle = true;
        titleName_lbl->setText(record->mUsedTitlesNames[0]);
        const Ref<titleDB> row = JsonDB::titleDBDict.get(title);
        const auto picture = make<UITextureParam>(title_tex->node());
        picture->texturePath = fmt::format("data/TitleTexture/{}", title);
        picture->isMakePixelPerfect = true;
        picture->texture = title_tex;
        // A row with _showNameIs 1 leads to the widget; another value, or no row at all, leads to
        // the quad.
        picture->loadDoneAction = {this, row && row->_showNameIs == 1
                                             ? &SceneHeadNameItemData::LoadTexCompleted
                                             : &SceneHeadNameItemData::LoadCompleted};
        UITextureManager::Instance().LoadTexture(picture, true);
    }
    RecalculateHeadInfoRect();
}

// Hides the title, also if its picture is still loading.
void SceneHeadNameItemData::hideTitle()
{
    // With neither flag set no texture has been asked for, so there is nothing to clear.
    if (isLoadingTitle || isShowTitle)
        UITextureManager::Instance().ClearTexture(title_tex);
    isLoadingTitle = isShowTitle = false;
    title_tex->node()->setActive(false);
    title_render->node()->setActive(false);
}

void SceneHeadNameItemData::LoadCompleted(const Ref<Texture>& texture)
{
    showTitle(texture, false);
}

void SceneHeadNameItemData::LoadTexCompleted(const Ref<Texture>& texture)
{
    showTitle(texture, true);
}

// Shows the picture of a title, on a widget or on the quad. The quad is active in both cases, since
// it keeps the title's place among the rows.
void SceneHeadNameItemData::showTitle(const Ref<Texture>& texture, bool asWidget)
{
    isLoadingTitle = false;
    isShowTitle = true;
    title_go->setLocalScale(asWidget ? Vec3() : Vec3{1, 1, 1});
    title_tex->node()->setActive(asWidget);
    title_tex->node()->setLocalScale({1, 1, 1});
    title_render->node()->setActive(true);
    // The quad takes the widget's size: a width of 200 and a height of 60 give the scale 200, 60,
    // 1.
    title_render->node()->setLocalScale({float(title_tex->width()), float(title_tex->height()), 1});
    title_render->material()->setMainTexture(texture);
    RecalculateHeadInfoRect();
}

void SceneHeadNameItemData::UpdateNpcTaskStateIcon(const Record& record)
{
    enum { offersTask = 1, takesTaskBack = 10 };
    if (!isOwn(record))
        return;
    if (!player)
        return LoggerHelper::Debug("SceneHeadNameItemData.UpdateNpcTaskStateIcon,player==null");
    const Ref<npcdefDB> kind = JsonDB::npcdefDBDict.get(record->mNpcDefId);
    if (!kind)
        return LoggerHelper::Debug(fmt::format("npc配置表不包含:{}", record->mNpcDefId));

    const int32_t flags = record->mNpcShowFlags;
    // Compared as whole values, not bit by bit, so 11 counts as no task.
    const bool hasTask = flags == offersTask || flags == takesTaskBack;
    npcTaskStatus_spr->setSpriteName(flags == takesTaskBack ? "img_wenhao1" : "img_NPC3");
    npcTaskStatus_spr->fitToPixels();
    // An NPC that speaks keeps the icon without a task, but then the tween and the effect are off.
    npcTaskStatus_spr->node()->setActive(hasTask ||
                                         SceneUIManager::speaks(kind->_t_gap, kind->_t_headtext));
    npcTaskStatus_spr->node()->component<PositionTween>()->setEnabled(hasTask);
    npcTaskEffect_go->setActive(hasTask);
    RecalculateHeadInfoRect();
}

void SceneHeadNameItemData::UpdateDynamicOwner(const Record& record)
{
    enum { shown = 1, hidden = 2 };
    if (!isOwn(record))
        return;
    // Another owner type leaves the mark as it was.
    if (record->mOwnerType == shown || record->mOwnerType == hidden)
        bossOwner_spr->node()->setActive(record->mOwnerType == shown);
    RecalculateHeadInfoRect();
}

void SceneHeadNameItemData::UpdateGuildWarCampTitle(const Record& record)
{
    constexpr int32_t defenders = 1, noWar = -1;
    if (!isOwn(record))
        return;
    const int32_t camp = record->mTeamID;
    // Camp 1 gets GuildWarCamp1 only while mGuildWarHaveDefend is 1. If that is 0, it is judged
    // like the others: GuildWarCamp3 if it equals mGuildWarMainCTeam, otherwise GuildWarCamp2.
    const bool defends = DisplayMap::mGuildWarHaveDefend == 1 && camp == defenders;
    guildWarFaction_spr->setSpriteName(defends                                  ? "GuildWarCamp1"
                                       : camp == DisplayMap::mGuildWarMainCTeam ? "GuildWarCamp3"
                                                                                : "GuildWarCamp2");
    // Camp 0, or -1 in mGuildWarHaveDefend, hides the mark whatever sprite was chosen.
    guildWarFaction_spr->node()->setActive(camp != 0 && DisplayMap::mGuildWarHaveDefend != noWar);
    RecalculateHeadInfoRect();
}
