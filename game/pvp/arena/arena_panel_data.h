#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace Arena {
struct Msg_S_C_Arena_Answer_Change_Target;
struct Msg_S_C_Arena_Answer_Enter_Count;
struct Msg_S_C_Arena_Answer_History;
struct Msg_S_C_Arena_Answer_Main;
struct Msg_S_C_Arena_Answer_Rank;
struct Msg_S_C_Arena_Update_Award_Info;
struct Msg_S_C_Arena_Update_RedPoint_Info;
struct sArenaPlayerInfo;
}

class ArenaChallengeItemData;
class ArenaRewardPanel;
class ArenaWarReport;
class PubPowerData;

// The page of the arena. The arena is a ladder, on which the player climbs by beating somebody who
// stands higher. The page offers a few opponents, or shows the best players in their place.
class ArenaPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;

    void ChangeButtonClick();
    void Boss3ButtonClick();   // shows the best players
    void MyRankButtonClick();  // shows the opponents again
    void WarReportButtonClick();
    void GetRewardButtonClick();
    void ExchangeButtonClick();
    void HelpButtonClick();

    Ref<Sprite> Icon, HeadKuang;
    Ref<Node> power_tf;
    Ref<Label> MyRankLable, ChallengeTimes;
    Ref<Grid> targets_grid;
    Ref<ArenaChallengeItemData> ChallengeTargetBlueprint;
    Ref<Node> ChangeButton;
    Ref<Label> ChangeButtonDesc;
    Ref<Node> Boss3Button, BackMainButton;
    Ref<Node> WarReportButton, WarReportRed, ExchangeButton, GetRewardButton, GetRewardRed;
    Ref<ArenaWarReport> reports;
    Ref<ArenaRewardPanel> rewards;

    // Whether these questions are still asked. If the player ticks that he doesn't want to be asked
    // again, this counts until the program ends.
    static inline bool showChallengeAllConfirm = true, showBuyConfirm = true;

protected:
    void onCreate() override;

private:
    using Player = Ref<Arena::sArenaPlayerInfo>;

    void takeMain(const Ref<Arena::Msg_S_C_Arena_Answer_Main>& answer);
    void takeTargets(const Ref<Arena::Msg_S_C_Arena_Answer_Change_Target>& answer);
    void takeRanking(const Ref<Arena::Msg_S_C_Arena_Answer_Rank>& answer);
    void takeReports(const Ref<Arena::Msg_S_C_Arena_Answer_History>& history);
    void takeRewards(const Ref<Arena::Msg_S_C_Arena_Update_Award_Info>& info);
    void takePurchase(const Ref<Arena::Msg_S_C_Arena_Answer_Enter_Count>& answer);
    void takeRedPoints(const Ref<Arena::Msg_S_C_Arena_Update_RedPoint_Info>& points);

    void showMain();
    void showPower();
    void showPlayers(const List<Player>& players, bool isRanking);
    void showChallengesLeft();
    void guideToTheLast();

    int32_t challengesLeft() const;
    void challenge(const Player& player);
    void offerChallenge(const Player& player);
    void SendChallengeMsg(const Player& player, int32_t times);

    Ref<Arena::Msg_S_C_Arena_Answer_Main> main;  // none before the first reply
    List<Player> targets, ranking;
    Player wanted;  // the opponent whom he will fight once he has bought a challenge
    Ref<PubPowerData> mPubPowerData;
    DeedSlot fighting, buying;
    CountdownSlot changing{this};
};
