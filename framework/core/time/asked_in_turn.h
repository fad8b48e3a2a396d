#pragma once

#include "core/time/answer_slot.h"

#include <deque>
#include <optional>

// Remembers what each request was about, for replies that don't say so. The replies come in the
// order of the requests, and the page may show something else by then.
//
//   asked.add(piece);                              // AskedInTurn<Piece> asked; with the request
//   if (asked.answered().value_or(shown) != shown) // first in the method that gets the reply
//       return;
template<class Subject>
class AskedInTurn {
public:
    void add(const Subject& subject)
    {
        questions_.push_back({subject, {}});
        questions_.back().answer.ask();
    }
    // Returns what the reply is about, or nothing if the server sent it unasked.
    std::optional<Subject> answered()
    {
        std::erase_if(questions_, [](const Question& q) { return !q.answer.isAwaited(); });
        if (questions_.empty())
            return {};
        const Subject subject = questions_.front().subject;
        questions_.pop_front();
        return subject;
    }

private:
    struct Question {
        Subject subject;
        AnswerSlot answer;
    };
    std::deque<Question> questions_;
};
