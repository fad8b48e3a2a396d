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

// Slides in when a boss whom the player follows is back, and leads to him.
class BossAttertionNoticeTipData : public BQBaseData {
public:
    static inline Ref<BossAttertionNoticeTipData> Instance;

    void GotoClick();
    void CloseClick();

    // The monster that the player has set out for on another map. The list beside that map leads
    // him on, and forgets it.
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

    // For scripts: what a kind asks the server for, and the way to one that only they know.
    void LuaCall();
    void LuaGotoFunc();

    Ref<BossAttention::Msg_S_C_Boss_Refresh_Notice> mInfo;  // none while it is hidden
    List<Ref<ServerInfoProto::SC_ServerInfoNodeSimple>> ServerList;
};
