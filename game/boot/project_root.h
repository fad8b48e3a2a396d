#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// Turns the empty scene into a running client, and adds the main screen and the standing windows
// when their resources are there. The scene names its templates.
class ProjectRoot : public Component, public Listener {
public:
    static Ref<ProjectRoot> _instance();

    void LoadLongstandingWindow();  // once a run

    Ref<Node> sceneGameBlueprint;  // in the scene, hidden until the start has ended
    Ref<Node> assetCacheBlueprint, audioManagerBlueprint, poolManagerBlueprint;
    Ref<Node> uiRootBlueprint, loadingBlueprint, loginControllerBlueprint;
    Ref<Node> playerAttributeBlueprint, lessLeftWarnBlueprint;
    Ref<Node> voiceControllerBlueprint, commonTipsPanelBlueprint, helpPanelBlueprint;
    List<Ref<Node>> dontDestroyWindow;
    bool needLoadLongstandingWindow = true;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void StartGame();
    void LoadUIRoot();
    void LoadLoading();
    void LoadLoginController();
    void LoadPlayerAttribute();
    void LoadLessLifeWarn();
    void LoadVoiceController();
    void LoadCommonTipsPanel();

    void UpdateFinish();
    void LoadMainUI();
    void LoadMainUIDone(const Value& retValue);

    static inline Ref<ProjectRoot> instance;
};

// Marks the node that carries the connection to the game server.
class Recieve : public Component {};

// Marks the node for what other threads hand over; the event bus brings it to the main thread.
class MainThreadDispatcher : public Component {};
