#pragma once

#include "core/model_manager.h"

namespace DanMu {
struct S_C_OpenTextArea;
struct S_C_SendDanMu;
}
namespace engine {
class Label;
}

namespace LogicLibrary {

// The texts of players that fly across the screen at a wedding and in the hot spring.
class BarrageLogic : public ModelBase {
public:
    static constexpr const char* SET_EDIT_NOTICE_STATUS = "BarrageLogic_SET_EDIT_NOTICE_STATUS";
    static constexpr const char* UPDATE_EDIT_NOTICE_TIME = "BarrageLogic_UPDATE_EDIT_NOTICE_TIME";
    // The types that the player sends. UpdateBarrageData counts the same types from 0.
    static constexpr int32_t sentPlain = 1, sentColoured = 2;

    struct BarrageMsg : Object {
        int32_t type = 0;
        Text content;
    };

    // Returns whether a notice of the server with these two codes is a barrage. The text of a
    // barrage was written by a player.
    static bool isBarrage(int32_t lv, int32_t flags)
    {
        return lv == 1000 && (flags == 1 || flags == 2);
    }

    void Init() override;
    void Dipsose() override;

    void C_S_SendDanMu(const Text& content, int32_t type);
    void OnEditNoticeResult(const Ref<DanMu::S_C_SendDanMu>& result);
    void UpdateEditNoticeTime(const Ref<DanMu::S_C_OpenTextArea>& wait);

    void SetBarrageStatus(bool shown);
    void UpdateBarrageData(int32_t barrageType, const Text& content);
    void ClearAllBarrage();

    bool isShow = true;
    int32_t maxShowNum = 10;
    List<Ref<BarrageMsg>> wait2ShowList;
    List<Ref<Node>> showingList;

private:
    void CheckShowBarrage();
    static void ResetItemData(Label& label);
    void SetItemData(const Ref<Node>& flyer, float duration, Vec3 end);
    void cNotifyMapLeave();
};

}
