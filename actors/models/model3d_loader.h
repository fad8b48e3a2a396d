#pragma once

#include "engine/names.h"

// Which cameras are to see a copy of a model.
enum class ModelLayer {
    None,  // those that see its template
    Game,
    Quill,
    UIMODE,
    QuillTOP,
    Temporary,
    MODEREF,
    MASKEFFECT,
    STORY,
    NPC,
    BodyShadow,
    NoShadow,
};

// Makes models and effects of their templates.
class Model3DLoader {
public:
    static Ref<Node> Clone(const Ref<Node>& cloneSource, ModelLayer layer, const Ref<Node>& parent);
};
