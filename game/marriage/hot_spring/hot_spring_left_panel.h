#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"

class UI3DModel;
namespace Sauna {
struct Msg_S2C_Sauna_Update_Exp_Info;
struct Msg_S2C_Sauna_Update_Main_Info;
struct Msg_S2C_Send_BossRefreshTime;
}

// What the side panel shows of the hot spring: the boat that is worn, the gains, and when the boss
// comes.
class HotSpringLeftPanelData : public Component {
public:
    void Init(const Ref<Sauna::Msg_S2C_Sauna_Update_Main_Info>& msg);
    void InitExp(const Ref<Sauna::Msg_S2C_Sauna_Update_Exp_Info>& msg);
    void InitBossTime(const Ref<Sauna::Msg_S2C_Send_BossRefreshTime>& msg);
    void HuanhuaClick();  // opens the list of boats to put on another one
    void BuyClick();
    void SendBarrageClick();

    Ref<Sprite> modelParent_tf;
    Ref<Node> buy_btn, huanhua_btn;
    Ref<Label> addExpValue_lbl, totalExpValue_lbl, boatTime_lbl, bossTime_lbl;
    int32_t defaultShowID = 1;  // the boat that is shown when none is worn

protected:
    void onCreate() override;

private:
    void Reset();
    void showBoats();
    void passTime(int32_t longest);
    void awaitBoss(int32_t seconds);
    void openBoats(bool isPossible, const char* refusal);

    Ref<UI3DModel> ui3DModel;
    Ref<Sauna::Msg_S2C_Sauna_Update_Main_Info> curMsgInfo;
    bool canBuy = false, canHuanhua = false;
    int32_t shownModel = 0;
    int32_t longestLeft = 0;  // seconds that are left for the boat that lasts longest
    CountdownSlot wornTime{this}, allTimes{this}, bossTime{this};
};
