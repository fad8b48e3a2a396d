#include "actors/models/model3d_loader.h"
#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/animation/animator.h"
#include "engine/animation/timeline.h"
#include "engine/scene/camera.h"
#include "protocol/records/character.h"
#include "tables/storyConfigDB.h"
#include "tasks/story/story_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace {

bool isHerosBody(const ActorData& actor)
{
    return actor.trackName.find("character") != Text::npos;
}

// His body and wings are loaded only at the start, as he looks then.
bool belongsToHero(const ActorData& actor)
{
    return isHerosBody(actor) || actor.trackName.find("wing") != Text::npos;
}

// The body has a track for each gender: "character_201".
Text bindingKey(const ActorData& actor)
{
    return isHerosBody(actor) ? fmt::format("{}_{}", actor.trackName, world::self()->mGender)
                              : actor.trackName;
}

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

}

void StoryManager::preloadNext()
{
    if (!waitStoryIDs.empty())
        PreloadStory(waitStoryIDs.front());
}

void StoryManager::PreloadStory(int32_t storyID)
{
    const Ref<storyConfigDB> story = JsonDB::Get_storyConfigDB(storyID);
    if (isPlaying || !story || story == cacheStoryConfig)
        return;
    dropCache();
    cacheStoryConfig = story;
    loadBundle(story->_storyName, blueprintLoad.await([this](const Value& blueprint) {
        OnLoadStoryBlueprintCacheDone(blueprint);
    }),
               {this, [this, story] { giveUp(story); }});
}

void StoryManager::giveUp(const Ref<storyConfigDB>& config)
{
    if (config != cacheStoryConfig)
        return;
    dropCache();
    waitStoryIDs.remove(config->_id);
    if (!waitStoryIDs.empty())
        LoggerHelper::Error(
            fmt::format("剧情：{}加载失败，没有剧情ab资源，开始加载下一个剧情，id：{}",
                        config->_storyName, waitStoryIDs.front()));
    preloadNext();
}

void StoryManager::dropCache()
{
    blueprintLoad.drop();
    if (cacheStory)
        cacheStory->stop();
    if (cacheStoryObj)
        destroy(cacheStoryObj);
    cacheStoryObj = nullptr;
    cacheStory = nullptr;
    cacheStoryConfig = nullptr;
    storyBindingDict.clear();
    needLoadNum = 1;
}

// Its timeline switches the cameras on.
void StoryManager::OnLoadStoryBlueprintCacheDone(const Value& blueprint)
{
    cacheStoryObj = instantiate(blueprint.to<Ref<Node>>(), GetStoryCacheParent());
    cacheStoryObj->setName("name:" + cacheStoryConfig->_storyName);
    cacheStoryObj->setActive(false);
    Global::SetLayer(cacheStoryObj, "Story");
    for (const Ref<Camera>& camera : cacheStoryObj->allBelow<Camera>(true)) {
        camera->cullingMask = layerMask({"Game", "Story", "NoShadow"});
        camera->node()->setActive(false);
    }
    cacheStory = cacheStoryObj->component<TimelinePlayer>();

    const List<ActorData> others = castOf(cacheStoryObj).clone();
    others.removeIf(belongsToHero);
    needLoadNum = others.size();
    for (const ActorData& actor : others)
        LoadGameAssetCache(actor);
}

Ref<Node> StoryManager::GetStoryCacheParent()
{
    if (!storyCacheParent)
        storyCacheParent = Node::create("StoryCacheParent", node());
    return storyCacheParent;
}

void StoryManager::loadHero()
{
    for (const ActorData& actor : castOf(cacheStoryObj))
        if (belongsToHero(actor))
            LoadGameAssetCache(actor);
}

// The play goes on without an actor who can't be loaded.
void StoryManager::LoadGameAssetCache(const ActorData& actor)
{
    const auto arrive = [this, actor, cutscene = cacheStoryObj](const Ref<Node>& model) {
        if (cutscene && cutscene == cacheStoryObj)
            OnLoadModelCacheDone(model, actor);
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

void StoryManager::OnLoadModelCacheDone(const Ref<Node>& model, const ActorData& actor)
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
        animator->setController(nullptr);  // the timeline poses it
        animator->cullingMode = 0;
    }
    storyBindingDict.set(bindingKey(actor), figure);
    if (isPlaying)
        SetBindingObjs();
}

// One track shows and hides the hero, whatever his gender: "character_active".
void StoryManager::SetBindingObjs()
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
