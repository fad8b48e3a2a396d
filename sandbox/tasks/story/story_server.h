#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace Misc {
struct Msg_C_S_Notify_Story_Process;
}
namespace TaskInfoSpace {
struct msg_c_s_task_systemOpen_inlay;
}

namespace sandbox {

// Keeps what a role has seen of the story along the main task: the cutscenes, and the pieces of the
// jade. When the jade is whole, a letter comes.
class StoryServer : public ServerPart {
public:
    struct Story {
        std::set<int32_t> cutscenesSeen, piecesInlaid;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

    void tellCutscenes(Session& session);
    void tellJade(Session& session);

private:
    void noteCutscene(Session& session, const Misc::Msg_C_S_Notify_Story_Process& notice);
    void tellPieces(Session& session);
    void inlayOne(Session& session, const TaskInfoSpace::msg_c_s_task_systemOpen_inlay& request);
    void inlayAll(Session& session);
    void inlay(Session& session, const List<int32_t>& pieces);
};

}
