/*
 * Keeps one object for the whole program, whose scene node is made by the first Init; a further
 * Init logs an error and keeps that node.
 */
#include "core/engine_root.h"

#include "core/diagnostics/log.h"

namespace BrindleEngine {

Engine& Engine::Instance()
{
    static Engine the_engine;
    return the_engine;
}

void Engine::Init()
{
    if (IsInitialed())
        BQUtil::LoggerHelper2::Error("!!! Engine already Init");
    else
        the_scenenode = Node::create("BrindleEngine");
}

bool Engine::IsInitialed() const
{
    return bool(the_scenenode);
}

Ref<Node> Engine::GetSceneNode() const
{
    return the_scenenode;
}

}
