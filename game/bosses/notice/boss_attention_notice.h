#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace BossAttention {
struct Msg_S_C_Boss_Refresh_Notice;
}
namespace ServerInfoProto {
struct SC_ServerInfoNodeSimple;
struct SC_ServerInfos;
}

// The notice that slides in when a boss whom the player follows is back. Its button leads to him.
class BossAttertionNoticeTipData : public BQBaseData {
public:
    static inline Ref<BossAttertionNoticeTipData> Instance;

    void GotoClick();
    void CloseClick();

    // The monster of a world boss on another map to whom the player has set out. The list beside
    // that map leads him on, and then clears this.
    int32_t chosen = 0;

    Ref<Node> mObj_go;
    Ref<Label> title_lbl, bossInfo_lbl, bosslv_lbl;
    Ref<Sprite> bossIcon_spr;

protected:
    void onCreate() override;

private:
    void SetInfo(const Ref<BossAttention::Msg_S_C_Boss_Refresh_Notice>& notice);
    void UpdateServers(const Ref<ServerInfoProto::SC_ServerInfos>& servers);
    void FreshUI();
    void HideObj();
    void endSession();
    void goTo(int32_t kind, int32_t monster);
    void walkToWorldBoss(int32_t monster);

    // For kinds of bosses that only scripts know. LuaCall asks the server for what a new notice
    // needs, LuaGotoFunc leads to the boss.
    void LuaCall();
    void LuaGotoFunc();

    Ref<BossAttention::Msg_S_C_Boss_Refresh_Notice> mInfo;  // none while the notice is hidden
    List<Ref<ServerInfoProto::SC_ServerInfoNodeSimple>> ServerList;
};
