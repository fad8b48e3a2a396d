#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// Turns the empty scene into a running client. The main screen, and the windows that stay for the
// whole run, follow when their resources have loaded. game/scene.yaml names the templates.
class ProjectRoot : public Component, public Listener {
public:
    static Ref<ProjectRoot> _instance();

    void LoadLongstandingWindow();  // makes the windows of dontDestroyWindow, once in a run

    Ref<Node> sceneGameBlueprint;  // a node of the scene, hidden until the services are there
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

// An empty component of the node "Dispatcher". What other threads hand over is brought to the main
// thread by the event bus.
class MainThreadDispatcher : public Component {};
