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

class InterServicePanelData;

// A server of the realm. It is open, or counts down to its opening.
class ServerInfoData : public BQBaseData {
public:
    void GetServerData(const Ref<ServerInfoProto::ServerInfoNode>& server,
                       const Ref<InterServicePanelData>& page = {});
    void GetServerPlayInfoNode(const Ref<ServerInfoProto::PlayInfoNode>& battle,
                               const Ref<InterServicePanelData>& page = {});
    void SetDefault(int32_t index);  // for scripts; runs for a place that has no server
    void Click();                    // takes the player to the server

    Ref<Label> mServerName, mStartDay;
    Ref<Node> mBelongFlag;

protected:
    void onCreate() override;

private:
    void open(const Text& state);
    void countDown(int32_t seconds, const Text& tipKey);

    Ref<ServerInfoProto::ServerInfoNode> server;
    bool isOpen = false;
    CountdownSlot opening{this};
};

// The page of the realm that several servers share. From here the player goes there.
class InterServicePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;

    void GotoClick();
    void ZpBtn();  // opens the exchange 功勋兑换
    void FortressClick();
    void HelpClick();

    Ref<Grid> reward_grid;
    Ref<Grid> server_grid;
    Ref<ServerInfoData> server_pref;
    // A place for each server, and four at least.
    List<Ref<ServerInfoData>> mServerList;
    List<Ref<TextureWidget>> texList;  // pictures that light up in turn
    List<Ref<Sprite>> effList;         // the frames of the pictures

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void UpdateServerInfos(const Ref<ServerInfoProto::ServerInfos>& infos);
    Routine Flash();

    // The player's own server. If the list doesn't name it, this is a record without ids, and the
    // server then tells the player why he can't go over. None before the list has come.
    Ref<ServerInfoProto::ServerInfoNode> own;
    RoutineSlot flashes{this};
};
