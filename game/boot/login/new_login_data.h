#pragma once

#include "ui/panels/view_logic.h"

namespace engine {
class BoxCollider;
class ButtonMessage;
class Label;
class Sprite;
class TextInput;
class TextureWidget;
}

// The panel "login": the logo, the chosen server and the start button.
class NewLoginData : public Component {
public:
    void Change_Server();
    void Enter_Game();
    void ShowBullentinPanel();
    void Play_Movie();
    void IPInput();
    void ServerInput();
    void ChangeAccount();
    void Help();
    bool isPairedWith(const Object* logic) const { return typeObj == logic; }

    Ref<Node> loginPanel;  // hidden without a server, and while the client enters by itself
    Ref<TextureWidget> gameLogoTex;
    Ref<Node> changeServer_tf;
    Ref<Label> CurServer, mArea;
    Ref<Sprite> statePoint;
    Ref<BoxCollider> StartCollider;  // of the start button; off while the player enters the game
    Ref<ButtonMessage> mStartFunction;
    Ref<Sprite> mEffectParent;
    Ref<Label> mVer, DownText;
    List<Ref<Node>> hideButtons;

    // Demo builds only: the login name, the server's address, the channel.
    Ref<TextInput> IDInput, mIPInput, mServerInput;
    Ref<Label> mID;  // shows the text of IDInput

    DataCallLogic LogicStart, LogicOnDestroy, LogicChange_Server, LogicEnter_Game;
    DataCallLogic LogicIPInput, LogicServerInput, LogicChangeAccount, LogicHelp;

    static inline Text StoreUrl, WindowsUrl;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

private:
    Ref<Object> typeObj;
};
