#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"
#include "core/time/slots.h"
#include "social/player_card/player_widgets.h"

namespace GrabFlagWar {
struct Msg_S2C_EndInfo;
struct Msg_S2C_FieldInfo;
struct Msg_S2C_GetSignUpPlayerInfo;
struct Msg_S2C_SiginUpPercent;
struct Msg_S2C_SignUpStatus;
struct Msg_S2C_UpdateTeamInfo;
}
namespace PeakednessFight {
struct Msg_S2C_EndInfo;
struct Msg_S2C_FieldInfo;
struct Msg_S2C_GetSignUpPlayerInfo;
struct Msg_S2C_SiginUpPercent;
struct Msg_S2C_SignUpStatus;
struct Msg_S2C_UpdateTeamInfo;
}

namespace LogicLibrary {

// The way into a battle for which the player signs up alone. The server looks for others. A few
// seconds after it has found them, the player is taken to the battle, whatever page he looks at.
class SignUpLogic : public ModelBase {
public:
    enum State { Idle, Matching, Matched };
    struct Player {
        Text name;
        Portrait portrait;
    };
    struct Battle {
        const char* system;
        int32_t function;
        Text changed, players;  // the events that tell a new state, and which players were found
    };
    virtual const Battle& battle() const = 0;

    void signUp();
    void cancel();  // only while the server looks for others
    void inviteOthers();

    void Dipsose() override;

    State state = Idle;
    bool isPageShown = false;
    std::vector<Player> players;  // the players who were found, one for each column in turn
    CountdownSlot matching{this}, entering{this};

protected:
    void takeStatus(int32_t status, const Value& message);
    void takePlayers(std::vector<Player> found, const Value& message);

private:
    void enter();

    DeedSlot signingUp;
    // The server doesn't answer an invitation, so this blocks further taps only for a moment.
    AnswerSlot inviting;
};

class DianFengPanelLogic : public SignUpLogic {
public:
    const Battle& battle() const override;

    void UpdateSignUpPlayerInfo(const Ref<PeakednessFight::Msg_S2C_GetSignUpPlayerInfo>& match);
    void UpdateSignUpStatus(const Ref<PeakednessFight::Msg_S2C_SignUpStatus>& status);
    void UpdateFieldInfo(const Ref<PeakednessFight::Msg_S2C_FieldInfo>& field);
    void UpdateTeamInfo(const Ref<PeakednessFight::Msg_S2C_UpdateTeamInfo>& teams);
    void UpdateEndInfo(const Ref<PeakednessFight::Msg_S2C_EndInfo>& result);
    void UpdateSignUpPercent(const Ref<PeakednessFight::Msg_S2C_SiginUpPercent>&);
};

class DuoQiPanelLogic : public SignUpLogic {
public:
    const Battle& battle() const override;

    void UpdateSignUpPlayerInfo(const Ref<GrabFlagWar::Msg_S2C_GetSignUpPlayerInfo>& match);
    void UpdateSignUpStatus(const Ref<GrabFlagWar::Msg_S2C_SignUpStatus>& status);
    void UpdateFieldInfo(const Ref<GrabFlagWar::Msg_S2C_FieldInfo>& field);
    void UpdateTeamInfo(const Ref<GrabFlagWar::Msg_S2C_UpdateTeamInfo>& teams);
    void UpdateEndInfo(const Ref<GrabFlagWar::Msg_S2C_EndInfo>& result);
    void UpdateSignUpPercent(const Ref<GrabFlagWar::Msg_S2C_SiginUpPercent>&);
};

}
