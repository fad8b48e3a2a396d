#include "tasks/story/cutscene.h"

#include "actors/models/model3d_loader.h"
#include "assets/net_load_data.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/animation/animator.h"
#include "engine/animation/timeline.h"
#include "engine/widgets/events.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/character.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tasks/story/story_manager.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

namespace {

List<ActorData> castOf(const Ref<Node>& cutscene)
{
    const Ref<StoryActors> cast = cutscene->component<StoryActors>();
    return cast ? cast->actors : List<ActorData>();
}

void loadBundle(const Text& name, const BrindleEngine::LoadCallback& done, const Callback<>& failed)
{
    Global::netload->LoadGameAsset(name, done, {}, {}, false, true,
                                   InterSource::StaticData::SourceLoderType::BQASSET, failed);
}

bool terrainStands()
{
    const Ref<Camera> camera = CameraManager::MainCamera();
    const Ref<DisplayGround> ground = camera ? camera->node()->component<DisplayGround>() : nullptr;
    return ground && ground->mMapItem->childCount() > 0;
}

bool heroLiesDead()
{
    return Global::uiMsgReceive && Global::uiMsgReceive->IsDie;
}

void switchCameras(bool showsWorld, std::string_view interfaceLayer)
{
    if (CameraManager::MainCamera())
        MsgDispatch::SendMsg(LocalMsgType::GAME_CAMERA_SHOW, showsWorld, true);
    const uint32_t mask = layerMask({interfaceLayer});
    if (const Ref<Camera> camera = CameraManager::QuillCamera())
        camera->cullingMask = mask;
    Ui::setEventMask(int(mask));
}

}

void Cutscene::load(const Text& bundle, const Callback<>& failed)
{
    drop();
    loadBundle(bundle, blueprintLoad.await([this](const Value& blueprint) {
        OnLoadStoryBlueprintCacheDone(blueprint);
    }),
               failed);
}

bool Cutscene::isReady()
{
    if (needLoadNum > 0 || !terrainStands() || onScreen || heroLiesDead())
        return false;
    const bool isTalking = NpcTalkPanel::isTalking();
    if (!std::exchange(endsTalk, isTalking) && isTalking)
        NpcTalkPanel::Instance->GetLogic<LogicLibrary::NpcTalkPanelLogic>()->CloseNpcTalk();
    return !isTalking;
}

float Cutscene::duration() const
{
    return cacheStory ? float(cacheStory->duration()) : 0;
}

void Cutscene::play()
{
    onScreen = this;
    loadHero();
    SetBindingObjs();
    ShowStoryCamera();
    cacheStoryObj->setActive(true);
    cacheStory->play();
}

void Cutscene::end()
{
    drop();
    if (onScreen == this)
        onScreen = nullptr;
    HideStoryCamera();
}

void Cutscene::drop()
{
    blueprintLoad.drop();
    if (cacheStory)
        cacheStory->stop();
    if (cacheStoryObj)
        destroy(cacheStoryObj);
    cacheStoryObj = nullptr;
    cacheStory = nullptr;
    storyBindingDict.clear();
    needLoadNum = 1;
}

bool Cutscene::isHerosBody(const ActorData& actor) const
{
    return hasHero && actor.trackName.find("character") != Text::npos;
}

// Returns whether the actor is the hero's body or his wings. They are loaded when the cutscene
// begins, so that they look as he does then.
bool Cutscene::belongsToHero(const ActorData& actor) const
{
    return isHerosBody(actor) || (hasHero && actor.trackName.find("wing") != Text::npos);
}

// Returns the name of the track that moves the actor. The hero's body has one track for each
// gender, such as "character_201".
Text Cutscene::bindingKey(const ActorData& actor) const
{
    return isHerosBody(actor) ? fmt::format("{}_{}", actor.trackName, world::self()->mGender)
                              : actor.trackName;
}

