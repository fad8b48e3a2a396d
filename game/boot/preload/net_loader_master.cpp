/*
 * Loads assets ahead of their use in two separate rounds, each with a counter that decides when
 * the player may go on. At the start of the client, loadDependencyPreOK counts the answers for the
 * shared bundles, opens the login and then asks for controllers and effects. For an entry into the
 * game, TheInit starts all loads at once, and loadok counts the ones that matter until it can send
 * ENTERGAME. Failed loads count as well, so a missing asset doesn't hold the player back.
 */
#include "boot/preload/net_loader_master.h"

#include "actors/models/model3d_loader.h"
#include "actors/overlay/player3d_buff_manager.h"
#include "assets/net_load_data.h"
#include "boot/loading/loading_panel.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/base/clock.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/sound/audio_manager.h"
#include "tables/UIWindowPreloadDB.h"
#include "tables/ani_dicDB.h"
#include "tables/buff_msgDB.h"
#include "tables/client_configDB.h"
#include "world/camera/camera_manager.h"
#include "world/scene/display_ground.h"

namespace InterSource {

namespace {

using Category = StaticData::SourceLoderType;

// Loads a model and keeps it for the whole run. `done` is called whether the model came or not.
void keepModelAsset(const Text& name, const Callback<>& done = {})
{
    Global::netload->LoadGameAsset(
        name, [done] { done(); }, {}, "model3dpre", true, true, Category::BQASSET, done);
}

void keepControllers()
{
    // Controllers with "create" in their name are left out. Nothing waits for the rest, so they
    // are loaded without a callback.
    for (const Ref<ani_dicDB>& row : JsonDB::ani_dicDBDict.values())
        if (row->_controller_name.find("create") == Text::npos)
            keepModelAsset(row->_controller_name);
}

// Each job has seven common skills.
void keepCommonSkillEffects()
{
    // Each number starts a run of seven: 100 gives skill3d100 to skill3d106. That makes 28 effects
    // in all.
    for (const int first : {100, 300, 500, 700})
        for (int number = first; number < first + 7; ++number)
            Global::netload->LoadGameAsset("skill3d" + std::to_string(number), {}, {}, "skill3dpre",
                                           true, true, Category::EFECT);
}

// Returns null for an account without characters, so callers must test the result.
// Global::mInterClient must already be set.
Ref<InterMsg::InterChar> firstCharacter()
{
    const auto& characters = Global::mInterClient->mCharList;
    return characters.empty() ? nullptr : characters.front();
}

}

void NetLoaderMaster::LoadABDependencyPreAsync()
{
    LoggerHelper::Debug("LoadABDependencyPreAsync---->>>" + textOf(float(Clock::realTime())));
    // Reset before the first request, because each answer raises the count.
    abdependencyCount = 0;
    // Without names no answer would ever come. This call stands in for one, and as 1 is not less
    // than 0 the login opens at once.
    if (ABDNames.empty())
        loadDependencyPreOK(true);
    for (const Text& name : ABDNames)
        Global::netload->LoadABDependencyPre(AssetsManager::ab_dir + name, loadDependencyPreOK);
}

// The login waits until each dependency has loaded or failed. All else loads while the player is at
// the login.
void NetLoaderMaster::loadDependencyPreOK(bool success)
{
    LoggerHelper::Debug("loadDependencyPreOK-------------------------->>>>" + textOf(success));
    // With two bundles the first answer makes the count 1 and returns, and the second makes it 2
    // and goes on.
    if (++abdependencyCount < ABDNames.size())
        return;
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_LOAD_DEP_COMPLETE, 1, true);
    keepControllers();
    keepCommonSkillEffects();
    LoadBuffPre();
    LoggerHelper::Debug("LoadABDependencyPreAsync preload---->>>" +
                        textOf(float(Clock::realTime())));
}

void NetLoaderMaster::LoadBuffPre()
{
    // Many buffs can share a blueprint, so the names are gathered first and each is loaded once.
    List<Text> effects;
    for (const Ref<buff_msgDB>& buff : JsonDB::buff_msgDBDict.values())
        if (!buff->_effect_blueprint.empty() && !effects.contains(buff->_effect_blueprint))
            effects.add(buff->_effect_blueprint);
    for (const Text& effect : effects) {
        LoggerHelper::Debug("LoadBuffPre-->" + effect);
        Player3DBuffManager::LoadBuff(effect);
    }
}

void NetLoaderMaster::LoadAudio()
{
    AudioManager::_instance()->PreLoadAudio();
}

