#pragma once

#include "engine/names.h"
#include "engine/widgets/widget.h"

// The list of tasks on the main screen, with the chapter of the story above it.
class MiniTaskControllerData : public Component {
public:
    void OnCheckOpenDebrisBtn();  // shows the chapter, once the story is open

    static inline Ref<MiniTaskControllerData> Instance;

    Ref<TextureWidget> sectionPic;

protected:
    void onCreate() override;
};
