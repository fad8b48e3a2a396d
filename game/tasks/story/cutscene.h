#pragma once

#include "core/time/slots.h"
#include "tasks/story/story_actors.h"

namespace engine {
class TimelinePlayer;
}

// A cutscene with its cast. It waits loaded and hidden; while it plays, it has the screen to
// itself.
class Cutscene : public Object {
public:
    bool hasHero = true;  // the hero himself plays on the tracks for his body and his wings

    void load(const Text& bundle, const Callback<>& failed);
    // Returns whether the actors and the map are loaded, and nothing else has the screen. If a talk
    // is open, it is ended first, and the cutscene waits until the talk has given its cameras back.
    bool isReady();
    float duration() const;  // in seconds; 0 if there is no timeline
    void play();
    void end();  // removes the cutscene, and gives the screen back
    void drop();

private:
    bool isHerosBody(const ActorData& actor) const;
    bool belongsToHero(const ActorData& actor) const;
    Text bindingKey(const ActorData& actor) const;
    void OnLoadStoryBlueprintCacheDone(const Value& blueprint);
    void loadHero();
    void LoadGameAssetCache(const ActorData& actor);
    void OnLoadModelCacheDone(const Ref<Node>& model, const ActorData& actor);
    void SetBindingObjs();
    static void ShowStoryCamera();
    static void HideStoryCamera();

    static inline Ref<Cutscene> onScreen;

    Ref<Node> cacheStoryObj;
    Ref<TimelinePlayer> cacheStory;
    LoadSlot blueprintLoad{this};
    int32_t needLoadNum = 1;
    bool endsTalk = false;
    Map<Text, Ref<Node>> storyBindingDict;  // the actors, by the names of their tracks
};