void NetLoaderMaster::TheInit()
{
    engine::Log::plain("预加载资源----------------->>>");
    InitOtherJson();
}

void NetLoaderMaster::InitOtherJson()
{
    const Ref<Camera> camera = CameraManager::MainCamera();
    // Without a main camera or a ground on its node, the setting is skipped. If the ground is
    // there but row 1 is missing, the setting becomes false.
    if (const auto ground = camera ? camera->node()->component<DisplayGround>() : nullptr) {
        const Ref<client_configDB> settings = JsonDB::Get_client_configDB(1);
        ground->isConfigSongShen = settings && settings->_is_songshen == 1;
    }
    // The count, the connection and the first-time flag must be set before the loads begin,
    // because LoadAnimation can call loadok directly and loadok reads all three.
    mCur = 0;
    connection = Global::mInterClient;
    // exchange returns the old value, so this is true for the first entry of the run and false for
    // later ones.
    mDependencyFirstTime = !std::exchange(mLoaded, true);
    LoadUIPre();
    LoadPreMode();
    LoadAnimation();
    LoadABDependencyPre();
    LoadMainCharacterResource();
}

int32_t NetLoaderMaster::MaxOKCount() const
{
    // The extra step is the animation controller. Two bundles make 3 steps for the first entry,
    // and later entries have 1.
    return mDependencyFirstTime ? ABDNames.size() + 1 : 1;
}

void NetLoaderMaster::LoadUIPre()
{
    for (const Ref<UIWindowPreloadDB>& row : JsonDB::UIWindowPreloadDBDict.values())
        Global::netload->LoadPanelAssetPre(row->_ui_name);
}

void NetLoaderMaster::LoadPreMode()
{
    for (const Text& model : TableText::entries(Global::GetGlobalConfig("PRE_LOAD_MODES_ID"))) {
        keepModelAsset(model);
        engine::Log::plain("LoadPreMode--->" + model);
    }
}

void NetLoaderMaster::LoadAnimation()
{
    const Ref<InterMsg::InterChar> character = firstCharacter();
    // Each path through this method must lead to exactly one loadok. Without it the count would
    // stay short and ENTERGAME would never be sent.
    if (!character)
        return loadok();
    const int32_t key = Model3DLoader::GetAniControlKey(character->mGender, character->mJob);
    if (const Ref<ani_dicDB> row = JsonDB::Get_ani_dicDB(key))
        return keepModelAsset(row->_controller_name, {this, &NetLoaderMaster::LoadAnimationDone});
    LoggerHelper::Error("找不到动画控制器: " + std::to_string(key));
    loadok();
}

void NetLoaderMaster::LoadAnimationDone()
{
    loadok();
}

void NetLoaderMaster::LoadABDependencyPre()
{
    if (!mDependencyFirstTime)
        return;
    for (const Text& name : ABDNames)
        Global::netload->LoadABDependencyPre(AssetsManager::ab_dir + name,
                                             {this, &NetLoaderMaster::loadDependencyOK});
}

void NetLoaderMaster::loadDependencyOK(bool success)
{
    // The failure is logged but still counts as a step.
    if (!success)
        LoggerHelper::Error("!!! 预加载依赖图集错误");
    loadok();
}

// These loads have no callbacks and are not counted, so the character may enter before they
// finish.
void NetLoaderMaster::LoadMainCharacterResource()
{
    const Ref<InterMsg::InterChar> character = firstCharacter();
    if (!character)
        return;
    const Ref<Model3DLoader> loader = Model3DLoader::Instance();
    constexpr ModelLayer layer = ModelLayer::Game;
    // A wing of 0 means that the character wears none.
    if (character->wing != 0)
        loader->LoadOther(character->wing, layer, {}, {}, true);
    loader->LoadCloth(character->cloth, character->mJob, character->mGender, layer, {}, {}, true);
    loader->LoadWeapon(character->weapon, character->mJob, layer, {}, {}, true);
}

void NetLoaderMaster::loadok()
{
    // The player may have disconnected or connected anew while assets were loading. Answers for
    // the old connection are then dropped, so they can't start an entry on the new one.
    if (!connection || connection != Global::mInterClient)
        return;
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_PROGRESS_TEXT, LoadingPanel::GetEnterGameWord());
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_PROGRESS, 50);
    if (++mCur < MaxOKCount())
        return;
    MsgDispatch::SendMsg(LocalMsgType::ENTERGAME);
    mCur = 0;
}

}
