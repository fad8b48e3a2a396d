#pragma once

#include "messages/QuanMinDaTiSpace.h"
#include "sandbox/server/server_part.h"

struct question_databaseDB;

namespace sandbox {

// Holds a quiz each day for each player who comes: with four answers in the panel, or with two on a
// map, where he answers by standing in a ring. Its settings and questions stand in the tables.
class QuizServer : public ServerPart {
public:
    struct Score {
        int32_t points = 0;  // right answers of the week
    };
    struct Progress {
        // The number of the last question, from 1, and how many answers were right.
        int32_t number = 0, rights = 0;
    };
    struct Today {  // If the player leaves, he goes on from here when he returns.
        Progress inPanel, onMap;
    };

    void onOpen() override;
    void onTick(double seconds) override;
    void onLeave(Session& session) override;

    // Returns the right answer to the present question, or 0 if there is none.
    int32_t rightAnswer(const Session& session) const;

private:
    enum class Stage { Waiting, Asking, Judged };
    struct Quiz {
        bool isOnMap = false;
        Stage stage = Stage::Waiting;
        double secondsLeft = 0;
        int32_t answer = 0;
        bool hasBegun = false;
    };

    void begin(Session& session, bool isOnMap);
    void openPanel(Session& session);
    void enterMap(Session& session);
    void closePanel(Session& session);
    void leave(Session& session);
    void choose(Session& session, const QuanMinDaTiSpace::C_S_Select_Answer& answer);

    void endWeek();
    void goOn(Session& session, Quiz& quiz);
    void ask(Session& session, Quiz& quiz);
    void judge(Session& session, Quiz& quiz);
    void end(Session& session);
    static void tellEnd(Session& session, const Text& words, const Text& rewards);
    void lookWhereHeStands(Session& session, Quiz& quiz);
    void setAnswer(Session& session, Quiz& quiz, int32_t answer);
    void tellGifts(Session& session, const Quiz& quiz);

    std::map<int64_t, Quiz> quizzes_;  // by role
};

}
