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

// The way into a battle for which one signs up alone: the server looks for players, and a few
// seconds after it has found them he is taken there, whatever page he looks at.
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
        Text changed, players;  // events: his state, and those who were found
    };
    virtual const Battle& battle() const = 0;

    void signUp();
    void cancel();  // only while he is matched with others
    void inviteOthers();

    void Dipsose() override;

    State state = Idle;
    bool isPageShown = false;
    std::vector<Player> players;  // in the order of their columns
    CountdownSlot matching{this}, entering{this};

protected:
    void takeStatus(int32_t status, const Value& message);
    void takePlayers(std::vector<Player> found, const Value& message);

private:
    void enter();

    DeedSlot signingUp;
    AnswerSlot inviting;  // nothing answers it, so it is only for a moment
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
