/*
 * Looks up nodes by path or tag across all roots of the scene. search() stops at the first active
 * match and falls back to the first hidden one only after the whole walk.
 */
#include "engine/scene/lifecycle.h"

namespace engine {

// Returns the first match in the scene, depth first. An active node goes before hidden ones.
template<class Match>
static Ref<Node> search(const Match& match)
{
    Ref<Node> hidden;
    // The lambda takes itself as a parameter, because it has no name of its own to recurse with.
    const auto look = [&](const auto& look, const Ref<Node>& node) -> Ref<Node> {
        if (const Ref<Node> found = match(node)) {
            if (found->activeInTree())
                return found;
            if (!hidden)
                hidden = found;
        }
        for (int i = 0; i < node->childCount(); ++i)
            if (const Ref<Node> found = look(look, node->child(i)))
                return found;
        return nullptr;
    };
    for (const Ref<Node>& root : Lifecycle::roots())
        if (const Ref<Node> found = look(look, root))
            return found;
    return hidden;
}

Ref<Node> findNode(std::string_view path)
{
    // "a/b/c" gives "a" to compare here and "b/c" for the node's own find(). Without a slash,
    // `first` is the whole path.
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    return search([&](const Ref<Node>& node) -> Ref<Node> {
        if (node->name() != first)
            return nullptr;
        return slash == path.npos ? node : node->find(path.substr(slash + 1));
    });
}

Ref<Node> findTagged(std::string_view tag)
{
    return search(
        [&](const Ref<Node>& node) -> Ref<Node> { return node->tag() == tag ? node : nullptr; });
}

void keepOnReload(const Ref<Node>& node)
{
    // Climbs to the root, so naming any node keeps its entire tree. The node must not be null.
    Ref<Node> top = node;
    while (top->parent())
        top = top->parent();
    Lifecycle::keepOnReload(*top);
}

}
