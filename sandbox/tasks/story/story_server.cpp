/*
 * Keeps the cutscenes a role has finished and the jade pieces he has inlaid, and tells the client
 * about both when he enters. Whether a piece is found isn't stored: it is worked out from the main
 * task whenever it is needed. Both ways of inlaying end in inlay(), which gives the awards, sends
 * the new state and, once the last piece is in, the letter.
 */
#include "sandbox/tasks/story/story_server.h"

#include "config/json_db.h"
#include "messages/Misc.h"
#include "messages/Npc.h"
#include "messages/TaskInfoSpace.h"
#include "protocol/records/item.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/tasks/task_server.h"
#include "tables/storyline_debris_taskDB.h"

namespace sandbox {

namespace {

constexpr int32_t jade = 1;  // the only thing that is put together from pieces
enum PieceState { PieceMissing, PieceFound, PieceInlaid };

// A piece counts as found once the main task has gone past its step: with a needed id of 5, state
// 6 finds it and state 5 doesn't. Without a main task, a piece that isn't inlaid is missing.
PieceState stateOfPiece(const Role& role, int32_t piece)
{
    if (role.state<StoryServer::Story>().piecesInlaid.contains(piece))
        return PieceInlaid;
    const auto& held = role.state<Tasks>().held;
    const auto main = held.find(InterMsg::InterTask::mainTask);
    const int32_t step = JsonDB::Get_storyline_debris_taskDB(piece)->_need_mainTask_id;
    return main != held.end() && main->second.state > step ? PieceFound : PieceMissing;
}

int32_t percentOfJade(const Role& role)
{
    // One piece of four gives 100 * 1 / 4 = 25. The lower bound of 1 avoids a division by zero if
    // the table is empty.
    return 100 * int32_t(role.state<StoryServer::Story>().piecesInlaid.size()) /
           std::max(JsonDB::storyline_debris_taskDBDict.size(), 1);
}

}

void StoryServer::onOpen()
{
    answer("misc", 101, &StoryServer::noteCutscene);
    answer("task", 111, &StoryServer::tellPieces, Request::Form::Message);
    answer("task", 112, &StoryServer::inlayOne);
    answer("task", 113, &StoryServer::inlayAll, Request::Form::Message);
}

void StoryServer::makeVeteran(Role& role)
{
    role.state<Story>() = {.cutscenesSeen = {1}, .piecesInlaid = {1, 2, 3, 4}};
}

void StoryServer::onEnter(Session& session)
{
    tellCutscenes(session);
    tellJade(session);
}

void StoryServer::tellCutscenes(Session& session)
{
    // The whole list goes out each time, even if it is empty.
    const auto seen = make<Misc::Msg_S_C_Send_Finish_Story_ID>();
    for (const int32_t id : session.role->state<Story>().cutscenesSeen)
        seen->idList.add(id);
    session.replyToWindow(2009, 6, seen);
}

void StoryServer::tellJade(Session& session)
{
    const auto schedule = make<TaskInfoSpace::msg_s_c_task_systemOpen_schedule>();
    schedule->list.add(make<TaskInfoSpace::SystemOpenTask>());
    schedule->list[0]->systemType = jade;
    schedule->list[0]->scale = percentOfJade(*session.role);
    session.replyToWindow(1002, 21, schedule);
}

void StoryServer::noteCutscene(Session& session, const Misc::Msg_C_S_Notify_Story_Process& notice)
{
    constexpr int32_t ends = 2;
    // Notices of other types leave no trace, so a cutscene that was begun but not ended is told as
    // unseen at the next entry. A repeated notice changes nothing, as this is a set.
    if (notice.nType == ends)
        session.role->state<Story>().cutscenesSeen.insert(notice.nID);
}

void StoryServer::tellPieces(Session& session)
{
    const auto info = make<TaskInfoSpace::msg_s_c_task_systemOpen_info>();
    info->systemType = jade;
    for (const int32_t piece : JsonDB::storyline_debris_taskDBDict.keys()) {
        info->stateList.add(make<TaskInfoSpace::SystemOpenTaskState>());
        info->stateList.back()->key = piece;
        info->stateList.back()->state = stateOfPiece(*session.role, piece);
    }
    session.replyToWindow(1002, 22, info);
}

void StoryServer::inlayOne(Session& session,
                           const TaskInfoSpace::msg_c_s_task_systemOpen_inlay& request)
{
    inlay(session, {request.key});
}

void StoryServer::inlayAll(Session& session)
{
    inlay(session, JsonDB::storyline_debris_taskDBDict.keys());
}

// Passes over pieces that are missing or already inlaid, so a repeated request brings no second
// award. The state is sent even if nothing has changed.
void StoryServer::inlay(Session& session, const List<int32_t>& pieces)
{
    // Taken before the loop, to tell the request that completes the jade from later ones. Going
    // from 25 to 100 sends the letter; a further request starts at 100 and returns early.
    const int32_t before = percentOfJade(*session.role);
    for (const int32_t piece : pieces)
        if (stateOfPiece(*session.role, piece) == PieceFound) {
            session.role->state<Story>().piecesInlaid.insert(piece);
            part<DungeonServer>().award(session,
                                        JsonDB::Get_storyline_debris_taskDB(piece)->_award_show_id);
        }
    tellPieces(session);
    tellJade(session);
    if (before == 100 || percentOfJade(*session.role) < 100)
        return;
    const auto letter = make<Npc::OpenPanel>();
    letter->strPanel = "event:local_openui_9527022";
    session.replyToWindow(74, 1, letter);
}

}
