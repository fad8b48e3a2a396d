/*
 * Passes the hero's steps to the server connection in online mode, and drops them in the other two
 * modes.
 */
#include "combat/auto_combat/operation_msg_sender.h"

#include "core/global.h"
#include "net/inter_client.h"

void OperationMsgSender::SendMoveMsg(int32_t dir, int32_t newLogicX, int32_t newLogicY)
{
    if (gameMode == GameMode::Online)
        Global::mInterClient->SlowWalk(dir, newLogicX, newLogicY);
}

void OperationMsgSender::Init() {}
void OperationMsgSender::SendAttack() {}
void OperationMsgSender::SendUseSkillMsg() {}
