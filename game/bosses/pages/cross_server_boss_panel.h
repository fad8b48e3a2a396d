#pragma once

#include "bosses/pages/boss_panel.h"

namespace ServerInfoProto {
struct SC_BossStateWindow;
struct SC_ServerInfoNodeSimple;
struct SC_ServerInfos;
}

// Sends the player to a boss whom several servers share, through the first of these servers. If
// there is none, it tells him so and returns false.
bool crusadeTo(const Text& place,
               const List<Ref<ServerInfoProto::SC_ServerInfoNodeSimple>>& servers);

// The page of the bosses on the map that several servers share.
class CrossServerBossPanelData : public BossPanelData {
public:
    const Kind& kind() const override;
    void SendPanelMsg() override;

protected:
    void onCreate() override;
    void enter(const FieldBoss& boss) override;

private:
    void UpdateServerList(const Ref<ServerInfoProto::SC_ServerInfos>& news);
    void UpdateCrossServerBossData(const Ref<ServerInfoProto::SC_BossStateWindow>& news);

    List<Ref<ServerInfoProto::SC_ServerInfoNodeSimple>> ServerList;
};
