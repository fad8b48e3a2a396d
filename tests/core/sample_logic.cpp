/*
 * Logic classes for the tests that write each call into a shared story. The constructor ties two
 * handlers to messages.
 */
#include "tests/core/sample_logic.h"

namespace LogicLibrary {

SampleLogic::SampleLogic()
{
    listen("Sample_Hear", &SampleLogic::Hear);
    listen("Sample_End", &SampleLogic::End);
}

void SampleLogic::Init()
{
    story.push_back("init");
}

void SampleLogic::Dipsose()
{
    story.push_back("end");
}

void SampleLogic::Hear()
{
    story.push_back("heard");
}

void SampleLogic::Take(int number)
{
    story.push_back("took " + std::to_string(number));
}

void SampleLogic::End()
{
    // Ends this object while its own handler is still running, so the rest works only if somebody
    // keeps it alive.
    ModelManager::Dispose();
    unlistenAll();  // the object must still exist here
    story.push_back("ended itself");
}

void FailingLogic::Dipsose()
{
    // Writes first and throws after, so the story shows that the call arrived.
    SampleLogic::story.push_back("failing end");
    throw Fault("can't end");
}

}
