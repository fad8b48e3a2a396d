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
    bool hasHero = true;  // on the tracks that are named after his body and his wings

    void load(const Text& bundle, const Callback<>& failed);
    // All have come, the map stands, and the screen is free. An open talk ends first, and gives its
    // cameras back.
    bool isReady();
    float duration() const;  // in seconds; 0 for one without a timeline
    void play();
    void end();  // removes it, and gives the screen back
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
