/*
 * Gathers the answers of guilds for a fifth of a second from the first one, then tells the player
 * a single refusal unless a guild has accepted him.
 */
#include "sandbox/guild/joining_server.h"

#include "sandbox/social/people_server.h"

namespace sandbox {

void GuildJoiningServer::refuse(const Session& session, const Text& reason)
{
    // Keeps the first refusal, and leaves the empty text of an acceptance alone.
    answers_.try_emplace(session.role->id, reason);
}

void GuildJoiningServer::accept(const Session& session)
{
    answers_[session.role->id].refusal.clear();
}

void GuildJoiningServer::onTick(double seconds)
{
    constexpr double allHaveAnswered = 0.2;
    for (auto& [role, answer] : answers_) {
        answer.age += seconds;
        Session* session = part<PeopleServer>().sessionOf(role);
        if (session && answer.age >= allHaveAnswered && !answer.refusal.empty())
            session->refuse(answer.refusal);
    }
    std::erase_if(answers_, [](const auto& entry) { return entry.second.age >= allHaveAnswered; });
}

}
