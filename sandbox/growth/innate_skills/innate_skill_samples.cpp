/*
 * Shows innateskillpanel with four invented skills, delivered in reply 94/0 like the server's own
 * list.
 */
#include "sandbox/growth/innate_skills/innate_skill_samples.h"

#include "messages/genius.h"
#include "sandbox/samples/windows.h"

void InnateSkillSamples::innateskillpanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    openPanel("innateskillpanel");
    const auto list = make<genius::S_C_Get_Genius_List>();
    // Number 74 is left out, just as the server's list leaves out locked skills.
    for (const auto& [skill, level] : {std::pair{71, 3}, {72, 1}, {73, 5}, {75, 1}}) {
        list->list.add(make<genius::GeniusNode>());
        list->list.back()->nBuffTypeID = skill;
        list->list.back()->nLevel = level;
    }
    tellReply(94, 0, list);
}