// Prepares the cutscene and loads its actors, except for the hero. Its cameras stay off until the
// timeline switches them on.
void Cutscene::OnLoadStoryBlueprintCacheDone(const Value& blueprint)
{
    cacheStoryObj = instantiate(blueprint.to<Ref<Node>>(), StoryManager::_instance()->node());
    cacheStoryObj->setActive(false);
    Global::SetLayer(cacheStoryObj, "Story");
    for (const Ref<Camera>& camera : cacheStoryObj->allBelow<Camera>(true)) {
        camera->cullingMask = layerMask({"Game", "Story", "NoShadow"});
        camera->node()->setActive(false);
    }
    cacheStory = cacheStoryObj->component<TimelinePlayer>();

    const List<ActorData> others = castOf(cacheStoryObj).clone();
    others.removeIf([this](const ActorData& actor) { return belongsToHero(actor); });
    needLoadNum = others.size();
    for (const ActorData& actor : others)
        LoadGameAssetCache(actor);
}

void Cutscene::loadHero()
{
    for (const ActorData& actor : castOf(cacheStoryObj))
        if (belongsToHero(actor))
            LoadGameAssetCache(actor);
}

// Loads an actor. If he can't be loaded, the cutscene plays without him.
void Cutscene::LoadGameAssetCache(const ActorData& actor)
{
    const auto arrive = [self = Ref<Cutscene>(this), actor,
                         cutscene = cacheStoryObj](const Ref<Node>& model) {
        if (cutscene && cutscene == self->cacheStoryObj)
            self->OnLoadModelCacheDone(model, actor);
    };
    if (!belongsToHero(actor))
        return loadBundle(
            actor.actorName, [=](const Value& model) { arrive(model.to<Ref<Node>>()); },
            [=] { arrive(nullptr); });
    const InterMsg::InterCharacter& hero = *world::self();
    if (isHerosBody(actor))
        Model3DLoader::Instance()->LoadCloth(hero.mCloth, hero.mJob, hero.mGender,
                                             ModelLayer::STORY, arrive);
    else if (hero.GetWingModelID() > 0)
        Model3DLoader::Instance()->LoadOther(hero.GetWingModelID(), ModelLayer::STORY, arrive);
}

void Cutscene::OnLoadModelCacheDone(const Ref<Node>& model, const ActorData& actor)
{
    --needLoadNum;
    if (!model)
        return;
    const Ref<Node> figure = instantiate(model, cacheStoryObj);
    figure->setName(actor.actorName);
    figure->setLocalPosition(actor.actorPos);
    figure->setLocalEuler(actor.actorRot);
    figure->setLocalScale(actor.actorScale);
    Global::SetLayer(figure, "Story");
    if (const Ref<Animator> animator = figure->component<Animator>()) {
        animator->setController(nullptr);  // the timeline moves the figure
        animator->cullingMode = 0;
    }
    storyBindingDict.set(bindingKey(actor), figure);
    if (onScreen == this)
        SetBindingObjs();
}

// Binds the actors to their tracks. The hero has one more track, "character_active", which shows
// and hides him for either gender.
void Cutscene::SetBindingObjs()
{
    for (const ActorData& actor : castOf(cacheStoryObj)) {
        const Text key = bindingKey(actor);
        const Ref<Node> figure = storyBindingDict.get(key);
        if (!figure)
            continue;
        for (const auto& [stream, track] : cacheStory->outputs())
            if (stream == key || (isHerosBody(actor) && stream == actor.trackName + "_active"))
                cacheStory->bind(track, figure);
    }
}

void Cutscene::ShowStoryCamera()
{
    switchCameras(false, "Story");
}

// Shows the world and the interface again. If the hero has died during the cutscene, the player
// must be able to reach the revival panel, so its layer is shown.
void Cutscene::HideStoryCamera()
{
    switchCameras(true, heroLiesDead() ? "DIE" : "Quill");
}
