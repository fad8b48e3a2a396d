#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace ServerInfoProto {
struct PlayInfoNode;
struct ServerInfoNode;
struct ServerInfos;
}
namespace engine {
class Grid;
}

// A server of the realm: open, or counting down to its opening.
class ServerInfoData : public BQBaseData {
public:
    void GetServerData(const Ref<ServerInfoProto::ServerInfoNode>& server);
    void GetServerPlayInfoNode(const Ref<ServerInfoProto::PlayInfoNode>& battle);
    void SetDefault(int32_t index);  // for scripts: of a place that has no server
    void Click();                    // goes over

    Ref<Label> mServerName, mStartDay;
    Ref<Node> mBelongFlag;

protected:
    void onCreate() override;

private:
    void open(const Text& state);
    void countDown(int32_t seconds, const char* tipKey);

    Ref<ServerInfoProto::ServerInfoNode> server;
    bool isOpen = false;
    CountdownSlot opening{this};
};

// The realm that several servers share, and the way there.
class InterServicePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;

    void GotoClick();
    void ZpBtn();  // where its prestige is exchanged
    void FortressClick();
    void HelpClick();

    Ref<Grid> reward_grid;
    Ref<Grid> server_grid;
    Ref<ServerInfoData> server_pref;
    // A place for each server, and four at least.
    List<Ref<ServerInfoData>> mServerList;
    List<Ref<TextureWidget>> texList;  // pictures, which light up in turn
    List<Ref<Sprite>> effList;         // their frames

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void UpdateServerInfos(const Ref<ServerInfoProto::ServerInfos>& infos);
    Routine Flash();

    // The one that the player belongs to, or one without ids, by which the server tells him why he
    // can't go over; none before the list has come.
    Ref<ServerInfoProto::ServerInfoNode> own;
    RoutineSlot flashes{this};
};
