#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

class DianFengItemData;
struct TipParam;
namespace LogicLibrary {
class SignUpLogic;
}

// A player who was found for the battle.
class MatchPlayerItemData : public Component {
public:
    // The names at the right have outlines in another colour.
    void Init(const Text& iconName, const Text& iconBgName, const Text& playerName, bool isRight,
              const Text& jobStr);

    Ref<Sprite> playerIcon_spr, playerIconBg_spr;
    Ref<Label> playerName_lbl, job_lbl;
};

// The page on which the player signs up for a battle, and then sees whom he will meet.
class SignUpPage : public CustomBehavior {
public:
    void Match_Click();   // signs up
    void QuitMatching();  // asks the player whether he really wants to stop the search
    void DespPanel();     // shows the rules
    void Call_Click();    // invites others
    void RankAwardClick();

    Ref<Label> time_lbl;
    Ref<Grid> ItemParent;
    Ref<Node> match_btn;
    Ref<Node> mDownPanel;      // shown until others are found
    Ref<Node> mMatchingPanel;  // shown while the server looks for others
    Ref<Node> mEnterPanel;     // shown once others are found
    Ref<Label> mMacth, mEnterText;
    List<Ref<Grid>> columns;
    Ref<MatchPlayerItemData> matchPlayerItem_pref;
    Ref<Sprite> matchEffect_spr;

protected:
    struct Rank {
        int32_t rank, award;
    };
    struct Rules {
        int32_t awards;    // a row of common_front_award_showDB
        int32_t activity;  // the activity, whose row in bigdealDB knows when the battle is open
        int32_t help;
        std::vector<Rank> ranks;
    };
    virtual Ref<LogicLibrary::SignUpLogic> logic() const = 0;
    virtual Rules rules() const = 0;

    void onCreate() override;
    void onStart() override;
    void onEnable() override;
    void onDisable() override;

private:
    void UpdateSignUpStatus();
    void UpdateSignUpPlayerInfo();
    void showState(bool isAsking = false);
    Routine giveWayTo(Ref<TipParam> question);
    void showPlayers();

    CountdownSlot countdown{this};
    EffectSlot search{this};
    RoutineSlot asking{this};
};

// The page of 仙魔争霸, in which two teams fight, each against the other's war god.
class DianFengPanelData : public SignUpPage {
public:
    Routine Animation();  // lets the rows of RoleItemList slide in, one after the other
    List<Ref<DianFengItemData>> RoleItemList;  // filled by scripts

protected:
    Ref<LogicLibrary::SignUpLogic> logic() const override;
    Rules rules() const override;
};

// The page of 三界对决, in which three camps fight, each with its flags.
class DuoQiPanelData : public SignUpPage {
protected:
    Ref<LogicLibrary::SignUpLogic> logic() const override;
    Rules rules() const override;
};
